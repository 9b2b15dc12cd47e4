/*
 * Offers Spawn with positional arguments by packing them into SpawnArgs and passing them to the
 * main Spawn, whose ticket, or 0 on failure, is returned. The overloads differ in whether the
 * start and the goal are a character or a point, and fields they leave out keep their defaults.
 * readyInstantly is inverted into WaitsForRelease: with false, the caller must keep the ticket and
 * later pass it to ReadyProjectile or CancelProjectile.
 */
using PowerTags = Combat.PowerTags;
using TeamId = CombatMaths.TeamId;

// The same with positional arguments, between characters or points. The last one is only for show.
public sealed partial class Projectiles
{
    /// <summary>
    /// From character to character. The start is the shooter's position plus the offset, and
    /// clients redo that sum with the shooter as they show it. The goal is led ahead of a moving
    /// target and then follows it in flight.
    /// </summary>
    public uint Spawn(
        CharacterGo from,
        Vec2 offset,
        CharacterGo to,
        CharacterGo? attacker,
        string projectileId,
        PowerDef? powerDef,
        PowerDef? onKillPowerDef,
        PowerDef? flightPower,
        float flightPathWidth,
        uint damageBookingTicket,
        PowerTags tagsToPassAlong,
        TeamId teamMask,
        uint clusterTicket,
        bool readyInstantly
    ) =>
        Spawn(
            new SpawnArgs
            {
                StartGo = from,
                Offset = offset,
                TargetGo = to,
                Attacker = attacker,
                ProjectileId = projectileId,
                Power = powerDef,
                OnKillPower = onKillPowerDef,
                FlightPower = flightPower,
                FlightPathWidth = flightPathWidth,
                DamageBookingTicket = damageBookingTicket,
                PowerTags = tagsToPassAlong,
                TeamMask = teamMask,
                PowerCluster = clusterTicket,
                WaitsForRelease = !readyInstantly,
            }
        );

    /// <summary>
    /// From a point to a character. With no StartGo, clients begin at the start position sent by
    /// the server and use no attachment point. The attacker is still credited, but has no influence
    /// on where the flight begins.
    /// </summary>
    public uint Spawn(
        Vec2 from,
        Vec2 offset,
        CharacterGo to,
        CharacterGo? attacker,
        string projectileId,
        PowerDef? powerDef,
        PowerDef? onKillPowerDef,
        PowerDef? flightPower,
        float flightPathWidth,
        uint damageBookingTicket,
        PowerTags tagsToPassAlong,
        TeamId teamMask,
        uint clusterTicket,
        bool readyInstantly
    ) =>
        Spawn(
            new SpawnArgs
            {
                Start = from,
                Offset = offset,
                TargetGo = to,
                Attacker = attacker,
                ProjectileId = projectileId,
                Power = powerDef,
                OnKillPower = onKillPowerDef,
                FlightPower = flightPower,
                FlightPathWidth = flightPathWidth,
                DamageBookingTicket = damageBookingTicket,
                PowerTags = tagsToPassAlong,
                TeamMask = teamMask,
                PowerCluster = clusterTicket,
                WaitsForRelease = !readyInstantly,
            }
        );

    /// <summary>
    /// From character to a point. With no TargetGo the aim is neither led nor updated, so the
    /// flight ends at the given point even if characters move. The sweep then has no target to
    /// leave out, so any living character of the team mask on the path can be hit.
    /// </summary>
    public uint Spawn(
        CharacterGo from,
        Vec2 offset,
        Vec2 to,
        CharacterGo? attacker,
        string projectileId,
        PowerDef? powerDef,
        PowerDef? onKillPowerDef,
        PowerDef? flightPower,
        float flightPathWidth,
        uint damageBookingTicket,
        PowerTags tagsToPassAlong,
        TeamId teamMask,
        uint clusterTicket,
        bool readyInstantly
    ) =>
        Spawn(
            new SpawnArgs
            {
                StartGo = from,
                Offset = offset,
                Goal = to,
                Attacker = attacker,
                ProjectileId = projectileId,
                Power = powerDef,
                OnKillPower = onKillPowerDef,
                FlightPower = flightPower,
                FlightPathWidth = flightPathWidth,
                DamageBookingTicket = damageBookingTicket,
                PowerTags = tagsToPassAlong,
                TeamMask = teamMask,
                PowerCluster = clusterTicket,
                WaitsForRelease = !readyInstantly,
            }
        );

    /// <summary>
    /// From a point to a character, without powers. Arrival returns before it touches the booking,
    /// so the ticket matters only if the projectile is cancelled with removeBooking while it waits.
    /// The path width stays 0, which turns off the sweep.
    /// </summary>
    public uint Spawn(
        Vec2 from,
        Vec2 offset,
        CharacterGo to,
        CharacterGo? attacker,
        string projectileId,
        uint damageBookingTicket,
        PowerTags tagsToPassAlong,
        uint clusterTicket,
        bool readyInstantly
    ) =>
        Spawn(
            new SpawnArgs
            {
                Start = from,
                Offset = offset,
                TargetGo = to,
                Attacker = attacker,
                ProjectileId = projectileId,
                DamageBookingTicket = damageBookingTicket,
                PowerTags = tagsToPassAlong,
                PowerCluster = clusterTicket,
                WaitsForRelease = !readyInstantly,
            }
        );
}
