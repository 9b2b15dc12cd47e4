using Vantor;

/// <summary>Owns the SDK's services from <see cref="Init"/> to <see cref="Destroy"/>.</summary>
public sealed partial class VantorIntegration : VantorBase
{
    /// <summary>A non-fatal report to the crash-report service.</summary>
    public sealed class VantorErrorReporting(string message) : Exception(message);

    private readonly Lock _requestedPayloadAttachLock = new();
    private readonly List<string> _adPlacements = [];
    private readonly Dictionary<string, Ads.RewardResult> _adRewardResults = [];
    private readonly HashSet<string> _completedPlacements = [];
    private Vantor.Session? _session;
    private Billing? _billing;
    private Vantor.Analytics? _analytics;
    private Ads? _ads;
    private IdentitySessionParameters? _sessionParameters;
    private string? _vantorPayload;
    private bool _requestedPayloadAttach;
    private bool _ready;
    private bool _billingReady;
    private bool _retryBillingInit;
    private int _numBillingInitRetries;
    private long _billingAutoReInitTime;
    private Billing.PurchaseInfo? _lastPendingPurchaseCallback;
    private long _lastPendingPurchaseCallbackTimestamp;
    private Dictionary<string, string>? _catalogTagToProductId;

    public override bool Ready => _ready;
    public override bool BillingReady => _ready && _billingReady;
    public override IdentitySessionParameters? Parameters => _sessionParameters;
    public override Vantor.Analytics? Analytics => _analytics;
    public override Vantor.Session? Session => _session;
    public override Billing? Billing => _billingReady ? _billing : null;

    public override void Init(string version, string buildId, IdentitySessionParameters templateParams)
    {
        Application.Initialize();
#if DEBUG
        Application.EnableInternalLogger(false);
#endif
        _sessionParameters = new IdentitySessionParameters(templateParams)
        {
            ClientVersion = version,
            BuildId = buildId,
            DistributionChannel = "googleplay",
            ServerUrl = Settings.VantorServerUrl,
        };
        _session = new Vantor.Session(_sessionParameters);
        _billing = new Billing(_session, Billing.Provider.GooglePlay, false);
        _analytics = new Vantor.Analytics(_session, null);
        _ads = new Ads(_session);
        _ads.SetStateChangedHandler(AdStateChangedHandler);
        _ads.SetRewardResultHandler(AdRewardResultHandler);
    }

    public override void SetLoginPayload(string? vantorPayload)
    {
        Log.Vantor.Log("Setting Vantor Login Payload");
        if (string.IsNullOrEmpty(vantorPayload))
            throw LoginError("Empty login payload received");
        if (_vantorPayload is not null)
            Log.Vantor.Log($"Login payload set twice! Maybe the player was redirected to another server? ready={_ready}");
        _vantorPayload = vantorPayload;
        _session!.SetAttachRequestedCallback(HandleAttachRequest);
        try
        {
            _session.Attach(vantorPayload);
        }
        catch (Exception exception)
        {
            throw LoginError(exception.Message);
        }
        _ready = true;
        InitializeBilling();
        _ads!.StartSession();
    }

    public override void Update()
    {
        Application.Update();
        UpdateBillingRetry();
        lock (_requestedPayloadAttachLock)
        {
            if (!_requestedPayloadAttach)
                return;
            _requestedPayloadAttach = false;
        }
        try
        {
            _session?.Attach(_vantorPayload!);
        }
        catch (Exception exception)
        {
            CrashReports.LogException(exception);
            LoginError(exception.Message);
            throw;
        }
    }

    public override void OnApplicationFocus(bool focused)
    {
        if (focused)
            Application.Activate();
        else
            Application.Suspend();
    }

    public override void Destroy()
    {
        _ads?.Dispose();
        _ads = null;
        _billing?.Dispose();
        _billing = null;
        _analytics?.Dispose();
        _analytics = null;
        _session?.Dispose();
        _session = null;
        _vantorPayload = null;
    }

    public override string GetAppEnv() => Vantor.Session.GetEnvironmentV2(_sessionParameters!);

    public override string GetEncodedAppEnv()
    {
        if (_session is not null)
            return _session.EncodedAppEnv;
        Log.Vantor.Error("GetEncodedAppEnv not available because the session object has not been created yet");
        return "";
    }

    private void HandleAttachRequest()
    {
        lock (_requestedPayloadAttachLock)
            _requestedPayloadAttach = true;
    }

    private static Exception LoginError(string devMessage) =>
        ErrorBroker.FatalClientError(ErrorBroker.ClientErrorCode.VantorLoginError, devMessage);
}
