using static Proto.GameplayConfig.Types.GameModeType;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public sealed class EventRoundTripTests : RoundTripTest
{
    [Theory]
    [InlineData(EventsModeLevel)]
    [InlineData(WaveChallenge)]
    [InlineData(MegaBoss)]
    [InlineData(MagicTower)]
    public void A_mode_is_played_from_the_hub_and_back(GameModeType mode)
    {
        PlayRoundTrip(mode);
        if (mode == MagicTower)
            Until(() => ShownTexts().Contains($"Your best: floor {Server.Player().Progress.MagicTower.HighestReachedFloor}"));
    }
}
