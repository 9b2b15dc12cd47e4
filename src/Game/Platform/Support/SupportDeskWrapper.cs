using System.Text.Json;
using Brightoak.Platform;

/// <summary>The game's entry to the support desk: help centre, requests with their hidden fields, and the count of unread replies.</summary>
public sealed class SupportDeskWrapper : InitTemplateWrapper
{
    public const long ReportChatFieldKey = 360023559180;
    public const long AccessTokenFieldKey = 32214907;
    public const long AppEnvFieldKey = 47729928;
    public const long ContextFieldKey = 360023423974;

    private static SupportDeskWrapper? _instance;

    private ISupportDesk? _supportDeskUI;
    private OrderedDictionary<string, string>? _customContextFields;
    private Dictionary<long, string>? _customFields;

    static SupportDeskWrapper() => EngineHost.OnReset(static () => _instance = null);

    public static SupportDeskWrapper? Instance => _instance;

    /// <summary>Unread support replies, as of the last <see cref="UpdatePendingMessageCount"/>.</summary>
    public int MessageCount { get; private set; }

    private ISupportDesk? ReadyDesk => _pendingInitialization ? null : _supportDeskUI;

    public void SetupLoginCustomFields(
        string vantorPlayerId,
        string shortVersion,
        string buildRev,
        string vantorAccessToken,
        string vantorEncodedAppEnv
    ) =>
        AddInitializationAction(() =>
            SetupLoginCustomFieldsAction(vantorPlayerId, shortVersion, buildRev, vantorAccessToken, vantorEncodedAppEnv)
        );

    public void SetCustomFields(Dictionary<long, string> fields) => ReadyDesk?.SetCustomFields(fields);

    public void AddChatTextFieldValue(string chat) => _supportDeskUI?.AddCustomField(ReportChatFieldKey, chat);

    public void DeleteChatTextFieldValue()
    {
        if (_customFields is not null)
        {
            _customFields.Remove(ReportChatFieldKey);
            SetCustomFields(_customFields);
        }
        _supportDeskUI?.AddCustomField(ReportChatFieldKey, "");
    }

    public void SetCustomContextField(string key, string? value)
    {
        if (value is null)
            _customContextFields?.Remove(key);
        else
            _customContextFields?[key] = value;
        PublishContext();
    }

    public void DeleteCustomContextField(string key) => SetCustomContextField(key, null);

    public void OpenHelpCenter() => ReadyDesk?.OpenHelpCenter();

    public void OpenCreateRequest(string tags) => ReadyDesk?.OpenCreateRequest(tags);

    public void ShowRequestList() => ReadyDesk?.OpenRequestList();

    public void UpdatePendingMessageCount() =>
        _supportDeskUI?.GetAllRequests(requests =>
        {
            if (requests is not null)
                MessageCount = requests.Sum(request =>
                    Math.Max(request.CommentCount - _supportDeskUI.GetSeenCommentCount(request.Id) ?? 0, 0)
                );
        });

    protected override void OnWake() => _instance = this;

    protected override void PrepareInstanceVariable() => _supportDeskUI ??= _rawInstance?.Get<ISupportDesk>();

    protected override bool IsReadyToInitialize() => Init.IsItSasfe && Init.Instance.Player.IsLoggedIn;

    protected override bool InitializeInternal() => _pendingInitialization && _supportDeskUI is { IsInitialized: true };

    private void SetupLoginCustomFieldsAction(
        string vantorPlayerId,
        string shortVersion,
        string buildRev,
        string vantorAccessToken,
        string vantorEncodedAppEnv
    )
    {
        _customContextFields = new()
        {
            ["LastVantorID"] = vantorPlayerId,
            ["DeviceModel"] = DeviceInfo.Model,
            ["DeviceOS"] = DeviceInfo.Os,
            ["BuildVersion"] = shortVersion,
            ["BuildRevision"] = buildRev,
        };
        _customFields = new() { [AccessTokenFieldKey] = vantorAccessToken, [AppEnvFieldKey] = vantorEncodedAppEnv };
        PublishContext();
    }

    private void PublishContext()
    {
        if (_customFields is null)
            return;
        _customFields[ContextFieldKey] = JsonSerializer.Serialize(_customContextFields);
        SetCustomFields(_customFields);
    }
}
