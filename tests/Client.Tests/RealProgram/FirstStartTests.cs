/// <summary>
/// Starts the real program on the test's own data folder, lets PlayToTheMenu play, and checks from
/// the reported places that story, level and menu first came in that order.
/// </summary>
public sealed class FirstStartTests : EngineTest
{
    private const int MaxGameSeconds = 900;

    [Fact]
    public void A_new_player_clicks_through_the_story_and_the_school_level_to_the_menu()
    {
        using var display = new VirtualDisplay();
        using var game = new GameProcess(display, nameof(ScriptedPlayer.PlayToTheMenu), App.DataFolder, "--data", App.DataFolder);
        List<string> places = [];

        foreach (var report in game.Reports())
        {
            if (report is not ["time", var seconds, var place])
                continue;
            places.Add(place);
            game.AssertNoErrors();
            Assert.True(int.Parse(seconds) < MaxGameSeconds, $"The player is stuck in {place}");
        }

        game.AssertEndedWell();
        string[] scenes = [Globals.STORY_SEQUENCE_PLAYER_SCENE_PATH, Globals.LEVEL_SCENE_PATH, Globals.MAINMENU_SCENE_PATH];
        string[] expected = [.. scenes.Select(static path => Path.GetFileNameWithoutExtension(path))];
        // A place such as Level+tutorial counts as Level, and Intersect keeps only the first
        // appearance of each scene, so later returns do not matter.
        Assert.Equal(expected, places.Select(static place => place.Split('+')[0]).Intersect(expected));
    }
}
