/*
 * Holds data only; nothing here plays the sequence. Commands lists containers in playing order,
 * and a container carries its command in the field of the matching type, so the field that is set
 * tells which kind of command it is. Commands that act on characters choose them through an
 * ActorFilterDef. The initial values of the fields are what a definition gets for anything it
 * leaves out.
 */
using System.Text.Json.Serialization;

/// <summary>A short scripted sequence inside a battle: a list of commands that are played in order.</summary>
public sealed class MiniCutDef
{
    public enum CombatToggle
    {
        /// <summary>
        /// Being zero, this is what a definition gets when it does not set Combat.
        /// </summary>
        Full = 0,
        Disabled = 1,
    }

    public enum AiToggle
    {
        /// <summary>Only the characters that a command acts on are taken over.</summary>
        Full = 0,
        Disabled = 1,
    }

    /// <summary>Exactly one member is set.</summary>
    public sealed class CommandContainerDef
    {
        public StartVfxCmdDef? StartCharacterVfx;
        public StopVfxCmdDef? StopCharacterVfx;
        public SetCharacterVisibleCmdDef? SetVisible;
        public DelayCmdDef? Delay;
        public PlayCharacterAnimationCmdDef? CharacterAnimation;
        public CharacterMovementCmdDef? CharacterMovement;
        public SkeletonAnimCmdDef? SkeletonAnim;
        public EventCmdDef? CustomEvent;
    }

    /// <summary>
    /// The two conditions narrow each other. Left at its defaults, the filter is Everyone with an
    /// empty name and so restricts nothing.
    /// </summary>
    public sealed class ActorFilterDef
    {
        public enum FilterType
        {
            Everyone = 0,
            Heroes = 1,
        }

        public FilterType Filter;

        /// <summary>When set, only characters with this instance name.</summary>
        public string Name = "";
    }

    /// <summary>
    /// Has no members; it only gives the command types a common base.
    /// </summary>
    public abstract class CommandBaseDef;

    public sealed class StartVfxCmdDef : CommandBaseDef
    {
        public ActorFilterDef Actors = new();
        public VfxRefDef Vfx;
        public string AttachPoint = "";
        public bool FlipX;
        public bool FlipY;
        public bool DisplayUnder;
    }

    public sealed class StopVfxCmdDef : CommandBaseDef
    {
        public ActorFilterDef Actors = new();
        public VfxRefDef Vfx;
        public string AttachPoint = "";
    }

    public sealed class SetCharacterVisibleCmdDef : CommandBaseDef
    {
        public ActorFilterDef Actors = new();
        /// <summary>
        /// True by default, so a command that hides characters must say so explicitly.
        /// </summary>
        public bool Show = true;
    }

    public sealed class PlayCharacterAnimationCmdDef : CommandBaseDef
    {
        public ActorFilterDef Actors = new();
        public string AnimationId = "";
        public string FallbackAnimationId = "";
        public float TurnToAngleDeg = -1;
        public string LeadInAnimationId = "";
        public float InitialDelay;
        public float InitialDelayMaxVariation;

        /// <summary>Each actor starts this much later than the one before.</summary>
        public float InitialDelayStep;
        public bool IgnoreIfRunning;
    }

    public sealed class DelayCmdDef : CommandBaseDef
    {
        public float Duration;
    }

    public sealed class CharacterMovementCmdDef : CommandBaseDef
    {
        public ActorFilterDef Actors = new();
        public string MovementAnimation = "";
        /// <summary>
        /// Starts at 0, not 1, so a definition has to state the multiplier it wants.
        /// </summary>
        public float MovementSpeedMultiplier;
        public float EndAngle = -1;
        public string EndAnimation = "Stand";
        /// <summary>
        /// The default is the largest float, which in practice means no time limit.
        /// </summary>
        public float Timeout = float.MaxValue;
    }

    public sealed class SkeletonAnimCmdDef : CommandBaseDef
    {
        public string SkeletonName = "";
        public string PoolId = "";
        public string AnimPrefix = "";
        public float Duration;
        /// <summary>
        /// Null when left out, unlike Commands, which starts as an empty array; check before
        /// looping.
        /// </summary>
        public SkeletonAnimVfxDef[]? AttachedEffects;
        public AttachedTextParamsDef[]? AttachedTexts;
        public string AudioStinger = "";

        /// <summary>
        /// Both callbacks are kept out of the JSON, so they are null after loading until code
        /// assigns them.
        /// </summary>
        [JsonIgnore]
        public Action<SkeletonView>? UpdateFunc;

        [JsonIgnore]
        public Action? OnAnimationEndFn;
    }

    public sealed class SkeletonAnimVfxDef
    {
        public string AttachBoneId = "";
        public string VfxId = "";
    }

    public sealed class AttachedTextParamsDef
    {
        public string BoneId = "";
        public string SlotId = "";
        /// <summary>
        /// Null when the definition names no key, so readers must allow for a text without one.
        /// </summary>
        public LocalizationGlobals.LocalizedKey? LocalizedKey;
        public float FontSizeMin;
        public float FontSizeMax;
        public Color FontColor = Color.White;
        public Vec2 RectSize;
    }

    public sealed class EventCmdDef : CommandBaseDef
    {
        public string EventName = "";
    }

    public string Id = "";
    public CombatToggle Combat;
    public AiToggle CharacterAi;
    public CommandContainerDef[] Commands = [];
}
