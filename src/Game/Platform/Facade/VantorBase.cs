using Vantor;

/// <summary>The game's facade over the publisher SDK: identity session, billing, ads and the event log.</summary>
public abstract class VantorBase
{
    public delegate void BillingInitializedDelegate();

    public const string AdPromo = "PortfolioPromo.Promo";
    public const string AdTestEnableAfterSession5 = "PortfolioPromo.TestEnableAfterSession5";
    public const string AdTestEnableBetweenPlayerLevel5And10 = "PortfolioPromo.TestEnableBetweenPlayerLevel5And10";
    public const string AdTestEnableAfterCompletingLevel5 = "PortfolioPromo.TestEnableAfterCampaignLevel5";
    public const string AdEndOfLevelSurvey = "LevelStartInterstitial.end_of_level_survey";

    public event BillingInitializedDelegate? BillingInitializedEvent;

    /// <summary>True once a login payload has been attached.</summary>
    public abstract bool Ready { get; }
    public abstract bool BillingReady { get; }
    public abstract IdentitySessionParameters? Parameters { get; }
    public abstract Vantor.Analytics? Analytics { get; }
    public abstract Vantor.Session? Session { get; }

    /// <summary>Null until billing has been initialized.</summary>
    public abstract Billing? Billing { get; }

    public abstract void Init(string version, string buildId, IdentitySessionParameters templateParams);
    public abstract void Destroy();
    public abstract void Update();
    public abstract void OnApplicationFocus(bool focused);
    public abstract void SetLoginPayload(string? vantorPayload);
    public abstract string GetAppEnv();
    public abstract string GetEncodedAppEnv();

    /// <summary>Starts a pending retry of the billing initialization now. Returns whether there was one to start.</summary>
    public abstract bool CheckForReinitialization();
    public abstract string GetLocalizedPrice(string catalogTag);

    /// <summary>The future's error is a <see cref="Vantor.Billing.ErrorCode"/>, or if negative the negated status of an incomplete purchase.</summary>
    public abstract MyFirstFuture<Billing.PurchaseInfo, int> Purchase(string catalogTag, Dictionary<string, string> payload);
    public abstract bool HasUnconsumedPurchases();
    public abstract Billing.PurchaseInfo? GetLastPendingPurchaseCallback();

    /// <summary>Seconds since a pending purchase last completed, or -1 if none has.</summary>
    public abstract long GetTimeSinceLastPendingPurchaseCallback();
    public abstract string? GetVirtualProductId(string catalogTag);
    public abstract string? GetStoreProductId(string catalogTag);
    public abstract (ulong Micros, string Localized) GetProductPrice(string catalogTag);

    public abstract void RegisterAdPlacement(string? placement);
    public abstract bool IsAdReady(string placement);
    public abstract Ads.State AdState(string placement);

    /// <summary>Reports changes of the placement's state for as long as <paramref name="parent"/> stays active.</summary>
    public abstract void AddAdStateCallback(string placement, Component parent, Action<Ads.State> cb, bool callbackWithInitialState);
    public abstract bool AdRewardResult(string placement, ref Ads.RewardResult result);
    public abstract bool ShowAd(string placement);

    /// <summary>If the ad starts, the callback later gets a reward token, or null when the reward was not earned.</summary>
    public abstract bool ShowRewardAd(string placement, Action<Proto.Ad.AdRewardRequest?> cb);
    public abstract void TrackAdButtonShown(string placement, bool available);
    public abstract bool AnyAdIsShowing();

    protected void OnBillingInitialized() => BillingInitializedEvent?.Invoke();
}
