using Brightoak.Desktop;

public sealed class SharedModeBookTests : ModeBookTest
{
    [Fact]
    public void Modes_for_several_players_run_as_they_should() =>
        Check("SharedModes.txt", SampleBattles.Modes.Where(static mode => GameModeList.Shared.IsMultiplayerMode(mode)));
}
