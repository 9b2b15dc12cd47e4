/*
 * Turns the words of a monster's name into a finished look. Creature tries one word group after
 * another and returns at the first that fits, so the order of its tests decides names that carry
 * several of the words, and null means that none fitted. Goblin riders are handed to Goblin,
 * elementals to Elemental, and shades and ghosts to Spirit. Designs start from New and are then
 * changed by with expressions, where a later one replaces what an earlier one set.
 */
namespace Brightoak.Art;

internal static partial class CharacterDesigns
{
    private static CharacterDesign? Creature(Words w, StableHash hash)
    {
        var element = ElementOf(w, Element.Shadow);
        if (w.Has("goblin") && w.Has("spider", "rider"))
        {
            // This has to come before the spider test, which would otherwise take a goblin on a
            // spider for the animal alone. Spear and horns replace whatever Goblin chose, even a
            // boss's hammer and crown, while his cape, size 1.2 and rarity stay.
            return Goblin(w, hash) with
            {
                Mount = w.Has("spider") ? Body.Spider : Body.Wolf,
                Weapon = Weapon.Spear,
                Headgear = Headgear.Horned,
            };
        }

        if (w.Has("troll") && w.Has("spider") || w.Has("spider"))
        {
            return New(Body.Spider, Role.Brawler, element) with
            {
                Skin =
                    w.Has("ice") ? 0x5F9CCB
                    : w.Has("troll") ? 0x4F8A7A
                    : w.Has("large") ? 0x7A3048
                    : w.Has("small") ? 0xD08A3A
                    : w.Has("medium") ? 0x6AB040
                    : null,
                Size = w.Has("troll", "large") ? 1.15f : 0.95f,
            };
        }

        // The word beast counts as a wolf only together with shade; alone it drops through to the
        // last return. Standing before the ghost test, this also keeps a shade beast from ending
        // up in Spirit.
        if (w.Has("warg", "wolf") || w.Has("beast") && w.Has("shade"))
        {
            // The u suffixes are needed: var would infer int without them, and an int variable
            // doesn't convert implicitly to uint. Frost beats shade here but not for the eyes, so
            // a frost shade wolf gets skin 0x9CC4DE and eyes 0xE88AFF.
            var skin =
                w.Has("frost") ? 0x9CC4DEu
                : w.Has("shade") ? 0x5A4A7Eu
                : w.Has("alpha") ? 0x4A4556u
                : 0x8A6A50u;
            return New(Body.Wolf, Role.Brawler, element) with { Skin = skin, Eyes = w.Has("shade") ? 0xE88AFF : null, Size = 1.12f };
        }

        if (w.Has("rat"))
        {
            return New(Body.Rat, Role.Brawler, Element.Fire) with { Skin = w.Has("giant", "large") ? 0x6E5F66u : 0x9A8478u, Size = 0.82f };
        }

        if (w.Has("bat"))
        {
            return New(Body.Bat, Role.Brawler, Element.Shadow);
        }

        if (w.Has("beetle", "critter", "spitter"))
        {
            var acid = w.Has("critter", "spitter");
            return New(Body.Beetle, Role.Brawler, Element.Nature) with
            {
                Skin =
                    acid ? 0xC98A2Eu
                    : w.Has("giant") ? 0x6A4FA8u
                    : null,
            };
        }

        if (w.Has("crab"))
        {
            return New(Body.Crab, Role.Brawler, Element.Fire) with
            {
                Skin =
                    w.Has("large") ? 0xB8406Au
                    : w.Has("medium") ? 0xE8843Cu
                    : null,
            };
        }

        if (w.Has("leech"))
        {
            return New(Body.Leech, Role.Brawler, Element.Nature) with { Skin = w.Has("acid") ? 0x8FBF3Au : null };
        }

        if (w.Has("tentacle", "plant"))
        {
            return New(Body.Tentacle, Role.Brawler, Element.Nature) with
            {
                Skin = w.Has("evolved") ? 0x8A5AB8u : null,
                Size = w.Has("evolved") ? 1.2f : 1,
            };
        }

        if (w.Has("treant", "tree"))
        {
            return New(Body.Treant, Role.Brawler, Element.Nature) with
            {
                Size = 1.08f,
                Colors = w.Has("dark") ? new Palette(0x6A4FA8, 0x9A6AD0, 0x3A2A5E, 0xC0F560, 0x4A3A70) : null,
            };
        }

        if (w.Has("myconid"))
        {
            return New(Body.Mushroom, Role.Brawler, Element.Nature) with { Skin = w.Has("dark") ? 0x7A4FB8u : null };
        }

        if (w.Has("slime"))
        {
            // Mage switches role, element and skin together, whereas purple borrows only the skin:
            // a purple slime remains a Nature brawler.
            return New(Body.Slime, w.Has("mage") ? Role.Mage : Role.Brawler, w.Has("mage") ? Element.Water : Element.Nature) with
            {
                Skin =
                    w.Has("mage", "purple") ? 0xA878E8u
                    : w.Has("green") ? 0x6FCF5Au
                    : 0x58C8B0u,
            };
        }

        if (w.Has("beholder"))
        {
            // Only small ones vary. The labels skin and eyes make two separate picks of three
            // colours each, so up to nine pairings can come out.
            return New(Body.Eye, Role.Mage, Element.Fire) with
            {
                Skin = w.Has("small") ? hash.Pick("skin", 0x5F8FCBu, 0xB85A6Au, 0x5FA87Au) : null,
                Eyes = w.Has("small") ? hash.Pick("eyes", 0x6FE8FFu, 0xFFB52Eu, 0xC0F560u) : null,
            };
        }

        if (w.Has("elemental"))
        {
            return Elemental(w);
        }

        if (w.Has("shade", "shadeling", "ghost", "spirit"))
        {
            return Spirit(w);
        }

        // Reached by a beast that matched nothing above. Null tells the caller that the name is no
        // creature known here.
        return w.Has("beast")
            ? New(Body.Brute, Role.Brawler, Element.Nature) with
            {
                Skin = 0x7A8F4A,
                Headgear = Headgear.Antlers,
                Eyes = 0xFFB52E,
            }
            : null;
    }

