/*
 * Turns a chest visual into the names of sound events. Play gets a body and an optional flourish
 * from Of, adds the ending for the moment, and hands the names to Post, which puts the common
 * prefix in front.
 */
using AudioWrappers.Core;
using Proto;
using static Proto.ChestVisual;

namespace Brightoak.UI;

/// <summary>A chest sounds like its material and size, and the precious ones add a flourish when they open.</summary>
internal static class ChestSounds
{
    /// <summary>
    /// Opening a LargeMagic chest posts metal_large_open and magic_large_open after the prefix.
    /// When it appears, only metal_large_appear is posted.
    /// </summary>
    public static void Play(ChestVisual visual, OpenChestModal.ChestSound sound)
    {
        var (body, flourish) = Of(visual);
        var opens = sound == OpenChestModal.ChestSound.Open;
        Post(body + (opens ? "_open" : "_appear"));
        if (opens && flourish is not null)
            Post(flourish + "_open");
    }

    /// <summary>
    /// A visual that isn't listed sounds like medium wood without a flourish, so a new one needs an
    /// entry only if it should differ.
    /// </summary>
    private static (string Body, string? Flourish) Of(ChestVisual visual) =>
        visual switch
        {
            MediumRoyal => ("metal_medium", "royal_medium"),
            LargeRoyal => ("metal_large", "royal_large"),
            SmallKeyCloth or SmallGear or SmallExpedition => ("wood_small", null),
            LargeKeyCloth or LargeRegular or LargeGear or LargeExpeditionGear => ("wood_large", null),
            SmallCurrency => ("wood_small", "royal_small"),
            LargeCurrency or LargeExpeditionCurrency => ("wood_large", "currency_large"),
            SmallMagic => ("metal_small", "magic_small"),
            LargeMagic or LargeRoyalMagic => ("metal_large", "magic_large"),
            LargeExpeditionMagic => ("wood_large", "magic_large"),
            MediumRoyalBlue or MediumRoyalSilver or MediumMixedDouble => ("metal_medium", null),
            LargeRoyalGear or LargeRoyalHero => ("metal_large", null),
            _ => ("wood_medium", null),
        };

    /// <summary>
    /// Without an AudioWrapper instance the chest stays silent.
    /// </summary>
    private static void Post(string name) => AudioWrapper.Instance?.PostEvent("play_ui_reward_chest_" + name);
}
