public sealed partial class Projectiles
{
    /// <summary>What a projectile is spawned with.</summary>
    public struct SpawnArgs
    {
        public required string ProjectileId;

        /// <summary>The character that it starts at. Without one it starts at <see cref="Start"/>.</summary>
        public CharacterGo? StartGo;
        public Vec2 Start;
        public Vec2 Offset;

        /// <summary>The character that it homes on. Without one it flies to <see cref="Goal"/>.</summary>
        public CharacterGo? TargetGo;
        public Vec2 Goal;

        /// <summary>Who the powers are credited to.</summary>
        public CharacterGo? Attacker;

        /// <summary>Resolved on arrival. Without one the projectile is only for show, and its arrival ends no booking.</summary>
        public PowerDef? Power;
        public PowerDef? OnKillPower;

        /// <summary>Resolved on each character of <see cref="TeamMask"/> that the flight touches.</summary>
        public PowerDef? FlightPower;
        public float FlightPathWidth;
        public CombatMaths.TeamId TeamMask;

        public uint DamageBookingTicket;
        public Combat.PowerTags PowerTags;
        public uint PowerCluster;

        /// <summary>Keeps it from flying until <see cref="ReadyProjectile"/>.</summary>
        public bool WaitsForRelease;
    }
}
