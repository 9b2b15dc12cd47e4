using System.Text.RegularExpressions;
using Brightoak;
using Brightoak.Server;
using Session;
using Error = Proto.Error;

// Time that passes, refused calls and late replies.
public abstract partial class PressTest
{
    /// <summary>The refusals that screens explain in words of their own, and the file that shows them.</summary>
    private static readonly Dictionary<string, (string File, Error[] Errors)> s_explained = new()
    {
        ["accept_reject_join"] = ("Clans.txt", [Error.AlreadyMemberOfClan, Error.ClanIsFull]),
        ["change_clan_message"] = ("Clans.txt", [Error.ClanMessageHasProfanity, Error.ClanNameOrDescLockedBySupport]),
        ["chat/share_playback"] = ("Clans.txt", [Error.ServerTagMismatch, Error.PlaybackNotFound, Error.TimerNotReady]),
        ["clan_chest_info"] = ("Clans.txt", [Error.ClanNotFound]),
        ["clan_info"] = ("Clans.txt", [Error.ClanNotFound]),
        ["inbox/accept"] = ("Menu.txt", [Error.InvalidItem]),
        ["voucher/accept"] = (
            "Shop.txt",
            [
                Error.VoucherRequirementNotMet,
                Error.VoucherNetYetActive,
                Error.VoucherNoLongerActive,
                Error.VoucherNoStock,
                Error.VoucherAlreadyUsed,
            ]
        ),
    };

    private readonly HashSet<string> _triedCalls = [];
    private readonly HeldTransport _network;
    private TimeSpan _daysBefore;

    /// <summary>Some refusals are fatal, and no battle gets to its end here.</summary>
    [GeneratedRegex("GenericError|^server scene .* was not loaded properly")]
    private static partial Regex ExpectedError { get; }

    [GeneratedRegex(@"\b\d+[dhms]( \d+[dhms])?\b")]
    private static partial Regex Countdown { get; }

    /// <summary>Hands over no reply while it is held.</summary>
    private sealed class HeldTransport(IHttpTransport real) : IHttpTransport
    {
        private TaskCompletionSource? _hold;

        public async Task<HttpReply> PostAsync(Uri url, IReadOnlyDictionary<string, string> headers, byte[] body, CancellationToken abort)
        {
            var reply = await real.PostAsync(url, headers, body, abort);
            if (_hold is { } hold)
                await hold.Task;
            return reply;
        }

        public void Hold() => _hold = new();

        public void Release()
        {
            _hold?.SetResult();
            _hold = null;
        }
    }

    /// <summary>Presses a button once more for each new call that it makes: once it is refused, and once the reply is late.</summary>
    private void TryWithTrouble(List<Target> path, IEnumerable<string> calls)
    {
        if (calls.Select(static call => call.Split(' ')[0]).FirstOrDefault(_triedCalls.Add) is not { } call)
            return;
        List<Error> errors = Endpoints.ByPath[call].CanRefuse ? [Error.GenericError] : [];
        if (s_explained.GetValueOrDefault(call) is var (file, explained) && file == FileOf(_sample.Name))
            errors.AddRange(explained);
        foreach (var error in errors)
        {
            if (Reach(path) is not { } refused)
                break;
            Intercept = path => path == call ? Refuse(path, error) : null;
            var reason = error == Error.GenericError ? "" : $": {error}";
            _lines.AddRange(Do($"{path[^1].Name} refused{reason}", () => Use(refused)).Lines);
            Intercept = null;
        }
        if (Reach(path) is not { } late)
            return;
        _network.Hold();
        _lines.AddRange(
            Do(
                $"{path[^1].Name} answered late",
                () =>
                {
                    var place = TestMouse.CenterOf(late);
                    Use(late);
                    Frames(FramesToSettle);
                    // Whoever is impatient presses again.
                    Mouse.Click(place);
                    Frames(FramesToSettle);
                    Mouse.Tap(Key.Escape);
                    Frames(FramesToSettle);
                    _network.Release();
                }
            ).Lines
        );
    }

    /// <summary>Answers as the server does when it refuses.</summary>
    private HttpReply Refuse(string path, Error error) =>
        Reply(Realm.Transact(() => Endpoints.ByPath[path].Refuse(Realm.Player(Server.PlayerId), error)));

    /// <summary>Lets the countdown on the screen that ends first run out.</summary>
    private void LetTimePass()
    {
        var ends = _atFirst
            .Texts.SelectMany(static text => Countdown.Matches(text))
            .Select(static match => (Text: match.Value, Time: Length(match.Value)))
            .Where(static end => end.Time > TimeSpan.Zero)
            .ToList();
        if (ends.Count == 0)
            return;
        var (text, time) = ends.MinBy(static end => end.Time);
        if (time < TimeSpan.FromDays(1))
        {
            Return();
        }
        else
        {
            // A game that finds itself days later restarts, so this one starts shortly before.
            _isServerSpent = true;
            _daysBefore = time - TimeSpan.FromSeconds(2);
            OpenAfresh();
            time -= _daysBefore;
            _daysBefore = default;
        }
        _lines.AddRange(Do($"after {text}", () => Server.Clock.Advance(time + TimeSpan.FromSeconds(1))).Lines);
        // The clock can't go back on a running server.
        _isServerSpent = true;
    }

    private static TimeSpan Length(string countdown) =>
        countdown
            .Split(' ')
            .Aggregate(
                TimeSpan.Zero,
                static (sum, part) =>
                    sum
                    + int.Parse(part[..^1])
                        * part[^1] switch
                        {
                            'd' => TimeSpan.FromDays(1),
                            'h' => TimeSpan.FromHours(1),
                            'm' => TimeSpan.FromMinutes(1),
                            _ => TimeSpan.FromSeconds(1),
                        }
            );
}
