using static Proto.GameplayConfig.Types.GameModeType;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public sealed class BotRoundTripTests : RoundTripTest
{
    [Theory]
    [InlineData(BotBattleCastleConquest)]
    [InlineData(BotBattleRaceMode)]
    public void A_mode_is_played_from_the_hub_and_back(GameModeType mode) => PlayRoundTrip(mode);
}
