/*
 * Sets up a floor of the wave challenge, decides who wins, and passes progress to clients and
 * analytics. On the server, Update runs the waves and counts the cleared ones, and CheckGameOver
 * compares that count with the floor's number of waves. Clients get the count through UnpackUpdate
 * and derive the caption from it. Waves are counted within the floor, and ToWaveNumber turns them
 * into the numbers that players see. A kill may also pay a bonus, which OnCharacterDied hands to
 * ApplyKillBonus.
 */
using Network;
using Proto;
using static CombatMaths;
using static WaveChallengeLevelDef;
using Reason = GameOverProperties.ReasonType;

/// <summary>The heroes defend their ground against the waves of one floor, and win by clearing them all in time.</summary>
public sealed partial class GameModeWaveChallenge : GameModeBaseWithFlow
{
    private readonly WaveChallengeLevelDef _levelDef;
    private readonly int _wavesPerFloor;

    /// <summary>Counted from 0.</summary>
    private readonly int _currentFloor;
    /// <summary>
    /// The value of LastCleanedWave at a hero's death, by hero type; sent to clients with the
    /// analytics at game over.
    /// </summary>
    private ReplicatedStatCollection<CharacterTypeId> _heroDeathAtWave = new();
    private int _enemyKillCounter;
    /// <summary>
    /// The number last shown. It starts at 0, which no wave number equals, so the first caption is
    /// always set.
    /// </summary>
    private int _captionWave;

    public GameModeWaveChallenge(
        LevelGo levelGo,
        GameplayConfig gameplayConfig,
        WaveChallengeDescriptor descriptor,
        LevelConfigDef levelConfig,
        GameModeClientFlow? clientFlow
    )
        : base(levelGo, gameplayConfig, descriptor, levelConfig, clientFlow)
    {
        AllowLevelRestarts = false;
        AllowChangingGameSpeed = true;
        IsSquadOrderTimeoutEnabled = false;
        CreateSinglePlayerTeamAffiliations();
        _levelDef = descriptor.GetLevelDef(levelConfig) ?? throw RefuseLevel("It has no waves");
        // A target of 0 means no time limit and becomes infinity. If either time is negative, the
        // timers are left alone.
        if (levelGo.IsServer && _levelDef is { startTime: >= 0, targetTime: >= 0 and var target })
            Timers.SetServerStartAndTargetTime(
                _levelDef.startTime,
                target == 0 ? float.PositiveInfinity : target,
                true,
                "wave challenge level def"
            );
        LevelPhase.SetPreparePhaseTime(1);
        LevelPhase.SetCompletedPhaseTime(1);
        if (gameplayConfig.ParamsWaveChallenge is not { WavesPerFloor: > 0, CurrentFloor: >= 0 } parameters)
            throw RefuseLevel("The battle names no floor and number of waves");
        // Both values must be set before ChooseSequence, which picks by the floor.
        _wavesPerFloor = parameters.WavesPerFloor;
        _currentFloor = parameters.CurrentFloor;
        (_waveRandomSeed, _waveSequence) = ChooseSequence();
        // Starts with the waves of the floors below, so that the sequence carries on: with 10
        // waves per floor, floor index 2 starts at 20.
        _waveCount = WavesBelowThisFloor;
    }

    /// <summary>How many waves of this floor are cleared.</summary>
    public int LastCleanedWave { get; private set; }

    private int WavesBelowThisFloor => _wavesPerFloor * _currentFloor;

    public override string GetDebugPanelInfo() => "";

    public override void GetLevelResourceRequirements(ref LevelResourceSet set)
    {
        base.GetLevelResourceRequirements(ref set);
        // Covers all authored waves, whichever sequence is chosen.
        foreach (var spawn in _levelDef.Waves.SelectMany(static wave => wave.spawns))
            RequireCharacter(spawn.character, spawn.count, ref set);
    }

    public override void ServerCreateTeams()
    {
        base.ServerCreateTeams();
        var team = CreateTeam(TeamId.HeroesA, Vec2.Up, false, _centerBottomSpawnFallback, _centerTopDestFallback);
        team.StartingBehaviour = LevelData.SquadBehaviour.Defend;
        _teams[TeamId.HeroesA] = team;
    }

