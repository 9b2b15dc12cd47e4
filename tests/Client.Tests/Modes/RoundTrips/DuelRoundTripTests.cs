using static Proto.GameplayConfig.Types.GameModeType;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public sealed class DuelRoundTripTests : RoundTripTest
{
    [Theory]
    [InlineData(Basic2V2)]
    [InlineData(MeetInTheMiddle)]
    public void A_mode_is_played_from_the_hub_and_back(GameModeType mode) => PlayRoundTrip(mode);
}
