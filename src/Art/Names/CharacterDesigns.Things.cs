/*
 * Gives bodies to objects rather than beings, from barrels and eggs to towers and standing stones.
 * Thing returns at the first word group that fits, or null when none does, and only its last
 * branch goes through StoneElement.
 */
namespace Brightoak.Art;

internal static partial class CharacterDesigns
{
    private static CharacterDesign? Thing(Words w)
    {
        // Only the stones at the end use this; the other branches fix their element or choose
        // another fallback.
        var element = ElementOf(w, Element.Fire);
        if (w.Has("barrel"))
        {
            return New(Body.Barrel, Role.Brawler, Element.Fire);
        }

        if (w.Has("door"))
        {
            return New(Body.Door, Role.Brawler, Element.Fire);
        }

        if (w.Has("rocks"))
        {
            return New(Body.Rocks, Role.Brawler, Element.Fire);
        }

        if (w.Has("bomb"))
        {
            return New(Body.Bomb, Role.Brawler, Element.Fire);
        }

        if (w.Has("egg"))
        {
            // Scaled changes the fallback element, but ice comes first for the skin: an ice scaled
            // egg is 0xCDEBF7.
            return New(Body.Egg, Role.Brawler, ElementOf(w, w.Has("scaled") ? Element.Nature : Element.Shadow)) with
            {
                Skin =
                    w.Has("ice") ? 0xCDEBF7
                    : w.Has("scaled") ? 0xBFE0B0
                    : w.Has("tough") ? 0xB8A9C9
                    : null,
            };
        }

        if (w.Has("portal", "heart"))
        {
            // A heart is still a Shadow portal by element; only its colours are Nature's.
            return New(Body.Portal, Role.Brawler, Element.Shadow) with { Colors = w.Has("heart") ? Palette.Of(Element.Nature) : null };
        }

        if (w.Has("castle"))
        {
            return New(Body.Castle, Role.Brawler, ElementOf(w, Element.Water));
        }

        if (w.Has("tower") || w.Has("race"))
        {
            // Debuff outranks any element the name may give.
            return New(Body.Tower, Role.Brawler, w.Has("debuff") ? Element.Shadow : ElementOf(w, Element.Water)) with
            {
                Size = w.Has("lightning") ? 1.1f : 1,
            };
        }

        if (w.Has("ballista", "siege"))
        {
            return New(Body.Ballista, Role.Archer, ElementOf(w, w.Has("slowing") ? Element.Water : Element.Fire));
        }

        return w.Has("totem", "pillar", "stone", "buffstone", "dfspawnstone")
            ? New(Body.Stone, Role.Brawler, StoneElement(w, element))
            : null;
    }

    /// <summary>
    /// Totem and support are asked first, so a summon totem is Nature; a plain pillar gets the
    /// element Thing worked out.
    /// </summary>
    private static Element StoneElement(Words w, Element other) =>
        w.Has("totem", "support") ? Element.Nature
        : w.Has("summon", "dfspawnstone") ? Element.Shadow
        : other;
}
