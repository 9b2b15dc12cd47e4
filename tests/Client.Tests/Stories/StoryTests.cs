using Brightoak.Server;
using Proto;

public sealed class StoryTests : AppTest
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_story_that_is_read_or_skipped_ends_once_and_counts_as_seen(bool skip)
    {
        StartServer(SampleAccount.AfterIntro);
        Server.Edit(player => player.Inventory.StoriesSeenBitmask.Clear());
        Launch();
        WaitForMenu();
        WaitUntilIdle();
        var story = Player.GameConfiguration.StorySequences.Last(story => !Player.Inventory.HasSeenStory(story.Id));
        var endings = 0;
        var modal = StorySequencePlayerModal.Open().Setup(story.Id, () => endings++);
        Until(() => modal.Object.GetInChildren<StorySequencePlayer>()!.IsAsyncInitComplete);

        if (skip)
        {
            Click(modal.Object.GetInChildren<ScalingButton>()!);
            Click(WaitForModal<MessageBoxSmallModal>().Button2);
        }
        foreach (var step in skip ? [] : story.Steps)
        {
            Frames(70);
            var text = new LocalizationGlobals.LocalizedKey("StoryTexts", step.Text).GetLocalizedString();
            Assert.Equal(1, PartsOf<Label>(modal).Single(label => label.Text == text).Color.a);
            // What darkens the page between two pictures.
            Assert.Equal(0, PartsOf<UiImage>(modal).Last(static image => image.Object.Name == "Wash").Color.a);
            Mouse.Click(new Vec2(Screen.Width / 2f, Screen.Height / 2f));
        }

        Until(() => !Exists(modal) && Player.Inventory.HasSeenStory(story.Id));
        Assert.Equal(1, endings);
    }

    /// <summary>The server hands out no cookie for such a battle, which otherwise names the level.</summary>
    [Fact]
    public void An_area_that_is_finished_with_a_partner_tells_its_end()
    {
        StartServer(SampleAccount.AfterIntro);
        Server.Edit(player => player.Inventory.StoriesSeenBitmask.Clear());
        Launch();
        WaitForMenu();
        WaitUntilIdle();
        var area = Player.GameConfiguration.Campaign.Pois.First(static area => area.ClosingStoryId != StoryId.Invalid);
        Player.Pending.Chests.Add(new ChestReward { Gold = 5 });
        var battle = new GameplayConfig { Mode = GameplayConfig.Types.GameModeType.CoopCampaign, LevelRef = area.Levels[^1].FullLevelRef };

        LevelCompletedScene.Open(new GameModeClientFlow { GameplayConfig = battle }, null);

        var story = WaitForModal<StorySequencePlayerModal>();
        Until(() => story.Object.GetInChildren<StorySequencePlayer>()!.IsAsyncInitComplete);
        var text = Player.GameConfiguration.StorySequences.Single(sequence => sequence.Id == area.ClosingStoryId).Steps[0].Text;
        Assert.Contains(new LocalizationGlobals.LocalizedKey("StoryTexts", text).GetLocalizedString(), ShownTexts());
    }
}
