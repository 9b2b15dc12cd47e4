/*
 * Moves gear between heroes and the list of free pieces, levels it up and salvages it. Take
 * detaches a known piece from wherever it is, and Free sends whatever a slot holds back to the
 * list; the other methods are built on these two so that no piece is lost or held twice. Uid 0
 * stands for an empty slot. LoadoutCalls.Load equips through here as well.
 */
using EquipTarget = Proto.Api.Session.MultiEquipGearUidRequest.Types.EquipTarget;

namespace Brightoak.Server;

/// <summary>A piece is either in one hero's slot or in the list of free pieces. An empty slot keeps an empty entry.</summary>
internal static class GearCalls
{
    public static MultiEquipGearUidResponse Equip(PlayerRecord player, MultiEquipGearUidRequest request)
    {
        Equip(player, request.GearEquipTargets);
        return new();
    }

    public static void Equip(PlayerRecord player, IReadOnlyList<EquipTarget> targets)
    {
        var inventory = player.Inventory;
        // Looked up before anything moves, so an unknown or repeated uid is refused with the
        // inventory untouched. Zeros are left out because several slots may be emptied in one
        // request.
        var pieces = FindAll(inventory, targets.Select(target => target.TargetUid).Where(uid => uid != 0));
        foreach (var target in targets)
        {
            var hero = player.Hero(target.NewOwner);
            var slot = target.NewOwnerSlotIndex;
            RequireSlot(hero, slot);
            // Uid 0 finds no piece, and the slot is then just emptied.
            var piece = pieces.GetValueOrDefault(target.TargetUid);
            if (piece is not null)
            {
                Refusal.Unless(
                    KindOf(player, piece).Type == player.Config.FindHero(hero.Id)?.GearSlots.ElementAtOrDefault(slot),
                    Error.InvalidItem
                );
                // Swaps work in sequence. If A wears 5 and B wears 9, giving 5 to B empties A's
                // slot and frees 9; giving 9 to A then takes it from the free list.
                Take(inventory, piece);
            }
            Free(inventory, hero, slot);
            hero.Gear[slot] = piece ?? new();
        }
    }

    /// <summary>An empty slot is no error: the client would take it for a fatal one.</summary>
    public static UnequipGearResponse Unequip(PlayerRecord player, UnequipGearRequest request)
    {
        var hero = player.Hero(request.HeroId);
        RequireSlot(hero, request.SlotIndex);
        Free(player.Inventory, hero, request.SlotIndex);
        return new() { Hero = hero };
    }

    public static UnequipAllGearResponse UnequipAll(PlayerRecord player, UnequipAllGearRequest request)
    {
        var hero = player.Hero(request.HeroId);
        for (var slot = 0; slot < hero.Gear.Count; slot++)
            Free(player.Inventory, hero, slot);
        return new() { Hero = hero };
    }

    public static LevelUpGearResponse LevelUp(PlayerRecord player, LevelUpGearRequest request)
    {
        var piece = player.Inventory.FindGear(request.GearUid) ?? throw Refusal.Unknown();
        var rarity = KindOf(player, piece).Rarity;
        Refusal.If(piece.Level >= player.Rules.GetMaxGearLevel(rarity), Error.NotUnlocked);
        // The cost goes by the level before the increase: a piece at level 3 pays the price for 3
        // and becomes 4.
        player.Spend(player.Rules.CalcUpgradeMaterialCost(rarity, piece.Level));
        piece.Level++;
        player.Count(QuestType.GearUpgraded);
        return new() { LeveledUpGear = piece };
    }

    public static MultiSalvageGearResponse Salvage(PlayerRecord player, MultiSalvageGearRequest request)
    {
        var inventory = player.Inventory;
        // A repeated uid is refused here; otherwise one piece would pay its shards twice.
        var pieces = FindAll(inventory, request.GearUids);
        foreach (var piece in pieces.Values)
        {
            Take(inventory, piece);
            inventory.NewItems.GearUids.Remove(piece.Uid);
            player.Grant(new() { GearMaterials = ShardsOf(player, piece) }, ChestSource.Unknown);
        }
        // Saved loadouts refer to gear by uid, and the position is the slot. Salvaging 12 turns
        // 11, 12, 13 into 11, 0, 13; removing the entry would shift 13 into the wrong slot.
        foreach (var uids in player.Doc.SavedLoadouts.SelectMany(loadout => loadout.Heroes).Select(hero => hero.GearPieces))
            for (var slot = 0; slot < uids.Count; slot++)
                if (pieces.ContainsKey(uids[slot]))
                    uids[slot] = 0;
        player.Count(QuestType.GearSalvaged, pieces.Count);
        return new() { SavedLoadouts = { player.Doc.SavedLoadouts } };
    }

    private static GearUpgradeMaterial ShardsOf(PlayerRecord player, OwnedGear piece)
    {
        var shards = player.Rules.CalcSalvageMaterialAmount(KindOf(player, piece).Rarity, piece.Level);
        int Boosted(int amount) => player.Boosted(amount, ModifierType.ShardsMultiplier, InventoryTransactionType.GearSalvage);
        return new()
        {
            Common = Boosted(shards.Common),
            Rare = Boosted(shards.Rare),
            Epic = Boosted(shards.Epic),
        };
    }

    private static Dictionary<uint, OwnedGear> FindAll(Inventory inventory, IEnumerable<uint> uids)
    {
        var pieces = new Dictionary<uint, OwnedGear>();
        foreach (var uid in uids)
            Refusal.Unless(pieces.TryAdd(uid, inventory.FindGear(uid) ?? throw Refusal.Unknown()), Error.InvalidItem);
        return pieces;
    }

    /// <summary>
    /// Id names the kind of gear, shared by equal pieces, while Uid names the single piece.
    /// </summary>
    private static GearKind KindOf(PlayerRecord player, OwnedGear piece) =>
        player.Realm.Content.Catalogue.GearKinds.FirstOrDefault(kind => kind.Id == piece.Id) ?? throw Refusal.Unknown();

    private static void RequireSlot(OwnedHero hero, int slot) =>
        Refusal.Unless(slot >= 0 && slot < hero.Gear.Count, Error.RequestMalformed);

    /// <summary>Removes a piece from wherever it is.</summary>
    private static void Take(Inventory inventory, OwnedGear piece)
    {
        // Does nothing if the piece is worn; the loop then finds it in a hero's slot. The slot
        // gets an empty entry, so the number of slots stays the same.
        inventory.GearOwned.Remove(piece);
        foreach (var hero in inventory.Heroes)
            if (hero.Gear.IndexOf(piece) is >= 0 and var slot)
                hero.Gear[slot] = new();
    }

    private static void Free(Inventory inventory, OwnedHero hero, int slot)
    {
        // Empty entries are not added, or the free list would fill up with pieces that don't
        // exist.
        if (hero.Gear[slot].Uid != 0)
            inventory.GearOwned.Add(hero.Gear[slot]);
        hero.Gear[slot] = new();
    }
}
