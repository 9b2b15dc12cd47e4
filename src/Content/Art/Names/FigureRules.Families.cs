/*
 * Turns the words of a name into a Figure: body, role, element, colours and gear. Thing, Creature
 * and Fighter each test for words they know and return null when none fits, while Person gives a
 * figure for any words. Tests run from top to bottom and the first match returns, so special cases
 * must stay above general ones. Inside a family, a base figure is built first and then changed by
 * with expressions, where a later one overrides an earlier one. Has with several words is met by
 * any of them. Choices the words leave open come from the hash, under a label for each trait.
 */
namespace Brightoak.Content.Art;

internal static partial class FigureRules
{
    /// <summary>
    /// Handles objects and buildings. Order decides mixed names: "bomb tower" becomes a bomb
    /// because that test comes first. The element read at the top serves only the stone case at the
    /// end; the other cases fix their own or read it again with another fallback.
    /// </summary>
    private static Figure? Thing(Words w)
    {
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
            // The scaled word only changes the fallback element; the skin is chosen separately,
            // with ice ahead of scaled and scaled ahead of tough.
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
            // Portal and heart share a body; a heart differs by taking the Nature palette while
            // its element stays Shadow.
            return New(Body.Portal, Role.Brawler, Element.Shadow) with { Colors = w.Has("heart") ? Palette.Of(Element.Nature) : null };
        }

        if (w.Has("castle"))
        {
            return New(Body.Castle, Role.Brawler, ElementOf(w, Element.Water));
        }

        if (w.Has("tower") || w.Has("race"))
        {
            // Debuff outranks a named element, so a "fire debuff tower" is Shadow.
            return New(Body.Tower, Role.Brawler, w.Has("debuff") ? Element.Shadow : ElementOf(w, Element.Water)) with
            {
                Size = w.Has("lightning") ? 1.1f : 1,
            };
        }

        if (w.Has("ballista", "siege"))
        {
            return New(Body.Ballista, Role.Archer, ElementOf(w, w.Has("slowing") ? Element.Water : Element.Fire));
        }

