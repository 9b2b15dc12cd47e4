/*
 * Shows one quest and lets the player collect it or go where it can be advanced. Setup binds the
 * bar to a quest and its definition, then draws progress and state; OnClick reads the quest's
 * state to choose between Claim and ShowWhereToProgress. OnUpdate redraws only the goal that
 * counts minutes played, the one goal this code completes itself. The bar keeps a reference to the
 * quest record, so a state change made here is written to that record. Setup has to run before a
 * click or a claim makes sense.
 */
using Brightoak.UI;
using Proto;
using static LocalizationEntries;

/// <summary>One quest: its reward, goal and progress, and a button that leads to it or collects it.</summary>
public partial class QuestBar : Component, ITemplate, IApplyRewardHandler
{
    private readonly List<UiImage> _images = [];
    private UiImage _background = null!;
    private LocalizedRichText _goalText = null!;
    private UiBar _progressBar = null!;
    private UiImage _pointsBgImage = null!;
    private Label _pointsText = null!;
    private CardBasic _rewardCard = null!;
    private UiRect _done = null!;
    private UiImage _checkmarkImage = null!;
    private Action<QuestBar>? _onRewardCollectedCallback;
    private QuestDefinition _definition = new();
    private QuestCategory _category;
    /// <summary>
    /// The value last drawn, which lets the update on each frame skip the bar while nothing has
    /// changed.
    /// </summary>
    private int _lastCurrentProgress = -1;

    public ScalingButton Button { get; private set; } = null!;

    /// <summary>The player model's own record.</summary>
    public Quest? DisplayedQuest { get; private set; }

    public QuestState QuestState => DisplayedQuest?.State ?? QuestState.Invalid;
    public Vec3 RewardWorldPoint => _rewardCard.Transform.Position;

    private static Player Player => Init.Instance.Player;

    /// <summary>
    /// A fraction despite the name: 3 of 12 gives 0.25. An unknown quest, a missing goal or a
    /// target of 0 gives 0, which also avoids a division by zero. The quotient is not clamped here.
    /// </summary>
    public static float GetProgressPercent(Quest quest) =>
        Player.MetaGame.GetQuestDefinition(quest.Id)?.Goal?.GetProgress(quest.Progress) is (var current, > 0 and var target)
            ? (float)current / target
            : 0;

    public void Build(UiRect root)
    {
        root.AsRow().Height(136).Backed(PanelStyle.Paper).Padding(14, 6, 16, 10);
        // Fetched after the row has been given its backing, because this is the image whose art
        // SetState swaps.
        _background = Get<UiImage>()!;
        var reward = root.Box("Reward").Sized(100, 116);
        _rewardCard = reward.Card(92);
        _pointsBgImage = reward.Image("icon_star", 104);
        _pointsText = _pointsBgImage.Object.Rect.Number().FontSize(32).Stretch(8, 34, 8, 24);

        var middle = root.Column(4, Anchor.Center).Grow();
        _goalText = middle.Body().Left().Fitted().Height(68);
        _progressBar = middle.Bar(height: 36);

        var side = root.Box("Side").Sized(172, 100);
        Button = side.Button(ButtonRole.Neutral, UI_SHOW_ME, OnClick, ButtonSize.Small).Sized(172, 80);
        _done = side.Column(0, Anchor.Center);
        _checkmarkImage = _done.Image("icon_check", 60).Tinted(Theme.GoodBright);
        _done.Heading(UI_DONE).FontSize(26);
    }

    public void Setup(Quest quest, QuestCategory category, Action<QuestBar> onRewardCollectedCallback)
    {
        DisplayedQuest = quest;
        _category = category;
        _onRewardCollectedCallback = onRewardCollectedCallback;
        // Needed by everything below it, and the quest id must be known to the game's data: a
        // missing definition fails on the next line.
        _definition = Player.MetaGame.GetQuestDefinition(quest.Id)!;
        _goalText.Show(AppTexts.MetaGame(_definition.Goal.GetLocalizationKeyByQuestType(out var arguments)), [.. arguments]);
        // Forced, because the bar may have shown another quest with the same count but a different
        // target.
        UpdateProgress(true);

        _pointsBgImage.SetShown(_definition.RewardCase == QuestDefinition.RewardOneofCase.Points);
        _pointsText.Text = _definition.Points.ToString();
        _rewardCard.ShowFirstCardOf(_definition.Prize);
        // Reads the state after UpdateProgress, which may just have moved the quest from Active to
        // PendingCollect.
        SetState(quest.State);
    }

