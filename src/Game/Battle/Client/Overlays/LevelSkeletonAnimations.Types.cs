using Effects;

public sealed partial class LevelSkeletonAnimations
{
    public sealed class AnimationParams
    {
        /// <summary>The attachment to show in each named slot.</summary>
        public Dictionary<string, string>? Slots;
        public float DisplayDuration;

        /// <summary>For an overlay that keeps step with something that the game's speed doesn't change.</summary>
        public bool InRealTime;

        /// <summary>By default an overlay with an id stays until it is stopped.</summary>
        public bool? PersistAfterPlaying;
        public bool ResetAnimationStateAfterPlaying;
        public List<AttachedEffectParams>? AttachedEffects;
        public List<AttachedObjectParams>? AttachedObjects;
        public List<AttachedTextParams>? AttachedTexts;

        /// <summary>Runs each frame, and may change bones before they are placed.</summary>
        public Action<SkeletonView>? UpdateFunc;
        public Action? OnAnimationEndFn;
    }

    public sealed class AttachedEffectParams
    {
        public string BoneId = "";
        public string EffectId = "";
    }

    public sealed class AttachedObjectParams
    {
        public string BoneId = "";
        public required SceneObject SceneObject;
    }

    /// <summary>A label that replaces a slot's image, follows a bone and fades with the slot.</summary>
    public sealed class AttachedTextParams
    {
        public string BoneId = "";
        public string SlotId = "";
        public LocalizationGlobals.LocalizedKey? LocalizedKey;
        public float FontSizeMin;
        public float FontSizeMax;
        public Color FontColor;
        public Vec2 RectSize;
        public bool ApplySlotOffset = true;
        public Vec3 Offset;
    }

    private readonly record struct AttachedEffect(Bone? Bone, VfxHandle Effect);

    private readonly record struct AttachedObject(Bone? Bone, SceneObject SceneObject);

    private readonly record struct AttachedText(Bone? Bone, Slot Slot, LocalizedRichText TextObject, Vec3 Offset);

    private sealed class SkeletonState(SkeletonView view, string animPrefix)
    {
        public readonly SkeletonView SkeletonView = view;
        public readonly string AnimPrefix = animPrefix;
        public readonly List<AttachedEffect> AttachedEffects = [];
        public readonly List<AttachedObject> AttachedObjects = [];
        public readonly List<AttachedText> AttachedTexts = [];
        public float PersistUntil;
        public Action<SkeletonView>? UpdateLocalFn;
        public Action<SkeletonView>? UpdateWorldFn;
        public Action? OnAnimationEndFn;

        public float Now => SkeletonView.Unscaled ? Clock.UnscaledTime : Clock.Time;
    }
}
