/*
 * Runs the load of one battle as a coroutine on the component it is given. The coroutine counts
 * the load, starts the shared sprite preloads and waits for a cache flush when one is due. Then it
 * kicks off the map and the sprites of the loadout, and last it requests the level scene if the
 * caller wants one. The load counter is static, so it runs on from one loader to the next until
 * the engine resets.
 */
using System.Collections;
using System.Globalization;
using CharacterAssets;
using LevelData.Tiled;
using Proto;

/// <summary>Starts all that a battle loads side by side: the map, the sprites of the player's heroes, and the level scene.</summary>
public sealed class ClientLevelLoader(ClientLevelScene.StartArgs startArgs)
    : LevelLoaderBase(startArgs.GameplayConfig ?? new GameplayConfig(), true)
{
    private const int DefaultFlushCadence = 5;

    private static int _loadedLevelCount;

    static ClientLevelLoader() => EngineHost.OnReset(static () => _loadedLevelCount = 0);

    public override GameModeClientFlow? GetClientFlow() => startArgs.ClientFlow;

    public override void StartLoadingLevel(Component starter, bool loadLevel) => starter.Run(LoadLevelAsync(starter, loadLevel));

    public override void ReportLoadWarnings()
    {
        if (_mapLoader?.Warnings is { Count: > 0 } warnings)
            MessageBoxLargeModal.Open().SetMessage("Level load warnings:", string.Join("\n\n", warnings)).SetScrollable(true);
    }

    private IEnumerator LoadLevelAsync(Component starter, bool loadLevel)
    {
        var count = ++_loadedLevelCount;
        CrashReports.SetCustomKey("level_load_counter", count.ToString(CultureInfo.InvariantCulture));
        var cadence = (int?)Init.Instance.Player.AppConfiguration?.Client?.FlushCacheCadence ?? DefaultFlushCadence;
        Log.LevelLoader.Warning($"Start loading client level scene lc:{count} / {cadence}, mem: {UsedMebibytes()}");
        NewCharacterAssets.Instance!.StartPreloadCharacterSprites();
        TiledAssetBundle.StartPreloadLevelSprites();
        // The first test keeps a cadence of zero out of the modulo. The count starts at 1, so a
        // cadence of 5 flushes on loads 5, 10 and 15.
        if (cadence > 0 && count % cadence == 0)
        {
            Log.LevelLoader.Warning("Flush all caches...");
            yield return Init.FlushCaches();
        }

        // Comes after the wait above, so that the flush is over before the map and the loadout are
        // asked for.
        KickOffMapLoading(starter);
        PreloadLoadout();
        if (loadLevel)
        {
            Profiling.Instance?.LoadingEvent("LoadLevelScene");
            Init.Instance.LoadLevelScene(startArgs.LoadingScreenArgs, false);
        }
        Log.LevelLoader.Warning($"loading client level scene lc:{count}, mem: {UsedMebibytes()}");
    }

    private static long UsedMebibytes() => Environment.WorkingSet >> 20;

    private void PreloadLoadout()
    {
        var init = Init.Instance;
        if (
            init.CurrentSmokeTest is not null
            || init.Player.GameProgress is not { } progress
            || GameModeList.Shared.GetDescriptor(_gameplayConfig.Mode)?.GetLevelLoadout(progress, _gameplayConfig) is not { } loadout
        )
            return;
        Profiling.Instance?.LoadingEvent(">Loadout");
        var catalogue = NewCharacterAssets.Instance!;
        var heroes = loadout.Heroes.Where(static id => id != 0).ToList();
        // Set to the full count before the first request, so a callback that comes at once cannot
        // end the group early. With three heroes that all have an asset, the third callback logs
        // the closing event.
        var pending = heroes.Count;
        foreach (var id in heroes)
        {
            if (catalogue.GetCharacterAsset(id, true) is not { } asset)
                continue;
            catalogue.GetCharacterSpritesByAddress(
                id,
                asset.GetAtlasName(id.GetInventoryHero()?.Skin ?? ""),
                _ =>
                {
                    Profiling.Instance?.LoadingEvent($"|Loadout:{id}");
                    if (--pending == 0)
                        Profiling.Instance?.LoadingEvent("<Loadout");
                }
            );
        }
    }
}
