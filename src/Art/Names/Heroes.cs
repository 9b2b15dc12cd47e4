/*
 * Gives each hero name a CharacterDesign, from a table of hand-made looks or, for names without an
 * entry, from Someone, which draws a person by hash. Look is the way in: it hashes the name, picks
 * one of the two sources and fills in the name, skin and hair colour left open. The draws hold no
 * state, since each one depends on the hash and its topic alone, so their order is free and a new
 * topic leaves the others unchanged. Renaming a topic, or resizing a list that is drawn from, does
 * change existing characters.
 */
namespace Brightoak.Art;

/// <summary>How the heroes look. The hash of the hero's name fills in whatever an entry leaves open.</summary>
internal static class Heroes
{
    /// <summary>
    /// The tones at index 0 and 1 are listed again to make them likelier: index 0 has three places
    /// in the list, index 1 has two and the others have one.
    /// </summary>
    private static readonly uint[] s_skins = [.. Palette.SkinTones, Palette.SkinTones[0], Palette.SkinTones[1], Palette.SkinTones[0]];
    /// <summary>
    /// Drawn from by position, so adding, removing or moving a colour gives new hair to heroes
    /// whose entry sets none.
    /// </summary>
    private static readonly uint[] s_hairColors = [0x5A3423, 0x2E2438, 0xF3CB62, 0xC4552E, 0xE8E4F0, 0xD98A3A, 0x7A3B5E];

