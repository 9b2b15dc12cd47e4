public sealed partial class Projectiles
{
    /// <summary>One pooled projectile. The powers exist only on the server, the sprite and the effects only on clients.</summary>
    private sealed class ProjectileUnit
    {
        /// <summary>A copy of the flight effect, which may weave around the line of flight.</summary>
        public readonly record struct Vfx(Effects.VfxHandle Effect, float CurveFrequency, float CurveMagnitude, bool LeftDirection);

        public readonly HashSet<CharacterGo> CharactersHitInFlight = [];
        public readonly List<Vfx> VfxList = [];

        public uint projectileSpawnTicket;
        public string ProjectileId = "";
        public ProjectileDef Def = null!;
        public bool ReadyInstantly;

        public Vec2 Start;
        public Vec2 SpawnOffset;
        public Vec2 Pos;

        /// <summary>The aim point at spawn.</summary>
        public Vec2 PredictedTargetPos;

        /// <summary>The aim point now; it follows a moving target.</summary>
        public Vec2 LastTargetPos;
        public Vec2 LastTargetDir;

        /// <summary>Fixed at spawn, so the flight takes the same time wherever the target goes.</summary>
        public float OriginalDistance;
        public float Progress;

        public CharacterGo? TargetGo;
        public CharacterGo? StartGo;
        public CharacterGo? AttackerGo;
        public int AttackerLevel;

        public PowerDef? CombatPower;
        public PowerDef? OnKillCombatPower;
        public PowerDef? FlightPower;

        /// <summary>0 hits nothing in flight.</summary>
        public float FlightPathWidth;
        public CombatMaths.TeamId TeamMask;
        public Combat.PowerTags TagsToPassAlong;
        public uint DamageBookingTicket;
        public uint PowerClusterTicket;

        public SpriteDrawer? Sprite;

        /// <summary>Clockwise from the x axis.</summary>
        public float AngleInDeg;

        public float FlownFraction => OriginalDistance > 0 ? MathTools.Clamp(Progress / OriginalDistance, 0, 1) : 1;
    }
}
