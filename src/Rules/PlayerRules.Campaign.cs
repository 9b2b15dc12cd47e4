/*
 * Finds levels and areas, reads how far the player has got in them, and derives what is open. Refs
 * and ids are resolved through lookup tables, and progress comes from the player's record, where
 * each entry holds its completed difficulties as bits. To unlock a level, its place in its area
 * decides: a later level needs the one before it, while the first needs its area to be open, which
 * can depend on the last level of the previous area. The whole chain is checked on one and the
 * same difficulty. The methods only read the player's state.
 */
namespace Brightoak.Rules;

// Campaign lookups, level progress and what is unlocked.
public partial class PlayerRules
{
    public Campaign GetMainCampaign() => _campaign;

    /// <summary>
    /// A dictionary throws on a null key, so null is caught first. An unknown id also gives null.
    /// </summary>
    public Area? GetAreaById(string? areaId) => string.IsNullOrEmpty(areaId) ? null : _areaById.GetValueOrDefault(areaId);

    public Level? GetLevelByFullLevelRef(string? fullref) =>
        string.IsNullOrEmpty(fullref) ? null : _levelByLevelRef.GetValueOrDefault(fullref);

    /// <summary>
    /// Searches the areas in order, so the first one that contains the level wins.
    /// </summary>
    public Area? GetAreaFromLevelRef(string? levelRef) => _campaign.Pois.FirstOrDefault(area => IndexOfLevel(area, levelRef) >= 0);

    /// <summary>Returns the ref of the first level that plays a map, or the empty string.</summary>
    public string GetCampaignLevelRef(string levelPath) =>
        _campaign.Pois.SelectMany(area => area.Levels).FirstOrDefault(level => level.LevelPath == levelPath)?.FullLevelRef ?? "";

    /// <summary>
    /// This thread lists area ids, not areas. If it is empty, the result is the empty string, for
    /// which GetAreaById returns null.
    /// </summary>
    public string GetFirstAreaId() => _mainThread.Pois.FirstOrDefault("");

    public Area? GetFirstArea() => GetAreaById(GetFirstAreaId());

    public string GetAnalyticsModeIdForLevel(string fullLevelRef, string fallback) =>
        _areaThreadsByLevelRef.GetValueOrDefault(fullLevelRef)?.AnalyticsId ?? fallback;

    /// <summary>
    /// An unknown ref gives 0.
    /// </summary>
    public int GetAnalyticsProgressionIdForLevel(string fullLevelRef) => _analyticsProgressionIdByLevelRef.GetValueOrDefault(fullLevelRef);

    public StorySequence? GetStorySequence(StoryId storyId) => Config.StorySequences.FindBy(static story => story.Id, storyId);

    /// <summary>Returns the progress of a level. An event's context keeps it apart from the campaign's progress of the same level.</summary>
    public UnlockedLevelProgress? GetLevelProgress(string levelRef, GameModeContext? context = null) =>
        (Progress.Campaign?.UnlockedLevelProgress).FindBy(static entry => entry.LevelRef, context?.GetContextPrefix() + levelRef);

    /// <summary>
    /// Counts campaign attempts only, as no context is passed on. The counters' names are one step
    /// off the difficulties: Hard reads the Medium counter and Expert the Hard one. A level without
    /// progress returns 0 before the difficulty is looked at, so an unsupported one throws only
    /// where progress exists.
    /// </summary>
    public int GetNumberOfAttempts(string levelRef, int difficulty) =>
        GetLevelProgress(levelRef) is not { } progress
            ? 0
            : (int)(
                difficulty switch
                {
                    DifficultyNormal => progress.AnalyticAttemptsEasy,
                    DifficultyHard => progress.AnalyticAttemptsMedium,
                    DifficultyExpert => progress.AnalyticAttemptsHard,
                    DifficultyNightmare => progress.AnalyticAttemptsNightmare,
                    _ => throw new ArgumentOutOfRangeException(nameof(difficulty), difficulty, null),
                }
            );

    public bool IsDifficultyOfLevelCompleted(string levelRef, int difficulty) => IsLevelDifficultyCompleted(levelRef, difficulty, null);

    /// <summary>
    /// Difficulty n is bit n - 1, so numbers start at 1. A field of 5 (binary 101) means that 1 and
    /// 3 are completed but 2 is not: 5 &gt;&gt; 1 &amp; 1 is 0.
    /// </summary>
    public bool IsDifficultyOfLevelCompleted(UnlockedLevelProgress? unlockedLevelProgress, int difficulty) =>
        (CompletedDifficulties(unlockedLevelProgress) >> (difficulty - 1) & 1) != 0;

    public bool IsLevelDifficultyCompleted(string levelRef, int difficulty, GameModeContext? context) =>
        IsDifficultyOfLevelCompleted(GetLevelProgress(levelRef, context), difficulty);

    /// <summary>
    /// The mask keeps the bits of difficulties 1 to 4.
    /// </summary>
    public bool IsLevelCompletedOnAnyDifficulty(string levelRef, GameModeContext? context) =>
        (CompletedDifficulties(GetLevelProgress(levelRef, context)) & 0b1111) != 0;