    /// <summary>
    /// Asks the state at the time of the click. A quest already collected, or a bar without a
    /// quest, ignores it.
    /// </summary>
    public void OnClick()
    {
        if (QuestState == QuestState.PendingCollect)
            Claim();
        else if (QuestState == QuestState.Active)
            ShowWhereToProgress(_definition.Goal);
    }

    public void OnRewardApplyFinished() { }

    protected override void OnUpdate()
    {
        // Before Setup the definition is empty and has no goal, so the null check keeps an unbound
        // bar idle.
        if (_definition.Goal?.Type == QuestType.MinutesPlayedToday)
            UpdateProgress(false);
    }

    private void UpdateProgress(bool force)
    {
        var quest = DisplayedQuest!;
        var (current, target) = _definition.Goal.GetProgress(quest.Progress);

        // Only the client knows the time played, so it completes this one goal itself.
        if (quest.State == QuestState.Active && current >= target && _definition.Goal.Type == QuestType.MinutesPlayedToday)
        {
            // Written to the shared record, so the next frame no longer sees the quest as Active
            // and this runs only once. SetState then turns the button into a collect button.
            quest.State = QuestState.PendingCollect;
            SetState(quest.State);
        }

        // A finished quest shows a full bar whatever its stored count: 3 of 10 is drawn as 10 of
        // 10 once it is collected.
        if (quest.State is QuestState.PendingCollect or QuestState.RewardCollected)
            current = target;
        if (force || current != _lastCurrentProgress)
            _progressBar.Set(current, target);
        _lastCurrentProgress = current;
    }

    /// <summary>
    /// Draws a state without storing it. The button is visible only for the two states in which a
    /// click does something, and the done mark only after collection.
    /// </summary>
    private void SetState(QuestState state)
    {
        var isReady = state == QuestState.PendingCollect;
        var isDone = state == QuestState.RewardCollected;
        _background.SetArt(isReady ? "panel_highlight" : "panel_paper");
        _progressBar.SetTone(isReady ? Tone.Green : Tone.Blue);
        Button.SetShown(isReady || state == QuestState.Active);
        Button.SetRole(isReady ? ButtonRole.Confirm : ButtonRole.Neutral);
        Button.CaptionLabel().Show(isReady ? UI_COLLECT : UI_SHOW_ME);
        _done.SetShown(isDone);
        GreyOutAllImagesExceptCheckmark(isDone);
    }

    private void GreyOutAllImagesExceptCheckmark(bool setGrey)
    {
        // The list is a reused buffer and is gathered anew each time, because the reward card's
        // images can change with the quest.
        _images.Clear();
        Object.AllInChildren(_images, true);
        // Clearing the material matters as much as setting it: a bar that showed a collected quest
        // would otherwise stay grey for its next one.
        foreach (var image in _images)
            image.Material = setGrey && image != _checkmarkImage ? Theme.GreyOutMaterial : null;
    }

    /// <summary>
    /// A quest that pays points has no prize, because the reward is one or the other, so an empty
    /// prize is passed. The model is updated even if the bar is gone by the time of the reply; only
    /// the callback needs the bar.
    /// </summary>
    private void Claim() =>
        this.CollectPrize(
            _definition.Prize ?? new(),
            Player.SessionClient.ConsumeQuest(new() { QuestId = DisplayedQuest!.Id, QuestCategory = _category }),
            reply =>
            {
                // First, because the new inventory gives this bar another quest.
                if (Exists(this))
                    _onRewardCollectedCallback?.Invoke(this);
                if (reply.NewInventory is not null)
                    Player.UpdateInventoryByServer(reply.NewInventory, "Consume Quest");
                RewardManager.Instance.TopUpChestRewards(reply.ChestsRewards);
            }
        );
}
