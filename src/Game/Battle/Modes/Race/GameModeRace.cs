/*
 * Runs the rules of the race. The constructor sets who fights whom; on the server
 * OnServerPlayersCreated then picks each player's modifiers, and OnServerReady finds the two bases
 * and applies them. The bases' ids and positions reach clients through PackSpawn and UnpackSpawn,
 * and CheckGameOver ends the race when one of the bases is dead. A summon on the rival's track
 * changes team, and the ownership and attitude overrides still tie it to the player who summoned
 * it.
 */
using LevelData;
using Network;
using Proto;
using static CombatMaths;
using static CombatMaths.TeamId;
using BonusLevelType = Proto.GameplayConfig.Types.RaceModeParams.Types.BonusLevelType;

/// <summary>
/// Two players fight up separate tracks, each towards a base of its own, and reach each other only with spells and summons. Teams C and
/// D are the enemies on the tracks of A and B; team E is what B summons onto A's track, and F the reverse.
/// </summary>
public sealed partial class GameModeRace : Brightoak.BaseAssaultGameMode
{
    /// <summary>
    /// How far behind the squad's rear a respawn is aimed, against the direction in which the team
    /// runs.
    /// </summary>
    private const float RespawnSetBack = 300;

    private readonly RaceModeLevelDef? _levelDef;
    private readonly GameplayConfig.Types.RaceModeParams? _params;

    // The bases that the players have to destroy.
    private SyncedObjectId _playerABase;
    private SyncedObjectId _playerBBase;
    /// <summary>
    /// Stored when the base is set up and sent with the spawn data, so a client can measure the
    /// track without looking up the base.
    /// </summary>
    private Vec2 _playerABasePos;
    private Vec2 _playerBBasePos;
    /// <summary>
    /// Chosen on the server and not packed for clients; null when no bonus applies.
    /// </summary>
    private RaceModePlayerModifiers? _playerAMod;
    private RaceModePlayerModifiers? _playerBMod;

    public GameModeRace(
        LevelGo levelGo,
        GameplayConfig gameplayConfig,
        GameModeDescriptor descriptor,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    )
        : base(levelGo, gameplayConfig, descriptor, levelConfig, flow)
    {
        _levelDef = levelConfig.RaceMode;
        _params = gameplayConfig.ParamsRaceMode;
        // Without race parameters both options are off.
        IsAutoPlayEnabled = _params is { ForceEnableAutoPlay: true };
        AllowChangingGameSpeed = _params is { ForceAllowChangingGameSpeed: true };
        Affiliate(Enemies, None, Enemies);
        AffiliateTrack(HeroesA, SpellsA, EnemiesA, EnemiesC, EnemiesE, HeroesB | EnemiesB);
        AffiliateTrack(HeroesB, SpellsB, EnemiesB, EnemiesD, EnemiesF, HeroesA | EnemiesA);
        _aiCrewTranslator[AiCrew.DefaultEnemyCrew] = new AiCrewLookup(None, Enemies);
        _aiCrewTranslator[AiCrew.PlayerCrew1] = new AiCrewLookup(HeroesA, EnemiesD);
        _aiCrewTranslator[AiCrew.PlayerCrew2] = new AiCrewLookup(HeroesB, EnemiesC);
    }

    public override void OnServerPlayersCreated()
    {
        base.OnServerPlayersCreated();
        // Missing parameters count as Invalid and so take the trophy bonus. The condition covers
        // both values of that case: without a bonus no case matches and the modifiers stay null.
        switch (_params?.BonusLevelType ?? BonusLevelType.Invalid)
        {
            case BonusLevelType.Invalid or BonusLevelType.AvgTrophyProgress when _mpAvgTrophies?.RaceMode is { } bonus:
                _playerAMod = new RaceModePlayerModifiers { TowerMod = bonus.TowerMod, EnemyMod = bonus.EnemyMod };
                _playerBMod = _playerAMod;
                break;
            case BonusLevelType.Override:
                // The parameters can't be null here, since null has already become Invalid above;
                // missing overrides still give null modifiers.
                _playerAMod = _params!.Overrides?.PlayerAMods;
                _playerBMod = _params.Overrides?.PlayerBMods;
                break;
        }
    }

