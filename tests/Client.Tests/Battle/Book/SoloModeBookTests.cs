using Brightoak.Desktop;

public sealed class SoloModeBookTests : ModeBookTest
{
    [Fact]
    public void Modes_for_one_player_run_as_they_should() =>
        Check("SoloModes.txt", SampleBattles.Modes.Where(static mode => !GameModeList.Shared.IsMultiplayerMode(mode)));
}
