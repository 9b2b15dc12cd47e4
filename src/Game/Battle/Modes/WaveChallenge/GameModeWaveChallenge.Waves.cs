/*
 * Chooses, spawns and counts the waves of one floor. ChooseSequence and FindSpawners prepare the
 * data and refuse a level that can't be played. After that TickWaves starts a wave, spawns what is
 * due and closes the wave once IsDone agrees, while CountClearedWaves separately counts those
 * whose enemies are dead. Each started wave has a SpawnInfo in _spawnedWaves, and the last entry
 * belongs to _curWave while that is set.
 */
using LevelData;
using static WaveChallengeLevelDef;

/// <summary>The server's waves. They overlap: the next one starts when the current one is done, which may be before it is cleared.</summary>
public sealed partial class GameModeWaveChallenge
{
    /// <summary>
    /// Below 1, a new seed is drawn for every wave.
    /// </summary>
    private readonly int _waveRandomSeed;

    /// <summary>For each position, the waves that it may be. Neither the sequence nor a position is empty.</summary>
    private readonly WaveDef[][] _waveSequence;
    private readonly List<SpawnInfo> _spawnedWaves = [];
    /// <summary>
    /// An entry is taken out when its enemy dies, so a bonus is paid once.
    /// </summary>
    private readonly Dictionary<CharacterGo, BonusDef> _killBonus = [];
    private List<Map.CustomShape> _spawnerAreas = [];
    private List<Map.CustomShape> _randomSpawners = [];

    /// <summary>Null between two waves.</summary>
    private WaveDef? _curWave;

    /// <summary>The waves that are done, with those of all floors below.</summary>
    private int _waveCount;
    /// <summary>
    /// Time since the current wave started; delays and time limits are measured against it.
    /// </summary>
    private float _waveTimer;

    /// <summary>Rises by one with every wave, and drops back a little at the start of each floor.</summary>
    private float GetDifficultyMultiplier(int floor)
    {
        var decreases = _levelDef.FloorDifficultyDecrease is { Length: > 0 } authored ? authored : [0];
        var multiplier = 1f + _waveCount % _wavesPerFloor;
        // Each floor below adds its waves less its decrease, and the last decrease serves for the
        // floors beyond the list. With 10 waves per floor and a decrease of 3, floor 0 ends at 10,
        // floor 1 starts at 1 + 7 = 8 and floor 2 at 15.
        for (var below = 0; below < floor; below++)
            multiplier += _wavesPerFloor - decreases[Math.Min(below, decreases.Length - 1)];
        return multiplier;
    }

    private (int Seed, WaveDef[][] Sequence) ChooseSequence()
    {
        if (_levelDef.WaveSequence is not [var first, ..] sequences)
            throw RefuseLevel("It has no wave sequence");
        // validFromFloor counts from 1 and _currentFloor from 0. With sequences valid from 1 and
        // 5, floor index 3 takes the first and index 4 the second.
        var chosen = sequences.LastOrDefault(sequence => _currentFloor >= sequence.validFromFloor - 1);
        if (chosen is null)
            Log.GameMode.Error($"No wave sequence is valid on floor {_currentFloor + 1}; using the first");
        chosen ??= first;
        // Drops unknown waves, then positions left without any, because StartWave divides by the
        // number of positions and picks from one without checking.
        var waves = chosen
            .waveSequence.Select(ids => ids.Select(FindWave).OfType<WaveDef>().ToArray())
            .Where(static position => position.Length > 0)
            .ToArray();
        return waves.Length > 0 ? (chosen.randomSeed, waves) : throw RefuseLevel("Its wave sequence is empty");
    }

    private WaveDef? FindWave(string id)
    {
        var wave = _levelDef.Waves.Find(wave => wave.id == id);
        if (wave is null)
            Log.GameMode.Error($"The wave sequence names the unknown wave '{id}'; skipping it");
        return wave;
    }

    private void FindSpawners()
    {
        // Boxes without a rectangle are left out, as an enemy's position is worked out from it.
        _spawnerAreas = _levelGo.Map.customBoxes.FindAll(static box => box.Rectangle is not null);
        _randomSpawners = _spawnerAreas.FindAll(static box => box.Properties_SpawnerRandom);
        if (_spawnerAreas.Count == 0)
            throw RefuseLevel("It has no area in which waves can spawn");
    }

    private void TickWaves()
    {
        // The floor's last wave has been started and is done, so there is nothing left to spawn.
        if (_curWave is null && _spawnedWaves.Count == _wavesPerFloor)
            return;
        _curWave ??= StartWave();
        var info = _spawnedWaves[^1];
        // IsDone is asked only once everything has spawned. Before the first enemy appears the
        // health left is 0, which would end the wave at once.
        if (SpawnWhatIsDue(_curWave, info) && IsDone(_curWave, info))
        {
            _curWave = null;
            _waveCount++;
        }
        // Advanced last, so a wave's first tick sees 0 and spawns without a delay appear
        // immediately.
        _waveTimer += Ticker.Dt.Fixed * Ticker.Dt.NumSubSteps;
    }

