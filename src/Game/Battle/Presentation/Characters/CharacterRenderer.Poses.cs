/*
 * Selects the sprite for the current pose and draws it together with its shadow. SetPose resets
 * the pose's state, looks up its sprites and metadata and draws a first frame; until the sprites
 * are set up it only stores the request. UpdatePose then turns the pose time, or a step fixed by
 * SetSequenceIndex, into a step of the sequence and that into a sprite. TryDraw shows it, and
 * RaiseEvents calls the listeners when the step has changed. A failed lookup leaves _poseSprites
 * null, which makes UpdatePose do nothing.
 */
using static CharacterGo;

public sealed partial class CharacterRenderer
{
    public delegate void AnimationFrameHit(string name);

    private AnimationId _currentPose = AnimationId.Stand;
    private AnimationDef _animDef = AnimationDef.Empty;
    private CharacterSprites.Pose? _poseSprites;
    private CharacterSpritesMeta.Pose _poseMeta;
    /// <summary>
    /// Seconds into the pose; times Fps it gives the position in the sequence, which may run past
    /// its end.
    /// </summary>
    private float _poseTimer,
        _currentTimescale = 1;
    private bool _currentAllowLoop = true;

    /// <summary>Completed passes through the sequence.</summary>
    private int _loop;

    /// <summary>
    /// The step fixed by SetSequenceIndex, or -1 while the timer decides.
    /// </summary>
    private int _drivenSequenceIndex = -1;
    /// <summary>
    /// The step counts through the sequence, the frame through a direction's sprites. With Frames
    /// 0, 1, 2, 1, step 3 shows frame 1.
    /// </summary>
    private int _frameIndex,
        _sequenceIndex,
        _prevSequenceIndex;
    private int _numberOfFramesInCurrentPose,
        _numberOfFramesInCurrentSequence;

    public AnimationId Pose => _currentPose;
    public AnimationDef AnimDef => _animDef;
    public int FrameIndex => _frameIndex;
    public int NumFrames => _numberOfFramesInCurrentPose;
    public int SequenceIndex => _sequenceIndex;
    public int NumFramesInSequence => _numberOfFramesInCurrentSequence;
    public float CurrentTimescale => _currentTimescale;
    public bool LoopingRequested => _currentAllowLoop;
    public bool FirstLoopDone => _loop > 0;
    public bool IsShowingLastFrame => NumFramesInSequence == SequenceIndex + 1;

    // Seconds, and frames a second.
    public float OriginalDuration => NumFramesInSequence / _animDef.Fps;
    /// <summary>
    /// For example, 48 steps at 24 frames a second and a timescale of 2 take 1 second.
    /// </summary>
    public float ScaledDuration => NumFramesInSequence / _animDef.Fps / _currentTimescale;
    public float ScaledFps => _animDef.Fps * _currentTimescale;

    /// <summary>A character that is stunned, frozen or shaken by a hit keeps its sprite, while the animation time advances.</summary>
    public bool ShouldUpdatePose => !_stunned && !_frozen && _hitImpactShakeTimer <= 0;

    public void SetTimeScale(float scale) => _currentTimescale = scale;

    public void SetAnimate(bool animate) => Animating = animate;

    /// <summary>Shows one step of the sequence until -1 resumes the animation.</summary>
    public void SetSequenceIndex(int seqIdx)
    {
        // Must come before the field below changes, as resuming continues after the step last
        // fixed: after step 19 at 10 frames a second the timer becomes 2 s. A -1 when no step is
        // fixed gives 0 and so restarts the pose time.
        _poseTimer = (seqIdx == -1 ? _drivenSequenceIndex + 1 : seqIdx) / _animDef.Fps;
        _drivenSequenceIndex = seqIdx;
    }

