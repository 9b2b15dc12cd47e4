/*
 * Defines the mini-cuts that close a level, as static data that FindMiniCut searches after the
 * level's own. CreateVictoryMiniCut builds the long sequence and Standard fills it with the
 * standard times, while the two multiplayer defeats go straight to WithoutCombat. Each definition
 * passes through WithoutCombat, which turns combat off and appends a delay that outlasts the
 * scene. Commands start in list order and only movement and delays hold up the next one, so the
 * pauses around the cheers and the banner are commands of their own.
 */
using static MiniCutDef;
using LocalizedKey = LocalizationGlobals.LocalizedKey;

/// <summary>The mini-cuts that end a level.</summary>
public sealed partial class GameMiniCuts
{
    /// <summary>
    /// Counted from the moment the banner starts, because the banner command doesn't wait for its
    /// animation to finish.
    /// </summary>
    public const float StandardLevelEndDelay = 2.4f;
    public const float MpLevelEndDelay = 5;
    /// <summary>
    /// An upper limit: the sequence goes on sooner if all the heroes have arrived.
    /// </summary>
    public const float StandardHeroVictoryMovementTimeout = 2;
    public const float MpHeroVictoryMovementTimeout = 0.5f;
    /// <summary>
    /// The time between the starts of the two cheers, not the length of the animation.
    /// </summary>
    public const float StandardCheerLength = 1.8f;
    public const float MpCheerLength = 0.8f;

    private const string Signposting = "Signposting";
    private const string SignpostingPool = "UI/InGame/Signposting";
    private const string VictoryStinger = "st_stinger_level_state_victory_battle";
    private const float GatherPause = 0.4f;
    /// <summary>
    /// Used for the end of the gathering and for both cheers, so that the heroes don't turn again
    /// in between.
    /// </summary>
    private const float FacingCamera = 270;

    // Keeps a mini-cut running, and so combat off, until the scene ends.
    private const float Forever = 9999;

    /// <summary>
    /// The instances are shared by all games in the process, so a definition mustn't be changed
    /// once it is in here. Multiplayer_ForfeitDefeat has no commands of its own, but the delay that
    /// WithoutCombat appends keeps PlayMiniCut from skipping it as empty.
    /// </summary>
    private static readonly MiniCutDef[] s_builtIn =
    [
        Standard("Victory", Banner("Victory", 2.5f, VictoryStinger, Text("Victorious", LocalizationEntries.SKELETON_VICTORIOUS, 100, 160))),
        Standard("Defeat", Banner("Loser", 1.8f, "")),
        Standard(
            "TimesUp",
            Banner(
                "TimesUp",
                2.5f,
                "st_stinger_level_state_timesup",
                Text("Times", LocalizationEntries.SKELETON_TIMES, 130, 150),
                Text("Up", LocalizationEntries.SKELETON_UP, 150, 150)
            )
        ),
        Standard(
            "TutorialComplete",
            Banner("Victory", 2.5f, VictoryStinger, Text("Victorious", LocalizationEntries.SKELETON_COMPLETE, 100, 160))
        ),
        CreateVictoryMiniCut("Multiplayer_Win", MpCheerLength, MpLevelEndDelay, MpHeroVictoryMovementTimeout, WinnerBanner()),
        CreateVictoryMiniCut("Multiplayer_ForfeitWin", MpCheerLength, MpLevelEndDelay, MpHeroVictoryMovementTimeout, null),
        WithoutCombat("Multiplayer_Defeat", [Delay(GatherPause), Delay(MpCheerLength), new() { SkeletonAnim = LoserBanner() }]),
        WithoutCombat("Multiplayer_ForfeitDefeat", []),
    ];

