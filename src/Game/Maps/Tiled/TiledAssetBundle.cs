using Proto;
using Proto.Tiled;

namespace LevelData.Tiled;

/// <summary>Loads the atlases of levels. Those of the last level stay until the next one is loaded, because it may use them too.</summary>
public static class TiledAssetBundle
{
    private static readonly Dictionary<TileSource, LevelAtlasSprites.Entry?> s_sprites = [];
    private static readonly List<Handle> s_loads = [],
        s_oldLoads = [];

    static TiledAssetBundle() => EngineHost.OnReset(Reset);

    /// <summary>Hands over the atlas, or nothing when it cannot be loaded.</summary>
    public static void LoadAssetAtlasAsync(string levelAtlasSpritesName, Action<LevelAtlasSprites?> callback)
    {
        var quality = SaveGame.Load().Options.UseLowresLevelSprites ? "Low" : "High";
        var address = $"Levels/{quality}/{levelAtlasSpritesName}.asset";
        EngineLog.Write(LogLevel.Warning, $"{nameof(LoadAssetAtlasAsync)} {address}");
        LoadAssetAsync(address, callback);
    }

    public static void LoadAssetAsync<T>(string key, Action<T?> callback)
        where T : class
    {
        var load = Assets.Load<T>(key);
        s_loads.Add(load);
        load.Completed += done => callback(done.Result);
    }

    /// <summary>A sprite by its name; null, with an error at the first time, when the atlas lacks it.</summary>
    public static LevelAtlasSprites.Entry? GetSpriteEntry(LevelAtlasSprites atlasSprites, TileSource name)
    {
        if (s_sprites.TryGetValue(name, out var known))
            return known;
        foreach (var entry in atlasSprites.Sprites)
            s_sprites[new TileSource { Atlas = name.Atlas, Sprite = entry.Name }] = entry;
        if (s_sprites.TryGetValue(name, out var found))
            return found;

        s_sprites[name] = null;
        EngineLog.Write(LogLevel.Error, $"Failed to find Sprite {name.Sprite} in LevelAtlasSprites {name.Atlas}");
        EngineLog.Write(LogLevel.Log, string.Join('\n', atlasSprites.Sprites.Select(static entry => entry.Name)));
        return null;
    }

    /// <summary>To be called before a level is loaded.</summary>
    public static void StartPreloadLevelSprites()
    {
        EngineLog.Write(LogLevel.Warning, nameof(StartPreloadLevelSprites));
        // A level that was given up may have left loads here.
        s_oldLoads.AddRange(s_loads);
        s_loads.Clear();
        s_sprites.Clear();
    }

    /// <summary>To be called when the level is loaded.</summary>
    public static void ReleaseUnusedLevelSprites()
    {
        EngineLog.Write(LogLevel.Warning, nameof(ReleaseUnusedLevelSprites));
        foreach (var load in s_oldLoads)
            load.Release();
        s_oldLoads.Clear();
    }

    public static void Reset()
    {
        s_sprites.Clear();
        s_loads.Clear();
        s_oldLoads.Clear();
    }
}
