/*
 * Turns the element that a tutorial step names into the scene object to press or point at.
 * FindSceneObject chooses a lookup by the kind of element, and many of these search the loaded
 * components through Find. Null means that nothing matches at the moment, so TutorialRunner asks
 * again in later frames before it fails the tutorial. The banner methods work on the carousel of
 * the current game mode panel instead of searching for it.
 */
using Proto;
using Proto.Tutorial;
using static Proto.UIElementId;
using ElementCase = Proto.Tutorial.UIElement.ElementOneofCase;
using Requirement = Proto.Tutorial.LoadoutCardUIElement.Types.TargetRequirement;

// Nothing is remembered between lookups, because screens rebuild their lists at any time.
public static partial class TutorialHelper
{
    /// <summary>
    /// Each component type gets its own list, reused to spare an allocation per lookup. It is
    /// filled only while Find runs, so a predicate must not call Find for the same type: the inner
    /// call would empty the list that the outer one is walking.
    /// </summary>
    private static class Found<T>
        where T : Component
    {
        public static readonly List<T> All = [];
    }

    private const string UnsupportedId = "unknown tutorial UIElement not supported: id";

    /// <summary>
    /// Ids with a rule of their own come first, then those that are refused, and the rest are found
    /// by their marker component. An id added after ElementInspectheroGearSkillsTab is refused
    /// until that bound is raised.
    /// </summary>
    public static SceneObject? FindSceneObjectWithId(UIElementId id) =>
        id switch
        {
            ElementMainmenuHeroespanelCanLevelUp => FindHeroCard(static hero => hero.CanLevelUpCard()),
            ElementModalGenericClose => Init.Instance.GetTopModal(false)?.CloseButton?.Object,
            ElementMainmenuUnopenedDailyBox => FindUnopenedDailyBox(),
            <= ElementInvalid
            or > ElementInspectheroGearSkillsTab
            or ElementMainmenuBottombarShop
            or ElementMainmenuShoppanelGems
            or ElementMainmenuShoppanelGold
            or ElementMainmenuShoppanelEnergy
            or ElementMainmenuBannerMiniEvent
            or (>= ElementMainmenuInventorypanelGearTab and <= ElementMainmenuInventorypanelHerosoulsTab) => NotFound(UnsupportedId),
            _ => Find<TutorialUiElement>(marker => marker.Id == id)?.Object,
        };

    /// <summary>
    /// A null element matches no case and ends in the last arm, which logs an error and returns
    /// null. The other arms can therefore use the element without a check.
    /// </summary>
    public static SceneObject? FindSceneObject(UIElement? element) =>
        element?.ElementCase switch
        {
            ElementCase.Id => FindSceneObjectWithId(element.Id),
            ElementCase.Poi => FindArea(element.Poi.PoiRef),
            ElementCase.Level => Find<LevelButton>(button => button.LevelDef.FullLevelRef == element.Level.LevelRef)?.Button.Object,
            ElementCase.HeroPortrait => FindHeroCard(hero => hero.HeroId == element.HeroPortrait.HeroId),
            ElementCase.LoadoutCard => FindLoadoutCard(element.LoadoutCard),
            ElementCase.GearSlot => Find<InspectGearSlot>(slot => slot.GearType == element.GearSlot.GearType)?.OpenModalButton.Object,
            ElementCase.HeroSoul => FindHeroSoul(element.HeroSoul),
            ElementCase.ElementalDungeonFloor => FindDungeonFloor(element.ElementalDungeonFloor),
            ElementCase.ElementalDungeonFloorReward => FindDungeonReward(element.ElementalDungeonFloorReward),
            ElementCase.PassiveButton => Find<HeroPassiveAbilityButton>(button =>
                button.PassiveIndex == element.PassiveButton.Index
            )?.Object,
            ElementCase.TrophyRoadReward => FindTrophyReward(element.TrophyRoadReward),
            _ => NotFound("unknown tutorial action: ElementCase"),
        };

    /// <param name="floor">0 for the first open one.</param>
    public static DungeonFloorElement? GetNormalElementalFloor(int floor) =>
        Find<DungeonFloorElement>(element => floor == 0 ? element.IsOpen : element.Floor == floor);

    /// <inheritdoc cref="GetNormalElementalFloor"/>
    public static DeeperDungeonFloorElement? GetDeeperElementalFloor(int floor) =>
        Find<DeeperDungeonFloorElement>(element => floor == 0 ? element.IsOpen : element.Floor == floor);

    public static bool IsBanner(UIElementId id) => id is ElementMainmenuBannerSpecialEvent or ElementMainmenuBannerMiniEvent;

    public static MainMenuBanner? GetBanner() => (CurrentPanel as GameModePanel)?.MainMenuBanner;

    /// <summary>
    /// Returns the object of the whole carousel, not of the single banner, or null when the current
    /// panel is not the game mode panel.
    /// </summary>
    public static SceneObject? FocusOnMainMenuBanner(UIElementId id)
    {
        if (!IsBanner(id))
            Log.MainMenu.Error($"Unknown bannerid: {id}");

        var carousel = GetBanner();
        carousel?.FocusOnBanner(id);
        return carousel?.Object;
    }

