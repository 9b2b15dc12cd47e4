/*
 * Holds the per-mode part of a battle's client flow: a small nested class for each mode here,
 * reached through a nullable field. The analytics calls keep and report nothing, and loading the
 * battle scene leads to the main menu.
 */
using Proto.Api.Session;

// TODO: what the descriptors need of a battle's client flow and of the battle scene.
public sealed partial class GameModeClientFlow
{
    public sealed class SpecialEventsFlow
    {
        public EventsModeCookie? LastEventsModeCookie;
    }

    public sealed class ElementalFlow
    {
        public ElementalDungeonCookie? LastElementalDungeonCookie;
    }

    public sealed class SchoolLevelFlow
    {
        public Proto.Tutorial.TutorialId TutorialId;
    }

    public sealed class WaveChallengeFlow
    {
        public WaveChallengeModeCookie? LastWaveChallengeCookie;
    }

    public sealed class MegaBossFlow
    {
        public MegaBossModeCookie? LastMegaBossModeCookie;
    }

    public sealed class BotBattleFlow
    {
        public BotBattleModeCookie? LastBotBattleModeCookie;
    }

    public bool SkipStoreLoadout,
        IsObserver;
    /// <summary>
    /// These fields have no initializer, so code that reads a cookie must allow for a null block as
    /// well as a null cookie inside it.
    /// </summary>
    public SpecialEventsFlow? SpecialEvents;
    public ElementalFlow? Elemental;
    public SchoolLevelFlow? SchoolLevel;
    public WaveChallengeFlow? WaveChallenge;
    public MegaBossFlow? MegaBoss;
    public BotBattleFlow? BotBattle;

    public Dictionary<string, object>? RetrieveAnalyticsData(string eventName) => null;

    public void ReportAnalytics() { }
}

public partial class ClientLevelScene
{
    /// <summary>
    /// Ignores both arguments, so a null matchId takes the same path as a real one.
    /// </summary>
    public static void LoadScene(GameModeClientFlow flow, string? matchId) => Init.Instance.LoadMainMenuScene();
}
