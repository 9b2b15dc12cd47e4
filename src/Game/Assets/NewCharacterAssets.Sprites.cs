using Proto;

namespace CharacterAssets;

// The sprites of characters are large: those that the next level needs too are kept, all others are released when it has loaded.
public partial class NewCharacterAssets
{
    private readonly Dictionary<string, CharacterSprites> _cachedCharacterSprites = [];
    private readonly Dictionary<CharacterTypeId, CharacterSpritesMeta> _cachedCharacterSpritesMeta = [];
    private readonly List<Handle<CharacterSprites>> _asyncOperationCache = [];
    private readonly List<Handle<CharacterSprites>> _asyncOperationCacheOld = [];

    /// <summary>The share of the level's sprites that has loaded. It takes long only until each character has been drawn once.</summary>
    public float LoadedShare =>
        _asyncOperationCache.Count == 0 ? 1 : (float)_asyncOperationCache.Count(static load => load.Done) / _asyncOperationCache.Count;

    /// <summary>Delivers the sprites of one skin, synchronously if they are already loaded. The callback is always called.</summary>
    public void GetCharacterSpritesByAddress(CharacterTypeId typeId, string atlasName, Action<CharacterSprites> callback)
    {
        var key = $"{typeId}.{atlasName}";
        if (_cachedCharacterSprites.TryGetValue(key, out var cached) && Exists(cached))
        {
            callback(cached);
            return;
        }

        var isLowRes = SaveGame.Load().Options.UseLowresHeroSprites;
        var load = Assets.Load<CharacterSprites>(Globals.GetCharacterSpritesAddress(typeId, atlasName, isLowRes));
        _asyncOperationCache.Add(load);
        load.Completed += done =>
        {
            if (done.Result is not { } sprites)
            {
                // The engine has logged why. A battle must not wait for this character forever.
                callback(CharacterSprites.Nothing(atlasName));
                return;
            }
            sprites.PostLoadFixup();
            // A sprite that an earlier level requested is released with that level, however late it arrives.
            if (_asyncOperationCache.Contains(load))
                _cachedCharacterSprites[key] = sprites;
            callback(sprites);
        };
    }

    public CharacterSpritesMeta GetCharacterSpritesMeta(CharacterTypeId typeId)
    {
        if (_cachedCharacterSpritesMeta.TryGetValue(typeId, out var cached))
            return cached;
        if (GetCharacterAsset(typeId, false) is null)
            throw new InvalidOperationException($"Failed to find character of type {typeId}");
        return _cachedCharacterSpritesMeta[typeId] =
            Assets.BuiltIn<CharacterSpritesMeta>(typeId.ToString())
            ?? throw new InvalidOperationException($"Failed to load CharacterSpritesMeta for atlas {typeId}");
    }

    /// <summary>Called when a level begins to load: from now on its own requests count.</summary>
    public void StartPreloadCharacterSprites()
    {
        EngineLog.Write(LogLevel.Warning, "StartPreloadCharacterSprites");
        // Requests of a cancelled battle are still here.
        _asyncOperationCacheOld.AddRange(_asyncOperationCache);
        _asyncOperationCache.Clear();
        _cachedCharacterSprites.Clear();
    }

    /// <summary>Called when the level has loaded: releases the sprites that only earlier levels used.</summary>
    public void ReleaseUnusedCharacterSprites()
    {
        EngineLog.Write(LogLevel.Warning, "ReleaseUnusedCharacterSprites");
        foreach (var load in _asyncOperationCacheOld)
        {
            if (load.Valid)
                load.Release();
        }
        _asyncOperationCacheOld.Clear();
    }
}
