using System.Globalization;
using System.Text.Json;

namespace Brightoak.Platform;

/// <summary>Stands in for a support desk. Requests are saved in the data folder, and nobody replies.</summary>
public sealed class LocalSupportDesk : Component, ISupportDesk
{
    private sealed record SavedRequest(DateTimeOffset Time, string Text, string Tags, Dictionary<long, string> Fields);

    public const string FileName = "support-requests.jsonl";
    private const int ListedRequests = 6,
        ListedLength = 70;

    private const string Help =
        "This game runs on your computer, and so does its server, unless you have joined a friend's.\n\n"
        + "Your progress is in the data folder. Copy that folder to back it up or to move it to another computer.\n\n"
        + "Purchases are tests that cost no money, and no advertisements are loaded.";

    private static readonly SystemSheet.Choice s_close = new("Close", IsCancel: true);

    private Dictionary<long, string> _fields = [];

    public bool IsInitialized => true;

    public void SetCustomFields(IReadOnlyDictionary<long, string> fields) => _fields = new(fields);

    public void AddCustomField(long id, string value) => _fields[id] = value;

    public void OpenHelpCenter() => SystemSheet.Show("Help", $"{Help}\n\nData folder:\n{App.DataFolder}", s_close);

    public void OpenCreateRequest(string tags) =>
        SystemSheet.Prompt("New Request", "Describe what happened. The text stays on this computer.", "Save", text => Save(text, tags));

    public void OpenRequestList()
    {
        var lines = ReadRequests()
            .TakeLast(ListedRequests)
            .Reverse()
            .Select(Summary)
            .DefaultIfEmpty("You haven't written any requests yet.");
        SystemSheet.Show("My Requests", string.Join("\n\n", lines), s_close);
    }

    public void GetAllRequests(Action<IReadOnlyList<ISupportDesk.Request>?> callback) =>
        callback([.. ReadRequests().Select((_, index) => new ISupportDesk.Request(index.ToString(CultureInfo.InvariantCulture), 1))]);

    // The only comment of a request is the player's own text.
    public int? GetSeenCommentCount(string requestId) => 1;

    private void Save(string text, string tags)
    {
        if (string.IsNullOrWhiteSpace(text))
            return;
        // The access token must not rest in a plain file.
        var fields = _fields.Where(field => field.Key != SupportDeskWrapper.AccessTokenFieldKey && field.Value.Length > 0).ToDictionary();
        var saved = DataFile.Append(
            FileName,
            JsonSerializer.Serialize(new SavedRequest(MathTools.TimeProvider.GetLocalNow(), text.Trim(), tags, fields))
        );
        SystemSheet.Show("New Request", saved ? "Saved on this computer. Nothing was sent." : "The request could not be saved.", s_close);
    }

    private static string Summary(SavedRequest request) =>
        $"{request.Time:yyyy-MM-dd}: {(request.Text.Length > ListedLength ? request.Text[..ListedLength] + "..." : request.Text)}";

    private static List<SavedRequest> ReadRequests()
    {
        List<SavedRequest> requests = [];
        foreach (var line in DataFile.ReadLines(FileName))
        {
            try
            {
                if (JsonSerializer.Deserialize<SavedRequest>(line) is { Text: not null } request)
                    requests.Add(request);
            }
            catch (JsonException)
            {
                EngineLog.Write(LogLevel.Warning, $"Skipped a damaged line of {FileName}");
            }
        }
        return requests;
    }
}
