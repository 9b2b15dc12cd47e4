/*
 * Distinguishes the kinds of asset that a UsedAsset can name.
 */
namespace LevelData.Tiled;

public enum EAssetType
{
    Character = 0,
    Sound = 1,
    LevelAtlas = 2,
    Texture = 3,
}
