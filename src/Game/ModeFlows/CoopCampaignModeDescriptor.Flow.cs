/*
 * Starts a co-op campaign level by preparing the flow for matchmaking and opening its modal.
 */
using Google.Protobuf;
using MatchType = Proto.Api.Session.StartMatchmakingRequest.Types.MatchType;

public sealed partial class CoopCampaignModeDescriptor
{
    /// <summary>Co-op has no start call. Matchmaking finds the partner, and its assignment describes the battle.</summary>
    public override GameActionBase CreateLevelStartAction(GameModeClientFlow clientFlow)
    {
        var config = clientFlow.GameplayConfig!;
        // Clears the battle details left in the config, since the assignment will supply them.
        config.LevelPath = "";
        config.ElementalInfo = null;
        config.ElementalEnhancement = null;
        // Difficulty 2 with level ref "abc" gives the key "coop/2/abc", so the key differs by
        // difficulty and level.
        clientFlow.Pvp = new()
        {
            MatchType = MatchType.Standard,
            PvpModeKey = ByteString.CopyFromUtf8($"coop/{config.DifficultyOfLevel}/{config.LevelRef}"),
        };
        return new GameActionCallback(_ => Init.ClientInterface.NetManagerShowMatchmakingModal(clientFlow));
    }
}
