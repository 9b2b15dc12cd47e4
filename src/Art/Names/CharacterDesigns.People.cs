/*
 * Dresses people, and always gives a design, never null. Person returns fixed outfits for armor
 * and minion, sends psions to Psion, and otherwise starts from what Heroes.Someone makes of the
 * hash, a role and an element. Words such as fey, cultist, bandit, brute, gnome and wizard then
 * change that design in turn, and where two of them set the same property the later one stands.
 */
namespace Brightoak.Art;

internal static partial class CharacterDesigns
{
    private static CharacterDesign Person(Words w, StableHash hash)
    {
        if (w.Has("armor"))
        {
            return New(Body.Human, Role.Tank, Element.Shadow) with
            {
                Weapon = Weapon.Sword,
                Shield = true,
                Headgear = Headgear.GreatHelm,
                Eyes = 0xFF9AF0,
                Cape = true,
            };
        }

        if (w.Has("minion"))
        {
            return New(Body.Human, Role.Tank, Element.Water) with
            {
                Weapon = Weapon.Spear,
                Shield = true,
                Headgear = Headgear.Bandana,
                Hair = Hair.Short,
                Luggage = Luggage.Backpack,
            };
        }

        // Bandit psions stay out of Psion; they are dressed as bandits below and get the eyes
        // 0xFF8AF0 there.
        if (w.Has("psion") && !w.Has("bandit"))
        {
            return Psion(w);
        }

        // Without brute or guy the fallback role comes from the hash. The picked number is cast
        // straight to the enum, as for the element below, so 6, 5 and the order of the enum
        // members belong together; reordering them changes how people look.
        var role = RoleOf(w, w.Has("brute", "guy") ? Role.Brawler : (Role)hash.Pick("role", 6));
        // Someone's rarity and skin are replaced, and no later step touches rarity, so whoever
        // gets this far ends up Common.
        var design = Heroes.Someone(hash, role, ElementOf(w, (Element)hash.Pick("element", 5))) with
        {
            Rarity = Rarity.Common,
            Skin = hash.Pick<uint>("skin", Palette.SkinTones),
        };
        if (w.Has("fey"))
        {
            design = design with
            {
                Skin = 0xA9A0DE,
                Eyes = 0xC0F560,
                HairColor = 0x5FBF8A,
                Headgear = w.Has("archer") ? Headgear.Leaves : Headgear.Antlers,
                Hair = Hair.Long,
                Colors = new Palette(0x5A4A9E, 0x5FBF8A, 0x2F2858, 0xC0F560, 0x5FBF8A),
            };
        }

        if (w.Has("cultist"))
        {
            // Cape is assigned either way, so a cultist who is neither tank nor mage has none.
            design = design with
            {
                Colors = s_blood,
                Headgear =
                    w.Has("tank") ? Headgear.GreatHelm
                    : w.Has("alchemist") ? Headgear.MaskedHood
                    : Headgear.Hood,
                Eyes = 0xFFB05A,
                Cape = w.Has("tank", "mage"),
            };
        }

        if (w.Has("bandit"))
        {
            // Fire is forced, whatever element was found. Eyes become null for anyone but a psion,
            // which also clears what fey or cultist put there.
            design = design with
            {
                Element = Element.Fire,
                Colors = new Palette(
                    w.Has("archer") ? 0x4A6A8Au
                        : w.Has("brute") ? 0x4A4452u
                        : 0xA8323Cu,
                    0xC9A15A,
                    0x5A3A34,
                    0xFFB52E,
                    0x3A2A24
                ),
                Headgear =
                    w.Has("shield") ? Headgear.Horned
                    : w.Has("archer") ? Headgear.MaskedHood
                    : Headgear.Bandana,
                Eyes = w.Has("psion") ? 0xFF8AF0 : null,
            };
        }

        // Shield is set both ways, so a brute without that word has none.
        design = w.Has("brute")
            ? design with
            {
                Size = 1.22f,
                Weapon = w.Has("shield") ? Weapon.Mace : Weapon.Hammer,
                Shield = w.Has("shield"),
            }
            : design;
        // Running after brute, this shrinks a gnome brute from 1.22 to 0.72 but leaves him the
        // hammer.
        design = w.Has("gnome")
            ? design with
            {
                Size = 0.72f,
                Beard = Beard.Long,
                Headgear = Headgear.WizardHat,
                Hair = Hair.Short,
            }
            : design;
        design = w.Has("wizard", "witch") ? design with { Headgear = Headgear.WizardHat, Weapon = Weapon.Staff } : design;
        // Guy has the last word on size and gives 1.2 even to a gnome.
        return w.Has("guy") ? design with { Size = 1.2f } : design;
    }

    /// <summary>They share a skull too large for hats; what floats or grows beside it tells what each of them does.</summary>
    private static CharacterDesign Psion(Words w)
    {
        // This look, shards included, remains for a psion whom no word below describes.
        var design = New(Body.Human, Role.Mage, Element.Shadow) with
        {
            Skin = 0xC4B2EE,
            Eyes = 0xFF8AF0,
            Weapon = Weapon.Staff,
            Ornaments = Ornament.Cranium | Ornament.Shards,
            Rarity = Rarity.Rare,
        };
        // Tested before the trades, so a healer boss gets the boss's look and keeps the Mage role.
        if (w.Flat.Contains("boss"))
        {
            return design with
            {
                Weapon = Weapon.None,
                Ornaments = Ornament.Cranium | Ornament.Pincers | Ornament.Shards,
                Cape = true,
                Colors = new Palette(0x3A2A78, 0xFF7AC8, 0x241A4E, 0xFF8AF0, 0x241A4E),
                Rarity = Rarity.Legendary,
            };
        }

        // The first trade that matches wins, from healer down to spawner. Each names Cranium
        // again, because setting Ornaments replaces the whole set and the skull would go with the
        // shards. Only the healer changes role.
        return w.Has("healer")
                ? design with
                {
                    Role = Role.Healer,
                    Weapon = Weapon.HolyStaff,
                    Ornaments = Ornament.Cranium | Ornament.Halo,
                    Colors = new Palette(0xEDE6F8, 0x6FD8C8, 0x5A5A94, 0x9CFFE0, 0x5A5A94),
                }
            : w.Has("puller")
                ? design with
                {
                    Weapon = Weapon.Crook,
                    Ornaments = Ornament.Cranium | Ornament.Pincers,
                    Colors = new Palette(0x2F6FA8, 0xFFB04A, 0x234068, 0xFFC46A, 0x234068),
                }
            : w.Has("pusher")
                ? design with
                {
                    Weapon = Weapon.None,
                    Ornaments = Ornament.Cranium | Ornament.Discs,
                    Colors = new Palette(0xB83F6A, 0xFFC04A, 0x5A2848, 0xFFE08A, 0x5A2848),
                }
            : w.Has("harvester")
                ? design with
                {
                    Weapon = Weapon.Scythe,
                    Ornaments = Ornament.Cranium | Ornament.Jars,
                    Colors = new Palette(0x4A5A4E, 0xB8D84A, 0x2F3A40, 0xD4FF5A, 0x2F3A40),
                }
            : w.Has("spawner")
                ? design with
                {
                    Weapon = Weapon.Crook,
                    Ornaments = Ornament.Cranium | Ornament.Brood,
                    Colors = new Palette(0x5A3A9E, 0x6FB8FF, 0x33265E, 0xB8E4FF, 0x33265E),
                }
            : design;
    }
}
