/*
 * Ties together the parts that make up a drawn character: a clock for the pose's step, a facing
 * for its direction, and the look, hits and attached effects. The constructor finds the
 * character's data and requests its sprites; their arrival is only noted, and the next Update sets
 * them up and applies the last pose asked for. From then on each Update advances the clock, the
 * look and the hits, then draws the pose and lastly updates the effects. SetPose swaps the
 * animation in the clock and draws at once. Offsets are stored as well as applied, so that a shake
 * can be added to them.
 */
using CharacterAssets;
using Morrowen.Utils.Runtime.Extensions;
using static CharacterGo;
using EffectPool = Effects.EffectPool;

/// <summary>
/// Turns the state of a character into the sprite shown in each frame. Angles are in degrees: 0 is to the right, 90 up the screen.
/// The owner calls <see cref="Update"/> once a frame.
/// </summary>
public sealed partial class CharacterRenderer
{
    public delegate void AnimationFrameHit(string name);

    private readonly record struct FrameMatchPair(AnimationId Previous, AnimationId Current);

    private sealed record PoseRequest(AnimationId Pose, AnimationDef AnimDef, float TimeScale = 1, bool Loop = true, bool Force = false);

    /// <summary>The loading state of the sprites.</summary>
    private enum Arrival
    {
        /// <summary>
        /// First, and so the state in which a new renderer starts.
        /// </summary>
        Waiting,
        /// <summary>
        /// The sprites are stored, but scale, number of directions and sequence length are not yet
        /// derived from them.
        /// </summary>
        Arrived,
        /// <summary>
        /// Only from here on does SetPose act at once instead of storing its request.
        /// </summary>
        SetUp,
    }

    /// <summary>Characters are drawn somewhat smaller than they are meant to be seen.</summary>
    private const float DisplayScale = 1 / 0.85f;

    private static readonly HashSet<AnimationId> s_randomizeStartingFrame = [AnimationId.Stand, AnimationId.CombatStand];

    /// <summary>Transitions between these poses keep the phase of the cycle.</summary>
    private static readonly FrameMatchPair[] s_frameMatchPairs =
    [
        new(AnimationId.CombatRun, AnimationId.Walk),
        new(AnimationId.Walk, AnimationId.CombatRun),
    ];

    private readonly CharacterGo? _character;
    private readonly SpriteDrawer? _charRender,
        _shadowRender;
    private readonly PoseClock _clock = new();
    private readonly CharacterFacing _facing = new();
    private readonly CharacterLook _look;
    private readonly HitReaction _hits;
    private readonly AttachedEffects _effects;
    private readonly bool _allowTransformChanges;
    private readonly CharacterSpritesMeta _spritesMeta;
    /// <summary>
    /// The drawer's own scale before SetScale overwrites it, or 1 without a drawer. Reading it
    /// later would multiply the scale again and again.
    /// </summary>
    private readonly float _oriScale;

    /// <summary>
    /// _sprites stays null until SetUpSprites moves the loaded set over from _spritesNotSetup.
    /// </summary>
    private CharacterSprites? _sprites,
        _spritesNotSetup;
    private Arrival _spriteArrivalStates;
    private PoseRequest? _lastPoseRequest;
    private float _characterScale,
        _attachmentPointScale = 1;
    /// <summary>
    /// The resting heights of sprite and shadow, to which Update adds the offset of a shake.
    /// </summary>
    private float _charOffsetY,
        _shadowOffsetY;

    /// <summary>
    /// Until a pose is applied, this is also the pose from which SetUpSprites takes the number of
    /// directions.
    /// </summary>
    private AnimationId _currentPose = AnimationId.Stand;
    /// <summary>
    /// Null before the first pose and after a failed lookup; UpdatePose then leaves the drawers
    /// alone.
    /// </summary>
    private CharacterSprites.Pose? _poseSprites;
    private CharacterSpritesMeta.Pose _poseMeta;
    /// <summary>
    /// The step that was last drawn; events are raised only when a different one is drawn.
    /// </summary>
    private int _prevSequenceIndex;

    /// <summary>The listeners of the poses' named events.</summary>
    public readonly Dictionary<string, AnimationEventElement> animationEvents = [];

    /// <summary>Whether time passes for the pose.</summary>
    public bool Animating;

