/*
 * Holds developer switches as public static fields that any code can read and change. The static
 * constructor takes a snapshot of their starting values and registers a callback that puts them
 * back when the engine host resets. DevFow is built from three of the switches and cached, so the
 * same callback drops it. A new public switch joins the snapshot by itself, whereas private state
 * has to be reset by hand.
 */
using FogOfWar = Proto.Vantor.AppConfiguration.Types.Game.Types.FogOfWar;

/// <summary>Developer switches. The defaults are those of a normal run.</summary>
public static class DebugGlobals
{
    public enum DevInteractionContext
    {
        PlayLevel = 0,
        Projectiles = 1,
    }

    public enum CollectEngineStatsMode
    {
        Off = 0,
        Save = 1,
        SaveAndShow = 2,
    }

    public enum NetworkLagLevel
    {
        None = 0,
        Some = 1,
        Severe = 2,
        Antarctica = 3,
        HighLatency = 4,
        HighPackageDrop = 5,
    }

    public enum FrameRate
    {
        FPS60 = 60,
        FPS30 = 30,
        FPS20 = 20,
        FPS15 = 15,
    }

    public const string DefaultStartLevelId = "test_1";

    public static bool ShowCollisionWorld;
    public static bool ShowDistanceMap;
    public static bool ShowTargets;
    public static bool ShowOriginalCameraRail;
    public static bool ShowSmoothedCameraRail;
    public static bool ShowLocomotion;
    public static bool ShowClientMovement;
    public static bool ShowCombatPositioning;
    public static bool ShowProjectiles;
    public static bool ShowDamageBookings;
    public static bool ShowSquadState;
    public static bool ShowFacingDirection;
    public static bool ShowMagic;
    public static bool ShowAggro;
    public static int ShowRanges;
    public static bool ShowTriggers;
    public static bool ShowCamera;
    public static bool ShowSpawnAndVictory;
    public static bool ShowManualAiming;
    public static bool PreserveDeadCharacters;
    public static string StartLevelId = DefaultStartLevelId;
    public static string TutorialAppConfigKeys = "";
    public static bool LogPlayedSounds;
    public static bool DisableInactivityTimeout;
    public static bool EnableAllAdPlacements;
    public static bool UploadJsonsOnLogin;
    public static int StartTimeScaleIndex = 5;
    public static bool EnableTutorials = true;
    public static bool ShowHeroesNames;
    public static bool ShowFoWBlockArea;
    public static bool DevFoWEnabled;
    public static float FoWAspectRatioHeight = 16;
    public static float FoWAspectRatioWidth = 8;
    /// <summary>
    /// Has no initialiser and so starts at the enum's zero value, Off. The zero member has to
    /// remain the one for a normal run; the same goes for NetworkLagSimulation and DevContext.
    /// </summary>
    public static CollectEngineStatsMode CollectEngineStats;
    public static NetworkLagLevel NetworkLagSimulation;
    public static bool ShowNetworkStats;
    public static float NetworkLagOnClient;
    /// <summary>
    /// Needs its initialiser, because FrameRate has no member with the value zero.
    /// </summary>
    public static FrameRate SelectedFrameRate = FrameRate.FPS60;
    public static bool ShowSceneUIWhenPlaying;
    public static DevInteractionContext DevContext;
    public static Proto.DevLaunchMechanism DevLaunchMechanism;
    public static bool RecordingModeHideDebugText;
    public static bool RecordingModeHideInWorldUI;
    public static bool RecordingModeHideUI;
    public static bool loaded;

    /// <summary>
    /// Null until DevFow is first read, and again after a reset.
    /// </summary>
    private static FogOfWar? _devFoW;

    /// <summary>
    /// Field initialisers run before this body, and the body runs before other code can touch a
    /// switch, so the snapshot holds the declared defaults: StartTimeScaleIndex is stored as 5 and
    /// returns to 5 even if it was changed to 7.
    /// </summary>
    static DebugGlobals()
    {
        // GetFields without arguments finds public fields alone. Constants are filtered out
        // because they can't be set; other public fields must be writable for the same reason.
        var defaults = typeof(DebugGlobals)
            .GetFields()
            .Where(static field => !field.IsLiteral)
            .ToDictionary(static field => field, static field => field.GetValue(null));
        EngineHost.OnReset(() =>
        {
            foreach (var (field, value) in defaults)
                field.SetValue(null, value);
            // The reflection above doesn't see this private field. Left in place, it would keep
            // serving values from before the reset.
            _devFoW = null;
        });
    }

    /// <summary>Built on the first read; later changes of the switches don't reach it.</summary>
    public static FogOfWar DevFow =>
        _devFoW ??= new FogOfWar
        {
            Enabled = DevFoWEnabled,
            AspectRatioHeight = FoWAspectRatioHeight,
            AspectRatioWidth = FoWAspectRatioWidth,
        };

    /// <summary>
    /// Reads nothing, as the initialisers already supply the values; it just sets the flag, which a
    /// reset turns back to false.
    /// </summary>
    public static void Load() => loaded = true;

    /// <summary>The switches are not persisted in a release build.</summary>
    public static void Save() { }
}
