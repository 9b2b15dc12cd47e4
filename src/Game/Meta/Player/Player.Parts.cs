using System.Diagnostics.CodeAnalysis;
using Proto.Ad;
using Proto.Player;
using Placement = Proto.Ad.AdPlacementStatus.Types.Placement;

// Forwards to the player's parts.
public sealed partial class Player
{
    /// <summary>Starts a login, which replaces any earlier attempt at once.</summary>
    public LoginReqWrapper Login() => _login.Start();

    // Pending notifications.
    public bool HasPendingNotifications() => _notifications.HasPending;

    public List<Notification> ConsumePendingNotifications() => _notifications.Consume();

    /// <summary>Asks for a check before the interval is over.</summary>
    public void SetPendingNotifications() => _notifications.Hasten();

    public bool ShouldCheckForPendingNotifications() => App.HasFocus && _notifications.IsDue;

    /// <summary>Once a frame, for what is shown while the main menu's own checks rest under a modal.</summary>
    public void KeepPolling()
    {
        if (ShouldCheckForPendingNotifications())
            CheckForPendingNotifications();
    }

    public void CheckForPendingNotifications() => _notifications.Check();

    public void UpdatePendingNotificationsByServer(IEnumerable<Notification>? notifications, string source) =>
        _notifications.Add(notifications, source);

    // Ads.
    public void PauseAdPlacements(bool pause) => _ads.ArePaused = pause;

    /// <summary>Finds the first placement with the id, even if it has no stock or ads are paused.</summary>
    public bool GetPlacementConfig(PlacementId placementId, [NotNullWhen(true)] out Placement? placementCfg) =>
        (placementCfg = _ads.Find(placementId, minStock: 0)) is not null;

    public int GetPlacementStock(PlacementId placementId) => _ads.ArePaused ? 0 : (int)(_ads.Find(placementId, minStock: 0)?.Stock ?? 0);

    public bool IsAdPlacementAllowed(PlacementId placementId, [NotNullWhen(true)] out Placement? placementCfg) =>
        (placementCfg = _ads.ArePaused ? null : _ads.Find(placementId, minStock: 1)) is not null;

    /// <summary>Counts locally until the server sends the next status.</summary>
    public void ReduceAdPlacementStock(PlacementId placementId)
    {
        if (_ads.Find(placementId, minStock: 1) is { } placement)
            placement.Stock--;
    }

    public void SetAvailableAdPlacements(AdPlacementStatus? placements, bool skipRegistering = false)
    {
        _ads.Status = placements;
        if (!skipRegistering)
            RegisterAdPlacements();
    }

    public void RegisterAdPlacements()
    {
        foreach (var placement in _ads.Status?.AvailablePlacements ?? [])
            if (placement.Stock > 0)
                Init.Vantor.RegisterAdPlacement(placement.VantorPlacementName);
    }
}
