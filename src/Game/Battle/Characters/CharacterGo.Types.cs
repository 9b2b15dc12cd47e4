public abstract partial class CharacterGo
{
    /// <summary>Takes the requested brain and returns the one to run.</summary>
    public delegate BrainId ResolveBrainPriority(BrainId requested);

    public enum LogicalPose : byte
    {
        Custom = 0,
        Idle = 1,
        Move = 2,
        CombatStand = 3,
        RelaxedStand = 4,
    }

    public enum ActSlotId : byte
    {
        None = 0,
        Idle = 1,
        Arrival = 2,
        Movement = 3,
        RegularAttack = 4,
        SpecialAbility = 5,
        OnDeathAbility = 6,
        PassiveAbility = 7,
        DeathAct = 8,
        Reaction = 9,
        Teleport = 10,
        MiniCut = 11,
        GhostHoverAroundTarget = 12,
        Emote = 13,
        GenericAction = 14,
    }

    public enum BrainId
    {
        None = 0,
        Arrival = 1,
        Sleeping = 2,
        Seek = 3,
        Fighting = 4,
        PassiveFighting = 5,
        Travelling = 6,
        Death = 7,
        SpecialAbility = 8,
        ExternalInfluence = 9,
        Guard = 10,
        HoldPosition = 11,
        SupportPosition = 12,
        DefendPosition = 13,
        StandOff = 14,
        Strolling = 15,
        Turnip = 16,
        StagedFight = 17,
        MiniCutActor = 18,
        Transform = 19,
        BrainDebug = 20,
        PassiveAbility = 21,
        LENGTH = 22,
    }

    public enum Emotes : byte
    {
        None = 0,
        StartEncounter = 1,
        EndEncounter = 2,
    }

    /// <summary>Who holds a request in the targeting priority gate.</summary>
    public enum PriorityChanger
    {
        Default = 0,
        CharacterSetup = 1,
        LevelSetup = 2,
        Acts = 3,
        LevelTriggers = 4,
        InvulnerableState = 5,
    }

    /// <summary>The style of a floating number.</summary>
    public enum DamageTextType
    {
        Damage = 0,
        Healing = 1,
        CritDamage = 2,
        CritHeal = 3,
        PassiveBonusHealing = 4,
    }

    public enum UiOwnerTypes
    {
        Normal = 0,
        Boss = 1,
        Hero = 2,
    }

    public enum UiOwnerAttitude
    {
        Friendly = 0,
        Hostile = 1,
    }

    public enum UiSpecialGfx
    {
        None = 0,
        Armored = 1,
    }

    public enum AliveState
    {
        Alive = 0,
        Dying = 1,
        Dead = 2,
    }

    public sealed class Path
    {
        public AStar.Path raw;

        /// <summary>The world points to walk, starting at the character's position.</summary>
        public Vec2[] optimized = [];
    }

    /// <summary>The name of a pose. Equal names are equal poses.</summary>
    public sealed class AnimationId(string? value)
    {
        public static readonly AnimationId Stand = new("Stand");
        public static readonly AnimationId Walk = new("Walk");
        public static readonly AnimationId Attack = new("Attack");
        public static readonly AnimationId Special = new("Special");
        public static readonly AnimationId Death = new("Death");
        public static readonly AnimationId CombatStand = new("CombatStand");
        public static readonly AnimationId CombatRun = new("CombatRun");
        public static readonly AnimationId Arrive = new("Arrive");
        public static readonly AnimationId Victory = new("Victory");

        private readonly string? _value = value;

        public static implicit operator string?(AnimationId? id) => id?._value;

        public static implicit operator AnimationId(string? name) => new(name);

        public override bool Equals(object? other) =>
            _value is not null
            && other switch
            {
                string name => name == _value,
                AnimationId id => id._value == _value,
                _ => false,
            };

        public override int GetHashCode() => _value?.GetHashCode() ?? 0;

        public override string ToString() => _value ?? "";
    }
}