    /// <summary>Starts a pose, unless it is already playing. A request made before the sprites have loaded is applied then.</summary>
    public void SetPose(AnimationId pose, AnimationDef animDef, float timeScale, bool loop, bool force)
    {
        if (_spriteArrivalStates != Arrival.SetUp)
        {
            // Only the latest request is kept.
            _lastPoseRequest = new PoseRequest(pose, animDef, timeScale, loop, force);
            return;
        }
        if (string.IsNullOrEmpty(pose))
            return;
        // The loop flag is not compared, so a request that changes nothing else needs force.
        if (!force && pose.Equals(_currentPose) && animDef == _animDef && timeScale == _currentTimescale)
            return;

        EndPoseVfx();
        // Taken before the resets below, because carrying over the phase needs the old timer,
        // length and speed.
        var previous = (Pose: _currentPose, Timer: _poseTimer, Length: _numberOfFramesInCurrentSequence, _animDef.Fps);
        Animating = true;
        _currentPose = pose;
        _animDef = animDef;
        _currentTimescale = timeScale;
        _currentAllowLoop = loop;
        _poseTimer = 0;
        _drivenSequenceIndex = -1;
        _frameIndex = 0;
        _sequenceIndex = 0;
        _poseSprites = null;
        _poseMeta = default;
        // UpdateDirection sets the flip only for mirrored animations, so one left by the previous
        // pose would stay.
        if (_charRender is not null)
            _charRender.FlipX = false;
        if (!TryFindPose(pose, animDef, out var sprites))
            return;

        _poseSprites = sprites;
        _numberOfFramesInCurrentPose = sprites.Directions[0].Sprites.Length;
        _numberOfFramesInCurrentSequence = animDef.Frames.Length > 0 ? animDef.Frames.Length : _numberOfFramesInCurrentPose;
        // The old pass becomes a fraction of the new one. At 0.25 s of 8 steps at 8 frames a
        // second the phase is 0.25; with 12 steps at 24 this gives 0.125 s, which is step 3.
        // Completed passes carry over too, as the timer is not wrapped.
        if (Array.IndexOf(s_frameMatchPairs, new FrameMatchPair(previous.Pose, pose)) >= 0)
            _poseTimer = previous.Timer / (previous.Length / previous.Fps) * _numberOfFramesInCurrentSequence / animDef.Fps;
        else if (s_randomizeStartingFrame.Contains(pose))
            _poseTimer = Rng.Range(0f, _numberOfFramesInCurrentSequence - 1) / animDef.Fps; // crowds must not breathe in step

        _unstartedAnimDefVfx.AddRange(animDef.AttachedEffects);
        UpdatePose();
        // TryAdd keeps an element that is already there, and with it its listeners.
        foreach (var moment in animDef.Events ?? [])
            animationEvents.TryAdd(moment.Name, new AnimationEventElement());
        UpdateAttachedVfxAll();
    }

    /// <summary>Returns an attachment point's offset from the character in the current frame; zero if there is no such point.</summary>
    public Vec2 GetAttachmentPointOffset(string? attachPointName)
    {
        if (_poseMeta.AttachmentPoints is not { Length: > 0 } points)
            return Vec2.Zero;
        var index = _spritesMeta.GetAttachmentPointIndex(attachPointName);
        if (index < 0 || points[index].Directions is not { Length: > 0 } directions)
            return Vec2.Zero;
        var others = _animDef.Directions;
        // If the animation lists as many directions as the pose has sprites for, the list
        // translates the shown direction into the one used by the metadata; otherwise the index is
        // used as it is.
        var direction = others.Length == _poseSprites!.Directions.Length ? others[_directionIndex] : _directionIndex;
        var offset = directions[direction].Pos[_frameIndex] * _attachmentPointScale;
        return IsMirrored ? new Vec2(-offset.x, offset.y) : offset;
    }

    /// <summary>
    /// A pose needs both sprites and metadata. _poseMeta is assigned only on success; each failure
    /// is logged.
    /// </summary>
    private bool TryFindPose(AnimationId pose, AnimationDef animDef, out CharacterSprites.Pose sprites)
    {
        int inSprites = _sprites!.GetPoseSpritesIndex(pose),
            inMeta = _spritesMeta.GetPoseMetaIndex(pose);
        sprites = inSprites < 0 ? CharacterSprites.Default : _sprites.PoseSprites[inSprites];
        if (inSprites < 0 || inMeta < 0)
        {
            var missing = inSprites < 0 ? "Unable to find sprites in atlas" : "Unable to find animation meta files";
            Log.Characters.Error($"{missing} for animation Id {animDef.Id} with filenames '{animDef.AnimationFileName}'.");
            return false;
        }
        if (sprites.Directions.Length == 0 || sprites.Directions[0].Sprites.Length == 0)
        {
            Log.Characters.Error($"Error getting animation sprites and animation meta for animation Id {animDef.Id}");
            return false;
        }
        _poseMeta = _spritesMeta.PoseMeta[inMeta];
        return true;
    }

