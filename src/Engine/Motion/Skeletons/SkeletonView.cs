namespace Brightoak.Engine;

/// <summary>Shows a skeleton on a canvas and plays its animations, one after another and without blending.</summary>
public sealed class SkeletonView : UiGraphic
{
    private Bone[] _bones = [];
    private Slot[] _slots = [];
    private int _changedIn = -1;

    /// <summary>Changing it stops the current animation.</summary>
    public Skeleton? Skeleton
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Current = null;
            Build(value);
        }
    }

    public IReadOnlyList<Slot> Slots => _slots;

    /// <summary>The current entry, or the last one if nothing followed it.</summary>
    public TrackEntry? Current { get; private set; }
    public float Speed { get; set; } = 1;

    /// <summary>Lets the animation run on while the game is paused.</summary>
    public bool Unscaled { get; set; }

    public event Action<TrackEntry>? Completed;
    public event Action<TrackEntry, SkeletonEvent>? EventReached;

    /// <summary>Raised each frame after the bones' local values are set, before their world transforms are computed.</summary>
    public event Action<SkeletonView>? PlacingBones;

    /// <summary>Raised each frame after the bones' world transforms are computed; changes to them are still drawn.</summary>
    public event Action<SkeletonView>? BonesPlaced;

    public Bone? FindBone(string name) => Array.Find(_bones, bone => bone.Name == name);

    public Slot? FindSlot(string name) => Array.Find(_slots, slot => slot.Name == name);

    /// <summary>Lets a slot hold something else; a name that the skeleton doesn't know is an error.</summary>
    public void SetAttachment(string slot, string? attachment)
    {
        if (Skeleton is not { } skeleton)
            throw new InvalidOperationException($"{Object.Name} shows no skeleton");
        var index = skeleton.SlotIndex(slot);
        _slots[index].Attachment = skeleton.Attachment(index, attachment);
    }

    /// <summary>Plays an animation now and clears the queue; null shows the rest pose.</summary>
    public TrackEntry Play(SkeletonAnimation? animation, bool looping = false)
    {
        Current = new TrackEntry(animation, looping, 0);
        _changedIn = Clock.Frame;
        Pose();
        return Current;
    }

    /// <summary>
    /// Queues an animation. A delay above 0 counts from the start of the previous entry; otherwise that entry plays once.
    /// </summary>
    public TrackEntry Add(SkeletonAnimation? animation, bool looping = false, float delay = 0)
    {
        if (Current is not { } last)
            return Play(animation, looping);
        while (last.Next is { } next)
            last = next;
        return last.Next = new TrackEntry(animation, looping, delay);
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        MotionSystem.Add(this);
    }

    protected internal override void TakeStateFrom(Component source)
    {
        base.TakeStateFrom(source);
        if (source is SkeletonView other)
            Skeleton = other.Skeleton;
    }

    internal void Step()
    {
        if (Skeleton is null)
            return;
        var delta = _changedIn == Clock.Frame ? 0 : (Unscaled ? Clock.UnscaledDelta : Clock.Delta) * Speed;
        if (Current is { } entry)
            Advance(entry, delta);
        Pose();
    }

    internal void Notify(TrackEntry entry, SkeletonEvent moment) => Safe.Run(EventReached, entry, moment);

    internal void NotifyCompleted(TrackEntry entry) => Safe.Run(Completed, entry);

    protected internal override void Paint(Painter painter, Color tint)
    {
        foreach (var slot in _slots)
        {
            if (slot.Attachment is not SpriteAttachment image || slot.Color.a <= 0)
                continue;
            var (bone, corners, uv) = (slot.Bone, image.Corners, image.Sprite.UvRect);
            painter.Quad(
                image.Sprite.Texture,
                [bone.ToWorld(corners[0]), bone.ToWorld(corners[1]), bone.ToWorld(corners[2]), bone.ToWorld(corners[3])],
                [uv.Min, new Vec2(uv.xMin, uv.yMax), uv.Max, new Vec2(uv.xMax, uv.yMin)],
                tint * slot.Color
            );
        }
    }

    private void Build(Skeleton? skeleton)
    {
        _bones = [];
        _slots = [];
        if (skeleton is null)
            return;
        _bones = new Bone[skeleton.Bones.Count];
        for (var i = 0; i < _bones.Length; i++)
        {
            var def = skeleton.Bones[i];
            _bones[i] = new Bone(def, def.Parent is null ? null : _bones[skeleton.BoneIndex(def.Parent)]);
        }
        _slots = new Slot[skeleton.Slots.Count];
        for (var i = 0; i < _slots.Length; i++)
        {
            var def = skeleton.Slots[i];
            _slots[i] = new Slot(def, _bones[skeleton.BoneIndex(def.Bone)], skeleton.Attachment(i, def.Attachment));
        }
        Pose();
    }

    /// <summary>Advances the time and starts queued entries that are due. Callbacks may play something else meanwhile.</summary>
    private void Advance(TrackEntry entry, float delta)
    {
        entry.Advance(delta);
        while (true)
        {
            var overdue = entry.Overdue;
            entry.Notify(this);
            if (Current != entry || overdue < 0 || entry.Next is not { } next)
                return;
            Current = entry = next;
            entry.Advance(MathF.Min(overdue, delta));
        }
    }

    private void Pose()
    {
        foreach (var bone in _bones)
            bone.Rest();
        foreach (var slot in _slots)
            slot.Rest();
        if (Current is { Animation: { } animation } entry)
        {
            var time = entry.Moment;
            foreach (var track in animation.Bones)
                _bones[track.Index].Follow(track, time);
            foreach (var track in animation.Slots)
                _slots[track.Index].Follow(track, time);
        }

        Safe.Run(PlacingBones, this);
        foreach (var bone in _bones)
            bone.UpdateWorld();
        if (BonesPlaced is null)
            return;
        Safe.Run(BonesPlaced, this);
        foreach (var bone in _bones)
            bone.UpdateWorld();
    }
}
