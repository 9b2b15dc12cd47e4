/*
 * Answers who may target, help or own whom, from three tables: allies by team, opponents by team,
 * and the teams behind each map crew. A mode fills them at construction, through one of the Create
 * methods or its own calls to Affiliate, and the queries read them afterwards. Allies and
 * opponents are stored separately and for each team, so an alliance need not be mutual and two
 * teams can be neither.
 */
using LevelData;
using static CombatMaths;
using static CombatMaths.TeamId;

/// <summary>Who is allied with whom, and which team a map's crews belong to.</summary>
public abstract partial class GameModeBase
{
    /// <summary>The player team that a crew belongs to, if any, and the team in which its characters fight.</summary>
    public sealed record AiCrewLookup(TeamId PlayerLogic, TeamId EnemyTeam);

    /// <summary>
    /// The team must be a single affiliated one, as a missing key throws. In a single-player
    /// battle, SameTeam for EnemiesA gives HeroesA and EnemiesA; the two narrower filters split
    /// that into HeroesA and EnemiesA.
    /// </summary>
    public TeamId GetTeamMaskFromFilter(TeamId selfTeam, TargetTeam filter) =>
        filter switch
        {
            TargetTeam.OpponentTeam => _teamOpponents[selfTeam],
            TargetTeam.SameTeam => _teamAllies[selfTeam],
            TargetTeam.HeroesOnSameTeam => _teamAllies[selfTeam] & AllHeroes,
            TargetTeam.EnemiesOnSameTeam => _teamAllies[selfTeam] & AllEnemies,
            TargetTeam.Everyone => Everyone,
            _ => throw new NotImplementedException($"Unknown team filter {filter}"),
        };

    public TeamId GetTeamMaskFromFilter(CharacterGo character, TargetTeam filter) => GetTeamMaskFromFilter(character.Team, filter);

    public TeamId GetOpponentTeamMask(TeamId homeTeam) => _teamOpponents[homeTeam];

    /// <summary>
    /// Narrower than being an opponent: a rival's heroes are in the opponent mask but not in
    /// AllEnemies, so the answer for them is false.
    /// </summary>
    public bool IsEnemyOfPlayer(TeamId player, TeamId other) => IsTeamInMask(other, GetOpponentTeamMask(player) & AllEnemies);

    public virtual TeamId GetOwnerPlayerTeam(TeamId objectTeam) => ExpandToTrueTeam(objectTeam) & AllHeroes;

    public virtual TeamId GetTeamMaskOwnedByPlayer(TeamId playerTeam) => ExpandToTrueTeam(playerTeam);

    /// <summary>A team-mate's heroes and summons are friendly too.</summary>
    public virtual CharacterGo.UiOwnerAttitude GetTeamUiAttitude(TeamId sourceTeam, TeamId targetTeam)
    {
        // The target is traced to its owning player, because the ally masks of heroes hold heroes
        // and not summons. In co-op, EnemiesB leads to HeroesB, an ally of HeroesA. A source
        // without an entry simply has no allies.
        var targetsPlayer = ExpandToTrueTeam(targetTeam) & AllHeroes;
        return IsTeamInMask(targetTeam, ExpandToTrueTeam(sourceTeam)) || (targetsPlayer & _teamAllies.GetValueOrDefault(sourceTeam)) != 0
            ? CharacterGo.UiOwnerAttitude.Friendly
            : CharacterGo.UiOwnerAttitude.Hostile;
    }

    /// <summary>A player's summons fight in the enemy team that is allied to the player.</summary>
    public virtual TeamId CalculateSummonTeam(TeamId sourceTeam, Vec2 worldSummonPos) =>
        IsTeamInMask(sourceTeam, AllHeroes | AllSpells) ? GetAlliedEnemyTeam(sourceTeam) : sourceTeam;

    public TeamId ConvertCrewToEnemyTeam(AiCrew crew) => _aiCrewTranslator.GetValueOrDefault(crew)?.EnemyTeam ?? Enemies;

