namespace Brightoak.Art;

internal static partial class MenuArt
{
    /// <summary>What currency cards and the cards of rewards that are not rolled yet show.</summary>
    private static Bitmap CardItem(string name) =>
        name switch
        {
            "gold" => Pile(Icon("icon_coin", "coin")),
            "gems" => Pile(Icon("icon_gem", "gem")),
            "energy" => Icon("icon_bolt", "bolt"),
            "essence" => Thing("potion", s_air),
            "shards_common" => Pile(Thing("crystal", new Palette(0xB4C0CC, 0xEEF2F6, 0x5C6878, 0xFFFFFF, 0))),
            "shards_rare" => Pile(Thing("crystal", s_palettes[1])),
            "shards_epic" => Pile(Thing("crystal", s_palettes[3])),
            "unknown_hero" => Unknown(Thing("helmet", s_palettes[0])),
            "unknown_spell" => Unknown(Thing("book", s_palettes[3])),
            "unknown_gear" => Unknown(Thing("vest", s_gold)),
            "unknown_gear_magical" => Unknown(Thing("orb", s_palettes[3])),
            "unknown_gear_attack" => Unknown(Thing("swords", s_palettes[0])),
            "unknown_gear_defence" => Unknown(Thing("shield", s_palettes[1])),
            _ when name.StartsWith("soul_") => Unknown(Thing("flame", SoulColors(name[^1]))),
            _ when name.StartsWith("stone_") => ElementOrStone(name),
            _ => Thing(name, s_gold),
        };

    private static Palette SoulColors(char quality) =>
        quality switch
        {
            '1' => s_palettes[2],
            '2' => s_palettes[1],
            '3' => s_palettes[3],
            '4' => s_palettes[0],
            '5' => s_gold,
            _ => s_air,
        };

    private static Bitmap RoleIcon(string name) =>
        name switch
        {
            "icon_attack_speed" => Thing("swords", s_palettes[0]),
            "icon_magic_protection" => Thing("star", s_gold),
            "icon_hitpoints" => Icon("icon_heart", "heart"),
            _ => Icon("icon_shield", "shield"),
        };

    private static Bitmap Unknown(Bitmap thing) => WithEmblem(thing, Marks.Draw("question")!, 0.76f, 0.3f, 0.56f);

    private static Bitmap Pile(Bitmap piece) =>
        Bitmap.Paint(
            Size,
            Size,
            canvas =>
            {
                Pen.Put(canvas, piece, Size * 0.3f, Size * 0.38f, Size * 0.6f);
                Pen.Put(canvas, piece, Size * 0.71f, Size * 0.42f, Size * 0.58f);
                Pen.Put(canvas, piece, Size * 0.49f, Size * 0.62f, Size * 0.74f);
            }
        );
}
