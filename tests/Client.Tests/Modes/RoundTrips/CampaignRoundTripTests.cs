using static Proto.GameplayConfig.Types.GameModeType;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public sealed class CampaignRoundTripTests : RoundTripTest
{
    [Theory]
    [InlineData(Campaign)]
    [InlineData(CoopCampaign)]
    [InlineData(EndlessRunner)]
    [InlineData(ElementalDungeon)]
    [InlineData(SchoolLevel)]
    public void A_mode_is_played_from_the_hub_and_back(GameModeType mode) => PlayRoundTrip(mode);
}
