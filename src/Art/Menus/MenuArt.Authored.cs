namespace Brightoak.Art;

// Drawings chosen by hand, for the gear and passives whose names alone would give a poor or a shared one.
internal static partial class MenuArt
{
    private static readonly Palette s_leather = new(0xA8683A, 0xD9A066, 0x5E3820, 0xFFE0B0, 0);
    private static readonly Palette s_steel = new(0x9AA8C0, 0xD5DEEC, 0x4E5872, 0xFFFFFF, 0);

    private static Bitmap? ChosenGear(string name) =>
        name switch
        {
            "attack_berserkers_armband" => Thing("armband", Palette.Of(Element.Fire)),
            "attack_berserkers_blood" => Thing("drop", Palette.Of(Element.Fire) with { Main = 0xD02838 }),
            "attack_shard_of_rage" => Marked("crystal", Palette.Of(Element.Fire), "flame"),
            "attack_ice_blade_shard" => Marked("crystal", Palette.Of(Element.Water), "snow"),
            "defense_leather_vest" => Thing("vest", s_leather),
            "defense_ancient_chain_mail" => Marked("vest", s_steel, "chain"),
            "defense_shell_totem" => Marked("shield", s_air, "wave"),
            "defense_shadow_crest" => Marked("shield", Palette.Of(Element.Shadow), "moon"),
            "defense_mark_of_health" => Marked("medal", Palette.Of(Element.Fire), "heart"),
            "defense_mark_of_toughness" => Marked("medal", Palette.Of(Element.Water), "shield"),
            "magic_mark_of_protection" => Marked("medal", Palette.Of(Element.Shadow), "aura"),
            "magic_tome_of_the_wise" => Marked("book", Palette.Of(Element.Water), "eye"),
            "magic_tome_of_the_mad" => Marked("book", Palette.Of(Element.Fire), "stars"),
            "magic_tome_of_the_dead" => Marked("book", Palette.Of(Element.Shadow), "skull"),
            "epic_feys_strength_crystal" => Thing("gem", Palette.Of(Element.Nature)),
            "epic_shade_heart" => Marked("heart", Palette.Of(Element.Shadow), "moon"),
            _ => null,
        };

    private static Bitmap Passive(string name) =>
        name.Replace("passive_", "") switch
        {
            "improved_tactics" => Medallion("flag", Palette.Of(Element.Water)),
            "dazzling_strike" => Medallion("stars", Palette.Of(Element.Shadow)),
            "trick_shot" => Medallion("boomerang", s_gold),
            "resourceful" => Medallion("potion", Palette.Of(Element.Nature)),
            "toughness" => Medallion("heart", s_gold),
            "stone_skin" => Medallion("shield", s_steel),
            "power_attack" => Medallion("swords", Palette.Of(Element.Fire)),
            "precision" => Medallion("aim", s_air),
            "assassin" => Medallion("skull", Palette.Of(Element.Shadow)),
            "healing_gift" => Medallion("plus", Palette.Of(Element.Nature)),
            "desperate_healing" => Medallion("cross", Palette.Of(Element.Fire)),
            "resistance" => Medallion("aura", Palette.Of(Element.Shadow)),
            "rapid_recharge" => Medallion("bolt", Palette.Of(Element.Water)),
            "chill_strike" => Medallion("snow", Palette.Of(Element.Water)),
            "regeneration" => Medallion("leaf", Palette.Of(Element.Nature)),
            "resilient" => Medallion("sun", s_gold),
            _ => Medallion(SymbolFor(name), ColorsFor(name)),
        };

    private static Bitmap Marked(string symbol, Palette colors, string emblem) =>
        WithEmblem(Thing(symbol, colors), Thing(emblem, colors), 0.74f, 0.74f, 0.5f);
}
