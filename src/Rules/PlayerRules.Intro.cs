/*
 * Finds the intro area and the level to play in it. GetIntroPoi is the gate: it returns null while
 * _state is null or the setup turns the intro off, and the methods built on it then answer null,
 * false or -1. Completion is judged on DifficultyNormal alone.
 */
using System.Diagnostics.CodeAnalysis;

namespace Brightoak.Rules;

// The introductory area that a new player plays before the campaign.
public partial class PlayerRules
{
    public Area? GetIntroPoi() => _state is not null && Setup.Tutorial.EnableIntroPoi ? GetAreaById(Setup.Tutorial.IntroPoi) : null;

    /// <summary>
    /// Either the stored flag or a completed last level ends the intro, even if earlier levels are
    /// still open.
    /// </summary>
    public bool ShouldPlayIntroPoi() =>
        GetIntroPoi() is { Levels.Count: > 0 } intro
        && Progress.Campaign?.CompletedIntroPoi != true
        && !IsLastLevelCompleted(intro, DifficultyNormal);

    public bool IsIntroPoi(string? targetPoiId) => GetIntroPoi() is { } intro && intro.Id == targetPoiId;

    public bool IsIntroPoiLevel(string? levelRef) => !string.IsNullOrEmpty(levelRef) && _introPoiLevels.Contains(levelRef);

    public int GetIntroPoiLevelIndex(string? levelRef) =>
        !string.IsNullOrEmpty(levelRef) && GetIntroPoi() is { } intro ? IndexOfLevel(intro, levelRef) : -1;

    public Level? GetFirstIntroPoiLevel() => GetIntroPoi()?.Levels.At(0);

    public bool GetFirstUncompletedIntroPoiLevel(
        [NotNullWhen(true)] out Area? poi,
        [NotNullWhen(true)] out Level? outLevel,
        out int difficulty
    )
    {
        poi = GetIntroPoi();
        outLevel = poi?.Levels.At(IndexOfFirstUncompleted(poi, DifficultyNormal, null));
        if (poi is not null && outLevel is not null)
        {
            difficulty = DifficultyNormal;
            return true;
        }
        // The area can exist with no level left open, so it is cleared to keep both out values
        // null on false.
        poi = null;
        difficulty = DifficultyLocked;
        return false;
    }

    public Level? GetNextIntroPoiLevel(string previousLevel) =>
        GetIntroPoiLevelIndex(previousLevel) is >= 0 and var index ? GetIntroPoi()!.Levels.At(index + 1) : null;
}
