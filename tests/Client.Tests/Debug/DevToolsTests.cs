using Brightoak.Server;
using Proto;

public sealed class DevToolsTests : AppTest
{
    [Fact]
    public void TheLoadoutEditorRefusesSixHeroesAndStoresFive()
    {
        StartServer(SampleAccount.MidGame, static options => options with { Developer = true });
        Launch();
        WaitForMenu();
        DevLoadoutModal.Open().SetLoadout(true);
        var modal = WaitForModal<DevLoadoutModal>();
        var heroes = PartsOf<DevLoadoutEntry>(modal).Where(row => row.Hero != 0).ToList();
        foreach (var (index, row) in heroes.Index())
            row.Toggle.IsOn = index < 6;
        Click(modal.CloseButton!);
        Assert.False(modal.IsClosing);

        Click(heroes[0].Toggle);
        Click(modal.CloseButton!);
        Until(() => !Root.IsModalOpen());
        WaitUntilIdle();
        Assert.Equal(heroes[1..6].Select(row => row.Hero), Server.Player().Progress.DevProgress.LoadoutDev.Heroes);
    }

    [Fact]
    public void ADevelopersPasswordIsNeitherShownNorWrittenIntoTheSaveFile()
    {
        const string Password = "mossy-acorn";
        Start(SampleAccount.MidGame);
        DevLoginModal.Open();
        var modal = WaitForModal<DevLoginModal>();
        var inputs = PartsOf<InputField>(modal).ToList();
        inputs[0].Text = "robin";
        inputs[1].Text = Password;
        EngineHost.RunFrames(2);
        Assert.DoesNotContain(ShownTexts(), text => text.Contains(Password));

        Click(PartsOf<ScalingButton>(modal).Single(button => button.Object.GetInChildren<Label>()?.Text == "Log in"));
        var saved = File.ReadAllText(SaveGame.Path);
        Assert.Contains("robin", saved);
        Assert.DoesNotContain(Password, saved);
    }

    [Fact]
    public void TheSoakTestMovesOnToTheNextLevelWithOtherHeroes()
    {
        Start(SampleAccount.Veteran);
        Brightoak.Desktop.DevBattlesFeature.StartSoakTest();
        var test = Root.CurrentSmokeTest!;
        var first = test.GetLoadout()!.Heroes.ToList();
        for (
            var frame = 0;
            frame < 20_000 && ClientLevelScene.FindCurrentClientScene()?.LevelGo?.LevelScene.GameplayConfig.LevelPath != "last_free_city/b";
            frame++
        )
            EngineHost.Step();

        Assert.Equal(2, test.SmokeTestIteration);
        Assert.Equal(first[^1], test.GetLoadout()!.Heroes[0]);
    }

    [Fact]
    public void ATreeSharesInnerNodesAndLeadsBack()
    {
        var tree = new TreeNavigation("/", static () => { });
        tree.AddTreeNode(["A", "B", "x"], static () => { });
        tree.AddTreeNode(["A", "B", "y"], static () => { });
        Assert.Single(tree.Current.Children).OnSelected!();
        tree.Current.Children[1].OnSelected!();
        Assert.Equal(["<--", "A/B/x", "A/B/y"], tree.Current.Children.Select(node => node.Label));
        tree.Current.Children[0].OnSelected!();
        Assert.Equal("[A/]", tree.Current.Label);
    }
}
