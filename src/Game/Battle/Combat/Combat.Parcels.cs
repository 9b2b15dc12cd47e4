public partial class Combat
{
    public static readonly ResolvePowerParcel NonePowerParcel = ResolvePowerParcel.NonePowerParcel;
    public static readonly DamageParcel NoneDamageParcel = DamageParcel.NoneDamageParcel;

    public struct DamageStruct
    {
        public static readonly DamageStruct Zero = default;

        public float AttackDamage;

        /// <summary>What a critical hit adds to the attack damage.</summary>
        public float CriticalDamage;

        /// <summary>Flat damage that defence does not lower.</summary>
        public float DirectDamage;
        public CombatMaths.AttackType DamageType;

        /// <summary>Whether critical resistance lowered the critical part.</summary>
        public bool CriticalDamageReduced;

        public readonly float TotalDamage => AttackDamage + CriticalDamage + DirectDamage;

        public void Multiply(float m)
        {
            AttackDamage *= m;
            CriticalDamage *= m;
            DirectDamage *= m;
        }
    }

    /// <summary>A request to resolve a power.</summary>
    public struct ResolvePowerParcel
    {
        public static readonly ResolvePowerParcel NonePowerParcel = new() { _isNone = true };

        public CharacterGo? Target;
        public AimResult Aim;
        public PowerDef? Power;

        /// <summary>The booking that the resolution ends; 0 for none.</summary>
        public uint DamageBookingTicket;
        public PowerTags PowerTags;
        public uint PowerCluster;

        /// <summary>Null for players' spells and map effects.</summary>
        public CharacterGo? Attacker;
        public int AttackerLevel;
        public CombatMaths.TeamId AttackerTeam;
        public MagicInstanceGo? AttackerSpell;

        private bool _isNone;

        public readonly bool IsNone() => _isNone;
    }

    /// <summary>A hit as its victim receives it.</summary>
    public struct DamageParcel
    {
        public static readonly DamageParcel NoneDamageParcel = new() { _isNone = true };

        public DamageStruct Damage;
        public SyncedObjectId SourceId;
        public CharacterGo? SourceCharacter;
        public CombatMaths.TeamId SourceTeam;
        public PowerTags PowerTags;
        public Vec2 Direction;

        private bool _isNone;

        public readonly bool IsNoneParcel() => _isNone;
    }

    public sealed class SideEffectParcel
    {
        public SyncedObjectId SourceId;
        public CombatMaths.SideEffectId SideEffectId;
        public bool IsTargetImmune;
    }
}
