/*
 * Shows a product's bonus as an animated badge. Load empties the anchor, fetches the template that
 * fits the bonus and calls Create on the loaded badge. Build lays three variants over one another,
 * and ShowResource leaves one of them active according to the resource and its value. From Create
 * on, OnUpdate plays the looping wobble and hides the badge when the bonus has ended.
 */
using Brightoak.UI;
using Proto;
using Proto.Math;
using static LocalizationEntries;
using Recipient = Proto.ProductBonus.Types.Recipient;
using Resource = Proto.ProductBonus.Types.Resource;

/// <summary>The wobbling badge of a product that comes with an extra, possibly for the whole clan.</summary>
public class ProductBonusUi : Component
{
    /// <summary>
    /// Track numbers of the animation. CreateAnimation writes the keys under them and OnUpdate
    /// reads the values back, so both must use the same ones.
    /// </summary>
    private const int Amplitude = 0,
        Phase = 1,
        Scale = 2;
    private const float WobbleDegrees = 15;

    private SceneObject _standardVariant = null!;
    private AsyncImageLoader _standardResourceIcon = null!;
    private Label _standardCounterText = null!;
    private SceneObject _energySingleVariant = null!;
    private AsyncImageLoader _energySingleResourceIcon = null!;
    private SceneObject _energyMultipleVariant = null!;
    private AsyncImageLoader _energyMultipleResourceIcon = null!;
    private Label _energyMultipleCounterText = null!;
    private LocalizedRichText _clanBonusDesc = null!;
    private TimelineAnim? _anim;
    private ProductBonus? _bonusDef;

    /// <summary>Replaces whatever is under the anchor with the badge of a bonus, if there is one. Returns the load, to cancel it.</summary>
    public static AssetAddressTools.AsyncOpFlags? Load(ProductBonus? bonus, UiRect anchor, Uniform2dTRS? placement)
    {
        // Cleared before the checks, so a null bonus or one without a template leaves the anchor
        // empty. The result is then null, as there is no load to cancel.
        anchor.ClearChildren();
        return bonus is not null && Globals.GetProductBonusTemplateAddress(bonus) is { } address
            ? AssetAddressTools.LoadTemplateAsyncOld<ProductBonusUi>(address, anchor, badge => badge?.Create(bonus, anchor, placement))
            : null;
    }

    public void Build(UiRect root, string color)
    {
        root.Sized(170, 170).Background(ShopKit.Art("sticker_" + color));
        _standardVariant = Variant();
        _standardCounterText = _standardVariant.Rect.Number().FontSize(36);
        _standardResourceIcon = _standardVariant.Rect.AsyncImage(48);
        _energySingleVariant = Variant();
        _energySingleResourceIcon = _energySingleVariant.Rect.AsyncImage(60);
        _energyMultipleVariant = Variant();
        _energyMultipleResourceIcon = _energyMultipleVariant.Rect.AsyncImage(48);
        _energyMultipleCounterText = _energyMultipleVariant.Rect.Number().FontSize(36);
        _clanBonusDesc = root.Text(TextRole.Number, ShopKit.Key("bonus")).FontSize(21).Fitted().Stretch(30, 84, 30, 34);

        // The variants fill the same space, so no more than one may be active at a time.
        SceneObject Variant() => root.Row(0).Stretch(26, 30, 26, 86).Object;
    }

    /// <param name="placement">Moves the parent, not the badge.</param>
    public void Create(ProductBonus bonus, UiRect parent, Uniform2dTRS? placement)
    {
        _bonusDef = bonus;
        // Other recipients keep the general bonus caption from Build.
        if (bonus.Recipient is Recipient.AllClanMembers or Recipient.ClanButNotSelf)
            _clanBonusDesc.Show(
                bonus.Recipient == Recipient.AllClanMembers ? UI_CLAN_BONUS_BADGE_DESCRIPTION : UI_CLAN_BONUS_BADGE_NON_BUYER_DESCRIPTION
            );
        ShowResource(bonus);
        _anim = CreateAnimation();
        placement?.ApplyTo(parent);
    }

    protected override void OnUpdate()
    {
        // The badge stands still until Create has supplied the animation.
        if (_anim is null)
            return;
        _anim.Update();
        // Amplitude fades the swing in and out, up to 15 degrees either way. At amplitude 0 the
        // badge is upright whatever the phase.
        Transform.LocalRotation = Rotation.FromEuler(
            0,
            0,
            _anim.GetValue(Amplitude) * WobbleDegrees * MathF.Sin(_anim.GetValue(Phase) * 6.14f)
        );
        Transform.LocalScale = Vec3.One * _anim.GetValue(Scale);
        // Without an end time the comparison is false and the badge stays. Nothing in this class
        // shows it again once it is hidden.
        if (_bonusDef?.EndTime?.Seconds < Init.Instance.Player.ServerTimeClientAhead)
            Object.SetActive(false);
    }

    private void ShowResource(ProductBonus bonus)
    {
        // An EnergyMultiple bonus below 2 shows its icon without a number, while a value of 3
        // shows "x3". For any other resource a value of 3 shows "+3".
        var (variant, icon) =
            bonus.BonusResource != Resource.EnergyMultiple ? (_standardVariant, _standardResourceIcon)
            : bonus.BonusValue < 2 ? (_energySingleVariant, _energySingleResourceIcon)
            : (_energyMultipleVariant, _energyMultipleResourceIcon);
        foreach (var candidate in (ReadOnlySpan<SceneObject>)[_standardVariant, _energySingleVariant, _energyMultipleVariant])
            candidate.SetActive(candidate == variant);
        // Both counters are written regardless of the choice, as the inactive variant isn't
        // visible.
        _standardCounterText.Text = $"+{bonus.BonusValue}";
        _energyMultipleCounterText.Text = $"x{bonus.BonusValue}";

        var address = Globals.GetProductBonusIconAddress(bonus);
        // Without an address the icon is hidden, and the counter of the variant still shows.
        icon.Object.SetActive(address is not null);
        if (address is not null)
            icon.LoadSpriteByAddress(address);
    }

    /// <summary>
    /// One round rests until 2.8 seconds, grows to 1.1 by 3.1, swings between 3 and 4 and is back
    /// to normal size at 4.1. Amplitude and scale end on their starting values so that the loop has
    /// no visible jump. Phase ends at 2 and starts again at 0, which goes unseen because the
    /// amplitude is 0 by then.
    /// </summary>
    private static TimelineAnim CreateAnimation()
    {
        var anim = new TimelineAnim(loop: true);
        anim.AddKey(Amplitude, 0, 0);
        anim.AddKey(Amplitude, 3, 0);
        anim.AddKey(Amplitude, 3.2f, 1);
        anim.AddKey(Amplitude, 4, 0, Easing.CubicEaseInOut);
        anim.AddKey(Phase, 0, 0);
        anim.AddKey(Phase, 3, 0);
        anim.AddKey(Phase, 4, 2, Easing.CubicEaseInOut);
        anim.AddKey(Scale, 0, 1);
        anim.AddKey(Scale, 2.8f, 1);
        anim.AddKey(Scale, 3.1f, 1.1f, Easing.CubicEaseInOut);
        anim.AddKey(Scale, 3.8f, 1.1f);
        anim.AddKey(Scale, 4.1f, 1, Easing.CubicEaseInOut);
        // So that badges side by side don't move together.
        anim.Start(Rng.Range(0f, 3f));
        return anim;
    }
}
