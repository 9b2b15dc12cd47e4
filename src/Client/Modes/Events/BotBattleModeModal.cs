/*
 * Lists the opponents of a bot battle event and starts a battle against the selected one. Setup
 * looks up the event and the player's progress, fills the rows and selects the opponent to face
 * next; OnUpdate then scrolls the list to that row. The selection is kept in SelectedLevelIdx,
 * from which OnPlayClicked builds the battle's configuration. Build has to run before Setup, which
 * writes into the widgets made there. A level's index is its place in the event's list, while the
 * rows run in the reverse order.
 */
using Brightoak.UI;
using Proto;
using Proto.Config;
using Proto.Player.Progress;
using static LocalizationGlobals;
using static Proto.GameplayConfig.Types;

/// <summary>An event's ladder of computer opponents, with the hardest at the top.</summary>
public class BotBattleModeModal : EventModeModal, ITemplate
{
    private readonly List<BotBattleLevelBox> _opponents = [];
    private LocalizedRichText _gameModeTitle = null!;
    private UiRect _opponentsRoot = null!;
    private BotBattleLevelBox _opponentTemplate = null!;
    private TicketCounter _tickets = null!;
    private UiAmount _ticketsToPlayText = null!;
    private GameModeType _mode;
    /// <summary>
    /// Empty at first, so if the first Setup ends in CloseAsEnded, a tap on play finds no level and
    /// does nothing.
    /// </summary>
    private BotBattleEvent _botBattleEvent = new();
    private BotBattleProgress? _progress;
    /// <summary>
    /// Set by Setup and cleared by OnUpdate in the first frame with input enabled, so that later
    /// scrolling by the player is left alone.
    /// </summary>
    private bool _pendingScroll;

    public int SelectedLevelIdx { get; private set; }

    protected override LocalizedKey RulesText => LocalizationEntries.UI_BOT_BATTLE_RULES;

    public static BotBattleModeModal Open() => OpenModal<BotBattleModeModal>();

    public void Build(UiRect root)
    {
        var body = Frame(null, out _gameModeTitle, 1200, 730, Tone.Blue).Padding(28, 80, 28, 40);
        _tickets = body.Widget<TicketCounter>();
        body.ScrollList(out _opponentsRoot, style: PanelStyle.Inset);
        _opponentTemplate = _opponentsRoot.Widget<BotBattleLevelBox>().Hidden();
        _ticketsToPlayText = BuildButtons(body, null);
    }

    /// <param name="lastBotIdx">The opponent of the battle that has just ended, or -1.</param>
    public BotBattleModeModal Setup(GameModeContext context, int lastBotIdx)
    {
        if (
            EnterArea(context)?.GamePlay is not { BotBattleMode: { } ladder } play
            || Rules.GetBotBattleEvent(ladder.BotBattleId) is not { Levels.Count: > 0 } botEvent
        )
        {
            CloseAsEnded();
            return this;
        }

        _mode = play.GameMode;
        _botBattleEvent = botEvent;
        _progress = Rules.GetBotBattleProgress(EventId, AreaId);
        _tickets.Setup(botEvent.TimedCurrencyCost, _ticketsToPlayText);
        _gameModeTitle.Show(
            botEvent.GameModeType switch
            {
                GameModeType.BotBattleRaceMode => GetLocalizedKey(GameModeType.RaceMode),
                GameModeType.BotBattleCastleConquest => GetLocalizedKey(GameModeType.CastleConquest),
                _ => EMPTY,
            }
        );

        var highest = GetHighestPlayableLevelIdx();
        // The levels are numbered before they are reversed, so a row keeps its level's place in
        // the event: levels A, B, C give the rows 2 C, 1 B, 0 A.
        _opponents.ShowRows(
            _opponentTemplate,
            botEvent.Levels.Index().Reverse(),
            (row, level) => row.Setup(level.Item, level.Index, highest, _progress, OnOpponentSelected)
        );
        // Has to follow ShowRows, because it sets the highlight on the rows in _opponents.
        OnOpponentSelected(GetNextBotIdxToFace(lastBotIdx));
        _pendingScroll = true;
        return this;
    }

