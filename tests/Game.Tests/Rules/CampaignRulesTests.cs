/*
 * Checks the campaign rules: which levels, areas and difficulties are open, what comes next, and
 * how progress bars, quests and energy costs are worked out. Tests write progress entries through
 * Complete and SetProgress, then ask Rules, which reads the same state. Completion is a bit mask
 * with the lowest bit for difficulty 1, and -1 stands for nothing completed. The expected values
 * rest on the sample campaign, whose main thread is wood (wood0 to wood11) followed by cave (cave0
 * to cave2), with side and intro outside it.
 */
using Proto;

public class CampaignRulesTests : RulesTest
{
    /// <summary>
    /// As a bit mask -1 has every bit set, so a rule that tested bits without handling it first
    /// would take these levels as won on all difficulties. Each rule that reads the mask is
    /// therefore asked here.
    /// </summary>
    [Fact]
    public void ProgressOfMinusOneMeansNothingCompletedInEveryRule()
    {
        Setup.Tutorial.EnableIntroPoi = true;
        Complete("intro", 2, -1);
        Complete("wood", 12, -1);

        Rules.GetFirstUncompletedMainThreadLevel(null, out _, out var level, out var difficulty);
        Assert.Equal(("wood0", 1), (level.FullLevelRef, difficulty));
        Assert.True(Rules.ShouldPlayIntroPoi());
        Assert.True(Rules.GetFirstUncompletedIntroPoiLevel(out _, out var intro, out _));
        Assert.Equal("intro0", intro.FullLevelRef);
        Assert.False(Rules.IsLevelCompletedOnAnyDifficulty("wood0", null));
        Assert.False(Rules.IsLevelDifficultyUnlocked("wood1", 1, null));
        Assert.False(Rules.IsAreaUnlocked("cave", 1));
        Assert.False(Rules.HasUnlockedDifficulty(2));
        Assert.Equal("wood", Rules.GetCurrentMainProgressionAreaId(1));
        // Twelve wood levels and three cave levels; intro and side are not counted.
        Assert.Equal(15, Rules.IterateAllMainThreadLevels(1, true).Count());
    }

    [Fact]
    public void TheIntroductionLeadsFromLevelToLevelUntilAllAreWon()
    {
        Setup.Tutorial.EnableIntroPoi = true;
        // The chain ends at intro1, and a level outside the introduction has no successor in it.
        foreach (var (level, next) in new[] { ("intro0", "intro1"), ("intro1", null), ("wood0", null) })
            Assert.Equal(next, Rules.GetNextIntroPoiLevel(level)?.FullLevelRef);

        Complete("intro", 1);
        Assert.True(Rules.GetFirstUncompletedIntroPoiLevel(out _, out var first, out _));
        Assert.Equal("intro1", first.FullLevelRef);
        Assert.True(Rules.ShouldPlayIntroPoi());
        Complete("intro", 2);
        Assert.False(Rules.ShouldPlayIntroPoi());
    }

    [Fact]
    public void ClearingAnAreaOpensItsSuccessorAndSideQuestOnThatDifficultyOnly()
    {
        Complete("wood", 12);

        Assert.True(Rules.IsLevelDifficultyUnlocked("cave0", 1, null));
        Assert.True(Rules.IsAreaUnlocked("side", 1));
        Assert.False(Rules.IsLevelDifficultyUnlocked("cave1", 1, null));
        Assert.False(Rules.IsAreaUnlocked("cave", 2));
        Assert.Equal((true, false), (Rules.HasUnlockedDifficulty(2), Rules.HasUnlockedDifficulty(3)));
        // The tuple is evaluated from left to right, so count is already set by the call when it
        // is read.
        Assert.Equal(("cave", 2), (Rules.GetCurrentMainProgressionAreaId(1, out var count), count));

        // A recorded medium attempt is enough to open the area on difficulty 2, even though the
        // entry says nothing was completed.
        SetProgress("cave2", -1).AnalyticAttemptsMedium = 1;
        Assert.True(Rules.IsAreaUnlocked("cave", 2));
    }

    /// <summary>
    /// Winning all of wood on a difficulty opens further areas there. Mask 3 does so on 1 and 2
    /// alike, and the tie goes to 1; mask 6 ties 2 with 3 and gives 2. Mask 2 puts difficulty 2
    /// alone ahead. Mask 8 sets only the fourth bit and leaves the answer at 1.
    /// </summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(3, 1)]
    [InlineData(2, 2)]
    [InlineData(6, 2)]
    [InlineData(8, 1)]
    public void TheFurthestDifficultyIsTheLowestOfThoseWithTheMostAreas(int completed, int furthest)
    {
        Complete("wood", 12, completed);
        Assert.Equal(furthest, Rules.GetFurthestUnlockedDifficulty());
    }