    /// <summary>
    /// Keys are lower case and compared exactly. A key must also stand in Names, or Words won't
    /// recognise it and IsDrawn stays false. Entries that ignore the hash fix their rarity and
    /// skin; those that take it pass it to Of, which draws the rarity. A Skin or HairColor not set
    /// here stays null until Look fills it, so otho gets his hair colour by hash although he is
    /// drawn with Hair.None.
    /// </summary>
    private static readonly Dictionary<string, Func<StableHash, CharacterDesign>> s_looks = new()
    {
        ["raebert"] = _ =>
            Of(Role.Rogue, Element.Shadow, Weapon.Daggers, Headgear.Headband, Hair.Spiky, Rarity.Legendary) with
            {
                HairColor = 0x6A3A2A,
                Cape = true,
                Skin = Palette.SkinTones[0],
            },
        ["otho"] = _ =>
            Of(Role.Tank, Element.Fire, Weapon.Sword, Headgear.Plume, Hair.None, Rarity.Legendary) with
            {
                Shield = true,
                Cape = true,
                Skin = Palette.SkinTones[1],
            },
        ["dagmyr"] = _ =>
            Of(Role.Brawler, Element.Water, Weapon.Boomerang, Headgear.SkullMask, Hair.Braids, Rarity.Epic) with
            {
                HairColor = 0xE9DCC0,
                Cape = true,
                Skin = Palette.SkinTones[0],
            },
        ["adaline"] = _ =>
            Of(Role.Healer, Element.Light, Weapon.HolyStaff, Headgear.RoundCap, Hair.Ponytail, Rarity.Epic) with
            {
                Cape = true,
                CapeColor = 0x3FA9A0,
                Skin = Palette.SkinTones[0],
                HairColor = 0xF3CB62,
            },
        ["raol"] = _ =>
            Of(Role.Archer, Element.Nature, Weapon.Bow, Headgear.FeatherHood, Hair.Short, Rarity.Rare) with
            {
                Skin = Palette.SkinTones[1],
                HairColor = 0x9A5B2E,
            },
        ["niena"] = h => Of(Role.Archer, Element.Water, Weapon.Bow, Headgear.FeatherCap, Hair.Ponytail, h),
        ["elen"] = h => Of(Role.Archer, Element.Water, Weapon.Bow, Headgear.Circlet, Hair.Long, h) with { HairColor = 0xE8E4F0 },
        ["marthe"] = h =>
            Of(Role.Healer, Element.Nature, Weapon.Crook, Headgear.Leaves, Hair.Bun, h) with
            {
                Luggage = Luggage.FlowerBasket,
            },
        ["aul"] = h => Of(Role.Healer, Element.Fire, Weapon.HolyStaff, Headgear.Hood, Hair.None, h) with { Beard = Beard.Full },
        ["manoel"] = h => Of(Role.Healer, Element.Fire, Weapon.Staff, Headgear.Bandana, Hair.None, h) with { Beard = Beard.Goatee },
        ["fryg"] = h => Of(Role.Healer, Element.Water, Weapon.HolyStaff, Headgear.Veil, Hair.Long, h),
        ["zao"] = h =>
            Of(Role.Healer, Element.Air, Weapon.Crook, Headgear.StrawHat, Hair.None, h) with
            {
                Beard = Beard.Long,
                HairColor = 0xE8E4F0,
            },
        ["leovani"] = h => Of(Role.Archer, Element.Fire, Weapon.Bomb, Headgear.Bandana, Hair.Short, h) with { Beard = Beard.Moustache },
        ["yanhuan"] = h => Of(Role.Rogue, Element.Fire, Weapon.Bomb, Headgear.StrawHat, Hair.Ponytail, h),
        ["jargen"] = h => Of(Role.Mage, Element.Shadow, Weapon.Scythe, Headgear.SkullMask, Hair.Long, h),
        ["carmyn"] = h =>
            Of(Role.Rogue, Element.Fire, Weapon.Rapier, Headgear.FeatherCap, Hair.Long, h) with
            {
                Cape = true,
                CapeColor = 0xF59B2E,
            },
        ["qeijie"] = h => Of(Role.Rogue, Element.Light, Weapon.Fan, Headgear.None, Hair.Bun, h) with { HairColor = 0x2E2438 },
        ["gromun"] = h => Of(Role.Brawler, Element.Nature, Weapon.Boomerang, Headgear.Headband, Hair.Mohawk, h),
        ["bezar"] = h => Of(Role.Mage, Element.Nature, Weapon.Crook, Headgear.Antlers, Hair.Long, h) with { Beard = Beard.Long },
        ["jendrik"] = h =>
            Of(Role.Mage, Element.Nature, Weapon.Staff, Headgear.Leaves, Hair.Short, h) with
            {
                Beard = Beard.Full,
                Luggage = Luggage.Backpack,
            },
        ["herlin"] = h => Of(Role.Mage, Element.Shadow, Weapon.Staff, Headgear.WizardHat, Hair.Long, h),
        ["makash"] = h => Of(Role.Mage, Element.Nature, Weapon.Crook, Headgear.Hood, Hair.None, h) with { Eyes = 0xB8FF5A },
        ["lyc"] = h => Of(Role.Healer, Element.Shadow, Weapon.HolyStaff, Headgear.Circlet, Hair.Long, h) with { Luggage = Luggage.Moon },
        ["lyang"] = h => Of(Role.Tank, Element.Air, Weapon.Spear, Headgear.Winged, Hair.Ponytail, h) with { Shield = true, Cape = true },
        ["khaare"] = h =>
            Of(Role.Tank, Element.Water, Weapon.Hammer, Headgear.Horned, Hair.Braids, h) with
            {
                Beard = Beard.Full,
                Luggage = Luggage.Pelt,
            },
        ["jabare"] = h => Of(Role.Brawler, Element.Fire, Weapon.Axe, Headgear.None, Hair.Mohawk, h) with { Skin = Palette.SkinTones[3] },
        ["kataryn"] = h => Of(Role.Rogue, Element.Shadow, Weapon.Claws, Headgear.MaskedHood, Hair.Short, h) with { Eyes = 0xFF6A8A },
        ["montez"] = h =>
            Of(Role.Mage, Element.Fire, Weapon.Staff, Headgear.Bandana, Hair.Short, h) with
            {
                Beard = Beard.Moustache,
                Luggage = Luggage.Scrolls,
            },
        ["iroshi"] = h => Of(Role.Tank, Element.Fire, Weapon.Spear, Headgear.Horned, Hair.None, h),
        ["latyra"] = h => Of(Role.Mage, Element.Air, Weapon.Staff, Headgear.Circlet, Hair.Spiky, h) with { Luggage = Luggage.Streamers },
        ["varnar"] = h =>
            Of(Role.Brawler, Element.Nature, Weapon.Hammer, Headgear.Antlers, Hair.Long, h) with
            {
                Beard = Beard.Full,
                Size = 1.12f,
            },
        ["dyane"] = h =>
            Of(Role.Tank, Element.Light, Weapon.Sword, Headgear.Winged, Hair.Long, h) with
            {
                Shield = true,
                Cape = true,
                CapeColor = 0xE0952E,
            },
        ["cruzo"] = h => Of(Role.Tank, Element.Water, Weapon.Mace, Headgear.GreatHelm, Hair.None, h) with { Shield = true, Cape = true },
    };

