using CharacterAssets;
using Proto;
using Proto.Api.Session;
using Proto.Player;
using EquipTarget = Proto.Api.Session.MultiEquipGearUidRequest.Types.EquipTarget;
using GearPieceData = Proto.Player.Inventory.Types.GearPieceData;
using GearType = Proto.GearPiece.Types.GearType;
using Hero = Proto.Player.Inventory.Types.Hero;

/// <summary>Lists the player's gear for the menus and picks the best pieces for heroes.</summary>
public static class GearTools
{
    private static Inventory Inventory => Init.Instance.Player.Inventory;

    /// <summary>Lists the free pieces that pass the filter and then, if asked for, the worn ones hero by hero.</summary>
    public static List<GearInfo> CreatePlayerGearInfo(Func<GearPieceData, bool>? filter, bool includedEquipped)
    {
        var infos = new List<GearInfo>();
        foreach (var piece in Inventory.GearOwned)
            Add(piece, CharacterTypeId.None, -1, Inventory.NewItems?.GearUids.Contains(piece.Uid) == true);
        if (!includedEquipped)
            return infos;
        foreach (var hero in Inventory.Heroes)
            for (var slot = 0; slot < hero.Gear.Count; slot++)
                Add(hero.Gear[slot], hero.Id, slot, false);
        return infos;

        void Add(GearPieceData piece, CharacterTypeId owner, int slot, bool isNew)
        {
            if (piece.Id == GearPiece.Types.GearId.Empty || filter?.Invoke(piece) == false)
                return;
            if (World.GetGearDef(piece.Id) is { } def)
                infos.Add(
                    new GearInfo
                    {
                        GearPiece = piece,
                        Owner = owner,
                        SlotIndex = slot,
                        IsNew = isNew,
                        Name = def.LocalizedName.GetLocalizedString(),
                        Type = def.Type,
                    }
                );
            else
                Log.Player.Error($"Missing gear definition {piece.Id}");
        }
    }

    /// <summary>Returns the best pieces for a hero's slots: the slot types in their order, and the strongest first within each.</summary>
    public static List<GearInfo> GetAutoEquipSuggestions(
        Hero hero,
        bool includeEquipped,
        bool onlyEmptySlots,
        List<GearInfo>? gearPool = null
    )
    {
        var pool = gearPool ?? CreatePlayerGearInfo(null, includeEquipped);
        var suggestions = new List<GearInfo>();
        foreach (var (type, count) in SlotsToFill(hero, onlyEmptySlots).CountBy(slot => slot.Type))
        {
            var candidates = pool.Where(info => info.Type == type && (includeEquipped || info.Owner == CharacterTypeId.None));
            // Of equal pieces the hero keeps its own, and takes a free one before another hero's.
            var ranked = candidates
                .OrderByDescending(info => GetGearPowerImpact(info.GearPiece, hero))
                .ThenByDescending(info => info.Owner == hero.Id);
            suggestions.AddRange(ranked.Take(count));
        }
        return suggestions;
    }

    /// <summary>Returns one list for each hero. Earlier heroes pick first, and no piece is suggested twice.</summary>
    public static List<List<GearInfo>> GetAutoEquipSuggestions(List<Hero> heroes, bool includeEquipped, bool onlyEmptySlots)
    {
        var pool = CreatePlayerGearInfo(null, includeEquipped);
        var suggestions = new List<List<GearInfo>>();
        foreach (var hero in heroes)
        {
            var picked = GetAutoEquipSuggestions(hero, includeEquipped, onlyEmptySlots, pool);
            pool.RemoveAll(picked.Contains);
            suggestions.Add(picked);
        }
        return suggestions;
    }

    public static List<EquipTarget> GetAutoEquipTargets(Hero hero, bool includeEquipped, bool onlyEmptySlots) =>
        GetAutoEquipTargets([hero], includeEquipped, onlyEmptySlots);

    public static List<EquipTarget> GetAutoEquipTargets(List<Hero> heroes, bool includeEquipped, bool onlyEmptySlots) =>
        ToEquipTargets(heroes, GetAutoEquipSuggestions(heroes, includeEquipped, onlyEmptySlots), onlyEmptySlots);

    /// <summary>Returns the hero's power with this piece as its only gear; only good for comparing pieces.</summary>
    public static float GetGearPowerImpact(GearPieceData gear, Hero hero) =>
        MetaGameTools.CalcHeroPower(
            NewCharacterAssets.Instance!.GetCharacterDef(hero.Id, ""),
            hero.Level,
            hero.SpecialAbilityLevel,
            World.GetHeroDef(hero.Id)?.ElementalType ?? ElementalType.Neutral,
            [gear],
            null,
            1,
            null
        );

    public static GearPieceTarget ToTarget(this GearInfo gearInfo) =>
        new()
        {
            Id = gearInfo.GearPiece.Id,
            Level = gearInfo.GearPiece.Level,
            HeroId = gearInfo.Owner,
            SlotIndex = gearInfo.SlotIndex,
        };

    /// <summary>Returns the name with the number of upgrades, as in "Boar's Pearl +2".</summary>
    public static string GetGearName(GearDef gearPiece, int gearLevel, bool showElementMatchBonus)
    {
        var name = gearPiece.LocalizedName.GetLocalizedString();
        var upgrades = gearLevel - 1 + (showElementMatchBonus ? 1 : 0);
        return upgrades > 0 ? $"{name} +{upgrades}" : name;
    }

    /// <summary>Assigns each hero's suggestions to its slots, and uses them up.</summary>
    internal static List<EquipTarget> ToEquipTargets(List<Hero> heroes, List<List<GearInfo>> suggestions, bool onlyEmptySlots)
    {
        var targets = new List<EquipTarget>();
        foreach (var (hero, pieces) in heroes.Zip(suggestions))
        foreach (var (index, type) in SlotsToFill(hero, onlyEmptySlots))
        {
            if (pieces.Find(info => info.Type == type) is not { } piece)
                continue;
            pieces.Remove(piece);
            targets.Add(
                new EquipTarget
                {
                    TargetUid = piece.GearPiece.Uid,
                    NewOwner = hero.Id,
                    NewOwnerSlotIndex = index,
                }
            );
        }
        return targets;
    }

    private static IEnumerable<(int Index, GearType Type)> SlotsToFill(Hero hero, bool onlyEmptySlots) =>
        (World.GetHeroDef(hero.Id)?.GearSlots ?? [])
            .Index()
            .Where(slot => !onlyEmptySlots || hero.Gear.ElementAtOrDefault(slot.Index) is null or { Id: GearPiece.Types.GearId.Empty });
}