    /// <summary>An area opens when the one before it is cleared, and stays open once it has been tried.</summary>
    public bool IsAreaUnlocked(string areaId, int difficulty)
    {
        // An area with none before it is open on every difficulty.
        if (GetPreviousArea(areaId) is not { } previous)
            return true;
        // Attempts count per difficulty, so having tried the area on one does not keep it open on
        // another. The lookup must succeed here: an area that has a predecessor must also be known
        // by its id.
        if (GetAreaById(areaId)!.Levels.Any(level => GetNumberOfAttempts(level.FullLevelRef, difficulty) > 0))
            return true;
        return IsLastLevelCompleted(previous, difficulty);
    }

    /// <summary>
    /// In a special event, areas count as open whatever the campaign's progress. Other contexts
    /// follow the campaign's rule.
    /// </summary>
    public bool IsAreaUnlocked(string areaId, int difficulty, GameModeContext? context) =>
        context?.ContextType == GameModeContextType.SpecialEventContext || IsAreaUnlocked(areaId, difficulty);

    public bool IsLevelDifficultyUnlocked(Area? area, Level? level, int difficulty, GameModeContext? context)
    {
        if (area is null || level is null)
            return false;
        var index = IndexOfLevel(area, level.FullLevelRef);
        // The third level has index 2 and needs level 1 of the list completed in the same context.
        // Only index 0 goes on to the area's rule, and a level that is not in the area (-1) stays
        // locked.
        if (index > 0)
            return IsLevelDifficultyCompleted(area.Levels[index - 1].FullLevelRef, difficulty, context);
        return index == 0 && IsAreaUnlocked(area.Id, difficulty, context);
    }

    /// <summary>
    /// An unknown ref yields a null area or level, and so counts as locked.
    /// </summary>
    public bool IsLevelDifficultyUnlocked(string fullLevelRef, int difficulty, GameModeContext? context) =>
        IsLevelDifficultyUnlocked(GetAreaFromLevelRef(fullLevelRef), GetLevelByFullLevelRef(fullLevelRef), difficulty, context);

    public bool IsDifficultyOfLevelUnlocked(Level level, int difficulty) =>
        IsLevelDifficultyUnlocked(GetAreaFromLevelRef(level.FullLevelRef), level, difficulty, null);

    /// <summary>A difficulty opens when a configured level is completed on the difficulty below it.</summary>
    public bool HasUnlockedDifficulty(int difficulty)
    {
        // A difficulty without a case here has no condition and is open.
        var levelRef = difficulty switch
        {
            DifficultyHard => Setup.Campaign.UnlockHardDifficultyLevelRef,
            DifficultyExpert => Setup.Campaign.UnlockExpertDifficultyLevelRef,
            DifficultyNightmare => Setup.Campaign.UnlockNightmareDifficultyLevelRef,
            _ => null,
        };
        // The configured level must be completed exactly one difficulty lower: Hard asks for it on
        // Normal, and completing it on Hard does not count.
        return levelRef is null || IsDifficultyOfLevelCompleted(levelRef, difficulty - 1);
    }

    /// <summary>
    /// Once the first level is completed on any difficulty, the opening story no longer shows, even
    /// if it was never seen. An area without levels never shows one.
    /// </summary>
    public bool ShowStoryOnEntry(Area areaButtonPoi) =>
        IsUnseen(areaButtonPoi.OpeningStoryId)
        && areaButtonPoi.Levels is [var first, ..]
        && !IsLevelCompletedOnAnyDifficulty(first.FullLevelRef, null);

    /// <summary>
    /// Only the area's last level triggers the closing story. Completion is not checked here, so
    /// callers must pass the level that was just completed.
    /// </summary>
    public bool ShowStoryOnCompletion(Area areaButtonPoi, string levelRef) =>
        IsUnseen(areaButtonPoi.ClosingStoryId) && areaButtonPoi.Levels is [.., var last] && last.FullLevelRef == levelRef;

    private bool IsUnseen(StoryId story) => story != StoryId.Invalid && !Inventory.HasSeenStory(story);

    /// <summary>
    /// An area without levels never counts as cleared.
    /// </summary>
    private bool IsLastLevelCompleted(Area area, int difficulty) =>
        area.Levels is [.., var last] && IsDifficultyOfLevelCompleted(last.FullLevelRef, difficulty);

    // The field is a bit set, except that -1 means "none" although it has every bit set.
    private static int CompletedDifficulties(UnlockedLevelProgress? progress) =>
        progress is null || progress.BestDifficultyCompleted == DifficultyLocked ? 0 : progress.BestDifficultyCompleted;

    /// <summary>
    /// Returns -1 if the level is not in the area; callers rely on this to tell a missing level
    /// from the first one.
    /// </summary>
    private static int IndexOfLevel(Area area, string? levelRef)
    {
        for (var i = 0; i < area.Levels.Count; i++)
            if (area.Levels[i].FullLevelRef == levelRef)
                return i;
        return -1;
    }
}