    private WaveDef StartWave()
    {
        _waveTimer = 0;
        _spawnedWaves.Add(new SpawnInfo());
        // The sequence repeats and runs on across floors: with 8 positions, wave count 10 uses
        // index 2.
        var choices = _waveSequence[_waveCount % _waveSequence.Length];
        var seed = _waveRandomSeed >= 1 ? _waveRandomSeed : Rng.Range(0, int.MaxValue);
        return choices[new Random(seed).Next(0, choices.Length)];
    }

    /// <summary>Returns whether the whole wave has spawned.</summary>
    private bool SpawnWhatIsDue(WaveDef wave, SpawnInfo info)
    {
        foreach (var spawn in wave.spawns)
        {
            // The delay is tested first, so a spawn is marked when it is due, and the mark stops
            // it from coming twice.
            if (spawn.timeDelaySec > _waveTimer || !info.spawnDone.TryAdd(spawn, true))
                continue;
            // Rounded down: 0.5 times difficulty 3 times level 5 is 7.5, which gives level 7.
            var level = (int)MathF.Floor(spawn.levelMul * GetDifficultyMultiplier(_currentFloor) * spawn.level);
            for (var i = 0; i < spawn.count; i++)
            {
                var enemy = SpawnEnemyFromSpawner(spawn.character, level, PickSpawner(spawn.spawnerName), spawn.isBoss);
                info.OnSpawn(enemy);
                if (spawn.KillBonus is not null)
                    _killBonus[enemy] = spawn.KillBonus;
            }
        }
        return info.spawnDone.Count == wave.spawns.Count;
    }

    private Map.CustomShape PickSpawner(string name)
    {
        if (name != "" && _spawnerAreas.Find(area => area.Properties_Name == name) is { } named)
            return named;
        // Also reached when no area has the given name. Areas marked as random are preferred, and
        // all areas serve if none is marked.
        var candidates = _randomSpawners.Count > 0 ? _randomSpawners : _spawnerAreas;
        return candidates[Rng.Range(0, candidates.Count)];
    }

    private CharacterGo SpawnEnemyFromSpawner(string charId, int level, Map.CustomShape spawner, bool boss)
    {
        // The small offset gives the collision something to push a group apart along.
        var position = spawner.Rectangle!.CalcCenter() + (Vec2)Rng.PointOnSphere();
        var entity = new Entity
        {
            type = charId,
            level = level,
            x = position.x,
            y = position.y,
            isBoss = boss,
            mode = AiMode.Stroll,
            crew = AiCrew.DefaultEnemyCrew,
        };
        return _levelGo.SpawnEnemy(entity, true, CharacterLevel.Create(level), true);
    }

    /// <summary>
    /// doneAtHealthPctLeft works as the share of health lost: 70 ends the wave when at most 30
    /// percent is left. Either time limit can end it sooner.
    /// </summary>
    private bool IsDone(WaveDef wave, SpawnInfo info) =>
        GetHealthPctLeftForWave(info) <= 100 - wave.doneAtHealthPctLeft
        || HasLasted(wave.doneAfterTime)
        || HasLasted(_levelDef.DefaultWaveDoneAfterTime);

    /// <summary>
    /// A negative limit is switched off; 0 is reached at once.
    /// </summary>
    private bool HasLasted(float limit) => limit >= 0 && _waveTimer >= limit;

    private void CountClearedWaves()
    {
        foreach (var info in _spawnedWaves)
        {
            // Enemies may still be due in the current wave, even when all that it has sent so far are dead.
            var isSpawning = _curWave is not null && info == _spawnedWaves[^1];
            if (info.done || isSpawning || !WaveIsFullyCleared(info))
                continue;
            // Marks the wave as counted. Waves may be cleared out of order, so LastCleanedWave is
            // a count and not an index.
            info.done = true;
            LastCleanedWave++;
        }
    }

    private static bool WaveIsFullyCleared(SpawnInfo info) =>
        GetHealthPctLeftForWave(info) <= 0 && !info.evolutionsDone.ContainsValue(false);

    private static float GetHealthPctLeftForWave(SpawnInfo info)
    {
        float left = 0,
            total = 0;
        foreach (var character in info.characters)
        {
            // Characters that are gone drop out of both sums. One at 50 of 100 and a dead one at 0
            // of 100 give 25 percent, and 50 once the dead one is gone. With nobody left the
            // result is 0.
            if (!Exists(character))
                continue;
            left += character.Hitpoints;
            total += character.MaxHitpoints;
        }
        return total > 0 ? left / total * 100 : 0;
    }
}
