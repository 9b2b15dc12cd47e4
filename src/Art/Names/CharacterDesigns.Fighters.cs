/*
 * Builds the looks of humanoid fighters from the words of a name: goblins, trolls, golems,
 * lizards, skeletons and zombies. Fighter picks the kind by the first test that matches and hands
 * over to its builder, or returns null when no kind fits. The builders begin with a base design
 * and change it through with expressions, so later steps win. Where a kind has a boss look, it
 * comes last and hangs on Flat containing boss anywhere, not on Has. Only Goblin draws on the
 * hash.
 */
namespace Brightoak.Art;

internal static partial class CharacterDesigns
{
    /// <summary>Rust and soot: no hero wears them, so that a goblin's helmet isn't taken for a knight's.</summary>
    private static readonly Palette s_goblinRags = new(0x4A3C48, 0xE08A2E, 0x3A2A33, 0xFFB52E, 0x5A3A2A);

    private static CharacterDesign? Fighter(Words w, StableHash hash)
    {
        if (w.Has("goblin"))
        {
            // A goblin spawner is the hut itself rather than a goblin, so it skips Goblin and with
            // it the picked weapon.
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
            return Lizard(w);
        }

        if (w.Has("sceletor", "skeleton", "lich", "undead"))
        {
            return Skeleton(w);
        }

        return w.Has("zombie") || w.Has("restless") ? Zombie(w) : null;
    }

