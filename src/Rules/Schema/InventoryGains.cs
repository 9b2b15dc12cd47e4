using Google.Protobuf.Collections;
using Owned = Proto.Player.Inventory.Types;

namespace Brightoak.Rules;

/// <summary>
/// How rewards enter an inventory: the one that the session server stores, and the client's copy that counts along while chests open.
/// </summary>
public static class InventoryGains
{
    extension(Inventory inventory)
    {
        /// <summary>Returns whether the hero is new.</summary>
        public bool Gain(HeroCardStack stack)
        {
            var known = inventory.Heroes.Count;
            inventory.Heroes.GetOrAdd(hero => hero.Id == stack.Id, () => new() { Id = stack.Id, Level = 1 }).CardsOwned += stack.Count;
            return inventory.Heroes.Count > known;
        }

        /// <summary>Returns whether the spell is new.</summary>
        public bool Gain(SpellCardStack stack)
        {
            var known = inventory.Spells.Count;
            inventory.Spells.GetOrAdd(spell => spell.TypeId == stack.TypeId, () => new() { TypeId = stack.TypeId, Level = 1 }).CardsOwned +=
                stack.Count;
            return inventory.Spells.Count > known;
        }

        /// <summary>Pieces never merge. Returns the new one.</summary>
        public Owned.GearPieceData Gain(GearPiece piece)
        {
            var owned = new Owned.GearPieceData
            {
                Id = piece.Id,
                Level = piece.Level,
                Uid = inventory.GearUidCounter++,
            };
            inventory.GearOwned.Add(owned);
            return owned;
        }

        public void Gain(StoneStack stack) =>
            inventory.Stones.GetOrAdd(stone => stone.Type == stack.Type, () => new() { Type = stack.Type }).NumberOwned += stack.Count;

        public void Gain(ElementalTokenStack stack) => inventory.Essence(stack.ElementalType, stack.TokenType).NumberOwned += stack.Count;

        /// <summary>The player's stock of one essence, which may be empty.</summary>
        public Owned.ElementalToken Essence(ElementalType element, TokenType type) =>
            inventory.ElementalTokens.GetOrAdd(
                token => token.ElementalType == element && token.TokenType == type,
                () => new() { ElementalType = element, TokenType = type }
            );
    }

    /// <summary>Adds the skins, icons and frames that are not owned yet.</summary>
    public static void Gain(
        this Owned.Customizations owned,
        IEnumerable<HeroSkinUnlock> skins,
        IEnumerable<PlayerIconId> icons,
        IEnumerable<PlayerIconFrameId> frames
    )
    {
        foreach (var skin in skins)
            owned.HeroSkinIds.AddOnce(skin.Id);
        foreach (var icon in icons)
            owned.PlayerIcons.AddOnce(icon);
        foreach (var frame in frames)
            owned.PlayerIconFrames.AddOnce(frame);
    }

    public static T GetOrAdd<T>(this RepeatedField<T> list, Func<T, bool> matches, Func<T> create)
        where T : class
    {
        if (list.FirstOrDefault(matches) is { } found)
            return found;
        list.Add(create());
        return list[^1];
    }

    public static void AddOnce<T>(this RepeatedField<T> list, T item)
    {
        if (!list.Contains(item))
            list.Add(item);
    }
}