    /// <summary>
    /// Climbs from level 0 while the wins reach the level's NumTimesToBeat, and goes no further
    /// than the last level. If 1, 2 and 3 wins are needed and the player has 1 and 1, level 0 is
    /// passed but level 1 is not, so the result is 1. A level without recorded wins ends the climb,
    /// since a comparison with null is false.
    /// </summary>
    public int GetHighestPlayableLevelIdx()
    {
        var levels = _botBattleEvent.Levels;
        var index = 0;
        while (index < levels.Count - 1 && WinsAgainst(index) >= levels[index].NumTimesToBeat)
            index++;
        return index;
    }

    /// <summary>A player who beats an opponent more often than needed stays with it.</summary>
    public int GetNextBotIdxToFace(int lastBotIdx) =>
        WinsAgainst(lastBotIdx) > _botBattleEvent.Levels.ElementAtOrDefault(lastBotIdx)?.NumTimesToBeat
            ? lastBotIdx
            : GetHighestPlayableLevelIdx();

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!_pendingScroll)
            return;

        // The list gets its height only with the first layout, so this is repeated while the modal slides in.
        _pendingScroll = !InputEnabled;
        SetScrollPos(SelectedLevelIdx);
    }

    protected override void OnPlayClicked()
    {
        // The level is tested first, because CheckCanPay shows a toast when it fails.
        if (_botBattleEvent.Levels.ElementAtOrDefault(SelectedLevelIdx) is not { } level || !_tickets.CheckCanPay())
            return;

        // The area's mode decides which of castle and race is filled with the level's modifiers;
        // the other one stays null.
        var castle =
            _mode != GameModeType.BotBattleCastleConquest
                ? null
                : new CastleConquestParams
                {
                    BonusLevelType = CastleConquestParams.Types.BonusLevelType.Override,
                    Overrides = level.CastleConquestModifiers,
                    ForceEnableAutoPlay = true,
                    ForceAllowChangingGameSpeed = true,
                };
        var race =
            _mode != GameModeType.BotBattleRaceMode
                ? null
                : new RaceModeParams
                {
                    BonusLevelType = RaceModeParams.Types.BonusLevelType.Override,
                    Overrides = level.RaceModeModifiers,
                    ForceEnableAutoPlay = true,
                    ForceAllowChangingGameSpeed = true,
                };
        // An enhancement of the level's own replaces the event's, unless it is missing or empty.
        var element = level.ElementalEnhancement?.IsEmpty() == false ? level.ElementalEnhancement : _botBattleEvent.ElementalEnhancement;

        StartBattle(
            GameplayConfig.CreateBotBattle(
                _mode,
                level.LevelPath,
                element,
                GetLoadoutFilterId(level),
                level.GameRuleText,
                Context,
                _botBattleEvent.Id,
                SelectedLevelIdx,
                castle,
                race
            )
        );
    }

    /// <summary>
    /// The level's filter goes before the event's, and "default" is used if neither is set.
    /// </summary>
    private string GetLoadoutFilterId(BotBattleEvent.Types.Level level) =>
        level.LoadoutFilterId != "" ? level.LoadoutFilterId
        : _botBattleEvent.LoadoutFilterId != "" ? _botBattleEvent.LoadoutFilterId
        : "default";

    /// <summary>
    /// The rows are in reverse order, so the index counts from the end: of five rows, level 0 is ^1
    /// at the bottom and level 4 is ^5 at the top. This needs _opponents to hold exactly one row
    /// per level.
    /// </summary>
    private void SetScrollPos(int levelIdx) =>
        _opponentsRoot.AnchoredPosition = _opponentsRoot.ScrollPositionOf(_opponents[^(levelIdx + 1)].Object.Rect).Position;

    /// <summary>
    /// Null if there is no progress or no entry for the level, as for -1. GetNextBotIdxToFace then
    /// falls back to the highest playable level. If 2 wins are needed, the second win moves the
    /// player on, while a third keeps the same opponent selected.
    /// </summary>
    private int? WinsAgainst(int levelIdx) => _progress?.LevelProgress.ElementAtOrDefault(levelIdx)?.NumWins;

    /// <summary>
    /// Called by Setup and by the rows. It moves the highlight but not the list, which therefore
    /// doesn't jump under the player's finger.
    /// </summary>
    private void OnOpponentSelected(int levelIdx)
    {
        SelectedLevelIdx = levelIdx;
        foreach (var row in _opponents)
            row.ShowSelectHighlight(row.LevelIndex == levelIdx);
    }
}
