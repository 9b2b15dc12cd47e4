/*
 * Gives the battle HUD its element names and its calls for visibility, fades and speech bubbles,
 * which have empty bodies.
 */
namespace LevelUi;

// TODO: the battle HUD.
public sealed partial class LevelUiMaster
{
    public enum Element
    {
        EncounterDots = 0,
        CastleConquest = 1,
        RaceMode = 2,
        LevelTimer = 3,
        InteractionAreas = 4,
        RaceIntroPlayerName = 5,
        LevelInfo = 6,
        PlaybackSpeedButton = 7,
        CharacterSpeechBubble = 8,
        ConnectionQuality = 9,
    }

    /// <summary>
    /// Returns a new object on each call, unlike the cached PlaybackSpeedButton, so two calls share
    /// no state.
    /// </summary>
    public EncounterUi EncounterUi() => new();

    public LevelTimerUi LevelTimerUi() => new();

    public void SetVisible(Element element, bool visible, string requester) { }

    public void BeginFade(float targetFadeValue, float time) { }

    public void DisplaySpeechBubble(string text, float duration, CharacterGo speaker) { }
}

public sealed partial class EncounterUi
{
    /// <summary>
    /// True for every index, with no check against the number of dots.
    /// </summary>
    public bool AdvanceToNextEncounterDot(int index) => true;
}

public sealed partial class LevelTimerUi
{
    public void SetTimeMMSS(float seconds) { }
}