    /// <summary>The heroes' names in lower case.</summary>
    public static IEnumerable<string> Names =>
        """
            raebert otho dagmyr adaline raol ualth yera ylga bjor carmyn elsi hagin jendrik larenzo marthe niena aleon lyc emani zan zao mala asachi
            qeijie makash lirs lyang herlin khaare tonio tomoni felipo riena gromun ehiro varnar josse ivon nuro daer salva fena manoel elen aul
            kataryn jabare jargen leovani cruzo dyane korl linx raem bezar montez eremy zasha vargr methus klexandr sephine eseppe mingzu vadoma vany
            ansh pryya revna iroshi vrimyra gelfrat yanhuan bakonja gyrtrude liroy latyra qus merkus dmytar nielle airik fryg
            """.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Whether a hero has a look and a power of its own. Any other name is drawn as a made-up person.</summary>
    public static bool IsDrawn(string name) =>
        name.ToLowerInvariant() is var key && s_looks.ContainsKey(key) && Names.Contains(key) && Cards.HasHeroPower(key);

    /// <summary>What a hero turns into in battle, if anything.</summary>
    public static string? OtherForm(Words words) => words.Has("dagmyr") && !words.Has("beast") ? "Beast" : null;

    /// <summary>
    /// Expects the lower-case name. "Otho" would miss the table entry and also hash differently
    /// from "otho", and so come out as a made-up person.
    /// </summary>
    public static CharacterDesign Look(string name)
    {
        // The hash covers the hero's name alone, without costume or rank words, so it gives the
        // same draws wherever the hero appears.
        var hash = StableHash.Of(name);
        // Many entries of Names have no look of their own, "ualth" for one. They get a person
        // whose role and element are drawn too, as neither is passed.
        var design = s_looks.TryGetValue(name, out var look) ? look(hash) : Someone(hash);
        // Values set by the entry win; the hash fills in only what is null. The name is always
        // replaced, because Of creates designs with an empty one.
        return design with
        {
            Name = name,
            Skin = design.Skin ?? hash.Pick<uint>("skin", s_skins),
            HairColor = design.HairColor ?? hash.Pick<uint>("hair color", s_hairColors),
        };
    }

