/*
 * Draws a button with the name and icon of a hero's special ability and feeds its upgrade badge.
 * Build creates the widgets and must run before Setup, which fills them and may run again for
 * another hero. The badge is given two count methods that read the stored hero when they are
 * called, so they give 0 until a hero is set.
 */
using Brightoak.UI;
using CharacterAssets;
using Hero = Proto.Player.Inventory.Types.Hero;

/// <summary>Names a hero's special ability, with a badge when it can be upgraded.</summary>
public class SpecialAbilityButton : Component, ITemplate
{
    private AsyncImageLoader _icon = null!;
    private LocalizedRichText _nameText = null!;
    private Hero? _hero;
    private Action? _onClick;

    public ZQBadge Badge { get; private set; } = null!;

    private static MetaGameTools Rules => Init.Instance.MetaGame;

    public void Build(UiRect root)
    {
        var button = root.Height(96).Wide().Object.Add<ScalingButton>();
        button._downScale = 0.96f;
        // Registered once, but it reads the field at click time, so each Setup can swap the
        // action. A null action makes the click do nothing.
        button.OnClick.Add(() => _onClick?.Invoke());
        var face = button.Face().AsRow().Padding(14, 6, 18, 12);
        face.Background("button_purple");
        _icon = face.AsyncImage(60, 72);
        _icon.Object.Rect.Background("frame_legendary").Stretch(-4);
        var texts = face.Column(-4, Anchor.Left).Grow();
        texts.Text(TextRole.Number, InspectorTexts.SpecialAbility).FontSize(22).Tinted(Theme.Gold).Left();
        _nameText = texts.Text(TextRole.Number).Left();
        face.Image("icon_right", 36);
        Badge = face.Badge(false);
    }

    public void Setup(Hero hero, Action? onClick)
    {
        _hero = hero;
        _onClick = onClick;
        _nameText.Show(hero.Id.GetHeroCharacterAsset()?.LocalizedUltimatePowerName);
        _icon.SetStaticSprite(NewCharacterAssets.Instance!.GetSpecialAbilityCard(hero.Id));
        // Drops the getters of an earlier Setup, which would otherwise be registered a second
        // time.
        Badge.ClearAllGetters();
        Badge.AddInfoGetter(GetBadgeInfoCount);
        Badge.AddNewGetter(GetBadgeNewCount);
    }

    /// <summary>1 if the cards suffice for the next upgrade, whatever the gold.</summary>
    public int GetBadgeInfoCount() =>
        _hero is not null
        && Rules.HeroMeetsSpecialAbilityUpgradeRequirements(_hero)
        && !Rules.IsMaxHeroSpecialAbilityLevel(_hero.SpecialAbilityLevel, _hero.Id, true)
        && _hero.CardsOwned >= Rules.GetCardsRequiredForUpgradingHeroSpecialAbility(_hero.SpecialAbilityLevel)
            ? 1
            : 0;

    public int GetBadgeNewCount() => _hero is not null && Rules.ShowHeroPowerUpgradesAsNew(_hero.Id) ? 1 : 0;
}