    [Fact]
    public void AnEventKeepsItsOwnProgressAndOpensEveryArea()
    {
        var context = new GameModeContext
        {
            ContextType = GameModeContextType.SpecialEventContext,
            SpecialEventParams = new() { EventId = "e1", AreaId = 7 },
        };
        // Event progress is stored under event id, area id and level joined by colons. That keeps
        // it apart from the campaign's own "cave0", which is why cave1 stays closed when no
        // context is given.
        SetProgress("e1:7:cave0", 1);

        Assert.True(Rules.IsLevelDifficultyUnlocked("cave0", 1, context));
        Assert.True(Rules.IsLevelDifficultyUnlocked("cave1", 1, context));
        Assert.False(Rules.IsLevelDifficultyUnlocked("cave1", 1, null));
    }

    /// <summary>
    /// The last wood level leads over into cave. The end of the main thread, a side level and an
    /// unknown level all give a pair of nulls.
    /// </summary>
    [Theory]
    [InlineData("wood0", "wood1", "wood")]
    [InlineData("wood11", "cave0", "cave")]
    [InlineData("cave2", null, null)]
    [InlineData("side0", null, null)]
    [InlineData("nowhere", null, null)]
    public void TheNextLevelStaysInItsThread(string previous, string? level, string? area)
    {
        var next = Rules.GetNextCampaignLevel(previous);
        Assert.Equal((level, area), (next.level?.FullLevelRef, next.area?.Id));
    }

    /// <summary>
    /// Chests sit at wood4, wood9, wood11 and cave2, and each stretch starts after the previous
    /// chest. With 6 levels won the stretch is wood5 to wood9, one of five is done, and the bar
    /// shows 0.2. With 11 won it is wood10 and wood11, hence 0.5 of 2.
    /// </summary>
    [Theory]
    [InlineData(0, 0f, 5, "chest_wood4")]
    [InlineData(4, 0.8f, 5, "chest_wood4")]
    [InlineData(5, 0f, 5, "chest_wood9")]
    [InlineData(6, 0.2f, 5, "chest_wood9")]
    [InlineData(11, 0.5f, 2, "chest_wood11")]
    [InlineData(12, 0f, 3, "chest_cave2")]
    public void TheBarRunsToTheNextChest(int completed, float fraction, int gradations, string chest)
    {
        Complete("wood", completed);
        Rules.GetProgressBetweenRewardPeaks(null, out var f, out var g, out var c, out var done);
        Assert.Equal((fraction, gradations, chest, false), (f, g, c, done));
    }

    /// <summary>
    /// With no chest left to aim for, the bar keeps the last stretch, full and flagged as done,
    /// instead of starting an empty one. All four difficulty bits are set so that nothing remains
    /// open.
    /// </summary>
    [Fact]
    public void AFinishedCampaignShowsItsLastStretchAsFull()
    {
        Complete("wood", 12, 0b1111);
        Complete("cave", 3, 0b1111);
        Rules.GetProgressBetweenRewardPeaks(null, out var f, out var g, out var c, out var done);
        Assert.Equal((1f, 3, "chest_cave2", true), (f, g, c, done));
    }

    [Fact]
    public void AnAreaQuestCountsLevelsUpToTheFirstGap()
    {
        Complete("wood", 2);
        // wood2 is missing, so this win does not count: the quest stands at 2 of 12, not 3.
        SetProgress("wood3", 1);
        var goal = new QuestGoal
        {
            Type = QuestType.PoiCompleted,
            PoiCompleted = new() { Id = "wood", Difficulty = 1 },
        };
        Assert.Equal((2, 12), Rules.GetQuestProgress(goal, null));
    }

    /// <summary>
    /// A difficulty below the first reads the same entry as difficulty 1. An unknown level costs 0.
    /// </summary>
    [Theory]
    [InlineData("wood0", 0, 5)]
    [InlineData("wood0", 1, 5)]
    [InlineData("wood0", 3, 6)]
    [InlineData("nowhere", 1, 0)]
    public void ALevelCostsTheNearestEntryOfItsEnergyTable(string levelRef, int difficulty, int cost) =>
        Assert.Equal(
            cost,
            Rules.GetEnergyLevelCost(
                new GameplayConfig
                {
                    Mode = GameplayConfig.Types.GameModeType.Campaign,
                    LevelRef = levelRef,
                    DifficultyOfLevel = difficulty,
                }
            )
        );
}
