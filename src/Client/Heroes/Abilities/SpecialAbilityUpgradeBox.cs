/*
 * Shows one upgrade level of a hero's special ability as a box with a number, a text and marks for
 * its state. Build creates the widgets, and Setup then works out the state from the hero's ability
 * level and switches the marks to match. Describe fills the upgrade's text with values that are
 * first scaled and then rounded. The box does not listen for changes, so Setup has to be called
 * again when the hero's cards or levels change.
 */
using Brightoak.UI;
using static LocalizationGlobals;
using static SpecialAbilityLevelDef;
using Hero = Proto.Player.Inventory.Types.Hero;

/// <summary>One upgrade level of a special ability.</summary>
public class SpecialAbilityUpgradeBox : Component, ITemplate
{
    public enum UpgradeState
    {
        Locked = 0,
        Progressing = 1,
        Completed = 2,
    }

    public const float Width = 192;

    private LocalizedRichText _text = null!;
    private ImageHost _boxImage = null!;
    private UiImage _completedImage = null!;
    private UiImage _lockImage = null!;
    private UiImage _highlightImage = null!;
    private LevelOfCardBar _progress = null!;
    private SceneObject _notificationBadge = null!;
    private Label _numberText = null!;

    public UpgradeState State { get; private set; }

    private static MetaGameTools Rules => Init.Instance.MetaGame;

    public void Build(UiRect root)
    {
        // The order of the sprites matters: Setup picks index 0 for open boxes and index 1 for
        // locked ones.
        _boxImage = root.Sized(Width, 240).Images(0, 0, "panel_violet", "panel_dark").Stretch();
        _highlightImage = root.Background("outline").Tinted(Theme.Gold).Stretch(-4);
        _numberText = root.Number().FontSize(38).Tinted(Theme.Gold).Stretch(0, 6, 0, 190);
        _text = root.Body().FontSize(24).Fitted().Stretch(12, 50, 12, 56);
        // The check mark, the lock and the progress bar share the bottom edge; Setup shows exactly
        // one of them, depending on the state.
        _completedImage = root.Image("icon_check", 48).Tinted(Theme.GoodBright).At(Anchor.Bottom, 0, 10);
        _lockImage = root.Image("icon_lock", 48).At(Anchor.Bottom, 0, 10);
        _progress = root.Widget<LevelOfCardBar>().At(Anchor.Bottom, 2, 14);
        _progress.Transform.LocalScale = Vec3.One * 0.66f;
        _notificationBadge = root.Image("dot_green", 34).At(Anchor.TopRight, -6, -6).Object;
        _notificationBadge.Rect.Number("!").FontSize(24);
    }

    /// <param name="level">From 1.</param>
    public void Setup(Hero hero, int level, bool requirementsMet)
    {
        State = CalculateUpgradeState(hero, level, requirementsMet);
        var isLocked = State == UpgradeState.Locked;
        var isNext = State == UpgradeState.Progressing;
        // The level must lie between 1 and the number of upgrades, as it indexes the list
        // directly.
        _text
            .Show(Describe(hero, hero.Id.GetCharacterDef()!.SpecialAbilityUpgrades![level - 1]))
            .Tinted(isLocked ? Theme.MutedOnDark : Color.White);
        _numberText.Text = level.ToString();
        _boxImage.SelectSpriteByIndex(isLocked ? 1 : 0);
        _lockImage.Enabled = isLocked;
        _completedImage.Enabled = State == UpgradeState.Completed;
        _highlightImage.Enabled = isNext;

        // The cost is looked up by the level being left, so the box for level 3 asks for the cost
        // at level 2.
        var required = Rules.GetCardsRequiredForUpgradingHeroSpecialAbility(level - 1);
        var hasCards = hero.CardsOwned >= required;
        // The badge looks at cards alone, while the bar below is also told whether the hero can
        // afford the upgrade.
        _notificationBadge.SetActive(isNext && hasCards);
        _progress.Object.SetActive(isNext);
        if (isNext)
            _progress.Setup(
                new(
                    hero.CardsOwned,
                    required,
                    hasCards && Rules.CanAffordHeroSpecialAbilityUpgrade(hero),
                    CardLayoutOption.ELevelUpArrowMode.AlwaysShow
                )
            );
    }

    /// <summary>
    /// With ability level 2 and the requirements met, levels 1 and 2 are Completed, 3 is
    /// Progressing, and 4 and up are Locked. Unmet requirements lock the box even for a level
    /// already reached.
    /// </summary>
    private static UpgradeState CalculateUpgradeState(Hero hero, int level, bool requirementsMet) =>
        !requirementsMet || level > hero.SpecialAbilityLevel + 1 ? UpgradeState.Locked
        : level > hero.SpecialAbilityLevel ? UpgradeState.Progressing
        : UpgradeState.Completed;

    private static LocalizedKey Describe(Hero hero, SpecialAbilityLevelDef upgrade)
    {
        if (string.IsNullOrEmpty(upgrade.DescriptionText))
            return LocalizationEntries.UI_DEFAULT_HERO_POWER_UPGRADE;

        // Scalings and roundings are matched to the values by index; a missing list gives null,
        // which leaves the value as it is. Rounding comes last because scaling could bring
        // decimals back.
        var values = (upgrade.DescriptionValues ?? []).Select(
            (value, i) =>
                (object)RoundDescriptionValue(
                    ScaleDescriptionValue(hero, value, upgrade.DescriptionValueScalings?.ElementAtOrDefault(i)),
                    upgrade.DescriptionValueRoundings?.ElementAtOrDefault(i)
                )
        );
        return LocalizedKey.FromFullId(upgrade.DescriptionText, LOC_METAGAME_TEXTS, [.. values]);
    }

    /// <summary>Upgrades begin at the level cap, so that is the level at which they are described.</summary>
    private static float ScaleDescriptionValue(Hero hero, float value, DescriptionValueScaling? scaling)
    {
        if (scaling != DescriptionValueScaling.ScaleWithRarityCorrectedLevel)
            return value;
        // A hero above the cap keeps its own level. The rarity correction is applied after the
        // larger level is chosen.
        var level = Math.Max(hero.Level, Init.Instance.Player.MetaGameSetup.LevelCaps.MaxHeroLevel);
        return CombatMaths.CalculateScaledStat(value, false, Rules.GetRarityCorrectedHeroLevel(World.GetHeroDef(hero.Id)!.Rarity, level));
    }

    /// <summary>
    /// MathF.Round takes halves to the even neighbour, so 2.5 becomes 2 and 3.5 becomes 4.
    /// </summary>
    private static float RoundDescriptionValue(float value, DescriptionValueRounding? rounding) =>
        rounding switch
        {
            DescriptionValueRounding.Floor => MathF.Floor(value),
            DescriptionValueRounding.Ceiling => MathF.Ceiling(value),
            DescriptionValueRounding.RoundTo0Dp => MathF.Round(value),
            _ => value,
        };
}
