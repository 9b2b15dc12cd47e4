/*
 * Fills the modal that sums up a finished battle. Open creates it and Setup, called once right
 * after, sets the title, banner and outcome for any mode and then picks one Show method by game
 * mode. Those methods add rows through the small Add helpers, set the total and its note, and may
 * overwrite what ShowOutcome wrote. After a wave challenge the modal also keeps the config of the
 * next run, which its two extra buttons use to start a battle or to go back.
 */
using Brightoak.UI;
using Proto;
using static LocalizationEntries;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;
using LocalizedKey = LocalizationGlobals.LocalizedKey;

/// <summary>The summary after a battle: what made up its keys, its score or its damage, or what each wave gave.</summary>
public partial class BattleResultModal : Modal
{
    /// <summary>
    /// The next wave challenge run. Set only by ShowWaves and null in all other modes.
    /// </summary>
    private GameplayConfig? _gameplayConfig;

    public GameModeType GameModeShown { get; private set; }

    public static BattleResultModal Open() => OpenModal<BattleResultModal>();

    /// <summary>
    /// Returns the modal itself, so that opening and filling it can be chained.
    /// </summary>
    public BattleResultModal Setup(GameResult result)
    {
        // Protobuf enums can carry numbers this client has no name for. Such a result is refused
        // before anything in the modal has changed.
        if (!Enum.IsDefined(result.GameMode))
            throw new ArgumentOutOfRangeException(nameof(result), result.GameMode, "Unknown game mode");

        GameModeShown = result.GameMode;
        // A mega boss fight is titled by its progress type as well as by its mode.
        _titleText.Show(
            result.MegaBossParams is { } boss
                ? LocalizationGlobals.GetLocalizedKey(result.GameMode, boss.ProgressType)
                : LocalizationGlobals.GetLocalizedKey(result.GameMode)
        );
        SetHeaderImage(result.GameMode);
        // Has to come before the switch: ShowKeys, ShowScore and ShowMegaBoss reuse the result
        // text or the note below the total and must have the last word.
        ShowOutcome(result);
        switch (result.GameMode)
        {
            // The condition covers both modes. Without a reward there are no keys to list, and the
            // result falls through to the default case, which only relabels the button.
            case GameModeType.CastleConquest or GameModeType.RaceMode when result.Reward is not null:
                ShowKeys(result);
                break;
            case GameModeType.BotBattleCastleConquest or GameModeType.BotBattleRaceMode or GameModeType.EventsModeLevel:
                ShowScore(result);
                break;
            case GameModeType.MegaBoss:
                ShowMegaBoss(result);
                break;
            // The next run is worked out in the condition itself, so a context that yields none
            // ends in the default case, with a plain button to continue.
            case GameModeType.WaveChallenge when StartWaveChallengeModal.CreateNextRun(result.GameModeContext) is { } nextRun:
                ShowWaves(result, nextRun);
                break;
            default:
                CollectButton.CaptionLabel().Show(UI_CONTINUE);
                break;
        }
        return this;
    }

    public override void OnBackPressed() => Close();

    private void SetHeaderImage(GameModeType mode) =>
        _headerImage.LoadSpriteByAddress(mode is GameModeType.WaveChallenge or GameModeType.EndlessRunner ? WavesBanner : BattleBanner);

    /// <summary>
    /// Writes won or lost in the matching colour. Only a lost 2V2 battle gets the team wording, and
    /// the note on the partner rule is added to it if the player had health left; a missing
    /// gameplay result compares as false and hides the note.
    /// </summary>
    private void ShowOutcome(GameResult result)
    {
        var lostAsTeam = result is { DidWin: false, GameMode: GameModeType.Basic2V2 };
        _resultText
            .Show(
                result.DidWin ? UI_YOU_WON
                : lostAsTeam ? ModeScreens.Text("team_lost")
                : UI_YOU_LOST
            )
            .Tinted(result.DidWin ? Theme.Gold : Theme.BadBright);
        // Who lost with heroes left wonders why.
        SetTotalInfoText(lostAsTeam && result.GameplayResult?.RemainingHealthPercentage > 0, ModeScreens.Text("partner_rule"));
        _resultText.SetShown(result.GameMode != GameModeType.EndlessRunner);
    }

    /// <summary>
    /// Lists what earned the keys. A part of the reward that is missing counts as an empty message,
    /// so its rows show 0 instead of failing.
    /// </summary>
    private void ShowKeys(GameResult result)
    {
        var outcome = result.DidWin ? UI_VICTORY : UI_LOSS;
        var castle = result.Reward.RewardsCastleConquest ?? new();
        var race = result.Reward.RewardsRacing ?? new();
        (LocalizedKey Title, int Keys)[] rows =
            result.GameMode == GameModeType.CastleConquest
                ?
                [
                    (outcome, castle.Victory),
                    (UI_TOWER_DESTROYED, castle.OppTowerDestroyed),
                    (UI_FIRST_HIT, castle.FirstBloodCastle),
                    (UI_FIRST_PLAY_TODAY, castle.DailyBonus),
                ]
                : [(outcome, race.Victory), (UI_TOWER_HEALTH_LEFT, race.OppTowerHealthLeft), (UI_FIRST_PLAY_TODAY, race.DailyBonus)];
        foreach (var (title, keys) in rows)
            AddKeysItem(title, keys);
        SetTotalPoints(result.Reward.ArenaKeys, isKeys: true);
        // The rows hold what was earned and ArenaKeys what was granted. With rows of 10, 5, 3 and
        // 2 against 12 granted keys, 20 > 12 shows the note that explains the gap; with equal sums
        // it stays hidden.
        SetTotalInfoText(rows.Sum(static row => row.Keys) > result.Reward.ArenaKeys, UI_AREA_KEY_EXHAUSTED);
        SetTrophyCount(result.Reward.Trophies);
    }

