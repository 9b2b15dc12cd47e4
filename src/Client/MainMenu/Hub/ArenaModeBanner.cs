/*
 * Draws the arena button with its key count, its badge and a trophy bar below it. Build creates
 * the widgets, and OnStart fetches the player and subscribes to inventory changes, which
 * OnDestroyed undoes. The trophy bar is redrawn on those changes, while the keys are also compared
 * each frame.
 */
using Brightoak.UI;
using Proto;

/// <summary>The hub's arena button, with the keys that can still be won and the progress to the next trophy milestone.</summary>
public class ArenaModeBanner : Component, ITemplate
{
    /// <summary>
    /// A mask with the single bit at the feature's number, so a number of 3 would give 8.
    /// </summary>
    private const ulong ArenaBit = 1 << (int)FeatureId.ArenaMenu;

    private ScalingButton _button = null!;
    private ZQBadge _badge = null!;
    private GameProgressBar _progressBar = null!;
    private Label _keyCountText = null!;
    private Player? _player;
    /// <summary>
    /// Starts at a value that no real count has, so that even a count of 0 is written the first
    /// time.
    /// </summary>
    private int _keys = -1;

    public ZQBadge Badge => _badge;

    public void Build(UiRect root)
    {
        _button = Object.Add<ScalingButton>().Styled(ButtonRole.Neutral, LocalizationEntries.UI_ARENA).Sized(184, 116);
        _button.OnClick.Add(OnButtonClick);
        var face = _button.Face().Padding(18, 8, 18, 54);
        _keyCountText = face.Amount("icon_key", 38).At(Anchor.Bottom, 0, 17).Label;
        UnlockFeatureSignpost.Create(face, FeatureId.ArenaMenu).Sized(166, 48).At(Anchor.Bottom, 0, 8);
        _badge = face.Badge().At(Anchor.TopLeft, -8, 6);
        _progressBar = root.HubProgressBar(180);
    }

    /// <summary>
    /// Adds to the handler from Build without replacing it, so a press still consumes the arena's
    /// mark as a new feature.
    /// </summary>
    public void SetOnClickCallback(Action callback) => _button.OnClick.Add(callback);

    protected override void OnStart()
    {
        _player = Init.Instance.Player;
        _badge.AddNewGetter(BadgeCountGetter);
        _player.InventoryChangedEvent += RefreshVisuals;
        RefreshVisuals();
    }

    protected override void OnUpdate() => ShowKeys();

    protected override void OnDestroyed() => _player?.InventoryChangedEvent -= RefreshVisuals;

    private static void OnButtonClick() => Init.Instance.MetaGame.ConsumeNewItems(new() { Features = ArenaBit });

    /// <summary>
    /// Two uncollected trophy rewards and the arena's new mark make 3. Missing new items count as
    /// no mark.
    /// </summary>
    private int BadgeCountGetter() =>
        _player!.MetaGame.UncollectedTrophyRewardsCount() + (((_player.Inventory.NewItems?.Features ?? 0) & ArenaBit) != 0 ? 1 : 0);

    private void ShowKeys()
    {
        // Runs each frame, so an unchanged count returns before a new string is made.
        if (_player!.ArenaKeys.Keys == _keys)
            return;
        _keys = _player.ArenaKeys.Keys;
        _keyCountText.Text = _keys.ToString();
    }

    private void RefreshVisuals()
    {
        ShowKeys();
        _player!.MetaGame.GetTrophyProgressBetweenMilestones(
            out var milestone,
            out var current,
            out var best,
            out var gradations,
            out var completed
        );
        _progressBar.Setup(
            current,
            best,
            gradations,
            new GameProgressBar.GoalParams
            {
                GoalType = GameProgressBar.GoalParams.Type.TrophyMilestone,
                TrophyMilestone = milestone,
                ShowChecked = completed,
            }
        );
    }
}
