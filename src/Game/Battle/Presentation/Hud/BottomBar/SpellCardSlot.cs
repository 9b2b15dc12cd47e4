/*
 * Presents one spell of the hand as a card that rests, greys out, rises, shakes or is dragged.
 * SetSpellData fills the slot, SetCostMet swaps it between affordable and grey, and StartPlacing,
 * DragMovePlacing and EndPlacing carry a drag from start to end. State changes pass through
 * SetState, which shows or hides the card, stops a running timeline and restores the resting pose.
 * That pose is the one OnWake recorded, and the lift, the drag and the shake are measured from it.
 * Build comes before SetSpellData, because it creates the image and the label that are filled
 * there.
 */
using AudioWrappers.Core;
using Brightoak.UI;
using CharacterAssets;

/// <summary>A spell card in the bottom bar. It is grey until it can be paid, and follows the pointer while it is dragged.</summary>
public sealed class SpellCardSlot : Component, ITemplate
{
    /// <summary>
    /// NotSet hides the slot, CostNotMet and CostMet are the two resting states, and Placing leaves
    /// the pose to DragMovePlacing.
    /// </summary>
    public enum State
    {
        NotSet = 0,
        CostNotMet = 1,
        CostMet = 2,
        Placing = 3,
    }

    /// <summary>The height of the drag over which the card shrinks to nothing.</summary>
    public const float DISTANCE_TO_SHOW = 150;
    public static readonly Vec2 Size = new(112, 132);
    private const float ReadyLift = 10;
    private const int LiftTrack = 0,
        ScaleTrack = 1;

    /// <summary>
    /// Belongs to this slot and is shared by the card front and the frame, so one keyword greys
    /// both without touching other cards. OnDestroyed releases it.
    /// </summary>
    private readonly Material _material = new("Sprite");
    private readonly TimelineAnim _cardMovementTimelineAnim;
    private UiImage _cardFront = null!;
    private Label _manaCost = null!;
    private RefusalShake _refusal;
    private Vec3 _initialPosition;
    private Vec3 _initialScale;

    public SpellCardSlot()
    {
        _cardMovementTimelineAnim = new TimelineAnim(ApplyActivation);
        _cardMovementTimelineAnim.AddKey(LiftTrack, 0.2f, 0.3f, Easing.CubicEaseOut);
        _cardMovementTimelineAnim.AddKey(LiftTrack, 0.8f, 1);
        _cardMovementTimelineAnim.AddKey(ScaleTrack, 0.2f, 1.1f);
        _cardMovementTimelineAnim.AddKey(ScaleTrack, 0.4f, 1);
    }

    public State CurrentState { get; private set; }
    public NewSpellAsset? Spell { get; private set; }
    public bool CostMet { get; private set; }
    public bool AnimateSpellCardsOnActivate { get; set; }
    public UiRect SelectableArea => Object.Rect;
    public UiRect TutorialSpotlightRect => SelectableArea;
    public Vec2 TutorialStartDragPos => SelectableArea.Rect.Center;
    public Vec2 BotStartDragPos => TutorialStartDragPos;

    private Vec3 ReadyPosition => _initialPosition + new Vec3(0, ReadyLift, 0);
    private State RestingState => CostMet ? State.CostMet : State.CostNotMet;

    public void Build(UiRect root)
    {
        _cardFront = root.Image(null).Tinted(Color.White).Stretch(7);
        _cardFront.PreserveAspect = false;
        _cardFront.Material = _material;
        root.Background("frame_epic").Material = _material;
        var cost = root.Image("hud_mana", 54).At(Anchor.TopLeft, -12, 12);
        _manaCost = cost.Object.Rect.Number().FontSize(28).Stretch(4, 14, 4, 0);
    }

    public void SetSpellData(NewSpellAsset spell, Sprite? cardFront, bool costMet, bool isGameplayRunning)
    {
        Spell = spell;
        CostMet = costMet;
        _cardFront.Sprite = cardFront;
        _manaCost.Text = ((int)spell.Def.ManaCost).ToString();
        // A card in mid-drag keeps its pose; a failed EndPlacing later picks the resting state
        // from the CostMet stored above.
        if (CurrentState != State.Placing)
            SetState(RestingState);
        GlobalAudioHandler.Instance?.PreLoadSoundbank(spell.Def.CastSound.Path);
        GlobalAudioHandler.Instance?.PreLoadSoundbank(spell.Def.HitSound.Path);
    }

