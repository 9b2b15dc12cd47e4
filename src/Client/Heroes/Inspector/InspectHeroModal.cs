/*
 * Holds the state of the hero inspector and refills its widgets from that state. The SetHero that
 * takes a card node looks the hero up and hands it to the SetHero that takes stats, which stores
 * _stats and _modalViewMode and then runs the setup methods. Inventory changes, closing child
 * modals and an expired soul come back through RefreshVisuals, which repeats the same path. The
 * widget fields are null until Build has run, so no hero may be set before that.
 */
using Brightoak.UI;
using CharacterAssets;
using Proto;
using static LocalizationGlobals;
using Hero = Proto.Player.Inventory.Types.Hero;
using HeroSoul = Proto.Player.Inventory.Types.HeroSoul;

/// <summary>
/// Shows a hero in full and levels it up. This class is the compact look, on a single page; <see cref="InspectHeroV2Modal"/> is the one with
/// tabs. Every change refills the whole modal.
/// </summary>
public partial class InspectHeroModal : Modal, IDebugModalContext<CheatPage>
{
    /// <summary>
    /// Filled once by BuildEquipment; a button's index is the index of the hero's passive.
    /// </summary>
    public readonly List<HeroPassiveAbilityButton> PassivesButtons = [];

    /// <summary>
    /// This and the widgets below are assigned during Build, which is why they are declared
    /// non-null.
    /// </summary>
    public SceneObject UncollectedOverlay = null!;
    public CardsPanelCard PortraitCard = null!;
    public LocalizedRichText Name = null!;
    public LocalizedRichText Description = null!;
    public LocalizedRichText Rarity = null!;
    public LocalizedRichText HeroType = null!;
    public LocalizedRichText Power = null!;
    public LocalizedRichText ElementalType = null!;
    public ScalingButton SkinButton = null!;
    public ScalingButton PreviousHeroButton = null!;
    public ScalingButton NextHeroButton = null!;
    public ScalingButton AutoEquipButton = null!;
    public SpecialAbilityButton SpecialAbilityButton = null!;
    public UiRect GearSlotParent = null!;

    /// <summary>
    /// Null until the first SetHero. Click handlers read it late, so they act on the hero shown at
    /// that moment.
    /// </summary>
    protected Hero? _stats;
    /// <summary>
    /// Written by SetupHeroSoul on each refill. It can hold a soul that is not shown, when the
    /// feature for souls is still locked.
    /// </summary>
    protected HeroSoul? _heroSoulActive;
    protected InspectModalViewMode _modalViewMode;

    private readonly List<InspectGearSlot> _gearSlots = [];

    private UiImage _roleIconImage = null!;
    private UiImage _elementalTypeImage = null!;
    private LocalizedRichText _skinNameText = null!;
    private ScalingButton _heroSoulButton = null!;
    private AsyncImageLoader _heroSoulEquippedImage = null!;
    private ClockTimer _heroSoulTimer = null!;
    private UnlockBoostLine _unlockBoostParent = null!;
    private HeroStatTable _statTable = null!;
    private UpgradeArea _upgrade = null!;
    /// <summary>
    /// Kept from the last refill for the special ability modal, which opens on a later click.
    /// </summary>
    private HeroBonuses? _statBonuses;
    /// <summary>
    /// Null when a hero was set directly and not from a sequence; both arrows are then hidden.
    /// </summary>
    private LinkedListNode<CardSetup>? _heroSetupNode;

    public ScalingButton UpgradeButton => _upgrade.Button;

    protected static Player Player => Init.Instance.Player;

    protected static MetaGameTools Rules => Player.MetaGame;

    protected bool IsOwned => _modalViewMode == InspectModalViewMode.Owned;

    /// <summary>
    /// Decides the size of the gear slots, which look the toggle opens and whether the soul counts
    /// in the power number.
    /// </summary>
    protected virtual bool IsCompact => true;