    /// <param name="character">Null outside battles.</param>
    /// <param name="allowTransformChanges">False on a server, where only the times of poses matter.</param>
    /// <param name="effectPool">Without one no effects are played.</param>
    public CharacterRenderer(
        CharacterGo? character,
        Proto.CharacterTypeId typeId,
        string? skinName,
        Transform effectParent,
        float characterScale,
        SpriteDrawer? charRender,
        SpriteDrawer? shadowRender,
        bool allowTransformChanges,
        EffectPool? effectPool
    )
    {
        _character = character;
        _characterScale = characterScale;
        _charRender = charRender;
        _shadowRender = shadowRender;
        _allowTransformChanges = allowTransformChanges;
        var catalogue = NewCharacterAssets.Instance ?? throw new InvalidOperationException("There is no catalogue of characters yet");
        var asset =
            catalogue.GetCharacterAsset(typeId, true) ?? throw new ArgumentException($"There is no character {typeId}", nameof(typeId));
        _spritesMeta = catalogue.GetCharacterSpritesMeta(typeId);
        _oriScale = charRender?.Transform.LocalScale.x ?? 1;
        _look = new CharacterLook(charRender, shadowRender);
        _hits = new HitReaction(charRender);
        _effects = new AttachedEffects(this, character, effectParent, effectPool);
        SetShadowOffsetY(0);

        var atlas = asset.atlasName;
        // Passes through _look, which therefore has to exist by now.
        ColorRemapTexture = asset.ColorRemapTexture;
        // A skin name that matches nothing leaves the character's own atlas and colours. A
        // matching skin without an atlas of its own changes only the colours.
        foreach (var skin in asset.AlternativeSkins)
        {
            if (skin.Id != skinName)
                continue;
            if (skin.AtlasName != "")
                atlas = skin.AtlasName;
            ColorRemapTexture = skin.ColorRemapTexture;
        }
        // A battle character that is not drawn, as on a server, needs no sprites.
        if (character is null || charRender is not null)
            catalogue.GetCharacterSpritesByAddress(typeId, atlas, OnSpritesLoaded);
    }

    /// <summary>The sorting layer of the character.</summary>
    public string RenderingLayer
    {
        get => _charRender?.SortingLayer ?? "";
        set
        {
            if (_charRender is not null)
                _charRender.SortingLayer = value;
        }
    }

    /// <summary>
    /// Before the sprites are set up the scale is only remembered, because the atlas scale is not
    /// known yet; SetUpSprites calls this again.
    /// </summary>
    public void SetScale(float characterScale)
    {
        _characterScale = characterScale;
        if (_sprites is null)
            return;
        _attachmentPointScale = characterScale / _oriScale * DisplayScale;
        if (_charRender is null)
            return;
        // Dividing by the atlas scale makes up for sprites that are packed smaller. A character
        // scale of 0.85 with an atlas scale of 0.5 and an original scale of 1 gives 2, while the
        // attachment points, which do not depend on the atlas, get 1.
        var scale = characterScale / AtlasScale * _oriScale * DisplayScale;
        _charRender.Transform.LocalScale = new Vec3(scale, scale, 1);
    }

    /// <summary>
    /// Also puts x back to 0. Without a drawer the call changes nothing, not even the stored
    /// offset.
    /// </summary>
    public void SetCharacterOffsetY(float y)
    {
        if (_charRender is null)
            return;
        _charOffsetY = y;
        if (_allowTransformChanges)
            _charRender.Transform.SetLocalXY(0, y);
    }

    /// <summary>Lifts the sprite, which its shadow would follow, and leaves the shadow on the ground.</summary>
    public void SetLeapHeight(float y)
    {
        SetCharacterOffsetY(y);
        // The height is divided by the sprite's scale because the shadow's position is in the
        // sprite's local units. A leap of 3 at scale 2 with a shadow offset of 0.1 gives 0.1 - 1.5
        // = -1.4, which cancels the lift.
        if (_charRender is not null)
            SetShadowOffsetY((_character?.Def.ShadowOffsetY ?? 0) - y / _charRender.Transform.LocalScale.y);
    }

    public void SetShadowOffsetY(float y)
    {
        if (_shadowRender is null)
            return;
        _shadowOffsetY = y;
        if (_allowTransformChanges)
            _shadowRender.Transform.LocalPosition = new Vec3(0, y, 0);
    }

    /// <summary>
    /// This offset is not stored: a later SetCharacterOffsetY or a shake replaces it.
    /// </summary>
    public void SetCenterOffsetForPuppet(float dx, float dy)
    {
        if (_allowTransformChanges && _charRender is not null)
            _charRender.Transform.SetLocalXY(dx, dy);
    }

    public void SetVisible(bool visible)
    {
        _charRender?.Object.SetActive(visible);
        _shadowRender?.Object.SetActive(visible);
    }

