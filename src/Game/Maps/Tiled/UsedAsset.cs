/*
 * Identifies an asset by its kind and name, so that hash-based collections treat repeated mentions
 * as one.
 */
namespace LevelData.Tiled;

/// <summary>An asset that a map needs; names are case-insensitive.</summary>
public sealed class UsedAsset(EAssetType assetType, string id) : IEquatable<UsedAsset>
{
    public EAssetType AssetType { get; } = assetType;
    public string Id { get; } = id;

    public bool Equals(UsedAsset? other) =>
        other is not null && AssetType == other.AssetType && Id.ToLowerInvariant() == other.Id.ToLowerInvariant();

    public override bool Equals(object? obj) => Equals(obj as UsedAsset);

    /// <summary>
    /// Must lower the case as Equals does: "Boss" and "boss" are equal and so need the same hash.
    /// </summary>
    public override int GetHashCode() => HashCode.Combine(AssetType, Id.ToLowerInvariant());

    public override string ToString() => $"[{AssetType}]:{Id}";
}