    /// <summary>With the sticky option the choice is saved; without it, it lasts for this run.</summary>
    private static bool WantsCompact
    {
        // The pattern also covers missing options, which fall back to the value for this run.
        get =>
            Player.SaveGame.Options is { InspectHeroStickyCompact: true } options
                ? options.InspectHeroShowCompact
                : Player.InspectHeroShowCompact;
        set
        {
            if (!Player.SaveGame.Options.InspectHeroStickyCompact)
            {
                Player.InspectHeroShowCompact = value;
                return;
            }
            Player.SaveGame.Options.InspectHeroShowCompact = value;
            Player.SaveGame.Save();
        }
    }

    /// <summary>Opens the look that the player prefers. Tutorials point at the tabs, so they always get those.</summary>
    public static InspectHeroModal OpenRespectingStickyFlags() =>
        WantsCompact && !Init.ClientInterface.TutorialInProgress() ? Open() : InspectHeroV2Modal.OpenV2();

    public static InspectHeroModal Open() => OpenModal<InspectHeroModal>();

    /// <summary>Shows a card of a sequence, through which the player can then page.</summary>
    public void SetHero(LinkedListNode<CardSetup>? heroSetupNode)
    {
        // A null node, or a card that is not a hero's, leaves the modal as it was.
        if (heroSetupNode?.Value is not HeroCardSetup card)
            return;
        _heroSetupNode = heroSetupNode;
        // A hero missing from the inventory is created just for display and marked as not owned.
        var owned = card.HeroId.GetInventoryHero();
        SetHero(
            owned ?? InspectModalTools.CreateHero(card.HeroId, 1),
            owned is null ? InspectModalViewMode.NotOwned : InspectModalViewMode.Owned
        );
    }

    public virtual InspectHeroModal SetHero(Hero stats, InspectModalViewMode modalViewMode)
    {
        // Both fields come first, because IsOwned and the setup methods below read them.
        _stats = stats;
        _modalViewMode = modalViewMode;
        var asset = stats.Id.GetHeroCharacterAsset()!;
        var def = World.GetHeroDef(stats.Id) ?? new();
        // The stat and power calculations take the level with rarity added, while prices and
        // level-up rules take the plain stats.Level.
        var modifiedHeroLevel = Rules.GetRarityCorrectedHeroLevel(def.Rarity, stats.Level);
        var canLevelUp = IsOwned && Rules.CanHeroLevelUp(stats);

        var boost = IsOwned ? Player.Inventory.GetUnlockHeroBoost(stats.Id) : null;
        // Zeros stand for no boost, and are also passed for heroes that are not owned.
        _unlockBoostParent.Show(boost?.LevelsBoosted ?? 0, boost?.ExpireAt ?? 0);
        // A skin id of 0 means that none is chosen, so the title of the default skin is shown.
        _skinNameText.SetArguments(
            GetHeroSkinTitle(Rules.GetSkinId(stats.Id, stats.Skin) is not 0 and var skin ? skin : HeroSkinId.Default).GetLocalizedString()
        );
        SkinButton.Interactable = IsOwned;
        UncollectedOverlay.SetActive(modalViewMode == InspectModalViewMode.NotOwned);

        SetupPassives(stats, def);
        SetupGear(stats, def);
        // SetupHeroSoul must run before SetupHeroDetails, which reads _heroSoulActive for the
        // power number; in the other order it would use the soul of the hero shown before. The
        // bonuses must also exist before the stat table is filled.
        _statBonuses = new HeroBonuses(stats, def.ElementalType, SetupHeroSoul(stats));
        SetupLevelUpText(stats, canLevelUp);
        SetupHeroDetails(stats, def, asset, modifiedHeroLevel);
        _statTable.SetupStatsText(asset.Def, modifiedHeroLevel, _statBonuses, canLevelUp);
        SpecialAbilityButton.Setup(stats, OnSpecialAbilityButtonPressed);
        SetupCard(stats);

        PreviousHeroButton.Object.SetActive(_heroSetupNode?.Previous is not null);
        NextHeroButton.Object.SetActive(_heroSetupNode?.Next is not null);
        // Showing the hero counts as having seen it, so its mark as a new item is consumed.
        if (Player.Inventory.NewItems?.Heroes.Contains(stats.Id) == true)
            Rules.ConsumeNewItems(new() { Heroes = { stats.Id } });
        return this;
    }

