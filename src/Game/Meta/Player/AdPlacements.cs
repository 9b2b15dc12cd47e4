using Proto.Ad;
using Placement = Proto.Ad.AdPlacementStatus.Types.Placement;

/// <summary>Where an ad may be offered. Several placements can share an id.</summary>
internal sealed class AdPlacements
{
    public AdPlacementStatus? Status { get; set; }
    public bool ArePaused { get; set; }

    /// <summary>Finds the first placement with the id, even if ads are paused.</summary>
    public Placement? Find(PlacementId id, uint minStock)
    {
        var placements = Status?.AvailablePlacements;
        for (var i = 0; i < placements?.Count; i++)
            if (placements[i].Id == id && placements[i].Stock >= minStock)
                return placements[i];
        return null;
    }
}
