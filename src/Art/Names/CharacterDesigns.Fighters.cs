namespace Brightoak.Art;

internal static partial class CharacterDesigns
{
    private static CharacterDesign? Fighter(Words w, StableHash hash)
    {
        if (w.Has("goblin"))
        {
            return w.Has("spawner") ? New(Body.Hut, Role.Brawler, ElementOf(w, Element.Fire)) : Goblin(w, hash);
        }

        if (w.Has("troll"))
        {
            return Troll(w);
        }

        if (w.Has("golem", "wargolem"))
        {
            return New(Body.Golem, Role.Brawler, w.Has("wargolem") ? Element.Fire : Element.Nature) with
            {
                Weapon = w.Has("wargolem") ? Weapon.Hammer : Weapon.None,
                Skin = w.Has("wargolem") ? 0x86809Eu : null,
            };
        }

        if (w.Has("scaled"))
        {
            return Lizard(w, hash);
        }

        if (w.Has("sceletor", "skeleton", "lich", "undead"))
        {
            return Skeleton(w);
        }

        return w.Has("zombie") || w.Has("restless") ? Zombie(w, hash) : null;
    }

    private static CharacterDesign Goblin(Words w, StableHash hash)
    {
        var element = ElementOf(w, Element.Nature);
        var skin = element switch
        {
            Element.Water => 0x6FC4CFu,
            Element.Fire => 0xE58A42u,
            Element.Shadow => 0x9A7AC8u,
            _ => Palette.Goblin,
        };
        var design = New(Body.Goblin, RoleOf(w, Role.Brawler), element == Element.Nature ? Element.Fire : element) with
        {
            Skin = skin,
            Weapon = hash.Pick("weapon", Weapon.Club, Weapon.Mace, Weapon.Sword),
        };
        design = w.Has("axe") ? design with { Weapon = Weapon.Axe, Headgear = Headgear.Headband } : design;
        design = w.Has("spear") ? design with { Weapon = Weapon.Spear, Headgear = Headgear.Bandana } : design;
        design = w.Has("ranged")
            ? design with
            {
                Weapon = Weapon.Bow,
                Headgear = Headgear.FeatherCap,
                Colors = Palette.Of(Element.Shadow),
            }
            : design;
        design = w.Has("melee") ? design with { Weapon = Weapon.Daggers, Skin = 0xD2CC48 } : design;
        design = w.Has("thrower") && !w.Has("spear") ? design with { Weapon = Weapon.Bomb, Headgear = Headgear.Bandana } : design;
        design = w.Has("shooter") ? design with { Weapon = Weapon.Crossbow, Headgear = Headgear.Hood } : design;
        design = w.Has("knight") ? design with { Weapon = Weapon.Sword, Shield = true, Headgear = Headgear.Plume } : design;
        design = w.Has("shaman") ? design with { Weapon = Weapon.Staff, Headgear = Headgear.SkullMask } : design;
        design = w.Has("drummer") ? design with { Weapon = Weapon.Mace, Headgear = Headgear.Antlers, Drum = true } : design;
        return w.Flat.Contains("boss")
            ? design with
            {
                Weapon = Weapon.Hammer,
                Headgear = Headgear.Crown,
                Cape = true,
                Size = 1.2f,
                Rarity = Rarity.Legendary,
            }
            : design;
    }

    private static CharacterDesign Troll(Words w)
    {
        var ice = w.Has("ice");
        var design = New(Body.Brute, Role.Brawler, ice ? Element.Water : Element.Fire) with
        {
            Skin =
                ice ? 0xA9D6EAu
                : w.Has("blasted") ? 0x8A6A78u
                : w.Has("summoner") ? 0x7F9A6Au
                : null,
            Weapon =
                w.Has("ranged") ? Weapon.Spear
                : w.Has("summoner") ? Weapon.Staff
                : ice ? Weapon.Axe
                : Weapon.Club,
            Headgear =
                w.Has("summoner") ? Headgear.SkullMask
                : ice ? Headgear.Horned
                : Headgear.None,
        };
        return w.Flat.Contains("boss")
            ? design with
            {
                Weapon = Weapon.Hammer,
                Headgear = Headgear.Crown,
                Cape = true,
                Rarity = Rarity.Legendary,
                Size = 0.95f,
            }
            : design;
    }

    private static CharacterDesign Lizard(Words w, StableHash hash)
    {
        var design = New(Body.Lizard, RoleOf(w, Role.Brawler), Element.Fire) with
        {
            Skin = hash.Pick("skin", Palette.Lizard, 0x5FA84Au, 0xC98A3Au, 0x4F8AC0u),
            Weapon =
                w.Has("caster") ? Weapon.Staff
                : w.Has("jumper") ? Weapon.Claws
                : w.Has("stunner") ? Weapon.Mace
                : w.Has("skirmisher") ? Weapon.Daggers
                : Weapon.Spear,
        };
        return w.Has("champion") || w.Flat.Contains("boss")
            ? design with
            {
                Weapon = Weapon.Axe,
                Headgear = Headgear.Crown,
                Cape = true,
                Rarity = Rarity.Legendary,
            }
            : design;
    }

    private static CharacterDesign Skeleton(Words w)
    {
        // Those on the heroes' side have polished their armour.
        var ally = w.Has("jargen");
        var design = New(Body.Skeleton, Role.Tank, ally ? Element.Shadow : Element.Fire) with
        {
            Weapon = Weapon.Sword,
            Shield = true,
            Headgear = Headgear.Plume,
            Metal = ally ? Palette.Steel : 0x8A5A48,
        };
        design = w.Has("giant") ? design with { Weapon = Weapon.Hammer, Shield = false, Headgear = Headgear.Horned } : design;
        design = w.Has("spawner")
            ? design with
            {
                Role = Role.Mage,
                Weapon = Weapon.Staff,
                Shield = false,
                Headgear = Headgear.Hood,
            }
            : design;
        return w.Has("lich")
            ? design with
            {
                Role = Role.Mage,
                Weapon = Weapon.Scythe,
                Shield = false,
                Headgear = Headgear.Crown,
                Cape = true,
                Eyes = 0x9CFF7A,
                Rarity = Rarity.Epic,
            }
            : design;
    }

    private static CharacterDesign Zombie(Words w, StableHash hash)
    {
        if (w.Has("brute"))
        {
            return New(Body.Brute, Role.Brawler, Element.Shadow) with { Skin = Palette.Zombie, Weapon = Weapon.Club, Eyes = 0xF2F0A0 };
        }

        return New(Body.Zombie, Role.Brawler, Element.Nature) with
        {
            Weapon = Weapon.None,
            Hair = hash.Pick("hair", Hair.Short, Hair.Spiky),
            HairColor = 0x5A4A52,
            Eyes = w.Has("resurrected") ? 0xB8FF7A : null,
        };
    }
}