    private void UpdatePose()
    {
        if (_poseSprites is null)
            return;
        // The direction before mirroring. The character is drawn with _directionIndex, but the
        // shadow has to start from the real direction.
        var asked = UpdateDirection();

        var driven = _drivenSequenceIndex >= 0;
        var position = driven ? _drivenSequenceIndex : (int)(_poseTimer * _animDef.Fps);
        // Counted before the limit below, so a pose that does not loop also reports its first pass
        // as done. With 4 steps at 10 frames a second, 0.65 s is position 6: one pass and step 2
        // if it loops, or step 3, the last, if not. A fixed step is not limited but wraps round.
        _loop = position / _numberOfFramesInCurrentSequence;
        if (!driven && !_currentAllowLoop)
            position = Math.Min(position, _numberOfFramesInCurrentSequence - 1);
        _sequenceIndex = position % _numberOfFramesInCurrentSequence;
        _frameIndex = _animDef.Frames.Length > 0 ? _animDef.Frames[_sequenceIndex] : _sequenceIndex;

        // If nothing could be drawn, no event is raised and the previous step stays as it was.
        if (!TryDraw(asked))
            return;
        if (_sequenceIndex != _prevSequenceIndex)
            RaiseEvents();
        _prevSequenceIndex = _sequenceIndex;
    }

    private bool TryDraw(int direction)
    {
        var directions = _poseSprites!.Directions;
        if (_directionIndex >= directions.Length)
        {
            Log.Characters.Error(
                $"Invalid character frame in Animation {_animDef.Id}, Filename {_animDef.AnimationFileName}!  "
                    + $"_directionIndex = {_directionIndex}, atlasName = {_sprites!.AtlasName}"
            );
            return false;
        }
        var sprites = directions[_directionIndex].Sprites;
        if (_frameIndex < 0 || _frameIndex >= sprites.Length)
        {
            Log.Characters.Error(
                $"Invalid character frame in Animation {_animDef.Id}, Filename {_animDef.AnimationFileName}!  "
                    + $"_directionIndex = {_directionIndex}, _frameIndex = {_frameIndex}, atlasName = {_sprites!.AtlasName}"
            );
            return false;
        }
        if (_charRender is not null)
            _charRender.Sprite = sprites[_frameIndex];
        if (_shadowRender is not null)
            DrawShadow(_shadowRender, direction);
        return true;
    }

    /// <summary>The light stands behind the characters: a shadow is the outline that the light sees.</summary>
    private void DrawShadow(SpriteDrawer shadow, int direction)
    {
        // With 8 directions, direction 1 has 5 as its opposite. A mirrored animation uses 8 - 5 =
        // 3 instead, as the directions above half are shown by flipping the lower ones.
        var half = _numAngles / 2;
        var opposite = (direction + half) % _numAngles;
        if (_animDef.Mirror)
        {
            shadow.FlipX = IsMirrored;
            if (opposite > half)
                opposite = _numAngles - opposite;
        }
        // Without sprites for that direction the shadow keeps the sprite it has.
        if (opposite >= _poseSprites!.Directions.Length)
            return;
        var sprites = _poseSprites.Directions[opposite].Sprites;
        shadow.Sprite = sprites[_frameIndex % sprites.Length];
    }

    private void RaiseEvents()
    {
        if (_animDef.Events is null)
            return;
        foreach (var moment in _animDef.Events)
        {
            // TriggerAtFrame is compared with the step of the sequence, not with the index of the
            // sprite.
            if (moment.TriggerAtFrame == _sequenceIndex && moment.Name != "" && animationEvents.TryGetValue(moment.Name, out var listeners))
                listeners.Invoke(moment.Name);
        }
    }
}
