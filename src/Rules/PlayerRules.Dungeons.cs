/*
 * Reads the setup of elemental dungeons from Config and combines it with the player's progress,
 * gems and the current time. Lookups for regular floors check IsRegularFloor first and then read
 * their tables at floor - 1. Deeper floors are numbered from 1 again and have their own settings,
 * progress and timer resets. An expedition's state follows entirely from comparing its end time
 * with Now. FillEmptyWithDefaults changes the object it is given; the other methods only read.
 */
using static Proto.ElementalDungeonsClientSetup.Types;
using ExpeditionState = Proto.RunningExpeditionTrigger.Types.ExpeditionState;

namespace Brightoak.Rules;

// Elemental dungeons and expeditions. Floors are numbered from 1.
public partial class PlayerRules
{
    public const int RegularDungeonFloors = 10;

    private ElementalDungeonsClientSetup Dungeons => Config.ElementalDungeons;
    private int CompletedDungeonFloors => (int)(Progress.ElementalDungeon?.CompletedFloors ?? 0);
    /// <summary>
    /// Counts the resets already taken, which makes it the index of the next reset's price as well.
    /// </summary>
    private int DeeperDungeonResets => Progress.ElementalDungeon?.DeeperFloorsTimerResets ?? 0;
    private bool IsDungeonDayOver => State.ElementalDungeonInfo is { } info && Now >= info.TomorrowTimeStamp;

    // Despite its name, the field holds the time at which the expedition ends.
    private long ExpeditionEnd => Inventory.Expeditions?.RunningExpeditionStartTime ?? 0;

    public DungeonSet? GetElementalDungeonSet(uint elementalDungeonId) =>
        Dungeons.DungeonSets.FindBy(static set => set.Id, elementalDungeonId);

    public ElementalType GetElementalTypeOfDungeon(uint dungeonId) =>
        GetElementalDungeonSet(dungeonId)?.ElementalType ?? ElementalType.Neutral;

    /// <summary>
    /// Once the day is over, the stored info still describes yesterday, so its entry for tomorrow
    /// is the current dungeon.
    /// </summary>
    public ElementalType GetDailyElementalDungeonType() =>
        State.ElementalDungeonInfo is { } info
            ? GetElementalTypeOfDungeon(IsDungeonDayOver ? info.TomorrowsDungeon : info.TodaysDungeon)
            : ElementalType.Neutral;

    /// <summary>
    /// Null has two causes: a floor outside 1 to 10, or a gap in the configuration. Only the gap
    /// goes through Missing.
    /// </summary>
    public RewardContent? GetElementalDungeonRewards(int floor) =>
        !IsRegularFloor(floor)
            ? null
            : Dungeons.RewardContents.At(floor - 1) ?? Missing<RewardContent?>($"No rewards defined for dungeon floor {floor}", null);

    public int GetElementalDungeonEnergyCost(int floor)
    {
        if (!IsRegularFloor(floor))
            return 0;
        var costs = Dungeons.FloorEnergyPlayCost;
        return floor <= costs.Count ? costs[floor - 1] : Missing($"No energy cost defined for dungeon floor {floor}", 0);
    }

    /// <summary>Writes the element's default art, title and height into <paramref name="floorData"/> where it has none.</summary>
    public FloorData FillEmptyWithDefaults(int floor, ElementalType elementalType, FloorData floorData)
    {
        if (!IsRegularFloor(floor) || Dungeons.DefaultValues.FindBy(static set => set.ElementalType, elementalType) is not { } template)
            return floorData;
        if (template.Floors.At(floor - 1) is not { } defaults)
            return Missing($"No defaults defined for floor {floor} of the {elementalType} dungeon", floorData);

        // Each field is tested by itself, so a floor with its own title can still take the default
        // art. The caller's object is changed in place.
        if (floorData.Art == "")
            floorData.Art = defaults.Art;
        if (floorData.Title == "")
            floorData.Title = defaults.Title;
        if (floorData.Height == 0)
            floorData.Height = defaults.Height;
        return floorData;
    }

    public DeeperDungeonSettings.Types.FloorSetting? GetDeeperDungeonSettings(int deeperFloor) =>
        Dungeons.DeeperDungeonSettings.FloorSettings.At(deeperFloor - 1);

    public ElementalDungeonProgress.Types.DeeperFloor? GetDeeperDungeonFloorProgress(int floor) =>
        Progress.ElementalDungeon?.DeeperFloors.At(floor - 1);

    /// <summary>Returns -1 when no reset is left.</summary>
    public int DeeperDungeonResetGemPrice()
    {
        var prices = Dungeons.DeeperDungeonSettings.ResetTimersGemCosts;
        // With two prices, the first two resets read indexes 0 and 1, and after them the result is
        // -1.
        return DeeperDungeonResets < prices.Count ? prices[DeeperDungeonResets] : -1;
    }

    /// <summary>
    /// Resets become available only after all ten regular floors are completed.
    /// </summary>
    public bool AnyDeeperDungeonResetsLeft() =>
        CompletedDungeonFloors >= RegularDungeonFloors && DeeperDungeonResets < Dungeons.DeeperDungeonSettings.ResetTimersGemCosts.Count;

    /// <summary>Also true when no reset is left; ask <see cref="AnyDeeperDungeonResetsLeft"/> first.</summary>
    public bool CanAffordDeeperDungeonTimerReset() => Inventory.Wallet.Gems >= DeeperDungeonResetGemPrice();

    /// <summary>
    /// An end time of 0 means no expedition. Without the lower bound it would count as finished,
    /// because 0 is before Now.
    /// </summary>
    public bool IsRunningExpeditionFinished() => ExpeditionEnd >= 1 && ExpeditionEnd <= Now;

    public ExpeditionState GetExpeditionState() =>
        IsRunningExpeditionFinished() ? ExpeditionState.CanCollect
        : ExpeditionEnd < 1 ? ExpeditionState.NotRunning
        : ExpeditionState.Running;

    private static bool IsRegularFloor(int floor) => floor is >= 1 and <= RegularDungeonFloors;
}