    public static void SetAutoPlayLockCarousel(bool locked) => GetBanner()?.SetAutoPlayLockCarousel(locked);

    /// <summary>The first active match in all scenes, or else the first inactive one: pools and hidden templates hold stale copies.</summary>
    private static T? Find<T>(Predicate<T> matches)
        where T : Component
    {
        var all = Found<T>.All;
        FindAll(all, inactive: true);
        // Two passes are needed: if an inactive copy comes before the active one, a single pass
        // would return the copy. The inactive result still helps, since TutorialRunner can then
        // report the target as inactive rather than unknown.
        var found = all.Find(item => item.Object.ActiveInHierarchy && matches(item)) ?? all.Find(matches);
        // The list is static, so leftovers would keep components of an unloaded scene referenced.
        all.Clear();
        return found;
    }

    /// <summary>The reference starts with the campaign's id and a separator, which an area's own id lacks.</summary>
    private static SceneObject? FindArea(string poiRef)
    {
        // With a campaign id of 4 characters, the area's id starts at index 5, so "main/forest"
        // gives "forest". Math.Min covers a reference that is too short: "abc" is cut at 3 and
        // gives an empty id instead of an exception.
        var areaId = poiRef[Math.Min(World.GetMainCampaign().Id.Length + 1, poiRef.Length)..];
        return Find<PoiButton>(button => button.Poi?.Id == areaId)?.Button.Object;
    }

    private static SceneObject? FindLoadoutCard(LoadoutCardUIElement wanted)
    {
        if (Init.Instance.GetTopModal(false) is not LoadoutV2Modal modal)
            return null;

        // A card counts as unassigned while it sits directly under the modal's portrait root. The
        // ActiveSelf test also holds in Find's second pass, so a card that is itself switched off
        // is not returned, though one under an inactive parent can be.
        return Find<LoadoutCard>(card =>
            card.Object.ActiveSelf
            && card.CurrentMode == LoadoutCard.Mode.Normal
            && card.CardSetup switch
            {
                HeroCardSetup hero => hero.HeroId == wanted.HeroId
                    || wanted.TargetRequirement == Requirement.AnyUnassignedHero && card.Transform.Parent == modal.HeroPortraitsRoot,
                SpellCardSetup spell => spell.SpellId == wanted.SpellId
                    || wanted.TargetRequirement == Requirement.AnyUnassignedSpell && card.Transform.Parent == modal.SpellPortraitsRoot,
                _ => false,
            }
        )?.Object;
    }

    private static SceneObject? FindHeroCard(Predicate<HeroCardSetup> matches) =>
        Find<CardsPanelCard>(card => card.CardSetup is HeroCardSetup hero && matches(hero))?.Button.Object;

    /// <summary>
    /// An unset optional field reads as its default value, so the Has properties are checked and
    /// null is passed for a soul id or state that the step leaves open.
    /// </summary>
    private static SceneObject? FindHeroSoul(HeroSoulUIElement wanted) =>
        Find<HeroSoulsPanelItem>(item =>
            item.ShownHeroSoul is { } soul
            && IsWantedSoul(
                soul,
                wanted.HasSoulId ? wanted.SoulId : null,
                wanted.HasSoulState ? wanted.SoulState : null,
                wanted.OnlySpecial
            )
        )?.Object;

    /// <summary>
    /// A step that asks for any open floor leaves the number unset, which reads as 0 and makes the
    /// getter take the first open one. If both kinds are given, the normal floor wins.
    /// </summary>
    private static SceneObject? FindDungeonFloor(ElementalDungeonFloorUIElement wanted) =>
        wanted.HasNormalFloor || wanted.HasAnyOpenNormalFloor ? GetNormalElementalFloor(wanted.NormalFloor)?.Button.Object
        : wanted.HasDeeperFloor || wanted.HasAnyOpenDeeperFloor ? GetDeeperElementalFloor(wanted.DeeperFloor)?.Button.Object
        : null;

    /// <summary>
    /// Chooses the floor by the same rules as FindDungeonFloor, but points at its reward instead of
    /// its button.
    /// </summary>
    private static SceneObject? FindDungeonReward(ElementalDungeonRewardUIElement wanted) =>
        wanted.HasNormalFloor || wanted.HasAnyOpenNormalFloor ? GetNormalElementalFloor(wanted.NormalFloor)?.RewardRect
        : wanted.HasDeeperFloor || wanted.HasAnyOpenDeeperFloor ? GetDeeperElementalFloor(wanted.DeeperFloor)?.RewardRect
        : null;

    /// <summary>
    /// Logs on each call, so a click target that is not supported is reported on all 61 attempts of
    /// AllowClickTarget before the tutorial fails.
    /// </summary>
    private static SceneObject? NotFound(string error)
    {
        EngineLog.Write(LogLevel.Error, error);
        return null;
    }
}
