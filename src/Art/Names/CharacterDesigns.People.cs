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

        var role = RoleOf(w, w.Has("brute", "guy") ? Role.Brawler : (Role)hash.Pick("role", 6));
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

        if (w.Has("psion") && !w.Has("bandit"))
        {
            design = design with
            {
                Role = Role.Mage,
                Skin = 0xCBB8F0,
                Eyes = 0xFF8AF0,
                Headgear = hash.Pick("hat", Headgear.Hood, Headgear.Circlet, Headgear.Crown),
                Hair = Hair.None,
                Weapon = hash.Pick("staff", Weapon.Staff, Weapon.HolyStaff, Weapon.Crook),
                Colors = null,
                Element = Element.Shadow,
            };
        }

        if (w.Has("cultist"))
        {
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

        design = w.Has("brute")
            ? design with
            {
                Size = 1.22f,
                Weapon = w.Has("shield") ? Weapon.Mace : Weapon.Hammer,
                Shield = w.Has("shield"),
            }
            : design;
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
        return w.Has("guy") ? design with { Size = 1.2f } : design;
    }
}