    /// <summary>
    /// HeroesA is the fallback only for a crew without an entry. A crew registered without an owner
    /// returns None.
    /// </summary>
    public TeamId ConvertCrewToPlayerTeam(AiCrew crew) => _aiCrewTranslator.GetValueOrDefault(crew)?.PlayerLogic ?? HeroesA;

    public AiCrew ConvertEnemyTeamToCrew(TeamId team) => FindCrew(lookup => lookup.EnemyTeam == team, AiCrew.DefaultEnemyCrew);

    public AiCrew ConvertPlayerTeamToCrew(TeamId team) => FindCrew(lookup => lookup.PlayerLogic == team, AiCrew.PlayerCrew1);

    /// <summary>The second crew is a third side, hostile to the player and to the ordinary enemies.</summary>
    protected void CreateSinglePlayerTeamAffiliations()
    {
        Affiliate(Enemies, AllPlayerA | EnemiesB, Enemies);
        // Heroes and spells list only the heroes as allies, while summons list the heroes and
        // themselves. A summon's SameTeam thus reaches the heroes, but theirs doesn't reach the
        // summon.
        Affiliate(HeroesA, Enemies | EnemiesB, HeroesA, SpellsA);
        Affiliate(HeroesA | EnemiesA, Enemies | EnemiesB, EnemiesA);
        Affiliate(EnemiesB, Enemies | AllPlayerA, EnemiesB);
        CreateCrews(None);
    }

    /// <summary>
    /// Each player opposes everything of the other as well as the ordinary enemies, which in turn
    /// fight both. The second crew belongs to player B.
    /// </summary>
    protected void CreateTwoPlayerTeamAffiliations()
    {
        Affiliate(Enemies, AllPlayerA | AllPlayerB, Enemies);
        Affiliate(HeroesA, Enemies | AllPlayerB, HeroesA, SpellsA);
        Affiliate(HeroesA | EnemiesA, Enemies | AllPlayerB, EnemiesA);
        Affiliate(HeroesB, Enemies | AllPlayerA, HeroesB, SpellsB);
        Affiliate(HeroesB | EnemiesB, Enemies | AllPlayerA, EnemiesB);
        CreateCrews(HeroesB);
    }

    /// <summary>
    /// Heroes and spells of both players support both squads. Summons support both squads and their
    /// own team, but not the team-mate's summons.
    /// </summary>
    protected void CreateTwoPlayerCoopTeamAffiliations()
    {
        Affiliate(Enemies, AllPlayerA | AllPlayerB, Enemies);
        Affiliate(HeroesA | HeroesB, Enemies, HeroesA, SpellsA, HeroesB, SpellsB);
        Affiliate(HeroesA | HeroesB | EnemiesA, Enemies, EnemiesA);
        Affiliate(HeroesA | HeroesB | EnemiesB, Enemies, EnemiesB);
    }

    /// <summary>Sets the allies and the opponents of each of the teams.</summary>
    protected void Affiliate(TeamId allies, TeamId opponents, params ReadOnlySpan<TeamId> teams)
    {
        // Entries are assigned, not merged, so a later call for the same team replaces both of its
        // masks.
        foreach (var team in teams)
        {
            _teamAllies[team] = allies;
            _teamOpponents[team] = opponents;
        }
    }

    /// <summary>
    /// The first player crew always belongs to HeroesA. Passing None leaves the second crew without
    /// a player while its characters still fight as EnemiesB.
    /// </summary>
    private void CreateCrews(TeamId ownerOfSecondCrew)
    {
        _aiCrewTranslator[AiCrew.DefaultEnemyCrew] = new AiCrewLookup(None, Enemies);
        _aiCrewTranslator[AiCrew.PlayerCrew1] = new AiCrewLookup(HeroesA, EnemiesA);
        _aiCrewTranslator[AiCrew.PlayerCrew2] = new AiCrewLookup(ownerOfSecondCrew, EnemiesB);
    }

    private AiCrew FindCrew(Func<AiCrewLookup, bool> matches, AiCrew fallback) =>
        _aiCrewTranslator.Where(entry => matches(entry.Value)).Select(static entry => entry.Key).FirstOrDefault(fallback);
}
