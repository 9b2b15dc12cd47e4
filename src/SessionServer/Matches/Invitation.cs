namespace Brightoak.Server;

/// <summary>An open friendly match. Whoever joins must be in the clan and bring back the cookie's signature.</summary>
internal sealed record Invitation(string ClanId, FriendlyMatchData Data)
{
    public static Invitation From(PlayerRecord owner, Clan clan, GameplayConfig battle, ByteString signature) =>
        new(
            clan.Id,
            new()
            {
                PlayerInfo = Seating.Describe(owner),
                Cookie = new()
                {
                    SignedData = new() { OwnerGameplayConfig = battle },
                    Signature = signature,
                },
            }
        );

    public bool Admits(Clan clan, StartMatchmakingRequest.Types.FriendlyMatchParams request) =>
        clan.Id == ClanId
        && request.OwnerPlayerId == Data.PlayerInfo.PlayerId
        && request.Cookie is { } cookie
        && Secrets.AreEqual(cookie.Signature.Span, Data.Cookie.Signature.Span);
}