    /// <summary>
    /// Has to follow OnServerPlayersCreated, because the tower modifiers chosen there are applied
    /// to the bases here.
    /// </summary>
    public override void OnServerReady()
    {
        base.OnServerReady();
        (_playerABase, _playerABasePos) = SetUpBase(EnemiesC, _playerAMod);
        (_playerBBase, _playerBBasePos) = SetUpBase(EnemiesD, _playerBMod);
    }

    public override bool CharacterIsSpecialNpc(CharacterGo c) =>
        c.SyncedObjectId == _playerABase || c.SyncedObjectId == _playerBBase || base.CharacterIsSpecialNpc(c);

    /// <summary>
    /// Only the enemies native to a track take the bonus of the player who runs it; summons in
    /// teams E and F keep their level.
    /// </summary>
    public override int ModifyNonHeroLevel(TeamId team, int characterLevel, string tags) =>
        team switch
        {
            EnemiesC => ModifyCharacterLevel(characterLevel, _playerAMod?.EnemyMod),
            EnemiesD => ModifyCharacterLevel(characterLevel, _playerBMod?.EnemyMod),
            _ => characterLevel,
        };

    /// <summary>What a player summons onto the other player's track fights against that player.</summary>
    public override TeamId CalculateSummonTeam(TeamId sourceTeam, Vec2 worldSummonPos)
    {
        // Only what heroes and spells summon can change sides; other summoners pass on their own
        // team.
        if (!IsTeamInMask(sourceTeam, AllHeroes | AllSpells))
            return sourceTeam;
        var allied = GetAlliedEnemyTeam(sourceTeam);
        var cell = LevelGo.ToPathFinderTile(worldSummonPos);
        // A position off the path grid has no island to look up, so this check comes before
        // IslandId.
        if (!_levelGo.PathFinder.IsValidCoordinate(cell))
            return allied;
        var owners = Registry.GetPlayersOnPathfinderIsland(_levelGo.PathFinder.IslandId(cell)).ToList();
        // If the summoner is among the players on the island, the summon stays allied, even when
        // the rival is there too.
        if (owners.Count == 0 || owners.Exists(player => IsTeamInMask(player.Team, ExpandToTrueTeam(sourceTeam))))
            return allied;
        // The mask cuts the track owner's opponents down to the summon teams: what A summons onto
        // B's track joins F.
        return GetOpponentTeamMask(owners[^1].Team) & (AllPlayerE | AllPlayerF);
    }

    /// <summary>
    /// E and F fight on one player's track but belong to the other. GetTeamMaskOwnedByPlayer holds
    /// the same pairs the other way round, so a change to one needs the same change to the other.
    /// </summary>
    public override TeamId GetOwnerPlayerTeam(TeamId objectTeam) =>
        objectTeam switch
        {
            EnemiesE => HeroesB,
            EnemiesF => HeroesA,
            _ => base.GetOwnerPlayerTeam(objectTeam),
        };

    public override TeamId GetTeamMaskOwnedByPlayer(TeamId playerTeam) =>
        base.GetTeamMaskOwnedByPlayer(playerTeam)
        | playerTeam switch
        {
            HeroesA => EnemiesF,
            HeroesB => EnemiesE,
            _ => None,
        };

    /// <summary>
    /// A player sees the summons sent to the rival's track as friendly; other pairs, including
    /// these two reversed, are left to the base class.
    /// </summary>
    public override CharacterGo.UiOwnerAttitude GetTeamUiAttitude(TeamId sourceTeam, TeamId targetTeam) =>
        (IsTeamInMask(sourceTeam, AllPlayerA) && IsTeamInMask(targetTeam, AllPlayerF))
        || (IsTeamInMask(sourceTeam, AllPlayerB) && IsTeamInMask(targetTeam, AllPlayerE))
            ? CharacterGo.UiOwnerAttitude.Friendly
            : base.GetTeamUiAttitude(sourceTeam, targetTeam);

