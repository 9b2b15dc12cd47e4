// TODO: the state of one battle's client flow.
public sealed partial class GameModeClientFlow
{
    public sealed class CampaignFlow
    {
        public Proto.Api.Session.Campaign.V2.CampaignCookie? LastCampaignCookie;
    }

    /// <summary>
    /// CreateFlow on the mode's descriptor sets this; a flow made with a plain new leaves it null.
    /// </summary>
    public Proto.GameplayConfig? GameplayConfig;
    public Proto.Ad.PlacementId FreePlayAdPlacementId;
    public Proto.Ad.AdRewardRequest? FreePlayAdRewardRequest;
    public CampaignFlow? Campaign;

    /// <summary>
    /// Drops the data, and RetrieveAnalyticsData accordingly returns null for every event name.
    /// </summary>
    public void StashAnalyticsData(string eventName, Dictionary<string, object> eventData) { }
}
