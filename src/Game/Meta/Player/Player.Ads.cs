/*
 * Answers from the last status received which placements exist, how much stock they have and
 * whether one may be offered now. The lookups by id go through FindPlacement, where a minimum
 * stock of 0 asks for what is configured and 1 for what can be shown. Pausing only masks the
 * answers about stock and permission; the status stays and keeps being updated.
 */
using System.Diagnostics.CodeAnalysis;
using Proto.Ad;
using Placement = Proto.Ad.AdPlacementStatus.Types.Placement;

// Where an ad may be offered. Several placements can share an id.
public sealed partial class Player
{
    private AdPlacementStatus? _adPlacementStatus;
    private bool _adPlacementsTempDisabled;

    /// <summary>Finds the first placement with the id, even if it has no stock or ads are paused.</summary>
    public bool GetPlacementConfig(PlacementId placementId, [NotNullWhen(true)] out Placement? placementCfg)
    {
        placementCfg = FindPlacement(placementId, minStock: 0);
        return placementCfg is not null;
    }

    public int GetPlacementStock(PlacementId placementId) =>
        _adPlacementsTempDisabled ? 0 : (int)(FindPlacement(placementId, minStock: 0)?.Stock ?? 0);

    public bool IsAdPlacementAllowed(PlacementId placementId, [NotNullWhen(true)] out Placement? placementCfg)
    {
        placementCfg = _adPlacementsTempDisabled ? null : FindPlacement(placementId, minStock: 1);
        return placementCfg is not null;
    }

    public void PauseAdPlacements(bool pause) => _adPlacementsTempDisabled = pause;

    /// <summary>Counts locally until the server sends the next status.</summary>
    public void ReduceAdPlacementStock(PlacementId placementId)
    {
        // A minimum of 1 picks the placement that an unpaused IsAdPlacementAllowed would return,
        // and keeps the count from dropping below zero. Without such a placement nothing happens.
        if (FindPlacement(placementId, minStock: 1) is { } placement)
            placement.Stock--;
    }

    public void SetAvailableAdPlacements(AdPlacementStatus? placements, bool skipRegistering = false)
    {
        _adPlacementStatus = placements;
        if (!skipRegistering)
            RegisterAdPlacements();
    }

    public void RegisterAdPlacements()
    {
        foreach (var placement in _adPlacementStatus?.AvailablePlacements ?? [])
            if (placement.Stock > 0)
                Init.Vantor.RegisterAdPlacement(placement.VantorPlacementName);
    }

    /// <summary>
    /// Returns the first match in list order. With stocks 0 and 3 under one id, a minimum of 0
    /// gives the first placement and a minimum of 1 the second.
    /// </summary>
    private Placement? FindPlacement(PlacementId id, uint minStock)
    {
        var placements = _adPlacementStatus?.AvailablePlacements;
        // Without a status the count is null, the comparison is false and the loop is skipped.
        for (var i = 0; i < placements?.Count; i++)
            if (placements[i].Id == id && placements[i].Stock >= minStock)
                return placements[i];
        return null;
    }
}
