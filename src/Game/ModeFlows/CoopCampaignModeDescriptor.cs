/*
 * Adapts the campaign to two players. Its overrides change the ids, loadout and definition and
 * replace the start request with matchmaking. The ending stays in the base class, which recognises
 * co-op by the mode id and waits for a pending result.
 */
using Google.Protobuf;
using Proto;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;
using MatchType = Proto.Api.Session.StartMatchmakingRequest.Types.MatchType;

public sealed class CoopCampaignModeDescriptor : CampaignModeDescriptor
{
    public override GameModeType GetGameModeId() => GameModeType.CoopCampaign;

    public override LoadoutId GetLoadoutId(GameplayConfig config) => LoadoutId.CampaignCoop;

    public override bool IsMultiplayerMode() => true;

    public override GenericModeDef GetModeDef() => World.AllGameModes.CoopCampaign;

    /// <summary>
    /// The true argument is what sets this apart from the base class, which passes false.
    /// </summary>
    public override GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    ) => new GameModeCampaign(levelGo, config, this, levelConfig, true, flow);

    /// <summary>Co-op has no start call. Matchmaking finds the partner, and its assignment describes the battle.</summary>
    public override GameActionBase CreateLevelStartAction(GameModeClientFlow clientFlow)
    {
        var config = clientFlow.GameplayConfig!;
        // These belong to a battle not yet assigned, so old values are cleared before matchmaking.
        config.LevelPath = "";
        config.ElementalInfo = null;
        config.ElementalEnhancement = null;
        // The key joins difficulty and level: 3 and "abc" give "coop/3/abc".
        clientFlow.Pvp = new()
        {
            MatchType = MatchType.Standard,
            PvpModeKey = ByteString.CopyFromUtf8($"coop/{config.DifficultyOfLevel}/{config.LevelRef}"),
        };
        return new GameActionCallback(_ => Init.ClientInterface.NetManagerShowMatchmakingModal(clientFlow));
    }
}