        return w.Has("totem", "pillar", "stone") ? New(Body.Stone, Role.Brawler, StoneElement(w, element)) : null;
    }

    /// <summary>
    /// What a stone does outranks the element in its name: a "fire totem" is Nature, and a stone
    /// that summons or spawns is Shadow unless it is also a totem or support. Other stones keep the
    /// element Thing passed in, with Fire as its fallback.
    /// </summary>
    private static Element StoneElement(Words w, Element other) =>
        w.Has("totem", "support") ? Element.Nature
        : w.Has("summon", "spawn") ? Element.Shadow
        : other;

    private static Figure? Creature(Words w, StableHash hash)
    {
        var element = ElementOf(w, Element.Shadow);
        // Must stay above the spider test, or a goblin on a spider would come out as a bare
        // spider. The mount is a spider if the name has one and a wolf otherwise. Spear and horns
        // replace what Goblin chose, but a boss keeps its size, cape and rarity.
        if (w.Has("goblin") && w.Has("spider", "rider"))
        {
            return Goblin(w, hash) with
            {
                Mount = w.Has("spider") ? Body.Spider : Body.Wolf,
                Weapon = Weapon.Spear,
                Headgear = Headgear.Horned,
            };
        }

        if (w.Has("troll") && w.Has("spider") || w.Has("spider"))
        {
            // Skin and size are decided apart: an "ice troll spider" takes the ice skin but still
            // the troll size of 1.15.
            return New(Body.Spider, Role.Brawler, element) with
            {
                Skin =
                    w.Has("ice") ? 0x5F9CCB
                    : w.Has("troll") ? 0x4F8A7A
                    : w.Has("large") ? 0x7A3048
                    : w.Has("small") ? 0x6E5A4A
                    : null,
                Size = w.Has("troll") ? 1.15f : 0.95f,
            };
        }

        // And binds tighter than or: warg or wolf is enough alone, but beast needs shade too. This
        // has to come before the ghost test, which would catch the shade, and before the plain
        // beast at the end.
        if (w.Has("warg", "wolf") || w.Has("beast") && w.Has("shade"))
        {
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
            // Critters and spitters share the acid skin, which also wins over giant.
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
            // Mage changes three things at once: role, element and skin. Its skin is tested first,
            // so a "green mage slime" is still purple.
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
            // Small ones pick skin and eyes under separate labels, so the two vary apart and three
            // by three pairs are possible. For others both are null.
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

        // Reached only by beasts without shade, since the wolf test took those. Without beast the
        // answer is null, which tells the caller that no creature fits.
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
    /// Element has no value for air or earth, so those two are told apart by palette, while the
    /// element comes from ElementOf with Light as its fallback. Staff words are tested before claw
    /// words: a "melee aoe" elemental gets a staff.
    /// </summary>
    private static Figure Elemental(Words w) =>
        New(Body.Elemental, RoleOf(w, Role.Brawler), ElementOf(w, Element.Light)) with
        {
            Size = 0.9f,
            Colors =
                w.Has("air") ? Air
                : w.Has("earth") ? Earth
                : null,
            Headgear = w.Has("summoner", "spawner") ? Headgear.Crown : Headgear.None,
            Weapon =
                w.Has("magic", "aoe") ? Weapon.Staff
                : w.Has("melee", "tank") ? Weapon.Claws
                : Weapon.None,
        };

    private static Figure Spirit(Words w)
    {
        // Ghosts and spirits leave here. Their element depends on ancestral alone, and frozen wins
        // over the ancestral skin.
        if (!w.Has("shade", "shadeling"))
        {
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

        // Frost wins over fire in element, skin and eyes alike, so keep the three choices in the
        // same order.
        var frost = w.Has("frost");
        var fire = w.Has("fire");
        var figure = New(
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
        // Each line works on the result of the one before. A "shade hulk summoner" first gets
        // horns and size 1.3, then the hood replaces the horns and the size stays. Boss or dread
        // comes last, so crown and claws win over everything above.
        figure = w.Has("shadeling") ? figure with { Size = 0.72f } : figure;
        figure = w.Has("hulk") ? figure with { Size = 1.3f, Headgear = Headgear.Horned } : figure;
        figure = w.Has("witch") ? figure with { Headgear = Headgear.WizardHat } : figure;
        figure = w.Has("summoner", "teleporter", "ranged") ? figure with { Headgear = Headgear.Hood } : figure;
        return w.Flat.Contains("boss") || w.Has("dread") ? figure with { Headgear = Headgear.Crown, Weapon = Weapon.Claws } : figure;
    }

    /// <summary>
    /// The kinds are tested in turn, so a "goblin skeleton" is a goblin. A goblin spawner is a hut,
    /// not a fighter. A null result means no kind fits.
    /// </summary>
    private static Figure? Fighter(Words w, StableHash hash)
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

    /// <summary>
    /// Starts with a picked club, mace or sword, then lets each trade in the name replace weapon
    /// and headgear. Traits that a later line leaves unset stay: a "goblin knight shaman" ends with
    /// staff and skull mask but keeps the knight's shield.
    /// </summary>
    private static Figure Goblin(Words w, StableHash hash)
    {
        var element = ElementOf(w, Element.Nature);
        var skin = element switch
        {
            Element.Water => 0x6FC4CFu,
            Element.Fire => 0xE58A42u,
            Element.Shadow => 0x9A7AC8u,
            _ => Palette.Goblin,
        };
        // Nature is the fallback above and is turned into Fire here, after the skin was chosen. So
        // a goblin with no element is goblin-coloured but of Fire, and one named Nature is treated
        // the same. Light keeps its element and the common skin.
        var figure = New(Body.Goblin, RoleOf(w, Role.Brawler), element == Element.Nature ? Element.Fire : element) with
        {
            Skin = skin,
            Weapon = hash.Pick("weapon", Weapon.Club, Weapon.Mace, Weapon.Sword),
        };
        figure = w.Has("axe") ? figure with { Weapon = Weapon.Axe, Headgear = Headgear.Headband } : figure;
        figure = w.Has("spear", "ranged") ? figure with { Weapon = Weapon.Spear, Headgear = Headgear.Bandana } : figure;
        // The spear test stops a "spear thrower" from trading the spear for a bomb; an "axe
        // thrower" does get the bomb.
        figure = w.Has("thrower") && !w.Has("spear") ? figure with { Weapon = Weapon.Bomb, Headgear = Headgear.Bandana } : figure;
        figure = w.Has("shooter") ? figure with { Weapon = Weapon.Crossbow, Headgear = Headgear.Hood } : figure;
        figure = w.Has("knight") ? figure with { Weapon = Weapon.Sword, Shield = true, Headgear = Headgear.Plume } : figure;
        figure = w.Has("shaman") ? figure with { Weapon = Weapon.Staff, Headgear = Headgear.SkullMask } : figure;
        figure = w.Has("drummer") ? figure with { Weapon = Weapon.Mace, Headgear = Headgear.Antlers, Cape = true } : figure;
        // Contains searches Flat for the letters, so boss also counts inside a longer run. It is
        // last, so hammer and crown replace any trade's gear.
        return w.Flat.Contains("boss")
            ? figure with
            {
                Weapon = Weapon.Hammer,
                Headgear = Headgear.Crown,
                Cape = true,
                Size = 1.2f,
                Rarity = Rarity.Legendary,
            }
            : figure;
    }

    private static Figure Troll(Words w)
    {
        var ice = w.Has("ice");
        // Weapon and headgear rank the words differently: a ranged ice troll has a spear with
        // horns, a ranged summoner a spear with the skull mask. With Headgear.None, Humanoid adds
        // bristles to this body.
        var figure = New(Body.Brute, Role.Brawler, ice ? Element.Water : Element.Fire) with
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
            ? figure with
            {
                Weapon = Weapon.Hammer,
                Headgear = Headgear.Crown,
                Cape = true,
                Rarity = Rarity.Legendary,
                Size = 0.95f,
            }
            : figure;
    }

    /// <summary>
    /// The element is fixed to Fire whatever the name says; only the role is read from the words.
    /// Of several trades the first listed decides the weapon, and a name with none gets a spear.
    /// Champions and bosses then swap it for an axe.
    /// </summary>
    private static Figure Lizard(Words w, StableHash hash)
    {
        var figure = New(Body.Lizard, RoleOf(w, Role.Brawler), Element.Fire) with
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
            ? figure with
            {
                Weapon = Weapon.Axe,
                Headgear = Headgear.Crown,
                Cape = true,
                Rarity = Rarity.Legendary,
            }
            : figure;
    }

    private static Figure Skeleton(Words w)
    {
        // The base carries a shield, so the giant, spawner and lich variants below must clear it
        // themselves along with changing the weapon. Lich comes last and wins: a "giant lich" has
        // scythe and crown.
        var figure = New(Body.Skeleton, Role.Tank, Element.Shadow) with { Weapon = Weapon.Sword, Shield = true, Headgear = Headgear.Plume };
        figure = w.Has("giant") ? figure with { Weapon = Weapon.Hammer, Shield = false, Headgear = Headgear.Horned } : figure;
        figure = w.Has("spawner")
            ? figure with
            {
                Role = Role.Mage,
                Weapon = Weapon.Staff,
                Shield = false,
                Headgear = Headgear.Hood,
            }
            : figure;
        return w.Has("lich")
            ? figure with
            {
                Role = Role.Mage,
                Weapon = Weapon.Scythe,
                Shield = false,
                Headgear = Headgear.Crown,
                Cape = true,
                Eyes = 0x9CFF7A,
                Rarity = Rarity.Epic,
            }
            : figure;
    }

    private static Figure Zombie(Words w, StableHash hash)
    {
        // A zombie brute leaves early with the Brute body and club; the others keep empty hands
        // and pick one of two hair styles.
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

    /// <summary>
    /// Takes any words, so it never returns null. An armour name returns at once as a dark knight
    /// whose helmet slits show the eye colour set here. Others start from a hero built by
    /// Heroes.Someone, and the blocks below overwrite parts of it.
    /// </summary>
    private static Figure Person(Words w, StableHash hash)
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

        // The picked numbers are cast to enums, so 6 and 5 must keep step with the values of Role
        // and Element.
        var role = RoleOf(w, w.Has("brute", "minion", "guy") ? Role.Brawler : (Role)hash.Pick("role", 6));
        var figure = Heroes.Someone(hash, role, ElementOf(w, (Element)hash.Pick("element", 5))) with
        {
            Rarity = Rarity.Common,
            Skin = hash.Pick<uint>("skin", Palette.SkinTones),
        };
        if (w.Has("fey"))
        {
            figure = figure with
            {
                Skin = 0xA9A0DE,
                Eyes = 0xC0F560,
                HairColor = 0x5FBF8A,
                Headgear = w.Has("archer") ? Headgear.Leaves : Headgear.Antlers,
                Hair = Hair.Long,
                Colors = new Palette(0x5A4A9E, 0x5FBF8A, 0x2F2858, 0xC0F560, 0x5FBF8A),
            };
        }

        // A bandit with psion skips this block and only gets the psion eyes further down. Colors
        // is cleared here so that a palette set by the fey block does not stay.
        if (w.Has("psion") && !w.Has("bandit"))
        {
            figure = figure with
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
            figure = figure with
            {
                Colors = Blood,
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
            // Replaces headgear, palette and eyes from the blocks above; eyes become null unless
            // the bandit is also a psion.
            figure = figure with
            {
                Element = Element.Fire,
                Colors = new Palette(0x9A5A3A, 0xC9A15A, 0x5A3A34, 0xFFB52E, 0x3A2A24),
                Headgear =
                    w.Has("shield") ? Headgear.Horned
                    : w.Has("archer") ? Headgear.MaskedHood
                    : Headgear.Bandana,
                Eyes = w.Has("psion") ? 0xFF8AF0 : null,
            };
        }

        // Shield is set both ways, so a brute without the word loses one the hero came with.
        figure = w.Has("brute")
            ? figure with
            {
                Size = 1.22f,
                Weapon = w.Has("shield") ? Weapon.Mace : Weapon.Hammer,
                Shield = w.Has("shield"),
            }
            : figure;
        figure = w.Has("gnome")
            ? figure with
            {
                Size = 0.72f,
                Beard = Beard.Long,
                Headgear = Headgear.WizardHat,
                Hair = Hair.Short,
            }
            : figure;
        // Comes after the gnome and bandit choices, so a wizard's hat and staff win over them.
        figure = w.Has("wizard", "witch") ? figure with { Headgear = Headgear.WizardHat, Weapon = Weapon.Staff } : figure;
        // Last to set the size, so a "brute guy" ends at 1.2, not 1.22.
        return w.Has("guy") ? figure with { Size = 1.2f } : figure;
    }
}
