using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Http;

namespace Brightoak.Server;

/// <summary>Stands in for a platform's store: a catalogue, and a record of purchases. No money moves.</summary>
internal static class TestStore
{
    private const string Scheme = "Bearer ";

    public static Task SendCatalogue(Realm realm, HttpContext http) =>
        Send(
            http,
            new JsonArray([.. realm.Content.StorePrices.Select(price => new JsonObject { ["tag"] = price.Key, ["cents"] = price.Value })])
        );

    public static Task Buy(Realm realm, HttpContext http) =>
        Send(
            http,
            realm.Transact(() =>
            {
                var buyer = Buyer(realm, http);
                var tag = http.Request.Query["tag"].ToString();
                if (!realm.Content.StorePrices.ContainsKey(tag))
                    throw new HttpStatusException(StatusCodes.Status404NotFound);
                var id = Secrets.NewId();
                realm.Db.Execute($"INSERT INTO purchases VALUES ({id}, {buyer}, {tag}, 0)");
                return Purchase(id, tag);
            })
        );

    /// <summary>Lists what the player has paid for and not yet received.</summary>
    public static Task SendOpenPurchases(Realm realm, HttpContext http) =>
        Send(
            http,
            realm.Transact(() =>
                new JsonArray([
                    .. realm.Db.Query(
                        $"SELECT id, tag FROM purchases WHERE player = {Buyer(realm, http)} AND delivered = 0",
                        row => Purchase(row.GetString(0), row.GetString(1))
                    ),
                ])
            )
        );

    private static string Buyer(Realm realm, HttpContext http) =>
        http.Request.Headers.Authorization.ToString() is var header
        && header.StartsWith(Scheme)
        && realm.Sessions.FindByAccessToken(header[Scheme.Length..], realm.Now) is { } session
            ? session.PlayerId
            : throw new HttpStatusException(StatusCodes.Status401Unauthorized);

    private static JsonObject Purchase(string id, string tag) => new() { ["id"] = id, ["tag"] = tag };

    private static Task Send(HttpContext http, JsonNode json) => Downloads.SendText(http, json.ToJsonString(), "application/json");
}
