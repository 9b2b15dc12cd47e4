/*
 * Shows a hero's special ability with its stats, upgrade boxes and upgrade button. Setup stores
 * the hero and then fills the parts from one lock state, so that boxes, text and button agree.
 * Stats come from an ability assembled out of the base, a passive and an upgrade level. The modal
 * listens to the player's inventory and runs Setup again for an owned hero, which is also how it
 * redraws after a purchase. Scrolling waits for the frame after Setup, when the boxes have their
 * places.
 */
using Brightoak.UI;
using CharacterAssets;
using Proto.Api.Session;
using static LocalizationEntries;
using static StatsOutputTools;
using Hero = Proto.Player.Inventory.Types.Hero;

/// <summary>Shows a hero's special ability with its numbers and its upgrade levels, and upgrades it.</summary>
public class InspectSpecialAbilityModal : Modal, ITemplate
{
    public enum UpgradeLockState
    {
        LockedHeroNotRolledOutYet = 0,
        LockedRequirementsNotMet = 1,
        LockedNonOwnedViewMode = 2,
        Unlocked = 3,
    }

    /// <summary>
    /// Grows to the largest number of upgrades shown so far; boxes that are not needed are hidden,
    /// not destroyed.
    /// </summary>
    private readonly List<SpecialAbilityUpgradeBox> _upgradeBoxes = [];

    private LocalizedRichText _nameText = null!;
    private LocalizedRichText _descriptionText = null!;
    private AsyncImageLoader _specialIconImage = null!;
    private UiRect _statsContentParent = null!;
    private UiRect _upgradeContentRoot = null!;
    private ScrollView _upgradesScrollRect = null!;
    private LocalizedRichText _levelsUnlockedText = null!;
    private UpgradeArea _upgrade = null!;

    private Hero _hero = new();
    private CharacterDef _charDef = new();
    private StatBonusDef? _statBonuses;
    private InspectModalViewMode _viewMode;
    /// <summary>
    /// The frame in which OnUpdate sets the scroll position. It starts at -1, a frame that does not
    /// come.
    /// </summary>
    private int _scrollAtFrame = -1;

    public ScalingButton UpgradeButton => _upgrade.Button;

    private static Player Player => Init.Instance.Player;

    private static MetaGameTools Rules => Player.MetaGame;

    /// <summary>
    /// Reads _charDef, so Setup must assign that before it asks for the lock state. A hero without
    /// upgrades gives an empty array.
    /// </summary>
    private SpecialAbilityLevelDef[] Upgrades => _charDef.SpecialAbilityUpgrades ?? [];

    public static InspectSpecialAbilityModal Open() => OpenModal<InspectSpecialAbilityModal>();

    public void Build(UiRect root)
    {
        _tapOutsideToClose = true;
        var body = Frame(null, out _nameText, height: 1220, tone: Tone.Purple).Spacing(10);
        var header = body.Row(Theme.GapLarge).Padding(10, 0, 0, 0);
        _specialIconImage = header.AsyncImage(125, 150);
        _specialIconImage.Object.Rect.Background("frame_legendary").Stretch(-6);
        _descriptionText = header.Body().FontSize(27).Fitted().Left().Height(164).Grow();
        body.ScrollList(out _statsContentParent, 0, PanelStyle.Inset);
        _upgradesScrollRect = body.ScrollRow(out _upgradeContentRoot, 256);
        _levelsUnlockedText = body.Caption();
        _upgrade = UpgradeArea.Add(body, this, InspectorTexts.Upgrade, OnPressUpgrade);
    }

    public InspectSpecialAbilityModal Setup(Hero hero, StatBonusDef? statBonuses, InspectModalViewMode viewMode)
    {
        // The hero needs a character asset, because its definition and texts are read without a
        // null check.
        var asset = hero.Id.GetHeroCharacterAsset()!;
        _hero = hero;
        _charDef = asset.Def;
        _statBonuses = statBonuses;
        _viewMode = viewMode;
        _specialIconImage.SetStaticSprite(NewCharacterAssets.Instance!.GetSpecialAbilityCard(hero.Id));
        _nameText.Show(asset.LocalizedUltimatePowerName);
        _descriptionText.Show(asset.LocalizedUltimatePowerDescription);

        var lockState = GetUpgradeLockState();
        SetupStats();
        SetupUpgrades(lockState);
        SetupButton(lockState);
        // Setup runs again on inventory changes, so the check limits the call to a hero still
        // marked as new.
        if (Rules.ShowHeroPowerUpgradesAsNew(hero.Id))
            Rules.ConsumeNewItems(new() { HeroPowerUpgrades = { hero.Id } });
        return this;
    }

    public override void OnBackPressed() => OnClosePressed();