    /// <summary>In the middle of the track, a little behind the squad.</summary>
    public override bool PickRandomRespawnPoint(TeamId teamA, Vec2 fallback, ref Vec2 spawnPos)
    {
        _levelGo.AssertIsServer();
        var team = _teams[teamA];
        // The x comes from the middle of the destination area and the y from the squad's rear.
        // With a rear of (500, 2000) and a direction of (0, 1) the trace below runs to (500,
        // 1700). The team must have a player.
        var rear = new Vec2(team.DestinationArea.Center.x, team.Player!.Squad.SquadBackY);
        // Near the start of the track the point behind the squad lies outside it.
        _levelGo.TraceCollision(rear, rear - team.DirectionVector * RespawnSetBack, true, ref spawnPos);
        return true;
    }

    public override bool SetCameraMode(CameraController cameraController, PlayerGo playerToFollow)
    {
        cameraController.SetFollowSquadFront(
            playerToFollow.Squad,
            GetMirrorWorldTeamDirectionVector(playerToFollow.Team),
            GetTeamSpawnPoint(playerToFollow.Team)
        );
        return true;
    }

    /// <summary>A tie goes to player A.</summary>
    public override void CheckGameOver()
    {
        // A base that can't be found gives null, which doesn't count as dead, so it never decides
        // the race.
        base.CheckGameOver();
        if (FindCharacter(_playerABase)?.IsDead() == true)
            WinByBaseKill(HeroesA);
        else if (FindCharacter(_playerBBase)?.IsDead() == true)
            WinByBaseKill(HeroesB);
    }

    public override void AddModeSpecifics(ref GameResult result, TeamId team)
    {
        base.AddModeSpecifics(ref result, team);
        // Each base is stored under the player who has to destroy it, so the opponent's target is
        // the other player's entry.
        var opponentsTarget = FindCharacter(IsTeamInMask(team, AllPlayerA) ? _playerBBase : _playerABase);
        // Rounding down keeps 100 for an undamaged base: 0.999 gives 99. A base that can't be
        // found counts as full health.
        result.ParamsRacing = new() { PctOppTowerHealthLeft = MathF.Floor(100 * (opponentsTarget?.HealthNormalised ?? 1)) };
    }

    /// <summary>
    /// UnpackSpawn reads these values in the same order, after the base's data; a value added to
    /// one must be added at the same place in the other.
    /// </summary>
    public override void PackSpawn(TypedBinaryWriter writer)
    {
        base.PackSpawn(writer);
        writer.WriteSyncedObjectId(_playerABase);
        writer.WriteSyncedObjectId(_playerBBase);
        writer.WriteVector2(_playerABasePos);
        writer.WriteVector2(_playerBBasePos);
    }

    public override void UnpackSpawn(TypedBinaryReader reader)
    {
        base.UnpackSpawn(reader);
        _playerABase = reader.ReadSyncedObjectId();
        _playerBBase = reader.ReadSyncedObjectId();
        _playerABasePos = reader.ReadVector2();
        _playerBBasePos = reader.ReadVector2();
    }

    /// <summary>
    /// Sets the relations on one track from its runner's side; the constructor calls it once for
    /// each player with the roles swapped. For A, the enemies are C, the intruders E and the rivals
    /// B's heroes and allies.
    /// </summary>
    private void AffiliateTrack(TeamId heroes, TeamId spells, TeamId summons, TeamId enemies, TeamId intruders, TeamId rivals)
    {
        Affiliate(heroes, enemies | intruders, heroes);
        // Only this rule names the rivals: spells can strike the other player's side, while heroes
        // and summons have foes only among the enemies and intruders.
        Affiliate(heroes, enemies | intruders | rivals, spells);
        Affiliate(heroes | summons, enemies | intruders, summons);
        Affiliate(enemies, heroes | summons, enemies);
        Affiliate(intruders, heroes | summons, intruders);
    }

    private (SyncedObjectId, Vec2) SetUpBase(TeamId team, RaceModePlayerModifiers? modifiers)
    {
        // Without a tag or a matching character the error is logged and the race goes on with a
        // default id and a zero position for this base.
        if (string.IsNullOrEmpty(_levelDef?.BaseTag) || Registry.FindFirstCharacter(_levelDef.BaseTag, team) is not { } target)
        {
            Log.GameMode.Error($"The race has no base of team {team}");
            return default;
        }
        SetUpBuilding(target, modifiers?.TowerMod);
        return (target.SyncedObjectId, target.Position);
    }
}