    public override void OnServerReady()
    {
        base.OnServerReady();
        // Must be done before the first TickWaves, because PickSpawner relies on a list that isn't
        // empty.
        FindSpawners();
    }

    public override bool SetCameraMode(CameraController cameraController, PlayerGo playerToFollow)
    {
        cameraController.SetFixedMode(GetTeamSpawnPoint(playerToFollow.Team));
        return true;
    }

    public override void Update(LevelGo.PauseMode pauseMode)
    {
        base.Update(pauseMode);
        if (_levelGo.IsClient)
            UpdateCaption();
        else if (!IsGameOver && pauseMode == LevelGo.PauseMode.NotPaused)
        {
            // Runs before the count: a wave that ends in this tick is no longer the current one
            // and can be counted straight away.
            TickWaves();
            CountClearedWaves();
        }
    }

    public override void OnCharacterDied(CharacterGo charGo, TeamId sourceTeam)
    {
        base.OnCharacterDied(charGo, sourceTeam);
        if (charGo.Team == TeamId.HeroesA)
            _heroDeathAtWave.AddInt(charGo.TypeId, LastCleanedWave);
        if (charGo.Team != TeamId.Enemies)
            return;
        _enemyKillCounter++;
        // The entry is removed even when the game is over; the bonus is just not applied then.
        if (_killBonus.Remove(charGo, out var bonus) && !IsGameOver)
            ApplyKillBonus(bonus, charGo);
    }

    public override void CheckGameOver()
    {
        base.CheckGameOver();
        // Defeat is checked before victory, so if the time runs out or the last hero falls as the
        // last wave is cleared, the enemies win.
        if (Timers.CheckTimesUp())
            EndGame(TeamId.Enemies, "Time ran out", false, Reason.Completed);
        else if (IsTeamDead(TeamId.HeroesA))
            EndGame(TeamId.Enemies, "Hero squad died", false, Reason.Completed);
        else if (LastCleanedWave == _wavesPerFloor)
        {
            EndGame(TeamId.AllPlayerA, "Finished after x waves", false, Reason.Completed);
            StartEndLevelSequence(EndLevelSequenceVariation.Victory, true, TeamId.None, TeamId.None);
        }
    }

    public override void AddModeSpecifics(ref GameResult result, TeamId team)
    {
        base.AddModeSpecifics(ref result, team);
        result.GameModeContext = _gameplayConfig.GameModeContext;
        result.WaveChallengeParams = new() { LastCleanedWave = LastCleanedWave };
    }

    public override void PackUpdate(TypedBinaryWriter writer)
    {
        base.PackUpdate(writer);
        // UnpackUpdate reads the two in this order.
        writer.WriteInt(_enemyKillCounter).WriteInt(LastCleanedWave);
    }

    public override void UnpackUpdate(TypedBinaryReader reader)
    {
        base.UnpackUpdate(reader);
        _enemyKillCounter = reader.ReadInt();
        LastCleanedWave = reader.ReadInt();
    }

    public override void OnSerializeAnalyticsAtAGameOver(TypedBinaryWriter writer)
    {
        base.OnSerializeAnalyticsAtAGameOver(writer);
        _heroDeathAtWave.Serialize(writer);
    }

    public override void OnDeserializeAnalyticsAtGameOver(TypedBinaryReader reader)
    {
        base.OnDeserializeAnalyticsAtGameOver(reader);
        // Replaces the client's own collection with the one the server wrote.
        _heroDeathAtWave = ReplicatedStatCollection<CharacterTypeId>.Deserialize(reader);
    }

