/*
 * Extends the basic card with the states the loadout editor needs: empty slot, ticked, disabled
 * and leader. Setup puts a card in and returns to Normal; SetMode(Empty) takes it out again and
 * clears what Setup derived from it. The crown button shows only for a hero with a leader passive,
 * and a tap on it goes to the callback, which decides about the promotion.
 */
using Brightoak.UI;
using Proto;

/// <summary>A slot of the loadout editor, or a card in one of its lists.</summary>
public class LoadoutCard : CardBasic
{
    public enum Mode
    {
        Normal = 0,
        SelectableTicked = 1,
        SelectableUnticked = 2,
        Disabled = 3,
        Empty = 4,
    }

    public const float Width = 134;

    private SceneObject _emptyPortrait = null!;
    private Label _slotIndexText = null!;
    private ScalingButton _leaderButton = null!;
    private UiImage _heroLeaderIcon = null!;
    private UiImage _heroLeaderActiveIcon = null!;
    private UiImage _tick = null!;
    private Action<LoadoutCard>? _onPromoteLeaderCallback;
    /// <summary>
    /// -1 means no number, and the empty slot then stays blank.
    /// </summary>
    private int _curIndexInSlot = -1;
    private PassiveDef? _leaderBonus;

    public Mode CurrentMode { get; private set; }

    /// <summary>
    /// Setting this alone does not touch the crown icons. Setup reads it to keep the leader mark
    /// for a hero card; SetLeader changes flag and icons together.
    /// </summary>
    public bool IsLeader { get; set; }

    public bool CanBeLeader => _leaderBonus is not null;

    public CharacterTypeId HeroId => (_cardSetup as HeroCardSetup)?.HeroId ?? CharacterTypeId.None;

    public SpellTypeId SpellId => (_cardSetup as SpellCardSetup)?.SpellId ?? SpellTypeId.SpellsInvalidType;

    public override void Build(UiRect root)
    {
        var face = BuildCard(root.Marker(UIElementId.ElementLoadoutCard), CardParts.Unit, Width);
        _tick = face.Image("dot_green", 110).At(Anchor.Center, 0, 44);
        _tick.Object.Rect.Image("icon_check", 84);

        _leaderButton = face.Tappable(OnLeaderClick, "Leader").Sized(104, 104).At(Anchor.TopRight, 14, 22);
        _heroLeaderIcon = _leaderButton.Face().Image("icon_crown", 76).Tinted(Color.FromHex("8C86A8")).At(Anchor.Center);
        _heroLeaderActiveIcon = _leaderButton.Face().Image("icon_crown", 100).At(Anchor.Center);

        // Attached to the parent of the face, so that it can show while the card itself is
        // switched off.
        var empty = ((UiRect)face.Parent!).Background("slot").Named("Empty").Object.Rect;
        empty.Background("outline").Tinted(Color.White.WithAlpha(0.35f));
        _slotIndexText = empty.Number().FontSize(110).Tinted(Color.White.WithAlpha(0.55f));
        _emptyPortrait = empty.Object;
    }

    public bool IsEmpty() => _cardSetup is null;

    public override void Setup(CardSetup card, params CardLayoutOption[]? options)
    {
        base.Setup(card, options);
        // The order counts: base.Setup stores the card that HeroId reads, and the bonus must be
        // known before SetLeader decides whether the crown shows.
        SetMode(Mode.Normal);
        // Stays null for a spell, a hero the player does not own, or one without a leader passive.
        _leaderBonus = HeroId
            .GetInventoryHero()
            ?.PassivesOwned.Select(passive => World.GetPassiveDef(passive.Id))
            .FirstOrDefault(def => def?.EnableWhen == PassiveDef.EnableType.Leader);
        SetLeader(IsLeader && card.CardType == CardType.Hero);
    }

    public void SetMode(Mode newMode)
    {
        if (!Enum.IsDefined(newMode))
            throw new ArgumentOutOfRangeException(nameof(newMode), newMode, null);

        CurrentMode = newMode;
        _cardRoot.SetActive(newMode != Mode.Empty);
        _emptyPortrait.SetActive(newMode == Mode.Empty);
        _tick.Object.SetActive(newMode == Mode.SelectableTicked);
        _canvasGroup.Alpha = newMode == Mode.Disabled ? 0.5f : 1;
        // Disabled only fades the card and keeps its last tint; ticked darkens the picture so that
        // the tick stands out.
        if (newMode != Mode.Disabled)
            _cardImage.Color = newMode == Mode.SelectableTicked ? new Color(0.5f, 0.5f, 0.5f, 1) : Color.White;
        if (newMode != Mode.Empty)
            return;

        _cardSetup = null!;
        CardSetupNode = null;
        // The number is written only here, so SetIndex has to be called before the slot is
        // emptied.
        _slotIndexText.Text = _curIndexInSlot == -1 ? "" : _curIndexInSlot.ToString();
        _leaderBonus = null;
        // Comes after the bonus is cleared, which is what hides the crown button.
        SetLeader(false);
    }

    public void SetLeader(bool leader)
    {
        IsLeader = leader;
        _leaderButton.Object.SetActive(CanBeLeader);
        _heroLeaderIcon.Enabled = !leader;
        _heroLeaderActiveIcon.Enabled = leader;
    }

    /// <summary>The number that the slot shows while it is empty.</summary>
    public void SetIndex(int index) => _curIndexInSlot = index;

    public void SetPromoteLeaderCallback(Action<LoadoutCard>? callback) => _onPromoteLeaderCallback = callback;

    public override void SetEnableButtons(bool enable)
    {
        base.SetEnableButtons(enable);
        // Switches the crown along with the rest. To have the crown alone off, call
        // SetEnableLeaderButton afterwards.
        SetEnableLeaderButton(enable);
    }

    public void SetEnableLeaderButton(bool enable) => _leaderButton.Enabled = enable;

    private void OnLeaderClick()
    {
        if (CanBeLeader)
            _onPromoteLeaderCallback?.Invoke(this);
    }
}
