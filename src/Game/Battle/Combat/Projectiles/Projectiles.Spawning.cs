/*
 * Creates projectiles on the server. Spawn checks the definition, works out start and goal, fills
 * a pooled unit and queues it for PackUpdate. The unit then flies at once or waits for
 * ReadyProjectile.
 */
using CharacterAssets;
using Morrowen.Utils.Runtime.Extensions;
using PowerTags = Combat.PowerTags;

// Spawning on the server.
public sealed partial class Projectiles
{
    /// <summary>Spawns a projectile on the server and returns its ticket; 0 if it has no usable definition.</summary>
    public uint Spawn(in SpawnArgs args)
    {
        _levelGo.AssertIsServer();
        var def = NewCharacterAssets.Instance?.GetProjectileDef(args.ProjectileId);
        // Flight times are divided by the speed, so a definition without a positive one is refused
        // before a unit or ticket is used.
        if (def is not { Speed: > 0 })
        {
            var owner = args.StartGo ?? args.Attacker;
            Log.Combat.Error(
                $"Projectile {args.ProjectileId} {(def is null ? "not found" : "has no speed")} on character SID {owner?.SyncedObjectId} of type {owner?.TypeId}"
            );
            return INVALID_PROJECTILE_SPAWN_TICKET;
        }

        var from = (args.StartGo?.Position ?? args.Start) + args.Offset;
        var to = args.Goal;
        if (args.TargetGo is { } target)
        {
            to = target.Position;
            // Leads a moving target: 600 away at speed 300 is 2 seconds, of which 0.75 counts, so
            // a target moving at 100 is led by 150.
            to += target.GetOverallDirectionAndSpeed() * (Vec2.Distance(from, to) / def.Speed * LeadFraction);
        }
        var unit = TakeProjectileUnit(_nextProjectileSpawnTicket++, args.ProjectileId, def, from, to);
        unit.SpawnOffset = args.Offset;
        // Measured to the led goal. A distance of 0 arrives on the first step.
        unit.OriginalDistance = Vec2.Distance(from, to);
        unit.TargetGo = args.TargetGo;
        unit.StartGo = args.StartGo;
        unit.AttackerGo = args.Attacker;
        unit.AttackerLevel = Exists(args.Attacker) ? args.Attacker.Level : 1;
        unit.CombatPower = args.Power;
        unit.OnKillCombatPower = args.OnKillPower;
        unit.FlightPower = args.FlightPower;
        unit.FlightPathWidth = args.FlightPathWidth;
        unit.DamageBookingTicket = args.DamageBookingTicket;
        unit.TagsToPassAlong = args.PowerTags | PowerTags.Projectile;
        unit.TeamMask = args.TeamMask;
        unit.PowerClusterTicket = args.PowerCluster;
        unit.ReadyInstantly = !args.WaitsForRelease;
        _newProjectiles.Add(unit);
        // Comes after the fields are filled, since the unit is active from here on.
        if (unit.ReadyInstantly)
            ReadyProjectile(unit.projectileSpawnTicket);
        return unit.projectileSpawnTicket;
    }
}