    /// <summary>The run counts as won when all its waves are cleared, whatever the caller says.</summary>
    public override void GatherAnalytics(GameModeClientFlow? flow, string analyticsModeId, bool didWin, Reason reason)
    {
        // Without a battle-end event there is no play id to link to, so nothing more is stashed.
        if (StashBattleEndEvent(flow, "wave_mode", analyticsModeId, LastCleanedWave == _wavesPerFloor, reason) is not { } battleEnd)
            return;
        // With 10 waves per floor and floor index 2, three cleared waves give 23. None cleared
        // gives 21, because the number is raised to the floor's first wave.
        var data = new Dictionary<string, object?> { ["play_id"] = battleEnd["play_id"], ["wave_reached"] = ToWaveNumber(LastCleanedWave) };
        var heroes = AnalyticsToolsForGameplay.SortHeroListForAnalytics(GetPlayer(TeamId.HeroesA)?.Squad.Members ?? []);
        // Heroes that aren't in the local player's inventory are filtered out before numbering, so
        // the keys run on without gaps.
        foreach (
            var (index, hero) in heroes.Where(static hero => Init.Instance.Player.Inventory?.FindHero(hero.TypeId) is not null).Index()
        )
            data[$"hero_{index + 1}_death_wave"] = ToWaveNumber(
                (_heroDeathAtWave.TryGetInt(hero.TypeId, out var wave) ? wave : LastCleanedWave) + 1
            );
        flow?.StashAnalyticsData("wave_mode", data);
    }

    // The slot of a wave index that is no longer sent.
    protected override void DebugPackUpdate(TypedBinaryWriter writer) => writer.WriteInt(-1);

    /// <summary>
    /// Discards the number that DebugPackUpdate writes, so that the reader stays in step.
    /// </summary>
    protected override void DebugUnpackUpdate(TypedBinaryReader reader) => reader.ReadInt();

    /// <summary>Players see the waves numbered through all floors.</summary>
    private int ToWaveNumber(int waveOfFloor) => Math.Clamp(waveOfFloor, 1, _wavesPerFloor) + WavesBelowThisFloor;

    private void UpdateCaption()
    {
        // With 10 waves per floor, floor index 1 and three waves cleared, the caption reads 14/20.
        // After the last wave it stays at 20/20.
        var wave = ToWaveNumber(LastCleanedWave + 1);
        // While the level UI is missing, the number isn't remembered, so the next update tries
        // again.
        if (wave == _captionWave || _levelGo.ClientLevelScene is not { LevelUi: not null } scene)
            return;
        _captionWave = wave;
        scene.SetLocalizedLevelCaption(LocalizationEntries.UI_WAVE_NUMBER, $"{wave}/{ToWaveNumber(_wavesPerFloor)}");
    }

    private void ApplyKillBonus(BonusDef bonus, CharacterGo victim)
    {
        var player = GetPlayer(TeamId.HeroesA)!;
        switch (bonus.Bonus)
        {
            case BonusDef.BonusType.Time:
                Timers.ApplyBonusTime(bonus.Value);
                break;
            case BonusDef.BonusType.GiveHealth:
                player.GiveHeroHealth(bonus.Value);
                // The announcement shows a percentage: a value of 0.25 appears as 25.
                Announce("gm:wave_challenge_hero_health", UiEventArg.FloatValue(bonus.Value * 100));
                break;
            case BonusDef.BonusType.GiveMana:
                player.GiveMana(bonus.Value);
                Announce("gm:wave_challenge_earned_mana", UiEventArg.FloatValue(bonus.Value));
                break;
            case BonusDef.BonusType.GiveHeroCharge:
                player.GiveHeroCharge(bonus.Value);
                Announce("gm:wave_challenge_full_charge");
                break;
            case BonusDef.BonusType.MirrorSpawn:
                // The value scales the victim's level, rounded down but at least 1: 0.5 of level 7
                // gives 3, and 0.1 gives 1. Without a positive value the copy has the victim's
                // level.
                var level = bonus.Value > 0 ? Math.Max(1, (int)(bonus.Value * victim.Level)) : victim.Level;
                // The copy appears where the victim died. It isn't passed to a SpawnInfo here,
                // unlike the enemies that a wave spawns.
                SpawnEnemy(victim.TypeId.ToString(), level, victim.Position, GetTeamDestination(TeamId.HeroesA), TeamId.EnemiesA);
                break;
            default:
                Log.GameMode.Error($"Unknown kill bonus {bonus.Bonus}");
                break;
        }
    }
}
