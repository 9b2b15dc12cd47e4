/*
 * Draws the boss's hit points and replays a finished battle on the bar. Setup leaves the battle in
 * _pendingGameResult; OnUpdate takes it once input is enabled, works out whether the boss has
 * fallen and starts the replay in _showSeq. While that plays, IsShowingResult holds back polling,
 * closing and the play button. Clan updates arrive in OnClanMegaProgressUpdated, which runs Setup
 * again and shows what has changed.
 */
using Brightoak.UI;
using Proto;
using Attitude = CharacterGo.UiOwnerAttitude;
using Level = Proto.Config.MegaBossEvent.Types.Level;

// The hit-point bar, and the damage that the player and the clan do to it.
public partial class MegaBossModeModal
{
    private const float DrainSeconds = 1.4f,
        FadeSeconds = 0.5f;

    private static readonly Gradient _progressBarGradient = new(
        (0, Color.FromHex("E8483E")),
        (0.5f, Theme.Gold),
        (1, Color.FromHex("6CC24F"))
    );

    private GameResult.Types.MegaBossParams? _pendingGameResult;
    private Sequence? _showSeq;

    private bool IsShowingResult => _showSeq is { IsAlive: true, IsPlaying: true };

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // Other members may wound the boss while this screen is open.
        if (_location == GameProgressLocation.Clan && !IsShowingResult)
            Init.Instance.Player.KeepPolling();
        if (_pendingGameResult is not { } battle || !InputEnabled)
            return;

        // Cleared at once, so that the replay starts a single time.
        _pendingGameResult = null;
        ShowDamage(battle.DamageDealt, Attitude.Hostile);
        // If the boss still stands, the battle's own index is used, because the progress may have
        // counted past the list. With three bosses the last is 2 for the battle but perhaps 3 in
        // the progress, and the difference would be replayed as a fall.
        var newIndex = HasFallen(battle) ? CurrentLevelIndex : battle.LevelIndex;
        // After a fall, the next boss's full health is added. With 300 at the start, a next boss
        // of 1000, 900 left and 250 dealt, 300 + 1000 - 900 - 250 leaves 150 as the damage done by
        // others.
        var hpBefore = battle.HpAtStart + (battle.LevelIndex == newIndex ? 0 : BossAt(newIndex).BossHp);
        if (_location == GameProgressLocation.Clan && hpBefore - HpLeft - battle.DamageDealt is > 0 and var byOthers)
            ShowDamage(byOthers, Attitude.Hostile);
        DisplayGameResults(battle.HpAtStart, battle.LevelIndex, HpLeft, newIndex);
    }

    /// <summary>
    /// The progress counts on each time that the last boss is defeated and returns, while battles name him by his place in the list. Only
    /// his health then tells whether this battle was his last.
    /// </summary>
    private bool HasFallen(GameResult.Types.MegaBossParams battle) =>
        battle.LevelIndex != Math.Min(CurrentLevelIndex, _megaBossEvent!.Levels.Count - 1)
        || HpLeft > battle.HpAtStart - battle.DamageDealt;

    /// <summary>
    /// Takes a float because the tween passes values in between; the label drops the fraction.
    /// </summary>
    private void ShowHp(float hp, Level boss)
    {
        SetHpProgressBar(hp / boss.BossHp);
        _hpProgressBarTop.Label.Text = LocalizationEntries.UI_NUMBER_HP.CopyWithArguments($"{(int)hp}/{boss.BossHp}").GetLocalizedString();
    }

    private void SetHpProgressBar(float amount)
    {
        _hpProgressBarTop.Value = amount;
        _hpProgressBarTop.Front.Color = _progressBarGradient.At(_hpProgressBarTop.Value);
    }

    private void ShowDamage(int amount, Attitude attitude) =>
        ZQFloatingTextManager.Instance?.ShowDamageText(_hpProgressBarTop.Transform.Position, amount, attitude, default);

    /// <summary>
    /// Without a change of boss the bar drains straight to newHp. After a fall it first empties in
    /// half the time, 0.7 s, and then switches to the new boss.
    /// </summary>
    private void DisplayGameResults(int oldHp, int oldIndex, int newHp, int newIndex)
    {
        var boss = BossAt(newIndex);
        _showSeq = new Sequence();
        // Ties the sequence to this modal, so that KillOf in OnDestroyed stops it.
        _showSeq.On(this);
        if (oldIndex == newIndex)
            _showSeq.Append(Drain(oldHp, newHp, boss, DrainSeconds));
        else
            _showSeq
                .Append(Drain(oldHp, 0, BossAt(oldIndex), DrainSeconds / 2))
                .Append(() => TransitionToNewBoss(boss, newHp))
                .Append(Punch());
        // Inserted at 0, so the punch runs together with the start of the drain.
        _showSeq.Insert(0, Punch());

        Tween Drain(float from, float to, Level of, float seconds) =>
            Tween.To(() => from, hp => ShowHp(hp, of), to, seconds).Eased(Ease.Linear);

        Tween Punch() => Tween.PunchScale(_hpProgressBarTop.Transform, Vec3.One * 0.1f, 0.2f);
    }

    /// <summary>
    /// The name changes while it is invisible, and the picture stays black until the new sprite has
    /// loaded. The fades form a sequence of their own, for which IsShowingResult doesn't wait.
    /// </summary>
    private void TransitionToNewBoss(Level newBoss, int hp)
    {
        ShowHp(hp, newBoss);
        new Sequence()
            .Append(Tween.Color(_bossImage.Image, Color.Black, FadeSeconds))
            .Join(Tween.Alpha(_bossNameText, 0, FadeSeconds))
            .Join(Tween.Alpha(_bossLevelText, 0, FadeSeconds))
            .Append(() =>
            {
                SetBossName(newBoss);
                _bossImage.LoadSpriteByAddress(
                    GetMegaBossBannerImageAddress(newBoss.BannerImage),
                    false,
                    () => Tween.Color(_bossImage.Image, Color.White, FadeSeconds)
                );
            })
            .Append(Tween.Alpha(_bossNameText, 1, FadeSeconds))
            .Join(Tween.Alpha(_bossLevelText, 1, FadeSeconds))
            .On(this);
    }

    private void OnClanMegaProgressUpdated()
    {
        if (_location != GameProgressLocation.Clan)
            return;

        // Read before Setup replaces _progress, or there would be nothing to compare with.
        var (oldHp, oldIndex) = (HpLeft, CurrentLevelIndex);
        Setup(Context, null);
        if (_progress is null)
            return;
        if (CurrentLevelIndex != oldIndex)
            ZQFloatingTextManager.ShowToastText("boss_defeated", LocalizationEntries.MSG_BOSS_DEFEATED);
        else if (HpLeft != oldHp)
            ShowDamage(HpLeft - oldHp, Attitude.Friendly);
    }
}