    /// <summary>Replies replace the inventory, so the player's own hero is looked up again.</summary>
    public void RefreshVisuals()
    {
        // Callbacks from child modals and replies can arrive after this modal is destroyed.
        if (!Exists(this))
            return;
        // With a sequence, the node's hero is looked up afresh, so a hero gained meanwhile turns
        // from not owned to owned. Without one, the mode stays and only an owned hero is read
        // again.
        if (_heroSetupNode is not null)
            SetHero(_heroSetupNode);
        else if (_stats is not null)
            SetHero(IsOwned ? _stats.Id.GetInventoryHero() ?? _stats : _stats, _modalViewMode);
    }

    public override void OnBackPressed() => OnClosePressed();

    /// <summary>
    /// Paired with the removal in OnDestroyed; without that, the player object would keep the
    /// destroyed modal alive and go on calling it.
    /// </summary>
    protected override void OnWake() => Player.InventoryChangedEvent += RefreshVisuals;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        UpdateSoulTimer();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // The null checks cover a shutdown in which Init or the player is gone first.
        Init.Instance?.Player?.InventoryChangedEvent -= RefreshVisuals;
    }

    private void SetupHeroDetails(Hero hero, Proto.Config.Hero def, CharacterAsset asset, int level)
    {
        Name.Show(asset.LocalizedName);
        Description.Show(asset.LocalizedDescription);
        Rarity.ShowRarity(def.Rarity);
        HeroType.Show(GetLocalizedKey(def.RoleType));
        _roleIconImage.Sprite = NewCharacterAssets.Instance!.GetHeroTypeIconSprite(def.RoleType);
        ElementalType.Show(GetLocalizedKey(def.ElementalType));
        _elementalTypeImage.SetArt(Globals.GetElementSpriteAddressByType(def.ElementalType, TokenType.Essence));

        // Only the tabbed look adds the soul to the power number, so the two looks can show
        // different numbers for one hero.
        var soul = !IsCompact && _heroSoulActive?.Stats is { } stats ? new StatBonusDef(stats) : null;
        Power.SetArguments(
            MetaGameTools
                .CalcHeroPower(asset.Def, level, hero.SpecialAbilityLevel, def.ElementalType, hero.Gear, hero.PassivesOwned, 1, soul)
                .ToString("0")
        );
    }

    private void SetupCard(Hero hero)
    {
        // Only an owned hero can be read from the inventory; for the others the card is made from
        // the stats on display.
        var card = IsOwned
            ? CardSetup.CreateHeroCardFromInventory(hero.Id)
            : CardSetup.CreateHeroCard(hero.Id, hero.Level, hero.CardsOwned, hero.SpecialAbilityLevel);
        PortraitCard.Setup(
            card,
            CardLayoutOption.ShowCardName(false),
            CardLayoutOption.CardNotificationIconMode(CardLayoutOption.NotificationIconMode.HideAlways)
        );
        // An examined hero appears as collected, since only NotOwned gives the uncollected look.
        PortraitCard.SetMode(
            _modalViewMode == InspectModalViewMode.NotOwned ? CardsPanelCard.Mode.Uncollected : CardsPanelCard.Mode.Collected
        );
        PortraitCard.SetEnableButtons(false);
    }

    private void OnSpecialAbilityButtonPressed() =>
        InspectSpecialAbilityModal.Open().Setup(_stats!, _statBonuses!.SpecialAbility, _modalViewMode).OnClosedCallback = RefreshVisuals;

    private void OnToggleModalClicked()
    {
        if (_stats is null)
            return;

        Close();
        // Stores the opposite of this look, so the next opening follows the choice: toggling the
        // compact look saves false and opens the tabs.
        WantsCompact = !IsCompact;
        var other = IsCompact ? InspectHeroV2Modal.OpenV2() : Open();
        // The node must be handed over before SetHero, which uses it to show or hide the arrows.
        // Passing the stats and mode as they are keeps an examined hero examined.
        other._heroSetupNode = _heroSetupNode;
        other.SetHero(_stats, _modalViewMode);
    }

    /// <summary>A debug menu opened over this gets an empty context page.</summary>
    bool IDebugModalContext<CheatPage>.AddElements(DebugModalBase<CheatPage>.DebugPage page) => true;
}
