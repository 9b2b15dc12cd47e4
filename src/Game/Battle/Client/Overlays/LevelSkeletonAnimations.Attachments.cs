/*
 * Hangs effects, objects and labels on a banner and keeps them on its bones. Attach fills the
 * three lists of the banner's state, FollowBones reads them to place everything, at once and then
 * each frame, and Detach empties them. Labels and scene objects can pass from one banner to
 * another, so their parent tells whose they are: a banner leaves alone what is no longer its
 * child. Bone positions count in the skeleton's own space, so they are written as local positions
 * of its children.
 */
using Effects;

// The effects, objects and labels that ride on a banner's bones.
public sealed partial class LevelSkeletonAnimations
{
    private const string RightAlignedSlot = "WaveCounter_Wave";

    private void Attach(SkeletonState state, AnimationParams parameters)
    {
        var view = state.SkeletonView;
        foreach (var effect in parameters.AttachedEffects ?? [])
            AttachEffect(state, effect);
        foreach (var attached in parameters.AttachedObjects ?? [])
        {
            attached.SceneObject.Transform.SetParent(view.Transform, false);
            attached.SceneObject.SetActive(true);
            state.AttachedObjects.Add(new AttachedObject(view.FindBone(attached.BoneId), attached.SceneObject));
        }
        foreach (var (index, text) in (parameters.AttachedTexts ?? []).Index())
            AttachText(state, index, text);
        // The delegate is kept in the state because Detach must unsubscribe the same one from the
        // pooled view. A null function adds nothing.
        view.PlacingBones += state.UpdateLocalFn = parameters.UpdateFunc;
        FollowBones(state);
    }

    /// <summary>A dark outline would swallow the dark lettering of some banners.</summary>
    private static readonly Material s_lightOutline = new Lettering(
        0.12f,
        Color.FromHex("FFF3D0"),
        new Vec2(0, -0.06f),
        Color.FromHex("2B1D3D")
    ).ToMaterial("Dark lettering");

    private void AttachEffect(SkeletonState state, AttachedEffectParams parameters)
    {
        var view = state.SkeletonView;
        var bone = view.FindBone(parameters.BoneId);
        if (
            effectPool.TriggerEffect(parameters.EffectId, view.Transform, bone?.WorldPosition ?? Vec2.Zero, Vec2.Zero, -1) is not { } effect
        )
            return;
        // Cancels the skeleton's own scale: an effect of scale 1 under a skeleton of scale 2 gets
        // 0.5 and so keeps its size.
        effect.Transform.LocalScale = WithoutViewScale((Vec2)effect.Transform.LocalScale, view);
        state.AttachedEffects.Add(new AttachedEffect(bone, new VfxHandle(effect)));
    }

    /// <summary>
    /// The text's place in the list picks the label, so a new banner's first text takes the first
    /// label away from a banner that still shows it. A missing label or slot costs only this text.
    /// </summary>
    private void AttachText(SkeletonState state, int index, AttachedTextParams text)
    {
        var view = state.SkeletonView;
        if (index >= labels.Count || view.FindSlot(text.SlotId) is not { } slot)
        {
            Warn($"skeleton anim {view.Object.Name} has no label or no slot for text {index} on \"{text.SlotId}\"");
            return;
        }
        var label = labels[index];
        label.Transform.SetParent(view.Transform, false);
        label.Color = text.FontColor;
        label.Material = text.FontColor == Color.White ? Brightoak.UI.Theme.Outline : s_lightOutline;
        label.MinSize = text.FontSizeMin;
        label.MaxSize = text.FontSizeMax;
        label.Object.Rect.SizeDelta = text.RectSize;
        label.Align = text.SlotId == RightAlignedSlot ? TextAlign.MidlineRight : TextAlign.Capline;
        label.SetLocalizationReference(text.LocalizedKey ?? LocalizationEntries.EMPTY);
        // A maximum size of 0 hides the label, which leaves a text whose only effect is to empty
        // its slot.
        label.Object.SetActive(text.FontSizeMax > 0);

        // Read from the skeleton's data, because an earlier text may have emptied the slot.
        var offset = text.Offset;
        var image = view.Skeleton!.FindAttachment(view.Slots.Index().First(entry => entry.Item == slot).Index, slot.Def.Attachment ?? "");
        // Puts the label where the image stood: a sprite at (12, -4) on its bone adds (12, -4, 0)
        // to the offset.
        if (text.ApplySlotOffset && image is SpriteAttachment attachment)
            offset += new Vec3(attachment.X, attachment.Y, 0);
        slot.Attachment = null;
        state.AttachedTexts.Add(new AttachedText(view.FindBone(text.BoneId), slot, label, offset));
    }