    public void Update()
    {
        // Comes before the check for Waiting, so that newly arrived sprites are set up and drawn
        // within the same call.
        if (_spriteArrivalStates == Arrival.Arrived)
            SetUpSprites();
        if (_spriteArrivalStates == Arrival.Waiting)
            return;
        // Switching this off stops only the pose's time; look, hits and effects go on.
        if (Animating)
            _clock.Advance(Clock.Delta);
        _look.Update();
        // Has to run before ShouldUpdatePose is read, which asks the hits whether they are still
        // shaking. The stored offsets are added so that a lifted character shakes at its height.
        if (_hits.Update() is { } shaken && _allowTransformChanges)
        {
            _charRender?.Transform.SetLocalXY(shaken.x, shaken.y + _charOffsetY);
            _shadowRender?.Transform.LocalPosition = new Vec3(shaken.x, shaken.y + _shadowOffsetY, 0);
        }
        if (ShouldUpdatePose)
            UpdatePose();
        _effects.Update();
    }

    /// <summary>Starts a pose, unless it is already playing. A request made before the sprites have loaded is applied then.</summary>
    public void SetPose(AnimationId pose, AnimationDef animDef, float timeScale, bool loop, bool force)
    {
        if (_spriteArrivalStates != Arrival.SetUp)
        {
            // Replaces an earlier request, so only the last one made while loading is applied.
            _lastPoseRequest = new PoseRequest(pose, animDef, timeScale, loop, force);
            return;
        }
        if (string.IsNullOrEmpty(pose))
            return;
        // A change of the loop flag alone does not count as a new pose; force is needed for it.
        if (!force && pose.Equals(_currentPose) && animDef == _clock.AnimDef && timeScale == _clock.Timescale)
            return;

        _effects.EndPose();
        // Read before the clock starts the new animation, which replaces the old phase.
        var (previous, phase) = (_currentPose, _clock.Phase);
        Animating = true;
        _currentPose = pose;
        _clock.Start(animDef, timeScale, loop);
        _poseSprites = null;
        _poseMeta = default;
        // UpdatePose sets the flip only for mirrored animations, so the last pose's flip would
        // otherwise remain.
        if (_charRender is not null)
            _charRender.FlipX = false;
        // On failure the new pose stays current, but without sprites, effects or events; the
        // drawers keep their last sprites.
        if (!TryFindPose(pose, animDef, out var sprites))
            return;

        _poseSprites = sprites;
        // Must precede the skips below, which are measured in steps of the new sequence. The first
        // direction's sprite count stands for the whole pose.
        _clock.SetLength(sprites.Directions[0].Sprites.Length);
        // A phase of 0.25 in a new sequence of 12 steps goes to step 3.
        if (Array.IndexOf(s_frameMatchPairs, new FrameMatchPair(previous, pose)) >= 0)
            _clock.SkipTo(phase * NumFramesInSequence);
        else if (s_randomizeStartingFrame.Contains(pose))
            _clock.SkipTo(Rng.Range(0f, NumFramesInSequence - 1)); // or a crowd would move in step

        _effects.BeginPose(animDef.AttachedEffects);
        // Draws at once instead of waiting for the next Update, and before the effects are
        // updated, so that GetAttachmentPointOffset already answers for the new frame.
        UpdatePose();
        foreach (var moment in animDef.Events ?? [])
            animationEvents.TryAdd(moment.Name, new AnimationEventElement());
        _effects.Update();
    }

    /// <summary>Returns an attachment point's offset from the character in the current frame; zero if there is no such point.</summary>
    public Vec2 GetAttachmentPointOffset(string? attachPointName)
    {
        // Also covers the time before the first pose and after a failed lookup, when the metadata
        // is empty and _poseSprites may be null.
        if (_poseMeta.AttachmentPoints is not { Length: > 0 } points)
            return Vec2.Zero;
        var index = _spritesMeta.GetAttachmentPointIndex(attachPointName);
        if (index < 0 || points[index].Directions is not { Length: > 0 } directions)
            return Vec2.Zero;
        var others = AnimDef.Directions;
        // A list as long as the sprites' directions is a translation: with 2, 0, 1 the shown
        // direction 1 reads the metadata of direction 0. A list of another length is ignored.
        var direction = others.Length == _poseSprites!.Directions.Length ? others[DirectionIndex] : DirectionIndex;
        var offset = directions[direction].Pos[FrameIndex] * _attachmentPointScale;
        // The point moves to the other side along with the flipped sprite.
        return IsMirrored ? new Vec2(-offset.x, offset.y) : offset;
    }

    /// <summary>
    /// Does no more than store the set; the drawers are first touched in the next Update.
    /// </summary>
    private void OnSpritesLoaded(CharacterSprites sprites)
    {
        _spritesNotSetup = sprites;
        _spriteArrivalStates = Arrival.Arrived;
    }

