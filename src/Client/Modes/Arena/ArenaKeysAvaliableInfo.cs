/*
 * Shows the arena's key pool as a bar, with either a countdown to the next refill or a note below
 * it. Idle and Recharging follow the real pool, while CollectReward holds as long as won keys have
 * yet to fly to the chest. Build creates the states and must precede Setup, which shows the pool
 * as it was before those keys left. ConsumeKeys then counts the bar down and returns to the state
 * the pool calls for.
 */
using Brightoak.UI;
using Brightoak.ZelFSM;

/// <summary>The pool from which arena matches pay their keys. It refills in the local inventory until the server's next word.</summary>
public class ArenaKeysAvaliableInfo : ZQFiniteStateMachine, ITemplate
{
    public enum EState
    {
        Idle = 0,
        Recharging = 1,

        /// <summary>Keys are on their way to the chest.</summary>
        CollectReward = 2,
    }

    private UiBar _progressBar = null!;
    private ClockTimer _clockTimer = null!;
    private Label _rechargeKeyAmountText = null!;
    private UiRect _keyPoolSection = null!;
    private LocalizedRichText _timerFilledText = null!;
    private UiImage _keyImage = null!;
    /// <summary>
    /// The value the bar shows or is moving towards, from 0 to the pool's size. It differs from
    /// Pool.Keys while keys are on their way.
    /// </summary>
    private int _currentKeyPool;

    private static Player Player => Init.Instance.Player;
    private static ArenaKeyPool Pool => Player.ArenaKeys;
    private static Proto.DynamicMetaGameSetup.Types.KeyRewardMeta Settings => Player.MetaGameSetup.KeyRewards;

    public void Build(UiRect root)
    {
        root.AsColumn(4, Anchor.Center).Backed(PanelStyle.Violet).Padding(14, 6, 14, 6).Sized(320, 132);
        var top = root.Row(4);
        _keyImage = top.Image("icon_key", 56);
        _progressBar = top.Bar(Tone.Gold);
        _keyPoolSection = root.Row(Theme.GapSmall);
        _rechargeKeyAmountText = _keyPoolSection.Number();
        _clockTimer = _keyPoolSection.Timer();
        _timerFilledText = root.Caption(LocalizationEntries.UI_KEYS_AVAILABLE).Fitted().Height(52);

        CreateState(EState.Idle, onEnter: _ => ShowTimer(false));
        CreateState(EState.Recharging, RechargingOnUpdate, _ => ShowTimer(true));
        CreateState(EState.CollectReward, onEnter: _ => ShowTimer(false));
    }

    /// <param name="keysOnTheWay">Keys that have been won but are shown in the pool until they fly to the chest.</param>
    public void Setup(int keysOnTheWay)
    {
        _rechargeKeyAmountText.Text = $"+{Settings.ArenaPoolRechargeKeyCount}";
        if (keysOnTheWay < 1)
            GoToNextState(true);
        else
            ChangeState(EState.CollectReward);
        // With 7 keys in the pool and 3 on the way the bar starts at 10, or at KeysInArenaPool if
        // that is lower.
        SetProgress(keysOnTheWay + Pool.Keys, 0);
    }

    public Vec3 GetKeyFlyFromPoint() => _keyImage.Transform.Position;

    public void AddKeys(int amount, float duration) => SetProgress(_currentKeyPool + amount, duration);

    /// <summary>
    /// The state changes only when the bar has arrived, so the timer stays hidden during the
    /// countdown.
    /// </summary>
    public void ConsumeKeys(int amount, float duration) => SetProgress(_currentKeyPool - amount, duration, () => GoToNextState(false));

    private void GoToNextState(bool snapToValue)
    {
        // The inventory may have changed since the bar was last set, so the bar catches up before
        // the state is chosen.
        if (_currentKeyPool != Pool.Keys)
            SetProgress(Pool.Keys, snapToValue ? 0 : 0.5f);
        ChangeState(Pool.IsRecharging ? EState.Recharging : EState.Idle);
    }

    private void RechargingOnUpdate()
    {
        _clockTimer.UpdateTimer(Pool.SecondsToNextKeys);
        // The countdown has run out: GoToNextState reads the pool again and leaves Recharging once
        // it no longer recharges.
        if (Pool.SecondsToNextKeys < 1)
            GoToNextState(false);
    }

    private void SetProgress(int newValue, float duration, Action? onComplete = null)
    {
        // This is the last target, not the bar's position, so a tween that interrupts another
        // starts from where the first was heading.
        var previous = _currentKeyPool;
        // The inner Max keeps the upper bound from dropping below 0, where Math.Clamp would throw.
        _currentKeyPool = Math.Clamp(newValue, 0, Math.Max(0, Settings.KeysInArenaPool));
        // Counts from the real pool, not from newValue: 25 keys in a pool of 20 leave 5 in the
        // note.
        ShowReserve(Pool.Keys - Settings.KeysInArenaPool);
        // The running tween must stop first, or two would set the bar at the same time.
        Tween.KillOf(_progressBar);
        if (duration > 0 && previous != _currentKeyPool)
        {
            Tween.To(() => (float)previous, Show, _currentKeyPool, duration).On(_progressBar).Completed += onComplete;
            return;
        }
        // With no duration or no change there is nothing to animate, but onComplete still has to
        // run, since ConsumeKeys relies on it to leave CollectReward.
        Show(_currentKeyPool);
        onComplete?.Invoke();
    }

    /// <summary>A free refill may bring more keys than the pool shows.</summary>
    private void ShowReserve(int keys)
    {
        if (keys > 0)
            _timerFilledText.Show(ModeScreens.Text("keys_in_reserve"), keys);
        else
            _timerFilledText.Show(LocalizationEntries.UI_KEYS_AVAILABLE);
    }

    /// <summary>
    /// A tween passes fractions: 4.6 keys of 20 read as 5, while the fill moves smoothly at 0.23.
    /// </summary>
    private void Show(float keys) =>
        _progressBar.Set((long)MathF.Round(keys), Settings.KeysInArenaPool).Value = keys / Settings.KeysInArenaPool;

    private void ShowTimer(bool show)
    {
        _keyPoolSection.SetShown(show);
        _timerFilledText.SetShown(!show);
    }
}
