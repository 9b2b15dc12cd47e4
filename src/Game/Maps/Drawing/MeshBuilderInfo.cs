namespace LevelData.Tiled;

/// <summary>Images that become one mesh. Its vertices count from the center.</summary>
internal readonly record struct MeshBuilderInfo(Texture Texture, Material Material, MeshBuilder Builder, Vec2 Center);
