/*
 * Wraps the real transport so that PullThePlugTests learns what the server has confirmed. For a
 * known session call it writes a "sent" line, waits for the reply, and writes a "facts" line with
 * the values that FactsOf picks from the parsed message. PlayOn installs it through FastForward,
 * and other requests pass through unreported.
 */
using Brightoak.Desktop;
using Brightoak.Server;
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Proto.Api.Session;
using Proto.Player;
using Proto.Player.Progress;
using Session;

/// <summary>Reports each session call, and what its reply confirms, before the game sees the reply.</summary>
internal sealed class JournalTransport : IHttpTransport
{
    private readonly BlockingTransport _real = new();

    public Task<HttpReply> PostAsync(Uri url, IReadOnlyDictionary<string, string> headers, byte[] body, CancellationToken abort)
    {
        // "/api/login" splits into an empty part, "api" and "login"; the limit of 3 keeps further
        // slashes inside the path.
        var path = url.AbsolutePath.Split('/', 3)[2];
        var parser = path == "login" ? LoginResponse.Parser : Endpoints.ByPath.GetValueOrDefault(path)?.Reply.Parser;
        if (parser is null || !url.AbsolutePath.StartsWith("/api/"))
            return _real.PostAsync(url, headers, body, abort);

        // Written before the call starts, so that a kill in mid-call finds the line already sent
        // and the test knows that something may have been stored.
        ScriptedPlayer.Report($"sent {path}");
        var call = _real.PostAsync(url, headers, body, abort);
        // Result blocks until the reply is there. The message starts after the first byte of the
        // body; a status other than 200 gives a "facts" line without any facts.
        var facts = call.Result is { Status: 200 } reply ? FactsOf(parser.ParseFrom(reply.Body.AsSpan(1))) : [];
        ScriptedPlayer.Report(string.Join(' ', ["facts", path, .. facts.Select(static fact => $"{fact.Name}={fact.Value}")]));
        return call;
    }

    /// <summary>A name that starts with "+" stands for a number that never falls.</summary>
    private static IEnumerable<(string Name, object Value)> FactsOf(IMessage message) =>
        message switch
        {
            Inventory inventory =>
            [
                ("gold", inventory.Wallet.Gold),
                ("gems", inventory.Wallet.Gems),
                ("cards", inventory.Heroes.Sum(static hero => hero.CardsOwned) + inventory.Spells.Sum(static spell => spell.CardsOwned)),
                ("+level", inventory.Player.Level),
                ("+tutorials", ulong.PopCount(inventory.TutorialsSeen)),
                .. inventory.Heroes.Select(static hero => ($"+hero.{hero.Id}", (object)hero.Level)),
                .. inventory.Spells.Select(static spell => ($"+spell.{spell.TypeId}", (object)spell.Level)),
            ],
            CampaignProgress campaign => [("+wins", campaign.Wins), ("+unlocked", campaign.UnlockedLevelProgress.Count)],
            LoginResponse login => [("guest", login.GuestId), .. FactsOf(login.Inventory), .. FactsOf(login.Progress)],
            _ => message
                .Descriptor.Fields.InDeclarationOrder()
                .Where(static field => field is { FieldType: FieldType.Message, IsRepeated: false })
                .Select(field => field.Accessor.GetValue(message))
                .OfType<IMessage>()
                .SelectMany(FactsOf),
        };
}
