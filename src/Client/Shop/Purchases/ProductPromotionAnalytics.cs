/// <summary>Reports whether the player bought or closed a promotion pop-up.</summary>
public sealed class ProductPromotionAnalytics(string productAnalyticsId, string placementAnalyticsId)
{
    /// <summary>
    /// The names are sent in lower case, as "clickbuy" and "closepromotion", so renaming a member
    /// changes the reported data.
    /// </summary>
    public enum PromotionPlayerResponse
    {
        ClickBuy = 0,
        ClosePromotion = 1,
    }

    /// <summary>
    /// Sent as -1 if SetRemainingTime was never called.
    /// </summary>
    private long _secondsRemaining = -1;

    /// <summary>
    /// Needs a pack with a product, since its id is read at once.
    /// </summary>
    public ProductPromotionAnalytics(Proto.ProductPackClientInfo packClientInfo, string placementAnalyticsId)
        : this(packClientInfo.Product.AnalyticsId, placementAnalyticsId) { }

    public static void SendPromotionAnalyticsEvent(
        string placementId,
        string productAnalyticsId,
        PromotionPlayerResponse response,
        long secondsRemaining,
        Dictionary<string, object?>? paramTable
    )
    {
        Dictionary<string, object?> values = new()
        {
            ["placement_id"] = placementId,
            ["analytics_id"] = productAnalyticsId,
            ["player_response"] = response.ToString().ToLowerInvariant(),
            ["seconds_remaining"] = secondsRemaining,
        };
        // Extra values are added last, so one named "seconds_remaining" replaces the standard
        // entry. Null adds nothing.
        foreach (var (key, value) in paramTable ?? [])
            values[key] = value;
        Init.Analytics.SendGameEvent("placement_shown", values);
    }

    /// <summary>
    /// Only stores the number. The caller has to pass a new one as time runs, or the event reports
    /// the old one.
    /// </summary>
    public void SetRemainingTime(long secondsRemaining) => _secondsRemaining = secondsRemaining;

    public void OnPromotionClickBuy() => Send(PromotionPlayerResponse.ClickBuy);

    public void OnPromotionClosed() => Send(PromotionPlayerResponse.ClosePromotion);

    /// <summary>
    /// Sends an event on each call, without extra values; repeated clicks are not merged.
    /// </summary>
    private void Send(PromotionPlayerResponse response) =>
        SendPromotionAnalyticsEvent(placementAnalyticsId, productAnalyticsId, response, _secondsRemaining, null);
}
