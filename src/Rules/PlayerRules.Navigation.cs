namespace Brightoak.Rules;

// Which area and level come next, and how far it is to the next chest.
public partial class PlayerRules
{
    /// <summary>Returns the id of the area that opens this one; empty for a hidden area and for the very first.</summary>
    public string GetPreviousAreaId(string currentId)
    {
        if (GetAreaById(currentId) is not { Hidden: false })
            return "";
        foreach (var thread in _campaign.Threads)
        {
            var index = thread.Pois.IndexOf(currentId);
            if (index >= 0)
                return index == 0 ? thread.UnlockedByClearingPoi : thread.Pois[index - 1];
        }
        return "";
    }

    public Area? GetPreviousArea(string areaId) => GetAreaById(GetPreviousAreaId(areaId));

    /// <summary>Returns the following area of the main thread.</summary>
    public Area? GetNextArea(string areaId) =>
        _mainThread.Pois.IndexOf(areaId) is >= 0 and var index ? GetAreaById(_mainThread.Pois.At(index + 1)) : null;

    /// <summary>Returns the following level within the same thread, with its area; two nulls at the end of a thread.</summary>
    public (Level? level, Area? area) GetNextCampaignLevel(string previousLevel)
    {
        foreach (var thread in _campaign.Threads)
            for (var i = 0; i < thread.Pois.Count; i++)
            {
                if (GetAreaById(thread.Pois[i]) is not { } area || IndexOfLevel(area, previousLevel) is not (>= 0 and var index))
                    continue;
                if (area.Levels.At(index + 1) is { } next)
                    return (next, area);
                return GetAreaById(thread.Pois.At(i + 1)) is { Levels: [var first, ..] } nextArea ? (first, nextArea) : default;
            }
        return default;
    }

    public List<string> GetSideQuestsForArea(string areaId) =>
        [.. _campaign.Threads.Where(thread => thread.UnlockedByClearingPoi == areaId).SelectMany(thread => thread.Pois)];

    public IEnumerable<string> GetAllSideQuestAreaIds() =>
        _campaign.Threads.Where(thread => !thread.MainProgression).SelectMany(AreasOf).Where(area => !area.Hidden).Select(area => area.Id);

    /// <summary>Returns the first main area whose last level is not completed, or the last area. The count includes it.</summary>
    public string GetCurrentMainProgressionAreaId(int difficulty, out int unlockedAreaCount)
    {
        unlockedAreaCount = 0;
        var current = "";
        foreach (var area in AreasOf(_mainThread))
        {
            unlockedAreaCount++;
            current = area.Id;
            if (!IsLastLevelCompleted(area, difficulty))
                break;
        }
        return current;
    }

    public string GetCurrentMainProgressionAreaId(int difficulty) => GetCurrentMainProgressionAreaId(difficulty, out _);

    public Area? GetCurrentMainProgressionArea(int difficulty) => GetAreaById(GetCurrentMainProgressionAreaId(difficulty));

    public Area? GetFirstUncompletedMainProgressionArea(int difficulty) =>
        AreasOf(_mainThread).FirstOrDefault(area => IndexOfFirstUncompleted(area, difficulty, null) >= 0);

    /// <summary>Returns the difficulty up to Expert on which the most areas are open; the lower one of a tie.</summary>
    public int GetFurthestUnlockedDifficulty()
    {
        var mostAreas = 0;
        var furthest = 0;
        for (var difficulty = DifficultyNormal; difficulty <= DifficultyExpert; difficulty++)
        {
            GetCurrentMainProgressionAreaId(difficulty, out var areas);
            if (areas <= mostAreas)
                continue;
            mostAreas = areas;
            furthest = difficulty;
        }
        return furthest;
    }

    /// <summary>Finds the level to play next. When everything is completed, that is the very last one.</summary>
    public void GetFirstUncompletedMainThreadLevel(GameModeContext? context, out Area poi, out Level level, out int difficulty)
    {
        for (difficulty = DifficultyNormal; difficulty <= DifficultyNightmare; difficulty++)
            foreach (var area in AreasOf(_mainThread))
            {
                if (area.Levels.At(IndexOfFirstUncompleted(area, difficulty, context)) is not { } open)
                    continue;
                poi = area;
                level = open;
                return;
            }
        poi = AreasOf(_mainThread).Last();
        level = poi.Levels[^1];
        difficulty = DifficultyNightmare;
    }

    public IEnumerable<string> IterateAllMainThreadLevels(int difficulty, bool skipCompleted) =>
        AreasOf(_mainThread)
            .SelectMany(area => area.Levels)
            .Select(level => level.FullLevelRef)
            .Where(levelRef => !skipCompleted || !IsDifficultyOfLevelCompleted(levelRef, difficulty));

    public IEnumerable<Area?> IterateAllMainThreadPois() => _mainThread.Pois.Select(GetAreaById);

    public bool LevelIsRewardPeak(Area area, int idx) => idx >= area.Levels.Count - 1 || (idx + 1) % NominalLevelsPerRewardPeak == 0;

    /// <summary>Measures the progress toward an area's next chest. Returns false if the area is completed.</summary>
    public bool GetProgressBetweenRewardPeaksFromArea(
        Area poi,
        GameModeContext? context,
        int difficulty,
        out float progressFraction,
        out int progressGradations,
        out string rewardChestId,
        out bool rewardCompleted
    )
    {
        progressFraction = 0;
        progressGradations = 0;
        rewardChestId = "";
        rewardCompleted = false;
        var first = IndexOfFirstUncompleted(poi, difficulty, context);
        if (first < 0)
            return false;

        var lastPeak = LastPeakBefore(first);
        var nextPeak = Math.Min(lastPeak + NominalLevelsPerRewardPeak, poi.Levels.Count - 1);
        progressGradations = nextPeak - lastPeak;
        progressFraction = (first - lastPeak - 1) / (float)progressGradations;
        rewardChestId = poi.Levels[nextPeak].RewardChests.Clamped(difficulty - 1, "");
        return true;
    }

    /// <summary>Measures the progress toward the next chest of the intro area or of the main thread.</summary>
    public void GetProgressBetweenRewardPeaks(
        GameModeContext? context,
        out float progressFraction,
        out int progressGradations,
        out string rewardChestId,
        out bool rewardCompleted
    )
    {
        if (
            ShouldPlayIntroPoi()
            && GetProgressBetweenRewardPeaksFromArea(
                GetIntroPoi()!,
                context,
                DifficultyNormal,
                out progressFraction,
                out progressGradations,
                out rewardChestId,
                out rewardCompleted
            )
        )
            return;
        GetFirstUncompletedMainThreadLevel(context, out var area, out var level, out var difficulty);
        if (
            GetProgressBetweenRewardPeaksFromArea(
                area,
                context,
                difficulty,
                out progressFraction,
                out progressGradations,
                out rewardChestId,
                out rewardCompleted
            )
        )
            return;

        var last = area.Levels.Count - 1;
        progressFraction = 1;
        progressGradations = last - LastPeakBefore(last);
        rewardChestId = level.RewardChests.Clamped(difficulty - 1, "");
        rewardCompleted = true;
    }

    private static int LastPeakBefore(int index) => index - index % NominalLevelsPerRewardPeak - 1;

    private int IndexOfFirstUncompleted(Area area, int difficulty, GameModeContext? context)
    {
        for (var i = 0; i < area.Levels.Count; i++)
            if (!IsLevelDifficultyCompleted(area.Levels[i].FullLevelRef, difficulty, context))
                return i;
        return -1;
    }
}
