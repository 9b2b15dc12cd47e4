/*
 * Holds the fixed table of emotes, each tied to the id by which it is sent. EmoteSelector fills
 * its panel from the table and uses TryGet to turn an id back into something a bubble can show.
 */
using System.Diagnostics.CodeAnalysis;
using Brightoak.UI;
using Proto;
using static LocalizationEntries;

/// <summary>The emotes that players can send each other: faces and short phrases.</summary>
public sealed class EmoteIcons
{
    /// <param name="LocalizedText">Used when there is no icon.</param>
    public sealed record Emote(EmoteId Id, Sprite? Icon, LocalizationGlobals.LocalizedKey? LocalizedText = null);

    /// <summary>
    /// The order here is the order in which the selector adds its buttons. An entry needs an icon
    /// or a text, since one with neither gets no button and shows nothing.
    /// </summary>
    public Emote[] Emotes { get; } =
    [
        new(EmoteId.EmoteStarStruck, UiArt.Get("emote_star_struck")),
        new(EmoteId.EmoteLaughing, UiArt.Get("emote_laughing")),
        new(EmoteId.EmoteHappy, UiArt.Get("emote_happy")),
        new(EmoteId.EmoteSurprised, UiArt.Get("emote_surprised")),
        new(EmoteId.EmoteCrying, UiArt.Get("emote_crying")),
        new(EmoteId.EmoteRage, UiArt.Get("emote_rage")),
        new(EmoteId.EmoteNauseous, UiArt.Get("emote_nauseous")),
        new(EmoteId.EmoteAngry, UiArt.Get("emote_angry")),
        new(EmoteId.EmoteGoodLuck, null, EMT_GOOD_LUCK),
        new(EmoteId.EmoteHaveFun, null, EMT_HAVE_FUN),
        new(EmoteId.EmoteWellPlayed, null, EMT_WELL_PLAYED),
        new(EmoteId.EmoteGoodGame, null, EMT_GOOD_GAME),
        new(EmoteId.EmoteWow, null, EMT_WOW),
        new(EmoteId.EmoteOops, null, EMT_OOPS),
    ];

    /// <summary>
    /// An id that is not in the table gives false and null.
    /// </summary>
    public bool TryGet(EmoteId id, [NotNullWhen(true)] out Emote? emote) =>
        (emote = Array.Find(Emotes, known => known.Id == id)) is not null;
}
