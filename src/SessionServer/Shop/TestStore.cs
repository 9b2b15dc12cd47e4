using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Http;

namespace Brightoak.Server;

/// <summary>Stands in for a platform's store: a catalogue, and a record of purchases. No money moves.</summary>
internal sealed class TestStore(Realm realm, Turns turns)
{
    private const string Scheme = "Bearer ";

    public Task SendCatalogue(HttpContext http) =>
        Send(
            http,
            new JsonArray([.. realm.Content.StorePrices.Select(price => new JsonObject { ["tag"] = price.Key, ["cents"] = price.Value })])
        );

    /// <summary>What a player has paid for and not yet received isn't sold again: they get the same purchase once more.</summary>
    public async Task Buy(HttpContext http)
    {
        var purchase = await InTurn(
            http,
            buyer =>
            {
                var tag = http.Request.Query["tag"].ToString();
                if (!realm.Content.StorePrices.ContainsKey(tag))
                    throw new HttpStatusException(StatusCodes.Status404NotFound);
                var id = realm.Db.Text($"SELECT id FROM purchases WHERE player = {buyer} AND tag = {tag} AND delivered = 0 ORDER BY rowid");
                if (id is null)
                {
                    if (!realm.Limits.Purchases.TryTake(buyer))
                        throw new HttpStatusException(StatusCodes.Status429TooManyRequests);
                    id = Secrets.NewId();
                    realm.Db.Execute($"INSERT INTO purchases VALUES ({id}, {buyer}, {tag}, 0)");
                }
                return Purchase(id, tag);
            }
        );
        await realm.Db.Sync();
        await Send(http, purchase);
    }

    /// <summary>Lists what the player has paid for and not yet received, each product once.</summary>
    public async Task SendOpenPurchases(HttpContext http) =>
        await Send(
            http,
            await InTurn(
                http,
                buyer => new JsonArray([
                    .. realm.Db.Query(
                        $"SELECT id, tag, min(rowid) FROM purchases WHERE player = {buyer} AND delivered = 0 GROUP BY tag ORDER BY 3",
                        row => Purchase(row.GetString(0), row.GetString(1))
                    ),
                ])
            )
        );

    private static JsonObject Purchase(string id, string tag) => new() { ["id"] = id, ["tag"] = tag };

    private static Task Send(HttpContext http, JsonNode json) => Downloads.SendText(http, json.ToJsonString(), "application/json");

    private Task<T> InTurn<T>(HttpContext http, Func<string, T> work)
    {
        var header = http.Request.Headers.Authorization.ToString();
        var token = header.StartsWith(Scheme) ? header[Scheme.Length..] : "";
        return turns.Take(token, () => realm.Transact(() => work(BuyerOf(token))), http.RequestAborted);
    }

    private string BuyerOf(string token) =>
        realm.Sessions.FindByAccessToken(token, realm.Now)?.PlayerId ?? throw new HttpStatusException(StatusCodes.Status401Unauthorized);
}