    /// <summary>
    /// Serves the events mode and both bot battle modes. The heading becomes neutral but keeps the
    /// win or loss colour from ShowOutcome, and a result without the matching rewards shows no rows
    /// and no total.
    /// </summary>
    private void ShowScore(GameResult result)
    {
        CollectButton.CaptionLabel().Show(UI_CONTINUE);
        _resultText.Show(UI_RESULTS);
        if (result is { GameMode: GameModeType.EventsModeLevel, Reward.CampaignRewards: { } level })
        {
            AddPointsItem(UI_ENEMIES_DEFEATED, level.WinBonusScore);
            AddPointsItem(UI_HEALTH_BONUS, level.HealthBonusScore);
            AddPointsItem(UI_TIME_BONUS, level.TimeBonusScore);
            AddPointsItem(UI_RESURRECTION_PENALTY, level.ResurrectionPenaltyScore);
            SetTotalPoints(level.TotalScore);
            SetTotalInfoText(level.NewBestScore, UI_NEW_PERSONAL_BEST);
        }
        else if (result.Reward?.BotBattleRewards is { } bot)
        {
            AddPointsItem(UI_VICTORY, bot.WinBonusScore);
            AddPointsItem(UI_TIME_BONUS, bot.TimeBonusScore);
            AddPointsItem(UI_HEALTH_BONUS, bot.HealthBonusScore);
            AddPointsItem(
                result.GameMode == GameModeType.BotBattleRaceMode ? UI_TOWER_HEALTH_LEFT : UI_CASTLE_HEALTH_LEFT,
                bot.TowerHealthBonusScore
            );
            // The death penalty arrives as a positive number and is negated for display, so 30
            // reads "-30". The resurrection penalty of the events mode is shown with the sign it
            // arrives with.
            AddPointsItem(UI_HERO_DEATHS, -bot.DeathPenaltyScore);
            SetTotalPoints(bot.TotalScore);
            SetTotalInfoText(bot.NewBestScore, UI_NEW_PERSONAL_BEST);
        }
    }

    /// <summary>
    /// The fight's boss, damage and total are shown only if the result carries them, while the
    /// prize card and the chests depend on the reward alone.
    /// </summary>
    private void ShowMegaBoss(GameResult result)
    {
        _resultText.Show(UI_REWARD).Tinted(Theme.Gold);
        if (result.MegaBossParams is { } boss)
        {
            ShowBoss(boss);
            AddPointsItem(UI_DAMAGE, boss.DamageDealt);
            SetTotalPoints(boss.TotalDamageDealt);
        }

        var rewards = result.Reward?.MegaBossRewards ?? new();
        List<CardSetup> cards = [];
        CardUtils.GenerateCardsFromPrize(rewards.PrizeWon, CardSpriteSettings.Default, cards);
        // One prize can yield several cards, but the modal has a single slot and shows the first.
        _genericRewardCard.SetShown(cards.Count > 0);
        if (cards.Count > 0)
            _genericRewardCard.Setup(cards[0]);

        // Runs along with the Close handler from Build. The chests are queued one after another,
        // then the mega boss modal, and only then does the sequencer start, so the player sees
        // them in that order.
        CollectButton.OnClick.Add(() =>
        {
            // A second click would queue the same chests again.
            CollectButton.ToggleClickAllowed(false);
            var actions = Init.Instance.GameActions;
            foreach (var chest in rewards.ChestsWon)
                actions.Queue(new GameActionCreateModal(() => Init.ClientInterface.ShowChestModal(chest), true));
            actions.Queue(new GameActionCreateModal(() => MegaBossModeModal.Open().Setup(result.GameModeContext ?? new(), result), false));
            actions.Start(false);
        });
    }

    private void ShowBoss(GameResult.Types.MegaBossParams fight)
    {
        // An unknown event or a level index outside its list leaves the ordinary battle banner in
        // place.
        if (Init.Instance.MetaGame.GetMegaBossEvent(fight.MegaBossId)?.Levels.ElementAtOrDefault(fight.LevelIndex) is not { } boss)
            return;
        _bossImage.LoadSpriteByAddress(MegaBossModeModal.GetMegaBossBannerImageAddress(boss.BannerImage));
        _bossImage.SetShown(true);
        _headerImage.SetShown(false);
    }

