/*
 * Defines the reporting calls as virtual methods with empty bodies, so the game can make them
 * whether or not a service stands behind them. Analytics overrides many of them, but leaves the
 * attribution calls and SceneChanged empty. SendOnboardingEvent is not virtual: it builds an event
 * and passes it to the overridable SendGameEvent.
 */
using Proto.Analytics;

/// <summary>The facade through which the game reports what the player does. This base reports nothing.</summary>
public class AnalyticsBase
{
    /// <summary>The local notification from which the game was opened, if any.</summary>
    public virtual string? NotificationId { get; set; }

    public virtual void Init() { }

    public virtual void Update() { }

    public virtual void SetValues(AnalyticsS2C values) { }

    public virtual void SetSessionId(string newSessionId) { }

    public virtual void SupportDeskSetupLoginCustomFields(
        string vantorPlayerId,
        string shortVersion,
        string buildRev,
        string vantorAccessToken,
        string vantorEncodedAppEnv
    ) { }

    /// <summary>
    /// Not overridden in Analytics, so the key, secret and values go nowhere from there either.
    /// </summary>
    public virtual void InitializeAttributionService(string key, string secret, AnalyticsS2C values) { }

    public virtual void SetSocialLimitedDataUseMode(bool enable) { }

    public virtual void AttributionEvent(string name, string value) { }

    public virtual void SendGameEvent(string type, Dictionary<string, object?> evnt) { }

    public virtual void LogIAP(string productName, double priceInUSD) { }

    public virtual void TutorialCompleted(Proto.Tutorial.TutorialId tutorialId) { }

    public virtual void PlayerLevelUp(int newLevel) { }

    public virtual void StartedPlayingLevel(string levelRef, int difficulty) { }

    public virtual void FinishedPlayingLevel(string levelRef, int difficulty, bool success, bool first) { }

    public virtual void BoughtFreeChest() { }

    public virtual void SceneChanged(string newSceneName) { }

    /// <summary>
    /// A subclass that overrides SendGameEvent gets these events without further work; on this base
    /// they vanish.
    /// </summary>
    public void SendOnboardingEvent(int sequence, string reason) =>
        SendGameEvent("onboarding_step", new() { ["sequence"] = sequence, ["reason"] = reason });
}
