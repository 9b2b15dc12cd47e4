/*
 * Builds a sprite set from a table that maps code points to drawings, with two sprites per emoji:
 * the bare character and the character followed by a variation selector. The bare one carries its
 * code point, while the other is known by its hyphenated name, which EmojiSearchEngine turns into
 * a character sequence. Drawings are fetched through a Load callback, not when the set is built.
 * Instance creates the one shared set on demand, and an engine reset drops it.
 */
using System.Globalization;
using Brightoak.UI;

namespace Morrowen.LocalizationExtension;

/// <summary>The emoji that the game draws itself. All others come from the system's fonts.</summary>
public sealed class EmojiSpriteAsset : SpriteSet
{
    /// <summary>
    /// The hyphen matters: EmojiSearchEngine treats only names that contain one as sequences.
    /// </summary>
    private const string VariationSelector = "-fe0f";

    /// <summary>Code points in hexadecimal. Related emoji share a drawing.</summary>
    private static readonly (string CodePoints, string Art)[] s_emoji =
    [
        ("1f600 1f601 1f603 1f604 1f606 1f602 1f923", "emote_laughing"),
        ("1f642 1f60a 263a", "emote_happy"),
        ("1f609", "emote_wink"),
        ("1f60e", "emote_cool"),
        ("1f60d 1f970", "emote_in_love"),
        ("1f929", "emote_star_struck"),
        ("1f610 1f611", "emote_neutral"),
        ("1f62e 1f62f 1f632", "emote_surprised"),
        ("1f641 1f61e 2639", "emote_sad"),
        ("1f622 1f62d", "emote_crying"),
        ("1f620", "emote_angry"),
        ("1f621", "emote_rage"),
        ("1f922", "emote_nauseous"),
        ("1f44d", "emote_thumbs_up"),
        ("1f44e", "emote_thumbs_down"),
        ("1f44a 270a", "icon_fist"),
        ("2764", "icon_heart"),
        ("1f525", "icon_flame"),
        ("2b50 1f31f", "icon_star"),
        ("2728", "icon_stars"),
        ("26a1", "icon_bolt"),
        ("2694", "icon_swords"),
        ("1f6e1", "icon_shield"),
        ("1f3f9", "icon_arrow"),
        ("1f3af", "icon_aim"),
        ("1f4a3", "icon_bomb"),
        ("1f480 2620", "icon_skull"),
        ("1f451", "icon_crown"),
        ("1f3c6", "icon_cup"),
        ("1f3c5 1f947", "icon_medal"),
        ("1f3f0", "icon_castle"),
        ("1f48e", "icon_gem"),
        ("1fa99", "icon_coin"),
        ("1f4b0", "icon_bag"),
        ("1f381", "icon_gift"),
        ("1f511", "icon_key"),
        ("2600", "icon_sun"),
        ("1f319", "icon_moon"),
        ("2744", "icon_snow"),
        ("1f4a7", "icon_drop"),
        ("1f344", "icon_mushroom"),
    ];

    private static EmojiSpriteAsset? s_instance;

    static EmojiSpriteAsset() => EngineHost.OnReset(static () => s_instance = null);

    private EmojiSpriteAsset()
    {
        Name = "emoji";
        // The entry "1f44a 270a" yields four sprites that share one drawing. Codes must be
        // separated by exactly one space, because an empty part would make int.Parse throw.
        foreach (var (codePoints, art) in s_emoji)
        foreach (var hex in codePoints.Split(' '))
        {
            // Keyboards send some emoji with a selector after them, which must not be left over as a character.
            Sprites.Add(new(hex, codePoint: int.Parse(hex, NumberStyles.HexNumber)) { Load = () => UiArt.Get(art) });
            // For "2764" the name is "2764-fe0f", which is matched as the two characters U+2764
            // and U+FE0F and replaced by one tag.
            Sprites.Add(new(hex + VariationSelector) { Load = () => UiArt.Get(art) });
        }
    }

    public static EmojiSpriteAsset Instance => s_instance ??= new();
}
