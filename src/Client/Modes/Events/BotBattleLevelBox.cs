/*
 * Shows one opponent of an event ladder with its name, icon, chest, wins and cards. Build makes
 * the widgets and the templates for ticks and cards, and Setup fills them from the level and the
 * player's record. For a locked opponent Setup writes the header, hides progress and cards and
 * stops there; otherwise SetUpTicks and SetUpLoadout fill the rows. Setup leaves the selection
 * highlight alone, which the caller switches through ShowSelectHighlight.
 */
using Brightoak.UI;
using Proto;
using Proto.Player.Progress;
using Level = Proto.Config.BotBattleEvent.Types.Level;

/// <summary>One opponent of a ladder. A playable one shows its squad and the player's wins.</summary>
public class BotBattleLevelBox : Component, ITemplate
{
    private const float CardWidth = 100;

    private readonly List<BotBattleCompletionTick> _completionTicks = [];
    private readonly List<CardBasic> _heroCards = [];
    private readonly List<CardBasic> _spellCards = [];
    private UiImage _selectHighlight = null!;
    private LocalizedRichText _botName = null!;
    private Label _botNumber = null!;
    private BotBattleCompletionTick _tickTemplate = null!;
    private ChestPreviewButton _chestRewardButton = null!;
    private PlayerIcon _leftPlayerIcon = null!;
    private UiImage _lock = null!;
    private LocalizedRichText _nextOpponentText = null!;
    private UiRect _progressRoot = null!;
    private UiRect _loadoutRoot = null!;
    private CardBasic _heroCardTemplate = null!;
    private CardBasic _spellCardTemplate = null!;
    private UiAmount _highScoreText = null!;

    public ScalingButton Button { get; private set; } = null!;
    public int LevelIndex { get; private set; }

    public void Build(UiRect root)
    {
        Button = Object.Add<ScalingButton>();
        Button._downScale = 0.98f;
        var face = Button.Face().AsColumn(Theme.GapSmall).Backed(PanelStyle.Paper);
        root.Wide();
        _selectHighlight = face.Background("panel_highlight");
        var header = face.Row();
        _botNumber = header.Number().FontSize(44).Width(48);
        _leftPlayerIcon = header.Widget<PlayerIcon>().Sized(92, 92);
        _lock = _leftPlayerIcon.Object.Rect.Image("icon_lock", 48).At(Anchor.BottomRight, 10, -6);
        var texts = header.Column(2, Anchor.Left).Grow();
        _botName = texts.Heading().Left();
        _nextOpponentText = texts.Caption(LocalizationEntries.UI_NEXT_OPPONENT).Left();
        _progressRoot = texts.Row(Theme.Gap, Anchor.Left);
        // The ticks get a row of their own, apart from the high score that follows.
        _tickTemplate = _progressRoot.Row(2).Hug().Widget<BotBattleCompletionTick>();
        _highScoreText = _progressRoot.Amount("icon_trophy", 40, true);
        _chestRewardButton = header.Widget<ChestPreviewButton>();
        _loadoutRoot = face.Column(Theme.GapSmall);
        _heroCardTemplate = _loadoutRoot.Row(Theme.GapSmall).Card(CardWidth, CardParts.Unit);
        _spellCardTemplate = _loadoutRoot.Row(Theme.GapSmall).Card(CardWidth, CardParts.Unit);
    }

    public void Setup(Level level, int levelIdx, int highestPlayableIdx, BotBattleProgress? progress, Action<int> clickHandler)
    {
        // A player without progress, or with none for this level yet, gets an empty record with no
        // wins and no high score.
        var record = progress?.LevelProgress.ElementAtOrDefault(levelIdx) ?? new();
        // Indexes start at 0. With a highest playable index of 2, opponents 0 to 2 can be tapped,
        // 3 is locked but captioned as the next one, and from 4 on they are locked without a
        // caption.
        var isClickable = levelIdx <= highestPlayableIdx;
        LevelIndex = levelIdx;
        Button.Interactable = isClickable;
        Button.SetOnClick(() => clickHandler(levelIdx));
        _botName.Show(LocalizationGlobals.GetLocalizedPlayerName(level.BotName));
        _botNumber.Text = $"{levelIdx + 1}";
        _leftPlayerIcon.Setup(level.PlayerIconId, level.PlayerIconFrameId);
        _chestRewardButton.Setup(level.CompletionPrize, record.NumWins >= level.NumTimesToBeat, true);
        _lock.Enabled = !isClickable;
        _nextOpponentText.SetShown(levelIdx == highestPlayableIdx + 1);
        _progressRoot.SetShown(isClickable);
        _loadoutRoot.SetShown(isClickable);
        if (!isClickable)
            return;

        SetUpTicks(level.NumTimesToBeat, record.NumWins);
        // The trophy stays hidden until there is a score above 0.
        _highScoreText.Set(record.HighScore).SetShown(record.HighScore > 0);
        SetUpLoadout(level.BotTeam ?? new());
    }

    public void ShowSelectHighlight(bool show) => _selectHighlight.Enabled = show;

    /// <summary>
    /// Fills as many stars as there are wins: with three needed, one win gives one full and two
    /// empty, and five wins fill all three. Max guards Enumerable.Range, which throws on a negative
    /// count.
    /// </summary>
    private void SetUpTicks(int winsNeeded, int wins) =>
        _completionTicks.ShowRows(
            _tickTemplate,
            Enumerable.Range(0, Math.Max(0, winsNeeded)),
            (tick, win) => tick.SetCompleted(win < wins)
        );

    private void SetUpLoadout(Proto.Config.LoadoutInstance team)
    {
        // Heroes with the id None are left out, so they get no card.
        var heroes = team
            .Heroes.Where(static hero => hero.HeroId != CharacterTypeId.None)
            .Select(static hero =>
                CardSetup.CreateHeroCard(
                    hero.HeroId,
                    hero.Level,
                    specialAbilityLevel: hero.SpecialAbilityLevel,
                    prefix: CardSetup.PrefixType.Cross
                )
            );
        // OfType drops any null result as well as fixing the element type, so ShowCard gets only
        // real cards.
        var spells = team
            .Spells.Select(static spell => CardSetup.CreateSpellCard(spell.SpellId, spell.Level, prefix: CardSetup.PrefixType.Cross))
            .OfType<CardSetup>();
        _heroCards.ShowRows(_heroCardTemplate, heroes, ShowCard);
        _spellCards.ShowRows(_spellCardTemplate, spells, ShowCard);

        static void ShowCard(CardBasic widget, CardSetup card)
        {
            widget.Setup(card);
            // The buttons are turned off so that the cards only show the squad.
            widget.SetEnableButtons(false);
        }
    }
}