    private void ShowWaves(GameResult result, GameplayConfig nextRun)
    {
        // Stored before the buttons appear, because both of their handlers read it.
        _gameplayConfig = nextRun;
        CollectButton.SetShown(false);
        _waveChallengeButtonsRoot.SetShown(true);
        UpdateNextButton(result.DidWin, nextRun.GetEnergyLevelCost());
        if (result.Reward is null)
            return;

        // A win has already moved the player to the next floor.
        var run = nextRun.ParamsWaveChallenge;
        // Waves are numbered across floors, from 1. With 5 waves per floor and CurrentFloor 3, a
        // loss starts at 5 * 3 + 1 = 16, while a win, whose floor is already counted on, starts at
        // 5 * 2 + 1 = 11.
        var firstWave = run.WavesPerFloor * Math.Max(0, run.CurrentFloor - (result.DidWin ? 1 : 0)) + 1;
        // One row more than LastCleanedWave, but at least one and at most a floor's worth. With 5
        // waves per floor, 2 gives 3 rows, 4 gives 5, and a missing value gives 1.
        var count = Math.Clamp((result.WaveChallengeParams?.LastCleanedWave ?? 0) + 1, 1, Math.Max(1, run.WavesPerFloor));
        var prizes = (result.Reward.WaveChallengeRewards?.PrizesWon ?? []).Take(count).ToList();
        // Put straight into the table, without AddRow. The table still becomes visible, since
        // count is at least 1 and the loop below adds a row.
        _pointsTableRoot.Heading(UI_WAVE_SUMMARY);
        // A wave without a prize of its own gets null and is listed as failed: 3 rows with 2
        // prizes end in one failed wave.
        for (var i = 0; i < count; i++)
            AddWaveItem(firstWave + i, prizes.ElementAtOrDefault(i));
        var totalGold = prizes.Sum(static prize => prize.Gold);
        var totalEventPoints = prizes.Sum(static prize => prize.EventCurrency.FirstOrDefault()?.Count ?? 0);
        if (totalGold > 0)
            AddWinnings("icon_coin", totalGold);
        // Event points are shown even at 0 if there was no gold either, so the winnings are never
        // left blank.
        if (totalEventPoints > 0 || totalGold == 0)
            AddWinnings("icon_token", totalEventPoints);
    }

    /// <summary>
    /// A cost of 0 hides the price on the button altogether.
    /// </summary>
    private void UpdateNextButton(bool didWin, int energyCost)
    {
        NextButton.CaptionLabel().Show(didWin ? UI_NEXT : UI_TRY_AGAIN);
        _nextButtonEnergyCostText.Set(energyCost).SetShown(energyCost > 0);
    }

    /// <summary>
    /// The prize decides the wording: none means failed, one with event currency means completed,
    /// and one without it means replayed. A replayed wave can still show gold.
    /// </summary>
    private void AddWaveItem(int wave, Prize? prize)
    {
        var row = AddRow(
            (
                prize is null ? UI_WAVE_FAILED
                : prize.EventCurrency.Count > 0 ? UI_WAVE_COMPLETED
                : UI_WAVE_REPLAYED
            ).CopyWithArguments(wave)
        );
        if (prize?.Gold > 0)
            row.Amount("icon_coin", 44).Set(prize.Gold);
        // Only the first entry of the event currency is shown, which matches how ShowWaves adds up
        // the total.
        if (prize?.EventCurrency is [var points, ..])
            row.Amount("icon_token", 44).Set(points.Count);
    }

    private void AddPointsItem(LocalizedKey title, int amount) => AddRow(title).Number($"{amount}");

    private void AddKeysItem(LocalizedKey title, int amount) => AddRow(title).Amount("icon_key", 44).Set(amount);

    private void SetTrophyCount(int amount) => AddWinnings("icon_trophy", amount);

    private void SetTotalPoints(int amount, bool isKeys = false)
    {
        _totalPointsRoot.SetShown(true);
        // The total was built with a key icon, which has to go when the number is a score or
        // damage.
        _totalPointsText.Set(amount).Icon.SetShown(isKeys);
    }

    private void SetTotalInfoText(bool show, LocalizedKey text) => _totalPointInfoText.Show(text).SetShown(show);

    private void OnPlayWaveChallenge()
    {
        // Ignores a click while the modal is closing, and also a missing config, for which the
        // call gives null and not true.
        if (IsClosing || _gameplayConfig?.IsGameModeContextValid() != true)
            return;
        if (!_gameplayConfig.CanAffordLevel())
        {
            // This method is handed over as the callback, so coming back through it checks the
            // energy again before a battle starts.
            OutOfEnergyModal.Open(OnPlayWaveChallenge, true, Close);
            return;
        }
        ModeScreens.StartBattle(_gameplayConfig, false);
        Close();
    }

    private void OnBackToWaveModal()
    {
        Close();
        // The config is set whenever this button is visible, since ShowWaves does both.
        StartWaveChallengeModal.Open().Setup(_gameplayConfig!.GameModeContext);
    }
}
