using static Proto.Api.Session.StartMatchmakingRequest.Types;

// TODO: what matchmaking needs of a battle's client flow.
public sealed partial class GameModeClientFlow
{
    public sealed class PvpFlow
    {
        public Google.Protobuf.ByteString? PvpModeKey;
        public Proto.Api.Session.StartMatchmakingRequest.Types.MatchType MatchType;
        public FriendlyMatchParams? FriendlyMatchParams;
    }

    public PvpFlow? Pvp;
}
