/*
 * Displays a modifier's value and kind, and removes itself once the modifier expires. Setup stores
 * the modifier and fills the texts but leaves the visibility as it is, so the caller has to call
 * Show afterwards. OnUpdate then compares the server's time with ExpireAt.
 */
using Brightoak.UI;
using Proto;
using static LocalizationEntries;

/// <summary>Shows an active multiplier until it expires. It is 150 x 84, and hidden until <see cref="Show"/> is called.</summary>
public class BoostBadge : Component, ITemplate
{
    private LocalizedRichText _modifierTypeText = null!;
    private Label _modifierValueText = null!;
    private Modifier? _modifier;

    public void Build(UiRect root)
    {
        root.Sized(150, 84).Hidden().Background("tag_purple");
        _modifierValueText = root.Number().FontSize(42).Tinted(Theme.Gold).Stretch(8, 2, 8, 32);
        _modifierTypeText = root.Text(TextRole.Number, EMPTY).FontSize(20).Fitted().Stretch(6, 48, 6, 6);
        _modifierTypeText.MinSize = 12;
    }

    public void Setup(Modifier? modifier)
    {
        _modifier = modifier;
        if (modifier is null)
            return;
        // The cast drops the fraction, so a value of 2.5 reads 2x.
        _modifierValueText.Text = $"{(int)modifier.Value}x";
        // An EssenceMultiplier gets its text only if its filter contains Essence. Without that it
        // falls to the last case and has an empty caption, like the types not listed.
        _modifierTypeText.Show(
            modifier.ModifierType switch
            {
                ModifierType.ExpeditionTimeScale or ModifierType.EnergyTimeScale => UI_SPEED_UP_BOOST,
                ModifierType.GoldMultiplier => UI_GOLD_BOOST,
                ModifierType.EssenceMultiplier when modifier.Filters?.ElementsTokenType.Contains(TokenType.Essence) == true =>
                    UI_BASIC_ESSENCE_BOOST,
                ModifierType.ShardsMultiplier => UI_ALL_SHARD_BOOST,
                ModifierType.SoulFragments => UI_SOUL_FRAGMENT_BOOST,
                ModifierType.SoulCaptureTime => UI_SOUL_CAPTURE_BOOST,
                ModifierType.SoulAffinity => UI_SOUL_AFFINITY_BOOST,
                _ => EMPTY,
            }
        );
    }

    /// <summary>Without a modifier the badge stays hidden.</summary>
    public void Show(bool show, bool animated)
    {
        // Asking to show a badge that has no modifier turns into hiding it, even if it is visible
        // now.
        show &= _modifier is not null;
        if (show == Object.ActiveSelf)
            return;
        Object.SetActive(show);
        if (show && animated)
            Transform.ZQTweenShowOutBack(0.3f);
    }

    protected override void OnUpdate()
    {
        if (_modifier is null || Init.Instance?.Player?.ServerTimeRaw < _modifier.ExpireAt)
            return;
        // Cleared first, so that a later Show(true) keeps the badge hidden until Setup brings
        // another modifier.
        _modifier = null;
        Show(false, false);
    }
}