    /// <summary>A person of one role. Weapon, headgear and hair are chosen apart, from what suits the role.</summary>
    public static CharacterDesign Someone(StableHash hash, Role? role = null, Element? element = null)
    {
        // The draw gives 0 to 5, cast to Role, so the numeric order of that enum decides which
        // role a name gets. A role passed in skips the draw and leaves the other draws as they
        // were, since each has its own topic.
        var kind = role ?? (Role)hash.Pick("role", 6);
        (Weapon[] Weapons, Headgear[] Headgear) gear = kind switch
        {
            Role.Tank => (
                [Weapon.Sword, Weapon.Axe, Weapon.Mace, Weapon.Hammer, Weapon.Spear],
                [Headgear.Plume, Headgear.Horned, Headgear.Winged, Headgear.GreatHelm, Headgear.Circlet]
            ),
            Role.Archer => (
                [Weapon.Bow, Weapon.Crossbow, Weapon.Bow],
                [Headgear.FeatherHood, Headgear.FeatherCap, Headgear.Bandana, Headgear.Headband, Headgear.StrawHat, Headgear.Leaves]
            ),
            Role.Healer => (
                [Weapon.HolyStaff, Weapon.Crook, Weapon.HolyStaff],
                [Headgear.RoundCap, Headgear.Veil, Headgear.Leaves, Headgear.Circlet, Headgear.Hood]
            ),
            Role.Mage => (
                [Weapon.Staff, Weapon.Crook, Weapon.Staff],
                [Headgear.WizardHat, Headgear.Hood, Headgear.Antlers, Headgear.Circlet, Headgear.None, Headgear.Crown]
            ),
            Role.Rogue => (
                [Weapon.Daggers, Weapon.Rapier, Weapon.Claws, Weapon.Boomerang],
                [Headgear.MaskedHood, Headgear.Bandana, Headgear.Headband, Headgear.Hood, Headgear.None]
            ),
            _ => (
                [Weapon.Hammer, Weapon.Axe, Weapon.Spear, Weapon.Claws, Weapon.Mace],
                [Headgear.None, Headgear.Headband, Headgear.StrawHat, Headgear.Bandana, Headgear.Antlers]
            ),
        };
        // A weapon listed twice is twice as likely: archers get a bow in two of three cases, and
        // healers and mages their staff likewise.
        var weapon = hash.Pick<Weapon>("weapon", gear.Weapons);
        // A topic of its own keeps this apart from the weapon. With one shared topic, equal
        // positions in lists of equal length would always go together.
        var headgear = hash.Pick<Headgear>("headgear", gear.Headgear);
        // Gives 1 to 7, so the Hair member with value 0 is never drawn here.
        var hair = (Hair)(1 + hash.Pick("hair", 7));
        // The "or" belongs to the pattern after "is", so all three conditions must hold: not a
        // healer, one of the three hair styles, and a draw from 0 to 99 below 60. Healers in the
        // table, such as aul, get their beards from their entry instead.
        var bearded = kind != Role.Healer && hair is Hair.Short or Hair.Mohawk or Hair.Spiky && hash.Chance("beard", 60);
        // The element is one of the values 0 to 4 unless the caller gives one. Of the tank
        // weapons, sword, mace and spear come with a shield, while hammer and axe do not. The kind
        // of beard has its own topic because "beard" was already used for the 60 percent draw, and
        // sharing it would tie the kind to that result. Steel fills two of the five metal places.
        return Of(kind, element ?? (Element)hash.Pick("element", 5), weapon, headgear, hair, hash) with
        {
            Shield = kind == Role.Tank && weapon is not (Weapon.Hammer or Weapon.Axe),
            Cape = hash.Chance("cape", kind == Role.Tank ? 80 : 25),
            Beard = bearded ? (Beard)(1 + hash.Pick("beard kind", 4)) : Beard.None,
            Metal = hash.Pick("metal", Palette.Steel, Palette.Steel, 0xD09A5Eu, 0x84809Cu, 0xE6DCC8u),
        };
    }

    /// <summary>
    /// Draws a rarity from 1 to 3, never the member with value 0. As the draw depends on the hash
    /// alone, changing an entry's weapon or hair leaves its rarity as it was.
    /// </summary>
    private static CharacterDesign Of(Role role, Element element, Weapon weapon, Headgear headgear, Hair hair, StableHash hash) =>
        Of(role, element, weapon, headgear, hair, (Rarity)(1 + hash.Pick("rarity", 3)));

    /// <summary>
    /// Both sources of looks end here, so every design starts as a human body with an empty name.
    /// Skin and HairColor are deliberately not set: a value here would stop Look from filling them.
    /// </summary>
    private static CharacterDesign Of(Role role, Element element, Weapon weapon, Headgear headgear, Hair hair, Rarity rarity) =>
        new("", Body.Human, role, element, rarity)
        {
            Weapon = weapon,
            Headgear = headgear,
            Hair = hair,
        };
}
