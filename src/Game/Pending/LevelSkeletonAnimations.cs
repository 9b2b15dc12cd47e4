// TODO: the banners shown over a battle.
public sealed partial class LevelSkeletonAnimations
{
    /// <summary>
    /// Optional parts are null when unused. The callbacks are only stored, because the display
    /// methods below have empty bodies.
    /// </summary>
    public sealed class AnimationParams
    {
        public Dictionary<string, string>? Slots;
        public float DisplayDuration;
        public List<AttachedEffectParams>? AttachedEffects;
        public List<AttachedTextParams>? AttachedTexts;
        public Action<SkeletonView>? UpdateFunc;
        /// <summary>
        /// Not called by any method here, not even StopAll, so no game step may wait for it.
        /// </summary>
        public Action? OnAnimationEndFn;
    }

    public sealed class AttachedEffectParams
    {
        public string BoneId = "";
        public string EffectId = "";
    }

    public sealed class AttachedTextParams
    {
        public string BoneId = "";
        public string SlotId = "";
        public LocalizationGlobals.LocalizedKey? LocalizedKey;
        public float FontSizeMin;
        public float FontSizeMax;
        public Color FontColor;
        public Vec2 RectSize;
        /// <summary>
        /// True unless the caller turns it off, unlike the font sizes, which start at zero and have
        /// to be set.
        /// </summary>
        public bool ApplySlotOffset = true;
        public Vec3 Offset;
    }

    public void PrepareSkeletonAnim(string skeletonName, string poolId) { }

    public void DisplayLevelTriggerSkeletonAnim(string skeletonName, string id, string animPrefix, AnimationParams parameters) { }

    public void UpdateLevelTriggerSkeletonAnim(string id, string animationName, AnimationParams parameters) { }

    public void StopLevelTriggerSkeletonAnim(string id) { }

    public void StopAll() { }
}