    private static void FollowBones(SkeletonState state)
    {
        var view = state.SkeletonView;
        foreach (var (bone, effect) in state.AttachedEffects)
            effect.Playing?.SetPos(bone?.WorldPosition ?? Vec2.Zero);
        foreach (var (bone, sceneObject) in state.AttachedObjects)
        {
            if (IsOn(view, sceneObject))
                UpdateTransformForBone(sceneObject.Transform, view, bone);
        }
        foreach (var (bone, slot, label, offset) in state.AttachedTexts)
        {
            if (!IsOn(view, label.Object))
                continue;
            UpdateTransformForBone(label.Transform, view, bone);
            // The call above has just set the position anew, so the offset does not add up from
            // frame to frame.
            label.Transform.LocalPosition += offset;
            label.Color = label.Color.WithAlpha(slot.Color.a);
        }
    }

    /// <summary>A later banner may have taken the object over.</summary>
    private static bool IsOn(SkeletonView view, SceneObject sceneObject) =>
        Exists(sceneObject) && sceneObject.Transform.Parent == view.Transform;

    /// <summary>
    /// A missing bone counts as one at the skeleton's origin, without rotation and with scale 1.
    /// </summary>
    private static void UpdateTransformForBone(Transform child, SkeletonView view, Bone? bone)
    {
        var position = bone?.WorldPosition ?? Vec2.Zero;
        child.LocalPosition = new Vec3(position.x, position.y, 0);
        child.LocalRotation = Rotation.About(Vec3.Forward, bone?.WorldRotation ?? 0);
        child.LocalScale = WithoutViewScale(new Vec2(bone?.WorldScaleX ?? 1, bone?.WorldScaleY ?? 1), view);
    }

    private static Vec3 WithoutViewScale(Vec2 scale, SkeletonView view) =>
        new(scale.x / view.Transform.LocalScale.x, scale.y / view.Transform.LocalScale.y, 1);

    /// <summary>Leaves nothing under the skeleton, which is about to show something else or go back to its pool.</summary>
    private void Detach(SkeletonState state)
    {
        var view = state.SkeletonView;
        foreach (var (_, effect) in state.AttachedEffects)
        {
            // The effect leaves the skeleton first, so it can play out after the skeleton has gone
            // back to its pool.
            effect.Playing?.Transform.SetParent(container);
            effect.RunToEnd();
        }
        foreach (var attached in state.AttachedObjects)
            TakeOff(view, attached.SceneObject);
        foreach (var text in state.AttachedTexts)
            TakeOff(view, text.TextObject.Object);
        // Empty lists let Detach run twice without effect, as when a banner is detached on
        // stopping and again on removal.
        state.AttachedEffects.Clear();
        state.AttachedObjects.Clear();
        state.AttachedTexts.Clear();
        view.PlacingBones -= state.UpdateLocalFn;
        state.UpdateLocalFn = null;
    }

    private void TakeOff(SkeletonView view, SceneObject sceneObject)
    {
        if (!IsOn(view, sceneObject))
            return;
        sceneObject.SetActive(false);
        sceneObject.Transform.SetParent(container, false);
        sceneObject.Transform.LocalPosition = Vec3.Zero;
        sceneObject.Transform.LocalRotation = Rotation.None;
    }
}