    /// <summary>The heroes gather, turn to the camera and cheer twice; then the banner shows and the level ends.</summary>
    public static MiniCutDef CreateVictoryMiniCut(
        string id,
        float cheerLength,
        float levelEndDelay,
        float heroMovementTimeout,
        SkeletonAnimCmdDef? banner
    )
    {
        // One filter serves the gathering and both cheers. The runners narrow it to the team mask
        // and pass over heroes that are dead or busy with a special ability.
        var heroes = new ActorFilterDef { Filter = ActorFilterDef.FilterType.Heroes };
        var gather = new CharacterMovementCmdDef
        {
            Actors = heroes,
            MovementAnimation = "CombatRun",
            MovementSpeedMultiplier = 1.4f,
            EndAngle = FacingCamera,
            EndAnimation = "CombatStand",
            Timeout = heroMovementTimeout,
        };
        // The order is the timeline. The first cheer starts the heroes at random moments close
        // together; the second adds a step of 0.15 per hero, so they start one after another, and
        // leaves out those whose last requested pose is already the cheer.
        List<CommandContainerDef> commands =
        [
            new() { CharacterMovement = gather },
            Delay(GatherPause),
            Cheer(0.25f, 0, false),
            Delay(cheerLength),
            Cheer(0.1f, 0.15f, true),
        ];
        // Without a banner, as for a forfeit win, the level end delay simply follows the second
        // cheer.
        if (banner is not null)
            commands.Add(new() { SkeletonAnim = banner });
        // With the standard values the event comes 0.4 + 1.8 + 2.4 = 4.6 seconds after the
        // gathering, which itself takes 2 seconds at most. On the server the event makes
        // HandleMiniCutEvent request the Done phase.
        return WithoutCombat(
            id,
            [.. commands, Delay(levelEndDelay), new() { CustomEvent = new EventCmdDef { EventName = EndLevelEvent } }]
        );

        CommandContainerDef Cheer(float variation, float step, bool ignoreIfRunning) =>
            new()
            {
                CharacterAnimation = new PlayCharacterAnimationCmdDef
                {
                    Actors = heroes,
                    AnimationId = "Victory",
                    FallbackAnimationId = "CombatStand",
                    LeadInAnimationId = "CombatStand",
                    TurnToAngleDeg = FacingCamera,
                    InitialDelayMaxVariation = variation,
                    InitialDelayStep = step,
                    IgnoreIfRunning = ignoreIfRunning,
                },
            };
    }

    private static MiniCutDef Standard(string id, SkeletonAnimCmdDef banner) =>
        CreateVictoryMiniCut(id, StandardCheerLength, StandardLevelEndDelay, StandardHeroVictoryMovementTimeout, banner);

    /// <summary>
    /// The long delay has to come last: the server's player ends after its last command, and its
    /// Stop would switch combat on again.
    /// </summary>
    private static MiniCutDef WithoutCombat(string id, CommandContainerDef[] commands) =>
        new()
        {
            Id = id,
            Combat = CombatToggle.Disabled,
            Commands = [.. commands, Delay(Forever)],
        };

    private static CommandContainerDef Delay(float seconds) => new() { Delay = new DelayCmdDef { Duration = seconds } };

    private static SkeletonAnimCmdDef Banner(string prefix, float duration, string stinger, params AttachedTextParamsDef[] texts) =>
        new()
        {
            SkeletonName = Signposting,
            PoolId = SignpostingPool,
            AnimPrefix = prefix,
            Duration = duration,
            AudioStinger = stinger,
            AttachedTexts = texts,
        };

    /// <summary>
    /// For skeletons whose bone and slot share one name; ArenaText takes the two separately.
    /// </summary>
    private static AttachedTextParamsDef Text(string boneAndSlot, LocalizedKey key, float maxFontSize, float height) =>
        new()
        {
            BoneId = boneAndSlot,
            SlotId = boneAndSlot,
            LocalizedKey = key,
            FontSizeMin = 30,
            FontSizeMax = maxFontSize,
            RectSize = new Vec2(550, height),
        };

    /// <summary>
    /// The effect and the update function are added after ArenaBanner has built the rest, because
    /// the loser's banner has neither.
    /// </summary>
    private static SkeletonAnimCmdDef WinnerBanner()
    {
        var banner = ArenaBanner(
            "Winner",
            2.5f,
            "st_stinger_level_state_victory_arena",
            ArenaText("Victory", "Victory/Victory", LocalizationEntries.SKELETON_VICTORY, 0xFF9D6109)
        );
        banner.AttachedEffects = [new SkeletonAnimVfxDef { AttachBoneId = "VFX_root", VfxId = LevelSkeletonAnimations.VictoryEffect }];
        // The angle is computed from the clock instead of being added up, so the turning speed
        // doesn't depend on the frame rate. A skeleton without this bone is left alone.
        banner.UpdateFunc = static view => view.FindBone("Flash_Rotate")?.Rotation = -12 * Clock.Time;
        return banner;
    }

    private static SkeletonAnimCmdDef LoserBanner() =>
        ArenaBanner(
            "Loser",
            1.8f,
            "st_stinger_level_state_defeat_arena",
            ArenaText("Lose", "Victory/Youlost", LocalizationEntries.SKELETON_YOU_LOST, 0xFF574628)
        );

    private static SkeletonAnimCmdDef ArenaBanner(string prefix, float duration, string stinger, AttachedTextParamsDef text) =>
        new()
        {
            SkeletonName = "Multiplayer_Signposting",
            PoolId = "UI/InGame/MultiplayerSignposting",
            AnimPrefix = prefix,
            Duration = duration,
            AudioStinger = stinger,
            AttachedTexts = [text],
        };

    private static AttachedTextParamsDef ArenaText(string bone, string slot, LocalizedKey key, uint argb) =>
        new()
        {
            BoneId = bone,
            SlotId = slot,
            LocalizedKey = key,
            FontSizeMin = 15,
            FontSizeMax = 65,
            FontColor = ColorTools.FromHex(argb),
            RectSize = new Vec2(265, 66),
        };
}