    /// <summary>
    /// Paired with the removal in OnDestroyed. Without that, the player object would go on calling
    /// a destroyed modal.
    /// </summary>
    protected override void OnWake() => Player.InventoryChangedEvent += OnInventoryChanged;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // Equality makes this happen once per Setup and not in the frames after it.
        if (Clock.Frame == _scrollAtFrame)
            SetScrollPosition();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // The ?. chain lets the modal be destroyed even when Init or the player is already null.
        Init.Instance?.Player?.InventoryChangedEvent -= OnInventoryChanged;
    }

    // Another player's hero must not turn into the player's own.
    private void OnInventoryChanged()
    {
        if (_viewMode == InspectModalViewMode.Owned && _hero.Id.GetInventoryHero() is { } hero)
            Setup(hero, _statBonuses, _viewMode);
    }

    /// <summary>
    /// The order matters: a hero without upgrades is reported as such even when it is not the
    /// player's own, and the requirements are checked only for owned heroes.
    /// </summary>
    private UpgradeLockState GetUpgradeLockState() =>
        Upgrades.Length == 0 ? UpgradeLockState.LockedHeroNotRolledOutYet
        : _viewMode != InspectModalViewMode.Owned ? UpgradeLockState.LockedNonOwnedViewMode
        : Rules.HeroMeetsSpecialAbilityUpgradeRequirements(_hero) ? UpgradeLockState.Unlocked
        : UpgradeLockState.LockedRequirementsNotMet;

    private void SetupStats()
    {
        var data = ReadOut(_hero.SpecialAbilityLevel);
        var canUpgrade = Rules.CanHeroUpgradeSpecialAbility(_hero);
        // Reads the ability out a second time at the next level, and the difference between the
        // two gives the benefits beside the values.
        if (canUpgrade)
            data.SetBenefitsFromDiff(ReadOut(_hero.SpecialAbilityLevel + 1));
        _statsContentParent.ClearChildren();
        AddRows(data, canUpgrade || Rules.CanHeroLevelUp(_hero), depth: 0);
    }

    /// <summary>
    /// Two levels go in: the one corrected for rarity and the hero's plain level. Their order in
    /// the call must be kept.
    /// </summary>
    private StatsOutputData ReadOut(int specialAbilityLevel)
    {
        var level = Rules.GetRarityCorrectedHeroLevel(World.GetHeroDef(_hero.Id)!.Rarity, _hero.Level);
        return CreateStatsOutput(GetAbilityToDisplay(specialAbilityLevel), _charDef, level, _hero.Level, _statBonuses, true);
    }

    /// <summary>A passive may replace the ability, and an upgrade may replace that again or modify it.</summary>
    private AbilityDef GetAbilityToDisplay(int specialAbilityLevel)
    {
        // The steps build on each other: first the passive's replacement, then the upgrade's, and
        // the modification last. Applied earlier, the modification would be lost to a later
        // replacement.
        var builder = new AbilityBuilder(_charDef.SpecialAbility!);
        // Only the first activated passive with this effect is used, in the order of the hero's
        // list.
        if (
            _hero.PassivesOwned.FirstOrDefault(owned =>
                owned.Level > 0 && World.GetPassiveDef(owned.Id)?.Effect == PassiveDef.EffectType.OverrideSpecialAbility
            ) is
            { } passive
        )
            builder.OverrideAbility(PassiveTexts.OverridingAbility(World.GetPassiveDef(passive.Id)!, passive.Level, _charDef));

        if (specialAbilityLevel > 0 && Upgrades.Length > 0)
        {
            // Levels count from 1 and the array from 0. With 5 upgrades, level 3 takes index 2,
            // and level 7 is capped to index 4.
            var upgrade = Upgrades[Math.Min(specialAbilityLevel, Upgrades.Length) - 1];
            // An id takes precedence over an inline override and is looked up among the
            // character's actions. If neither gives an ability, the present one stays.
            if ((string.IsNullOrEmpty(upgrade.OverrideId) ? upgrade.Override : _charDef.GetAction(upgrade.OverrideId)) is { } replacement)
                builder.OverrideAbility(replacement);
            if (upgrade.Mod is not null)
                builder.ApplyMod(upgrade.Mod);
        }
        return builder.Build(out _);
    }

    /// <summary>
    /// Adds the stats of one block and then calls itself for the nested ones. The title is left out
    /// of the rows because it serves as the heading of a nested block.
    /// </summary>
    private void AddRows(StatsOutputData data, bool showBenefit, int depth)
    {
        foreach (var (type, pair) in data.StatValues)
            if (type != StatsOutputData.StatType.Title)
                StatRow.Add(_statsContentParent, pair, showBenefit);

        // Blocks are followed from depth 0 and 1 only, so rows reach depth 2 at most and anything
        // nested deeper is not shown.
        foreach (var nested in depth < 2 ? data.NestedData : [])
        {
            nested.SetupLocalizedValue(
                _statsContentParent.Heading().FontSize(28).Aligned(TextAlign.Bottom).Height(52),
                StatsOutputData.StatType.Title
            );
            AddRows(nested, showBenefit, depth + 1);
        }
    }

    private void SetupUpgrades(UpgradeLockState lockState)
    {
        // After a hero with 5 upgrades, one with 3 reuses the first three boxes, and the loop
        // below hides the other two.
        while (_upgradeBoxes.Count < Upgrades.Length)
            _upgradeBoxes.Add(_upgradeContentRoot.Widget<SpecialAbilityUpgradeBox>());
        foreach (var (index, box) in _upgradeBoxes.Index())
        {
            box.Object.SetActive(index < Upgrades.Length);
            // Boxes are given levels, which count from 1, so index 0 shows level 1.
            if (index < Upgrades.Length)
                box.Setup(_hero, index + 1, lockState == UpgradeLockState.Unlocked);
        }

        _upgradesScrollRect.Object.SetActive(Upgrades.Length > 0);
        _levelsUnlockedText.Show(
            lockState switch
            {
                UpgradeLockState.LockedHeroNotRolledOutYet or UpgradeLockState.LockedRequirementsNotMet => GetLockedText(),
                UpgradeLockState.Unlocked => UI_LEVELS_UNLOCKED.CopyWithArguments(_hero.SpecialAbilityLevel, Upgrades.Length),
                _ => EMPTY,
            }
        );

        // The boxes are laid out at the end of this frame.
        _scrollAtFrame = Clock.Frame + 1;
    }

    private LocalizationGlobals.LocalizedKey GetLockedText()
    {
        if (Upgrades.Length == 0)
            return UI_HERO_POWER_UPGRADES_COMING_SOON;

        var maxLevel = Player.MetaGameSetup.LevelCaps.MaxHeroLevel;
        var minRank = Player.MetaGameSetup.HeroPowerUpgradeRules.MinPassiveLevel;
        // The text about skill ranks is used only when the rules ask for a passive rank of at
        // least 1.
        return minRank < 1
            ? UI_UNLOCK_HERO_POWER_UPGRADES.CopyWithArguments(maxLevel)
            : UI_UNLOCK_HERO_POWER_UPGRADES_SKILLS.CopyWithArguments(maxLevel, minRank);
    }

    /// <summary>Centres the gap between the last upgrade earned and the next.</summary>
    private void SetScrollPosition()
    {
        var view = _upgradesScrollRect.Viewport.Size.x;
        // Measured from the left edge of the content. With boxes 100 wide, a gap of 20 and a small
        // gap of 10, level 2 gives 10 + 240 - 10 = 240, halfway between box two, ending at 230,
        // and box three, starting at 250. The formula has to follow the layout of the row.
        var gap = Theme.GapSmall + _hero.SpecialAbilityLevel * (SpecialAbilityUpgradeBox.Width + Theme.Gap) - Theme.Gap / 2;
        // In a view of 600 with content of 1000, a gap at 240 would give 60 and is held at 0, so
        // no empty space opens on the left. The lower limit is -400. MathF.Min keeps that limit at
        // 0 for content narrower than the view, as Math.Clamp throws when the minimum exceeds the
        // maximum.
        _upgradeContentRoot.AnchoredPosition = new Vec2(Math.Clamp(view / 2 - gap, MathF.Min(view - _upgradeContentRoot.Size.x, 0), 0), 0);
    }

    private void SetupButton(UpgradeLockState lockState)
    {
        var level = _hero.SpecialAbilityLevel;
        var isUnlocked = lockState == UpgradeLockState.Unlocked;
        // Nothing is offered for a viewed hero, for one without upgrades, or at the maximum level.
        // Unmet requirements alone do not end here, so the price can already be seen.
        if (
            !isUnlocked && lockState != UpgradeLockState.LockedRequirementsNotMet
            || Rules.IsMaxHeroSpecialAbilityLevel(level, _hero.Id, true)
        )
        {
            _upgrade.OfferNothing();
            return;
        }

        _upgrade.Offer(
            Rules.GetGoldRequiredForUpgradingHeroSpecialAbility(level, _hero.Id),
            Rules.CanAffordHeroSpecialAbilityUpgrade(_hero),
            isUnlocked ? Rules.CalcXpFromHeroSpecialAbilityUpgrade(_hero.Level, level) : null,
            Rules.CanHeroUpgradeSpecialAbility(_hero)
        );
    }

    private void OnPressUpgrade()
    {
        // Asks the rules again at the moment of the press, so a button drawn from older data does
        // not send a request.
        if (!Rules.CanHeroUpgradeSpecialAbility(_hero))
            return;
        UpgradeArea.PlayPurchaseSounds();
        // Only the inventory is updated here; the modal is redrawn through OnInventoryChanged.
        _upgrade.Send(
            Player.SessionClient.HandleHeroPowerUpgrade(new HeroPowerUpgradeRequest { HeroId = _hero.Id }),
            reply => Player.UpdateInventoryByServer(reply.NewInventory, "Hero special ability upgrade")
        );
    }
}
