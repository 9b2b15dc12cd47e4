using Proto;
using Proto.Tiled;

namespace LevelData.Tiled;

/// <summary>Loads the atlases of levels. Those of the last level stay until the next one is loaded, because it may use them too.</summary>
public static class TiledAssetBundle
{
    private static readonly Dictionary<TileSource, LevelAtlasSprites.Entry?> s_sprites = [];
    private static readonly List<Handle> s_loads = [],
        s_oldLoads = [];
    private static readonly List<PackedSprites> s_packed = [],
        s_oldPacked = [];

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

    /// <summary>
    /// The images that a map uses, on a texture of their own, because they are few of an atlas. The sections of an endless run share it. The next
    /// level gets a new one, even if it is the same level: its pixels are then made here, on a loading thread, and not when it is first drawn.
    /// </summary>
    internal static IReadOnlyDictionary<string, LevelAtlasSprites.Entry> GetPacked(
        LevelAtlasSprites atlas,
        IReadOnlyCollection<string> names
    )
    {
        lock (s_packed)
        {
            if (s_packed.Find(packed => packed.Atlas == atlas && names.All(packed.Entries.ContainsKey)) is { } known)
                return known.Entries;
            var made = atlas.Pack!(names).ToDictionary(static entry => entry.Name);
            s_packed.Add(new PackedSprites(atlas, made));
            return made;
        }
    }

    /// <summary>To be called before a level is loaded.</summary>
    public static void StartPreloadLevelSprites()
    {
        EngineLog.Write(LogLevel.Warning, nameof(StartPreloadLevelSprites));
        // A level that was given up may have left loads here.
        s_oldLoads.AddRange(s_loads);
        s_loads.Clear();
        s_sprites.Clear();
        lock (s_packed)
        {
            s_oldPacked.AddRange(s_packed);
            s_packed.Clear();
        }
    }

    /// <summary>To be called when the level is loaded.</summary>
    public static void ReleaseUnusedLevelSprites()
    {
        EngineLog.Write(LogLevel.Warning, nameof(ReleaseUnusedLevelSprites));
        foreach (var load in s_oldLoads)
            load.Release();
        s_oldLoads.Clear();
        foreach (var entry in s_oldPacked.SelectMany(static packed => packed.Entries.Values))
        {
            Objects.Destroy(entry.Sprite?.Texture);
            Objects.Destroy(entry.Sprite);
        }
        s_oldPacked.Clear();
    }

    public static void Reset()
    {
        s_sprites.Clear();
        s_loads.Clear();
        s_oldLoads.Clear();
        s_packed.Clear();
        s_oldPacked.Clear();
    }

    private sealed record PackedSprites(LevelAtlasSprites Atlas, Dictionary<string, LevelAtlasSprites.Entry> Entries);
}
