using Brightoak.UI;
using Google.Protobuf;
using Proto;
using Proto.Api.Session;
using Proto.Player;

// Everything that the checks let pass, and why. A long run prints how often each excuse was used.
public sealed partial class MonkeyTests
{
    // The server also changes these in calls whose replies carry no inventory.
    private static readonly string[] s_serverBookkeeping = ["Interactions", "ShopInventoryVersion"];

    private static readonly Type[] s_stackingModals =
    [
        typeof(ErrorMessageModal),
        typeof(MessageBoxSmallModal),
        // A reward that comes up over an inspector can be inspected too.
        typeof(InspectSpellModal),
        typeof(InspectHeroModal),
        typeof(InspectHeroV2Modal),
        typeof(AlmanacArticleModal),
        typeof(LeaderboardModal),
        typeof(SettingsModal),
    ];

    private readonly SortedDictionary<string, int> _excused = [];
    private readonly HashSet<string> _bookedMatches = [];
    private readonly HashSet<string> _fetchedMatches = [];
    private (string Match, Inventory? Inventory) _lastBooking = ("", null);
    private (ulong StickyBits, ulong Tutorials) _refusedFlags;
    private MainMenuScene? _menuAtShare;
    private bool _wasPollRefused;
    private string _lastRefusedPath = "";

    private string? ExcuseForError(string text, string stack) =>
        text switch
        {
            _ when text.Contains(UnreliableTransport.Refusal.ToString()) && _lastRefusedPath.Contains("equip_") =>
                "a refused change of gear is fatal",
            _ when stack.Contains("OnLoginFailure") => "the player gives up on a login",
            _ when text.Contains("Too many game actions") => "the log lists only eleven actions, though the queue takes any number",
            // The line quotes a field in which the server puts no error.
            _ when text.Contains("Postponing shop refresh") => "a refused shop refresh is logged",
            _ when text.Contains("The store answered with status 401") => "the store is the first to hear that the session has ended",
            _ => null,
        };

    private string? ExcuseForRefusal(string path, IMessage request, Error error) =>
        error switch
        {
            Error.MatchMakerPoll or Error.MatchMakerNoMatch or Error.MatchMakerMatchFull when path.StartsWith("mm/") =>
                "matchmaking reports its states as errors",
            _ when path.StartsWith("voucher/") => "only the server knows the vouchers",
            Error.WaitingForDelayedPendingPurchase => "the client learns of a payment under way only by asking",
            Error.TimerNotReady when path.StartsWith("chat/share_") && MainMenuScene.Instance != _menuAtShare =>
                "the chat panel knows only of the shares made since the menu was loaded",
            Error.AlreadyMemberOfClan when request is RequestToJoinClanRequest { WantsToJoin: false } =>
                "a request to join is accepted before the player cancels it",
            Error.AlreadyMemberOfClan when _wasPollRefused => "the poll that would have told of an accepted request was refused",
            Error.PlaybackNotFound when path == "chat/share_playback" => "the share list also offers matches without a recording",
            _ => ExcuseForStaleInventory(),
        };

    /// <summary>The server sends nothing unasked, so the client learns of these changes only with its next inventory.</summary>
    private string? ExcuseForStaleInventory() =>
        ReferenceEquals(Player.Inventory, _lastBooking.Inventory) && !_fetchedMatches.Contains(_lastBooking.Match)
            ? "no inventory has come since a match ended without the client"
            : null;

    /// <summary>A notice or tutorial stays seen on the client even if the call that reports it is refused.</summary>
    private Inventory WithRefusedFlags(Inventory server)
    {
        server.ClientStickyBits |= Player.Inventory.ClientStickyBits & _refusedFlags.StickyBits;
        server.TutorialsSeen |= Player.Inventory.TutorialsSeen & _refusedFlags.Tutorials;
        return server;
    }

    private bool Excuse(string? reason, string what)
    {
        if (reason is null)
            return false;
        var key = $"{reason} ({what.Split('\n')[0].Split(" // ")[^1]})";
        _excused[key] = _excused.GetValueOrDefault(key) + 1;
        return true;
    }

    private List<string> BookedMatches()
    {
        var realm = Server.Server.Realm;
        return realm.Transact(() =>
            realm.Db.Query($"SELECT match FROM match_results WHERE player = {Server.PlayerId}", static row => row.GetString(0))
        );
    }

    private void NoteBookedMatches()
    {
        foreach (var match in BookedMatches().Where(_bookedMatches.Add))
        {
            Note($"the server has booked the match {match}");
            _lastBooking = (match, Init.Instance?.Player?.Inventory);
        }
    }

    private void NoteReply(string path, IMessage request, IMessage reply, bool isMadeUp)
    {
        if (isMadeUp)
            _lastRefusedPath = path;
        switch (request)
        {
            case StickyBitsRequest sticky when isMadeUp:
                _refusedFlags.StickyBits |= 1UL << (int)sticky.ClientBitsToSet.Single();
                break;
            case CompletedTutorialRequest completed when isMadeUp:
                _refusedFlags.Tutorials |= 1UL << (int)completed.Tutorial;
                break;
            case PendingNotificationsRequest:
                _wasPollRefused = isMadeUp;
                break;
            case PendingGameResultRequest pending when reply is PendingGameResultResponse { Result: not null }:
                _fetchedMatches.Add(pending.MatchId);
                break;
            case ShareLoadoutRequest or SharePlaybackRequest when ServerCall.ErrorOf(reply) is null:
                _menuAtShare = MainMenuScene.Instance;
                break;
        }
    }
}