    private static CharacterDesign Goblin(Words w, StableHash hash)
    {
        // Skin follows this element before it is remapped below. Nature, the fallback, gives the
        // usual goblin skin and then becomes Fire for the design, while a goblin whose element is
        // Fire from the start gets 0xE58A42. Remapping first would give every Nature goblin that
        // colour.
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
        // Each step replaces what it sets and keeps the rest: a ranged goblin knight loses bow and
        // feather cap to sword and plume. The weapon picked above survives only if none of these
        // words occurs.
        design = w.Has("axe") ? design with { Weapon = Weapon.Axe, Headgear = Headgear.Headband } : design;
        design = w.Has("spear") ? design with { Weapon = Weapon.Spear, Headgear = Headgear.Bandana } : design;
        design = w.Has("ranged") ? design with { Weapon = Weapon.Bow, Headgear = Headgear.FeatherCap, Colors = s_goblinRags } : design;
        // Melee paints over the skin chosen from the element, so the element no longer shows in
        // it.
        design = w.Has("melee") ? design with { Weapon = Weapon.Daggers, Skin = 0xD2CC48 } : design;
        // Without the check for spear, a spear thrower would end up with a bomb.
        design = w.Has("thrower") && !w.Has("spear") ? design with { Weapon = Weapon.Bomb, Headgear = Headgear.Bandana } : design;
        design = w.Has("shooter") ? design with { Weapon = Weapon.Crossbow, Headgear = Headgear.Hood } : design;
        design = w.Has("knight")
            ? design with
            {
                Weapon = Weapon.Sword,
                Shield = true,
                Headgear = Headgear.Plume,
                Metal = 0x5E5668,
                Colors = s_goblinRags,
            }
            : design;
        design = w.Has("shaman") ? design with { Weapon = Weapon.Staff, Headgear = Headgear.SkullMask, Bone = 0x6A5666 } : design;
        design = w.Has("drummer") ? design with { Weapon = Weapon.Mace, Headgear = Headgear.Antlers, Drum = true } : design;
        // Shield, drum, metal and skin from the steps above remain, so a drummer boss still has
        // his drum beside hammer and crown.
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
        // Each choice has its own order. An ice summoner shows it: ice wins the skin, 0xA9D6EA,
        // but summoner wins the staff and the skull mask; with ranged in the name as well, the
        // weapon would be a spear.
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

    private static CharacterDesign Lizard(Words w)
    {
        // The first kind that matches returns, so a name with both caster and boss gets the
        // caster's look. The spear stays unless a kind replaces it, which the skirmisher, though
        // an Archer by role, doesn't do.
        var design = New(Body.Lizard, RoleOf(w, Role.Brawler), Element.Fire) with { Weapon = Weapon.Spear };
        if (w.Has("caster"))
        {
            return design with
            {
                Skin = 0x3FA98C,
                Weapon = Weapon.Staff,
                Ornaments = Ornament.Frill,
                Colors = new Palette(0xE8543A, 0xFFC04A, 0x2A5A60, 0x8FF6FF, 0x2A5A60),
            };
        }

        if (w.Has("jumper"))
        {
            return design with
            {
                Skin = 0x7FB53A,
                Weapon = Weapon.Claws,
                Ornaments = Ornament.Crest,
                Colors = new Palette(0x7A3FB0, 0xF2723A, 0x3A3060, 0xFFB52E, 0x3A3060),
            };
        }

        if (w.Has("stunner"))
        {
            return design with
            {
                Skin = 0xC99A52,
                Weapon = Weapon.Mace,
                Ornaments = Ornament.Shell,
                Colors = new Palette(0x7A5A48, 0xB8804A, 0x4A3A3A, 0xFFE15A, 0x4A3A3A),
                Size = 1.12f,
            };
        }

        if (w.Has("skirmisher"))
        {
            return design with
            {
                Role = Role.Archer,
                Skin = 0x4F8AC0,
                Ornaments = Ornament.Feathers,
                Colors = new Palette(0xE03F5A, 0xFFD04A, 0x2F3A68, 0xFFB52E, 0x2F3A68),
            };
        }

        // Ornaments is a set of flags, so | joins sail and horns in one value.
        return w.Has("champion") || w.Flat.Contains("boss")
            ? design with
            {
                Skin = 0xB84A3A,
                Eyes = 0xFFE15A,
                Weapon = Weapon.Axe,
                Ornaments = Ornament.Sail | Ornament.Horns,
                Colors = new Palette(0xF2943A, 0x5A2A4A, 0x4A2038, 0xFFB52E, 0x4A2038),
                Rarity = Rarity.Legendary,
            }
            : design;
    }

    private static CharacterDesign Skeleton(Words w)
    {
        // Those on the heroes' side have polished their armour.
        var ally = w.Has("jargen");
        // Being an ally changes element and metal only, and no later step touches these, so an
        // allied lich still has Shadow and steel.
        var design = New(Body.Skeleton, Role.Tank, ally ? Element.Shadow : Element.Fire) with
        {
            Weapon = Weapon.Sword,
            Shield = true,
            Headgear = Headgear.Plume,
            Metal = ally ? Palette.Steel : 0x8A5A48,
        };
        design = w.Has("giant") ? design with { Weapon = Weapon.Hammer, Shield = false, Headgear = Headgear.Horned } : design;
        // Spawner comes after giant and wins: a giant spawner holds the staff and wears the hood.
        design = w.Has("spawner")
            ? design with
            {
                Role = Role.Mage,
                Weapon = Weapon.Staff,
                Shield = false,
                Headgear = Headgear.Hood,
            }
            : design;
        // The boss look below belongs to liches; other skeletons leave here, boss or not.
        if (!w.Has("lich"))
        {
            return design;
        }

        // Built on the skeleton's design, the lich has to take back the shield and the tank's
        // role.
        var lich = design with
        {
            Role = Role.Mage,
            Weapon = Weapon.Staff,
            Shield = false,
            Headgear = Headgear.Hood,
            Ornaments = Ornament.Collar,
            Eyes = 0x9CFF7A,
            Colors = new Palette(0x3F4C7A, 0x6FA88C, 0x2A2E52, 0x9CFF7A, 0x2A2E52),
            Rarity = Rarity.Epic,
        };
        // Assigning Ornaments replaces the whole set, so Collar is repeated to keep it beside
        // Souls.
        return w.Flat.Contains("boss")
            ? lich with
            {
                Weapon = Weapon.Scythe,
                Headgear = Headgear.Crown,
                Ornaments = Ornament.Collar | Ornament.Souls,
                Cape = true,
                Colors = new Palette(0x5A2F86, 0x9CE06A, 0x30204E, 0x9CFF7A, 0x30204E),
                Rarity = Rarity.Legendary,
            }
            : lich;
    }

    /// <summary>
    /// Restless names come here too, without the word zombie. Brute is settled first because it
    /// takes another body and carries a gravestone; the others go unarmed.
    /// </summary>
    private static CharacterDesign Zombie(Words w)
    {
        if (w.Has("brute"))
        {
            return New(Body.Brute, Role.Brawler, Element.Shadow) with
            {
                Skin = 0x8FA6A0,
                Weapon = Weapon.Gravestone,
                Ornaments = Ornament.Bones,
                Colors = new Palette(0x5E7A4A, 0x8FA85A, 0x4A4450, 0xB8FF7A, 0x4A4450),
                Eyes = 0xF2F0A0,
                Metal = 0x6A6480,
            };
        }

        return New(Body.Zombie, Role.Brawler, Element.Nature) with
        {
            Weapon = Weapon.None,
            Ornaments = Ornament.Impaled,
            Colors = new Palette(0x5A6E9C, 0x8A5A48, 0x46425A, 0xB8FF7A, 0x46425A),
            Eyes = w.Has("resurrected") ? 0xB8FF7A : null,
        };
    }
}