    /// <summary>
    /// The weapon is read from the words and not from the role, magic and aoe before melee and
    /// tank; with neither group the hands stay empty.
    /// </summary>
    private static CharacterDesign Elemental(Words w) =>
        New(Body.Elemental, RoleOf(w, Role.Brawler), ElementOf(w, Element.Light)) with
        {
            Size = 0.9f,
            Colors =
                w.Has("air") ? s_air
                : w.Has("earth") ? s_earth
                : null,
            Headgear = w.Has("summoner", "spawner") ? Headgear.Crown : Headgear.None,
            Weapon =
                w.Has("magic", "aoe") ? Weapon.Staff
                : w.Has("melee", "tank") ? Weapon.Claws
                : Weapon.None,
        };

    private static CharacterDesign Spirit(Words w)
    {
        if (!w.Has("shade", "shadeling"))
        {
            if (w.Has("restless"))
            {
                return New(Body.Ghost, Role.Brawler, Element.Nature) with
                {
                    Skin = w.Has("frozen") ? 0x9FD8F2u : 0xA8E6CFu,
                    Eyes = 0xE8FF9A,
                    Weapon = Weapon.Lantern,
                    Headgear = Headgear.Hood,
                    Colors = new Palette(0x4E7C82, 0x7FC9B4, 0x35525F, 0xD4FF6A, 0x35525F),
                };
            }

            // Frozen outranks ancestral for the skin only: a frozen ancestral spirit is 0x8FD0F0
            // but keeps the Light element and the horns.
            var ancestor = w.Has("ancestral");
            return New(Body.Ghost, Role.Brawler, ancestor ? Element.Light : Element.Water) with
            {
                Skin =
                    w.Has("frozen") ? 0x8FD0F0u
                    : ancestor ? 0xFFE9B0u
                    : null,
                Headgear = ancestor ? Headgear.Horned : Headgear.None,
            };
        }

        var frost = w.Has("frost");
        var fire = w.Has("fire");
        // Frost is asked before fire in all three choices, so element, skin and eyes agree. A name
        // that is exactly shade gets claws too, with no further word needed.
        var design = New(
            Body.Ghost,
            Role.Brawler,
            frost ? Element.Water
                : fire ? Element.Fire
                : Element.Shadow
        ) with
        {
            Skin =
                frost ? 0x5A7FC0u
                : fire ? 0x8A3A48u
                : 0x6A5298u,
            Eyes =
                frost ? 0x9FF4FFu
                : fire ? 0xFFC23Eu
                : 0xFF9AF0u,
            Weapon = w.Has("melee", "hulk", "teleporter") || w.Flat == "shade" ? Weapon.Claws : Weapon.None,
        };
        // From here each step overwrites the ones before: a hulk summoner keeps size 1.3 but
        // trades horns for the hood, and boss or dread then puts crown and claws over either.
        design = w.Has("shadeling") ? design with { Size = 0.72f } : design;
        design = w.Has("hulk") ? design with { Size = 1.3f, Headgear = Headgear.Horned } : design;
        design = w.Has("witch") ? design with { Headgear = Headgear.WizardHat } : design;
        design = w.Has("summoner", "teleporter", "ranged") ? design with { Headgear = Headgear.Hood } : design;
        return w.Flat.Contains("boss") || w.Has("dread") ? design with { Headgear = Headgear.Crown, Weapon = Weapon.Claws } : design;
    }
}
