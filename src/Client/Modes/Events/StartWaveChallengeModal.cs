/*
 * Shows where the player's next wave run starts, what it aims for and the record so far, and
 * starts it. CreateNextRun builds the run's configuration from the event's area; it is static, so
 * it also works without the screen. Setup keeps the result in _gameplayConfig, from which the
 * texts, the rules and the energy price are taken. OnPlayClicked starts that same run if there is
 * enough energy, and otherwise opens OutOfEnergyModal.
 */
using Brightoak.UI;
using Proto;
using static LocalizationEntries;
using static LocalizationGlobals;

/// <summary>The entry to a wave challenge. A run starts at the first wave of the floor that the player has reached.</summary>
public class StartWaveChallengeModal : EventModeModal, ITemplate
{
    private LocalizedRichText _titleText = null!;
    private Label _startNrText = null!;
    private Label _targetNrText = null!;
    private LocalizedRichText _recordNrText = null!;
    private UiAmount _energyCost = null!;
    private GameplayConfig? _gameplayConfig;

    protected override LocalizedKey RulesText =>
        UI_WAVE_ATTACK_RULES.CopyWithArguments(_gameplayConfig?.ParamsWaveChallenge.WavesPerFloor ?? 0);

    public static StartWaveChallengeModal Open() => OpenModal<StartWaveChallengeModal>();

    /// <summary>Returns the player's next run, or null if the event has ended.</summary>
    public static GameplayConfig? CreateNextRun(GameModeContext? context)
    {
        // A missing context, an unknown area and an area without a wave challenge all give null.
        if (
            context?.SpecialEventParams is not { } place
            || Rules.GetEventAreaSchedulerByAreaId(place.EventId, (int)place.AreaId)?.GamePlay is not { WaveChallengeMode: { } mode } play
        )
            return null;
        return GameplayConfig.CreateWaveChallenge(
            play.GameMode,
            play.LevelId,
            play.ElementalEnhancement,
            context,
            Rules.GetWaveChallengeCurrentFloor(place.EventId, (int)place.AreaId),
            mode.WavesPerFloor
        );
    }

    public void Build(UiRect root)
    {
        var body = Frame(null, out _titleText, tone: Tone.Purple);
        body.Image(BattleResultModal.WavesBanner, 620, 226);
        var waves = body.Row();
        _startNrText = Tile(UI_STARTING_WAVE, PanelStyle.Inset);
        waves.Image("icon_right", 56).Tinted(Theme.Violet);
        _targetNrText = Tile(UI_NEXT_TARGET_WAVE, PanelStyle.Highlight);
        _recordNrText = body.Heading();
        _energyCost = BuildButtons(body, "icon_bolt");

        // Adds to the row made above, so the order of the calls puts the arrow between the two
        // tiles.
        Label Tile(LocalizedKey caption, PanelStyle style)
        {
            var tile = waves.Panel(style, 0).Grow();
            tile.Body(caption);
            return tile.Number().FontSize(72);
        }
    }

    public StartWaveChallengeModal Setup(GameModeContext context)
    {
        _gameplayConfig = CreateNextRun(context);
        // The run is checked first, so EnterArea, which changes Context, isn't reached without
        // one.
        if (_gameplayConfig is null || EnterArea(context) is not { } area)
        {
            CloseAsEnded();
            return this;
        }

        var run = _gameplayConfig.ParamsWaveChallenge;
        _titleText.Show(area.GetLocalizedTitle());
        // Floors count from 0 and waves from 1. With 10 waves per floor, floor 0 goes from 1 to 10
        // and floor 2 from 21 to 30.
        _startNrText.Text = $"{run.CurrentFloor * run.WavesPerFloor + 1}";
        _targetNrText.Text = $"{(run.CurrentFloor + 1) * run.WavesPerFloor}";
        // Missing progress counts as a record of 0, for which the line is hidden.
        var record = Rules.GetWaveChallengeProgress(EventId, AreaId)?.HighestReachedWave ?? 0;
        _recordNrText.Show(ModeScreens.Text("wave_record"), record).SetShown(record != 0);
        UpdatePlayButtonTexts(_gameplayConfig.GetEnergyLevelCost());
        return this;
    }

    protected override void OnPlayClicked()
    {
        // A stone's energy can arrive after the player has left.
        if (IsClosing || _gameplayConfig?.IsGameModeContextValid() != true)
            return;
        // OnPlayClicked is also handed to OutOfEnergyModal as a callback, so it may run again
        // later and has to repeat its checks.
        if (_gameplayConfig.CanAffordLevel())
            StartBattle(_gameplayConfig);
        else
            OutOfEnergyModal.Open(OnPlayClicked, true, Close);
    }

    /// <summary>
    /// A run that costs nothing shows no price.
    /// </summary>
    private void UpdatePlayButtonTexts(int cost) => _energyCost.Set(cost).SetShown(cost > 0);
}