    private void SetUpSprites()
    {
        // Set first, as the SetPose below would otherwise store its request again instead of
        // applying it. The sprites in turn must be assigned before SetScale, which returns early
        // without them.
        _spriteArrivalStates = Arrival.SetUp;
        _sprites = _spritesNotSetup!;
        SetScale(_characterScale);

        var pose = _sprites.GetPoseSprites(_currentPose);
        _facing.NumAngles = pose.Directions.Length;
        _clock.SetLength(pose.Directions[0].Sprites.Length);
        if (_lastPoseRequest is { } asked)
        {
            // Cleared before it is applied, so that it is used only once.
            _lastPoseRequest = null;
            SetPose(asked.Pose, asked.AnimDef, asked.TimeScale, asked.Loop, asked.Force);
            return;
        }
        // With no pose asked for, a first sprite is shown, and it stays until SetPose finds a
        // pose, since _poseSprites is still null.
        if (_charRender is not null)
            _charRender.Sprite = pose.GetSprite(0, 0);
        if (_shadowRender is not null)
            _shadowRender.Sprite = pose.GetSprite(0, 0);
    }

    /// <summary>
    /// Succeeds only if the pose has metadata and at least one sprite in its first direction. The
    /// metadata is stored only then, so it never belongs to a pose that was refused.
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
        // Keeps the direction before mirroring for the shadow, while DirectionIndex selects the
        // character's sprites.
        var asked = _facing.Turn(AnimDef.Mirror);
        if (AnimDef.Mirror)
            _charRender?.FlipX = _facing.IsTowardsRight;
        // Has to come before TryDraw, which reads the FrameIndex found here.
        _clock.FindFrame();
        // A frame that cannot be drawn raises no event and does not count as the previous step.
        if (!TryDraw(asked))
            return;
        if (SequenceIndex != _prevSequenceIndex)
            RaiseEvents();
        _prevSequenceIndex = SequenceIndex;
    }

    /// <summary>
    /// Checks direction and frame before it changes a drawer, so an index out of range is logged
    /// and the old picture stays.
    /// </summary>
    private bool TryDraw(int direction)
    {
        var directions = _poseSprites!.Directions;
        if (DirectionIndex >= directions.Length)
        {
            Log.Characters.Error(
                $"Invalid character frame in Animation {AnimDef.Id}, Filename {AnimDef.AnimationFileName}!  "
                    + $"_directionIndex = {DirectionIndex}, atlasName = {_sprites!.AtlasName}"
            );
            return false;
        }
        var sprites = directions[DirectionIndex].Sprites;
        if (FrameIndex < 0 || FrameIndex >= sprites.Length)
        {
            Log.Characters.Error(
                $"Invalid character frame in Animation {AnimDef.Id}, Filename {AnimDef.AnimationFileName}!  "
                    + $"_directionIndex = {DirectionIndex}, _frameIndex = {FrameIndex}, atlasName = {_sprites!.AtlasName}"
            );
            return false;
        }
        if (_charRender is not null)
            _charRender.Sprite = sprites[FrameIndex];
        if (_shadowRender is not null)
            DrawShadow(_shadowRender, direction);
        return true;
    }

    /// <summary>The light stands behind the characters: a shadow is the outline that the light sees.</summary>
    private void DrawShadow(SpriteDrawer shadow, int direction)
    {
        // Direction 7 of 8 has (7 + 4) % 8 = 3 as its opposite. In a mirrored animation results
        // above 4 are folded back, such as 5 to 3, because only the lower directions are looked
        // up; the flip is the character's own.
        var half = NumAngles / 2;
        var opposite = (direction + half) % NumAngles;
        if (AnimDef.Mirror)
        {
            shadow.FlipX = IsMirrored;
            if (opposite > half)
                opposite = NumAngles - opposite;
        }
        if (opposite >= _poseSprites!.Directions.Length)
            return;
        var sprites = _poseSprites.Directions[opposite].Sprites;
        // The remainder keeps the index in range if the opposite direction has fewer sprites than
        // the one shown.
        shadow.Sprite = sprites[FrameIndex % sprites.Length];
    }

    private void RaiseEvents()
    {
        if (AnimDef.Events is null)
            return;
        foreach (var moment in AnimDef.Events)
        {
            // The trigger is a step of the sequence, so a sprite that occurs twice in it can have
            // an event at just one of its places. Events without a name are passed over.
            if (moment.TriggerAtFrame == SequenceIndex && moment.Name != "" && animationEvents.TryGetValue(moment.Name, out var listeners))
                listeners.Invoke(moment.Name);
        }
    }
}
