/*
 * Keeps two tallies that OnCharacterDied raises: deaths per team, and kills per attacker and
 * defender. PackUpdate sends both tables whole and UnpackUpdate replaces the receiver's copies, so
 * the queries work there as well.
 */
using Network;
using static CombatMaths;

/// <summary>Counts deaths by team and kills by pair of teams. Queries take masks.</summary>
public sealed class KillCounter(GameModeBase gameMode) : GameModeComponent(gameMode)
{
    private readonly OrderedDictionary<(TeamId Attacker, TeamId Defender), int> _teamCounters = [];
    private readonly OrderedDictionary<TeamId, int> _deathCounters = [];

    public void OnCharacterDied(TeamId attackerTeam, TeamId defenderTeam)
    {
        // A death without an attacker raises only the death count, so a team's deaths can exceed
        // the kills recorded against it.
        if (attackerTeam != TeamId.None)
            _teamCounters[(attackerTeam, defenderTeam)] = _teamCounters.GetValueOrDefault((attackerTeam, defenderTeam)) + 1;
        _deathCounters[defenderTeam] = _deathCounters.GetValueOrDefault(defenderTeam) + 1;
    }

    public int GetDeathCount(TeamId teamId)
    {
        var sum = 0;
        foreach (var (team, count) in _deathCounters)
            sum += (team & teamId) != 0 ? count : 0;
        return sum;
    }

    public int GetKillCount(TeamId attackerTeam, TeamId defenderTeam)
    {
        var sum = 0;
        foreach (var ((attacker, defender), count) in _teamCounters)
            sum += (attacker & attackerTeam) != 0 && (defender & defenderTeam) != 0 ? count : 0;
        return sum;
    }

    public override void PackUpdate(TypedBinaryWriter writer)
    {
        PackTable(
            writer,
            _teamCounters,
            static (w, teams, count) =>
            {
                w.WriteUInt((uint)teams.Attacker);
                w.WriteUInt((uint)teams.Defender);
                w.WriteUInt(count);
            }
        );
        PackTeamCounts(writer, _deathCounters);
    }

    public override void UnpackUpdate(TypedBinaryReader reader)
    {
        _teamCounters.Clear();
        // The tuple is evaluated left to right and before the value, so the reads follow the
        // written order: attacker, defender, count.
        for (var left = reader.ReadByte(); left > 0; left--)
            _teamCounters[((TeamId)reader.ReadUInt(), (TeamId)reader.ReadUInt())] = (int)reader.ReadUInt();
        UnpackTeamCounts(reader, _deathCounters);
    }
}
