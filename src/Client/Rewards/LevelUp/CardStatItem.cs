/*
 * Draws one stat row: an icon, a name, the current value, and a bright gain label over a grey copy
 * of it. Setup stores the stat's pair and fills the texts. TriggerUpgradeAnimation later sends the
 * bright label into the value and rewrites the value with the benefit added, while SkipToEnd jumps
 * to that same end state. Both work on what Setup stored, so Setup comes first.
 */
using Brightoak.UI;
using static StatsOutputTools;
using static StatsOutputTools.StatsOutputData;

/// <summary>One stat of a card that levels up. Its gain stands beside the value, and then jumps into it.</summary>
public class CardStatItem : Component, ITemplate
{
    /// <param name="BenefitLessOneFormat">For gains below 1, where they need another format.</param>
    private sealed record StatTypeSettings(int IconIndex, string BenefitFormat, string? BenefitLessOneFormat = null);

    /// <summary>
    /// IconIndex is a position in the list of icons that Build passes to Images, so the two must
    /// keep the same order. A type without an entry here gets no icon and no gain text.
    /// </summary>
    private static readonly Dictionary<StatType, StatTypeSettings> _statsTypeSettings = new()
    {
        [StatType.Health] = new(0, "{0:0}"),
        [StatType.Damage] = new(1, "{0:0}", "{0:0.#}"),
        [StatType.Dps] = new(2, "{0:0.#}"),
        [StatType.Healing] = new(3, "{0:0}", "{0:0.#}"),
        [StatType.Hps] = new(4, "{0:0.#}"),
        [StatType.Protection] = new(5, "{0:0}"),
        [StatType.Defense] = new(6, "{0:0}"),
        [StatType.Duration] = new(7, "{0:0.#}"),
        [StatType.SideEffect] = new(8, "{0:0.#}s"),
        [StatType.ChargeGain] = new(8, "{0:0.#}pp"),
        [StatType.SummonCount] = new(9, "{0:0.#}"),
        [StatType.SummonLevel] = new(9, "{0}"),
        [StatType.Armor] = new(6, "{0:0}"),
    };

    private ImageHost _symbolImage = null!;
    private LocalizedRichText _nameText = null!;
    private LocalizedRichText _valueText = null!;
    private UiRect _gain = null!;
    private Label _upgradeValueText = null!;
    private Label _upgradeValueGreyText = null!;
    private StatsPair? _currentStatsPair;
    private Sequence? _animSeq;

    public void Build(UiRect root)
    {
        root.Backed(PanelStyle.Dark);
        _symbolImage = root.Images(
                68,
                68,
                "icon_heart",
                "icon_swords",
                "icon_axe",
                "icon_cross",
                "icon_plus",
                "icon_aura",
                "icon_shield",
                "icon_clock",
                "icon_bolt",
                "icon_aura"
            )
            .At(Anchor.Left, 12);
        _nameText = root.Caption().Left().Fitted().Stretch(84, 8, 10, 54);
        _valueText = root.Text(TextRole.Number).Left().FontSize(36).Stretch(84, 38, 76, 8);
        _gain = root.Box("Gain").Sized(68, 48).At(Anchor.BottomRight, -8, 8);
        // The grey copy stays where it is when the bright label flies off, so the gain can still
        // be read afterwards.
        _upgradeValueGreyText = _gain.Number().Tinted(Theme.MutedOnDark.WithAlpha(0.6f));
        _upgradeValueText = _gain.Number().Tinted(Theme.GoodBright);
    }

    public void Setup(StatType statType, StatsOutputData outputData, bool showUpgrade)
    {
        _currentStatsPair = outputData.GetStatPair(statType);
        if (_currentStatsPair is not { } pair)
            return;
        if (statType == StatType.SideEffect)
            GiveValueTheWholeLine();
        pair.SetupLocalizedName(_nameText);
        pair.SetupLocalizedValue(_valueText);

        var settings = _statsTypeSettings.GetValueOrDefault(statType);
        _symbolImage.Enabled = settings is not null;
        _symbolImage.SelectSpriteByIndex(settings?.IconIndex ?? -1);
        if (settings is null || pair.ShownBenefit is not { HasValue: true, Value: var benefit })
            return;

        // A Damage benefit of 0.4 takes "{0:0.#}" and shows as +0.4, where "{0:0}" would round it
        // to +0. Health has no second format, so a benefit below 1 falls back to its only one.
        var format = (benefit < 1 ? settings.BenefitLessOneFormat : null) ?? settings.BenefitFormat;
        _upgradeValueText.Text = showUpgrade ? "+" + string.Format(format, benefit) : "";
        _upgradeValueGreyText.Text = _upgradeValueText.Text;
    }

    /// <summary>
    /// Counted from delay, the bright label starts to shrink at 0 and flies to the value from 0.15
    /// to 0.35. The value punches from 0.2, when its text also changes, and takes the new colour
    /// from 0.3 to 0.5.
    /// </summary>
    public void TriggerUpgradeAnimation(float delay) =>
        _animSeq = new Sequence()
            .Insert(delay, () => _upgradeValueText.ZQTweenHideInBack(0.45f, 4.5f))
            .Insert(delay + 0.15f, Tween.Position(_upgradeValueText.Transform, _valueText.Transform.Position, 0.2f).Eased(Ease.Flash))
            .Insert(delay + 0.2f, Tween.PunchScale(_valueText.Transform, new Vec3(0.35f, 0.75f, 0), 0.45f, 5, 0))
            .Join(ShowNewValue)
            .Insert(delay + 0.3f, Tween.Color(_valueText, Theme.GoodBright, 0.2f));

    public void SkipToEnd()
    {
        _animSeq?.Kill();
        // The hide tween is started by a callback and is not part of _animSeq, so killing the
        // sequence does not stop it. Left running, it could overwrite the scale set next.
        Tween.KillOf(_upgradeValueText.Object);
        _upgradeValueText.Transform.LocalScale = Vec3.Zero;
        _valueText.Transform.LocalScale = Vec3.One;
        _valueText.Color = Theme.GoodBright;
        ShowNewValue();
    }

    /// <summary>A side effect's value is a phrase, "Frozen for 3s", so its gain moves up beside the name.</summary>
    private void GiveValueTheWholeLine()
    {
        _nameText.Stretch(90, 8, 110, 54);
        _valueText.Stretch(90, 46, 14, 8);
        _gain.Width(100).At(Anchor.TopRight, -10, -4);
    }

    /// <summary>
    /// Can run twice, once from the sequence and once from SkipToEnd. Both calls start from the
    /// stored pair, not from the text on screen.
    /// </summary>
    private void ShowNewValue() => _currentStatsPair?.SetupLocalizedValuePlusBenefit(_valueText);
}
