/*
 * Shows one day's prize and collects it when tapped. Setup passes the day's data in, and SetState
 * keeps the two flags, the check mark, the dimming, the gold frame and the pulse in step. Collect
 * works only in the collectable state, and moves the box to the collected one when the server's
 * reply arrives.
 */
using Brightoak.UI;
using Proto;
using static LocalizationEntries;
using LoginDayBox = Proto.DynamicMetaGameSetup.Types.DailyLoginBonus.Types.LoginDayBox;

/// <summary>One day of the login bonus. The whole box is the collect button.</summary>
public class DailyLoginBonusBox : Component, ITemplate, IApplyRewardHandler
{
    public const float Width = 186;
    public const float Height = 234;

    private const float GrandCardWidth = 184;

    private ProductContentArea _productContentArea = null!;
    private LocalizedRichText _dayText = null!;
    private UiRect _rays = null!;
    private SceneObject _checkmark = null!;
    private ScalingButton _collectButton = null!;
    private ImageHost _bgBoxImageHost = null!;
    private SceneObject _goldFrame = null!;
    /// <summary>
    /// Starts as true, so Collect does nothing until Setup has run.
    /// </summary>
    private bool _collected = true;
    private bool _canCollect;
    private Prize _prize = new();
    private Sequence? _shakeSequence;

    public Vec3 RewardWorldPoint => _collectButton.Transform.Position;

    /// <summary>
    /// Value 0 would give -1 and is raised to 0, so 0 and 1 share the first image, and 2 gets the
    /// second.
    /// </summary>
    public static int GetSpriteIndex(LoginDayBox loginDayBox) => Math.Max(0, (int)loginDayBox - 1);

    public void Build(UiRect root)
    {
        _collectButton = root.Sized(Width, Height).Tappable(Collect).Stretch().WithSound(ButtonBase.Sfx.RewardCollect);
        // SetState dims collected days explicitly; a day still to come is not interactable either,
        // but has to stay bright.
        _collectButton._dimIfNotInteractable = false;
        var face = _collectButton.Face();
        _bgBoxImageHost = face.Images(0, 0, "button_blue", "button_gold").Stretch();
        _dayText = face.Text(TextRole.Number).FontSize(30).Stretch(10, 8, 10, Height - 50);
        _rays = face.Box("Rays").Stretch(6, 6, 6, 13).Hidden();
        _rays.Object.Add<ClipRect>();
        _rays.Rays(640).Tinted(Color.White.WithAlpha(0.5f));
        _productContentArea = face.ContentArea(122, 1, 1).Stretch(12, 52, 12, 26);
        _collectButton.DimmedOverlay = face.Background("rounded").Tinted(Theme.Ink.WithAlpha(0.5f)).Hidden().Object;
        _checkmark = face.Image("icon_check", 104).Tinted(Theme.GoodBright).At(Anchor.Center, 0, -8).Object;

        _goldFrame = face.Background("outline").Tinted(Theme.Gold).Object;
    }

    public void Setup(int dayNumber, bool collected, bool canCollect, Prize reward, LoginDayBox loginDayBox)
    {
        _prize = reward;
        _dayText.Show(UI_DAY_NR, dayNumber);
        _productContentArea.Fill(reward, null, !canCollect);
        // The cards' own buttons are off while the prize can be collected, so that a tap goes to
        // the box.
        foreach (var card in _productContentArea.Cards)
            card.SetEnableButtons(!canCollect);
        _bgBoxImageHost.SelectSpriteByIndex(GetSpriteIndex(loginDayBox));
        SetState(collected, canCollect);
    }

    /// <summary>Makes the last day the grand prize: it reaches over the empty cells to its right and some way down.</summary>
    public void Enlarge(float extraWidth, float extraHeight)
    {
        // Negative insets push the right and bottom edges outward, beyond the grid cell.
        _collectButton.Stretch(0, 0, -extraWidth, -extraHeight);
        // The bottom inset leaves a strip for the caption: with 74 extra, the box is 308 high, and
        // 308 - 8 - 250 leaves 50.
        _dayText.FontSize(40).Stretch(10, 8, 10, Height + extraHeight - 58);
        _productContentArea.ContentRootRef.ItemSize = new Vec2(GrandCardWidth, CardBasic.HeightFor(GrandCardWidth));
        _productContentArea.Stretch(12, 58, 12, 22);
        _rays.SetShown(true);
    }

    public void Collect()
    {
        // The modal's footer button calls this on each box, so the boxes that aren't due have to
        // return here.
        if (_collected || !_canCollect)
            return;

        var player = Init.Instance.Player;
        this.CollectPrize(
            _prize,
            player.SessionClient.CollectDailyLoginBonusReward(new()),
            reply =>
            {
                if (reply.NewInventory is not null)
                    player.UpdateInventoryByServer(reply.NewInventory, "Collect Login Bonus");
                // The box may be destroyed before the reply comes, but the inventory and the chest
                // rewards are still brought up to date.
                if (Exists(this))
                    SetState(true, false);
                RewardManager.Instance.TopUpChestRewards(reply.Reward);
            }
        );
    }

    public void KillTween()
    {
        // Rewinding first puts the box back to its starting scale and rotation; killing alone
        // would freeze it in mid-pulse. Clearing the field lets SetState start a new pulse later.
        _shakeSequence?.Rewind().Kill();
        _shakeSequence = null;
    }

    public void OnRewardApplyFinished() { }

    /// <summary>
    /// No rewind here, since the box itself is going away.
    /// </summary>
    protected override void OnDestroyed() => _shakeSequence?.Kill();

    private void SetState(bool collected, bool canCollect)
    {
        _collected = collected;
        _canCollect = canCollect;
        _checkmark.SetActive(collected);
        _collectButton.Interactable = canCollect;
        _collectButton.SetDimmed(collected);
        _goldFrame.SetActive(canCollect);
        // A pulse that is already running is kept, so repeated setups neither restart it nor start
        // a second one.
        if (canCollect)
            _shakeSequence ??= Pulse();
        else
            KillTween();
    }

    /// <summary>
    /// A round ends at scale 1, and then repeats until KillTween or the box's destruction stops it.
    /// </summary>
    private Sequence Pulse()
    {
        var pulse = new Sequence()
            .Append(Tween.LocalScale(Transform, 1.03f, 1).Eased(Ease.InBack))
            .AppendInterval(0.5f)
            .Append(Tween.ShakeRotation(Transform, new Vec3(0, 0, 5.2359877f), 0.5f, 25, 1, false))
            .AppendInterval(1)
            .Append(Tween.LocalScale(Transform, 1, 0.3f).Eased(Ease.InBack))
            .AppendInterval(1);
        pulse.Loops(-1);
        return pulse;
    }
}