    public void SetUnassigned(bool isGameplayRunning)
    {
        SetState(State.NotSet);
        Spell = null;
        CostMet = false;
    }

    public void SetCostMet(bool costMet, bool isGameplayRunning)
    {
        // A change that arrives during a drag or for an empty slot is dropped without storing it,
        // so a later call still sees the difference and applies it.
        if (costMet == CostMet || CurrentState is not (State.CostMet or State.CostNotMet))
            return;

        CostMet = costMet;
        SetState(RestingState);
        if (isGameplayRunning)
            AudioWrapper.Instance?.PostEvent("play_ui_game_spell_ready");
    }

    public void StartPlacing() => SetState(State.Placing);

    /// <summary>Follows a point of the bottom panel. Returns the card's size: 1 in the bar, falling to 0 above it.</summary>
    public float DragMovePlacing(Vec2 localPoint)
    {
        // Measured from the lifted position: 75 units above it gives size 0.5, and 150 or more
        // gives 0. Below it the card stays at the lifted position in full size.
        var height = localPoint.y - ReadyPosition.y;
        var size = 1 - Math.Clamp(height / DISTANCE_TO_SHOW, 0, 1);
        Transform.LocalPosition = height < 0 ? ReadyPosition : localPoint;
        Transform.LocalScale = _initialScale * size;
        return size;
    }

    /// <summary>A card that was cast disappears until the next hand is dealt; any other returns to its place.</summary>
    public void EndPlacing(bool success)
    {
        if (success)
            SetUnassigned(true);
        else if (CurrentState == State.Placing)
            SetState(RestingState);
    }

    /// <summary>Answers a tap or a throw that the mana doesn't suffice for.</summary>
    public void Refuse() => _refusal.Start();

    public void Show(bool show) => Object.SetActive(show);

    /// <summary>The bottom bar calls this in addition to the frame, so cards in the hand animate at double speed.</summary>
    public void Animate() => _cardMovementTimelineAnim.Update();

    protected override void OnWake()
    {
        _initialPosition = Transform.LocalPosition;
        _initialScale = Transform.LocalScale;
        Show(CurrentState != State.NotSet);
    }

    protected override void OnUpdate()
    {
        Animate();
        // Runs after the timeline so that the shake has the last word on the position. The step
        // that uses up the time returns 0, which leaves the card exactly at its resting place.
        if (_refusal.IsRunning && CurrentState == State.CostNotMet)
            Transform.LocalPosition = _initialPosition + new Vec3(_refusal.Step(), 0, 0);
    }

    protected override void OnDestroyed() => Destroy(_material);

    private void SetState(State state)
    {
        // Keeps a repeated call with the same state from snapping the pose back or restarting the
        // rise.
        if (state == CurrentState)
            return;

        CurrentState = state;
        Show(state != State.NotSet);
        // A timeline left running would go on writing position and scale over the new state's
        // pose.
        if (_cardMovementTimelineAnim.Animating)
            _cardMovementTimelineAnim.Stop(false);
        if (state is State.NotSet or State.Placing)
            return;

        _material.SetKeyword("GREYSCALE", state == State.CostNotMet);
        Transform.LocalPosition = _initialPosition;
        Transform.LocalScale = _initialScale;
        // Starts from the resting pose set just above. With the flag off, an affordable card stays
        // there without the lift.
        if (state == State.CostMet && AnimateSpellCardsOnActivate)
            _cardMovementTimelineAnim.Start();
    }

    /// <summary>
    /// The lift value is the share of the remaining way covered per update, not a height: at 0.3
    /// the card moves 3 of 10 units, then 2.1 of the remaining 7. The last key's value of 1 lands
    /// it exactly on ReadyPosition.
    /// </summary>
    private void ApplyActivation(TimelineAnim anim)
    {
        Transform.LocalPosition += (ReadyPosition - Transform.LocalPosition) * Math.Clamp(anim.GetValue(LiftTrack), 0, 1);
        Transform.LocalScale = _initialScale * anim.GetValue(ScaleTrack);
    }
}
