using static MiniCutDef;

namespace Brightoak.Content.Maps;

/// <summary>The scripted moments that all levels share: how a boss enters, and how a battle is won.</summary>
internal static class LevelMiniCuts
{
    private const string Signposting = "Signposting";
    private const string SignpostingPool = "UI/InGame/Signposting";
    private const float FacingCamera = 270;

    // Keeps combat off until the scene ends.
    private const float Forever = 9999;

    private static readonly ActorFilterDef s_heroes = new() { Filter = ActorFilterDef.FilterType.Heroes };

    /// <summary>Everybody stops. The boss leaps and lands in a cloud of dust; then its name shows while it roars.</summary>
    /// <param name="name">By which the map's triggers find the boss. The intro of its fight names the mini-cut "boss_entrance" after it.</param>
    /// <param name="title">The text that players read.</param>
    public static MiniCutDef Entrance(string name, LocalizationGlobals.LocalizedKey title)
    {
        var boss = new ActorFilterDef { Name = name };
        return new MiniCutDef
        {
            Id = name + "_entrance",
            Combat = CombatToggle.Disabled,
            CharacterAi = AiToggle.Disabled,
            Commands =
            [
                Animation(boss, "Special"),
                Delay(0.65f),
                Effect(boss, "CharacterEffects/BossArrival"),
                // It has gone when the fight begins.
                Sign("BossName", 0.6f, "st_stinger_level_wave_boss", Text("BossName", title, 90)),
                Delay(0.45f),
                Animation(boss, "Victory"),
                Delay(1.1f),
            ],
        };
    }

    /// <summary>The heroes run together and cheer in confetti, before the sign covers the view and while it does.</summary>
    public static MiniCutDef Victory()
    {
        var gather = new CharacterMovementCmdDef
        {
            Actors = s_heroes,
            MovementAnimation = "CombatRun",
            MovementSpeedMultiplier = 1.8f,
            EndAngle = FacingCamera,
            EndAnimation = "CombatStand",
            Timeout = 1.1f,
        };
        var sign = Sign(
            "Victory",
            2.3f,
            "st_stinger_level_state_victory_battle",
            Text("Victorious", LocalizationEntries.SKELETON_VICTORIOUS, 100)
        );
        sign.SkeletonAnim!.AttachedEffects =
        [
            new SkeletonAnimVfxDef { AttachBoneId = "VFX_root", VfxId = LevelSkeletonAnimations.VictoryEffect },
        ];
        return new MiniCutDef
        {
            Id = "Victory",
            Combat = CombatToggle.Disabled,
            Commands =
            [
                new() { CharacterMovement = gather },
                Animation(s_heroes, "Victory", 0.2f),
                Effect(s_heroes, "CharacterEffects/Confetti"),
                Delay(1.2f),
                sign,
                Animation(s_heroes, "Victory", 0.3f),
                Delay(1.2f),
                Animation(s_heroes, "Victory", 0.3f),
                Delay(1.1f),
                new() { CustomEvent = new EventCmdDef { EventName = GameMiniCuts.EndLevelEvent } },
                Delay(Forever),
            ],
        };
    }

    private static CommandContainerDef Delay(float seconds) => new() { Delay = new DelayCmdDef { Duration = seconds } };

    private static CommandContainerDef Effect(ActorFilterDef actors, string path) =>
        new()
        {
            StartCharacterVfx = new StartVfxCmdDef { Actors = actors, Vfx = new VfxRefDef(path) },
        };

    private static CommandContainerDef Animation(ActorFilterDef actors, string pose, float variation = 0) =>
        new()
        {
            CharacterAnimation = new PlayCharacterAnimationCmdDef
            {
                Actors = actors,
                AnimationId = pose,
                FallbackAnimationId = "CombatStand",
                LeadInAnimationId = "CombatStand",
                TurnToAngleDeg = FacingCamera,
                InitialDelayMaxVariation = variation,
            },
        };

    private static CommandContainerDef Sign(string prefix, float seconds, string stinger, AttachedTextParamsDef text) =>
        new()
        {
            SkeletonAnim = new SkeletonAnimCmdDef
            {
                SkeletonName = Signposting,
                PoolId = SignpostingPool,
                AnimPrefix = prefix,
                Duration = seconds,
                AudioStinger = stinger,
                AttachedTexts = [text],
            },
        };

    private static AttachedTextParamsDef Text(string boneAndSlot, LocalizationGlobals.LocalizedKey key, float maxFontSize) =>
        new()
        {
            BoneId = boneAndSlot,
            SlotId = boneAndSlot,
            LocalizedKey = key,
            FontSizeMin = 30,
            FontSizeMax = maxFontSize,
            RectSize = new Vec2(550, 160),
        };
}
