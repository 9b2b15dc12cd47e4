/*
 * Shows the boss that the player or the clan is fighting and starts the next battle against him.
 * Setup finds the area, the event and the progress, which the rest reads through
 * CurrentLevelIndex, HpLeft and BossAt. If a battle has just ended, Setup shows the boss as he was
 * when it began, and OnUpdate replays the damage from there. From OnStart to OnDestroyed the modal
 * listens for changes in the clan's progress, which lead back into Setup.
 */
using Brightoak.UI;
using Proto;
using Proto.Config;
using Proto.Player.Progress;
using static LocalizationEntries;
using static LocalizationGlobals;
using Level = Proto.Config.MegaBossEvent.Types.Level;

/// <summary>The current boss of an event, whose wounds last from battle to battle. After a battle it replays the damage.</summary>
public partial class MegaBossModeModal : EventModeModal, ITemplate
{
    private TicketCounter _tickets = null!;
    private UiAmount _price = null!;
    private LocalizedRichText _titleText = null!;
    private LocalizedRichText _bossLevelText = null!;
    private LocalizedRichText _bossNameText = null!;
    private AsyncImageLoader _bossImage = null!;
    private UiBar _hpProgressBarTop = null!;
    private LocalizedKey _title = LocalizationGlobals.EMPTY;
    /// <summary>
    /// Null until a Setup has found a valid event. The play and boss list buttons check for that,
    /// while BossAt relies on it being set.
    /// </summary>
    private MegaBossEvent? _megaBossEvent;
    private MegaBossProgress? _progress;
    private GameProgressLocation _location;

    protected override LocalizedKey RulesText => UI_MEGA_BOSS_RULES;

    private int CurrentLevelIndex => _progress?.CurrentBossIndex ?? 0;
    /// <summary>
    /// Without progress nobody has wounded the first boss yet, so his full health counts.
    /// </summary>
    private int HpLeft => _progress?.HpLeft ?? BossAt(0).BossHp;

    public static MegaBossModeModal Open() => OpenModal<MegaBossModeModal>();

    public static string GetMegaBossBannerImageAddress(string boss) => $"Events/MegaBoss/{boss}.png";

    public void Build(UiRect root)
    {
        var body = Frame(null, out _titleText);
        _bossImage = body.AsyncImage(620, 400);
        _bossImage.Object.Rect.CaptionedButton("icon_skull", UI_BOSS_LIST, OnBossListButton).At(Anchor.BottomRight, -18, 26);
        var names = body.Column(0);
        _bossNameText = names.Heading().FontSize(Theme.TitleSize);
        _bossLevelText = names.Body();
        _hpProgressBarTop = body.Bar(height: 56);
        _hpProgressBarTop.Front.SetArt("rounded");
        _tickets = body.Widget<TicketCounter>();
        // Set here, before Setup, because the counter rewrites its text just when the number of
        // tickets changes.
        _tickets.AmountFormat = "{0}x";
        _price = BuildButtons(body, null);
    }

    /// <param name="previousResults">The battle that has just ended, if any.</param>
    public MegaBossModeModal Setup(GameModeContext context, GameResult? previousResults)
    {
        if (EnterArea(context) is not { } area)
        {
            CloseAsEnded();
            return this;
        }
        // Here the modal stays open after the error; if no earlier Setup succeeded, _megaBossEvent
        // is null and the play and boss list buttons do nothing. BossAt depends on the check that
        // there is at least one level.
        if (area.GamePlay?.MegaBossMode is not { } mode || Rules.GetMegaBossEvent(mode.BossId) is not { Levels.Count: > 0 } bossEvent)
        {
            Log.MainMenu.Error("GamePlay.MegaBossMode not setup correctly!");
            return this;
        }

        _megaBossEvent = bossEvent;
        _location = mode.GameProgressLocation;
        _progress =
            _location == GameProgressLocation.Clan
                ? Rules.GetClanMegaBossProgress(context, mode.BossId)
                : Rules.GetMegaBossProgress(EventId, AreaId);
        _title = area.GetLocalizedTitle();
        _titleText.Show(_title);
        _tickets.Setup(bossEvent.TimedCurrencyCost, _price);

        // A clan update may set the modal up again before the battle's damage has been shown.
        _pendingGameResult = previousResults?.MegaBossParams ?? _pendingGameResult;
        // While a battle waits for its replay, its own boss and starting health are shown. If it
        // took him from 500 to 300, the bar stands at 500 until OnUpdate drains it.
        var boss = BossAt(_pendingGameResult?.LevelIndex ?? CurrentLevelIndex);
        _bossImage.LoadSpriteByAddress(GetMegaBossBannerImageAddress(boss.BannerImage));
        DisplayBossStats(boss, _pendingGameResult?.HpAtStart ?? HpLeft);
        return this;
    }

    /// <summary>
    /// Keeps the modal open until the replay is over; the back button comes through here too.
    /// </summary>
    public override void OnClosePressed()
    {
        if (!IsShowingResult)
            base.OnClosePressed();
    }

    protected override void OnStart()
    {
        base.OnStart();
        Init.Instance.Player.ClanMegaBossProgressChangedEvent += OnClanMegaProgressUpdated;
    }

    protected override void OnDestroyed()
    {
        // Stops the tweens tied to this modal, which would otherwise go on writing to its widgets.
        Tween.KillOf(this);
        // Init or its player may already be gone when the modal is destroyed, hence the null
        // checks.
        Init.Instance?.Player?.ClanMegaBossProgressChangedEvent -= OnClanMegaProgressUpdated;
        base.OnDestroyed();
    }

    protected override void OnPlayClicked()
    {
        // CheckCanPay comes last, because it shows a toast when it fails.
        if (IsShowingResult || _megaBossEvent is null || !_tickets.CheckCanPay())
            return;
        var boss = BossAt(CurrentLevelIndex);
        // A filter of the boss's own replaces the event's default.
        var filter = boss.OverriddenLoadoutFilter != "" ? boss.OverriddenLoadoutFilter : _megaBossEvent.DefaultLoadoutFilter;
        StartBattle(
            GameplayConfig.CreateMegaBoss(
                boss.LevelPath,
                boss.ElementalEnhancement,
                _megaBossEvent.Id,
                _location,
                filter,
                CurrentLevelIndex,
                boss.StageTag,
                Context
            )
        );
    }

    /// <summary>
    /// The progress can count past the end of the list, so the index is clamped: with five bosses,
    /// 7 gives the last one, at 4. An empty list would make Clamp throw, as its maximum would be
    /// below its minimum.
    /// </summary>
    private Level BossAt(int index) => _megaBossEvent!.Levels[Math.Clamp(index, 0, _megaBossEvent.Levels.Count - 1)];

    private void DisplayBossStats(Level boss, int hpLeft)
    {
        SetBossName(boss);
        ShowHp(hpLeft, boss);
    }

    private void SetBossName(Level boss)
    {
        _bossNameText.Show(AppTexts.MetaGame(boss.BossName));
        _bossLevelText.Show(MegaBossLevelBox.LevelLine(boss));
    }

    private void OnBossListButton()
    {
        if (_megaBossEvent is not null)
            InspectMegaBossesModal.Open().Setup(_title, _megaBossEvent, _progress);
    }
}
