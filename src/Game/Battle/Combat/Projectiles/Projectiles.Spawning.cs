using CharacterAssets;
using Morrowen.Utils.Runtime.Extensions;
using Ticker;
using PowerTags = Combat.PowerTags;
using TeamId = CombatMaths.TeamId;

// Spawning on the server, between characters or points.
public sealed partial class Projectiles
{
    /// <summary>Spawns a projectile on the server and returns its ticket; 0 if it has no usable definition.</summary>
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
        SpawnInternal(
            from,
            from.Position,
            offset,
            to,
            to.Position,
            attacker,
            projectileId,
            powerDef,
            onKillPowerDef,
            flightPower,
            flightPathWidth,
            damageBookingTicket,
            tagsToPassAlong,
            teamMask,
            clusterTicket,
            readyInstantly
        );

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
        SpawnInternal(
            null,
            from,
            offset,
            to,
            to.Position,
            attacker,
            projectileId,
            powerDef,
            onKillPowerDef,
            flightPower,
            flightPathWidth,
            damageBookingTicket,
            tagsToPassAlong,
            teamMask,
            clusterTicket,
            readyInstantly
        );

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
        SpawnInternal(
            from,
            from.Position,
            offset,
            null,
            to,
            attacker,
            projectileId,
            powerDef,
            onKillPowerDef,
            flightPower,
            flightPathWidth,
            damageBookingTicket,
            tagsToPassAlong,
            teamMask,
            clusterTicket,
            readyInstantly
        );

    /// <summary>Spawns a projectile that is only for show. Its arrival does not end the booking.</summary>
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
            from,
            offset,
            to,
            attacker,
            projectileId,
            null,
            null,
            null,
            0,
            damageBookingTicket,
            tagsToPassAlong,
            TeamId.None,
            clusterTicket,
            readyInstantly
        );

    private uint SpawnInternal(
        CharacterGo? startGo,
        Vec2 from,
        Vec2 offset,
        CharacterGo? targetGo,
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
    )
    {
        _levelGo.AssertIsServer();
        var def = NewCharacterAssets.Instance?.GetProjectileDef(projectileId);
        if (def is not { Speed: > 0 })
        {
            var owner = startGo ?? attacker;
            Log.Combat.Error(
                $"Projectile {projectileId} {(def is null ? "not found" : "has no speed")} on character SID {owner?.SyncedObjectId} of type {owner?.TypeId}"
            );
            return INVALID_PROJECTILE_SPAWN_TICKET;
        }

        from += offset;
        if (targetGo is not null)
            to += targetGo.GetOverallDirectionAndSpeed() * (Vec2.Distance(from, to) / def.Speed * LeadFraction);
        var unit = TakeProjectileUnit(_nextProjectileSpawnTicket++, projectileId, def, from, to);
        unit.SpawnOffset = offset;
        unit.OriginalDistance = Vec2.Distance(from, to);
        unit.TargetGo = targetGo;
        unit.StartGo = startGo;
        unit.AttackerGo = attacker;
        unit.AttackerLevel = Exists(attacker) ? attacker.Level : 1;
        unit.CombatPower = powerDef;
        unit.OnKillCombatPower = onKillPowerDef;
        unit.FlightPower = flightPower;
        unit.FlightPathWidth = flightPathWidth;
        unit.DamageBookingTicket = damageBookingTicket;
        unit.TagsToPassAlong = tagsToPassAlong | PowerTags.Projectile;
        unit.TeamMask = teamMask;
        unit.PowerClusterTicket = clusterTicket;
        unit.ReadyInstantly = readyInstantly;
        _newProjectiles.Add(unit);
        if (readyInstantly)
            ReadyProjectile(unit.projectileSpawnTicket);
        return unit.projectileSpawnTicket;
    }
}
