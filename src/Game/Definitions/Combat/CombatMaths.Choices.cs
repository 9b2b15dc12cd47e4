public static partial class CombatMaths
{
    /// <summary>Which defence weakens an attack.</summary>
    public enum AttackType
    {
        Normal = 0,
        Magical = 1,
        Psychic = 2,
    }

    public enum AreaShape
    {
        Circle = 0,
        Rect = 1,
        Cone = 2,
        Path = 3,
        Line = 4,
    }

    /// <summary>The order in which targets are taken when not all can be.</summary>
    public enum TargetFilter
    {
        HighestLevel = 0,
        ClosestToCenter = 1,
        FurthestFromCenter = 2,
        LowestHealthAbs = 3,
        HighestHealthAbs = 4,
        LowestHealthNormalized = 5,
        HighestHealthNormalized = 6,
        MostHealthMissingAbs = 7,
        LeastHealthMissingAbs = 8,
        Random = 9,
        Perpendicular = 10,
        None = 11,
    }

    /// <summary>With what a running spell moves.</summary>
    public enum FollowType
    {
        None = 0,
        Target = 1,
        Caster = 2,
        RemotelyControlled = 3,
    }

    /// <summary>The direction in which a hit throws its target.</summary>
    public enum DirectionType
    {
        Same = 0,
        ClosestSide = 1,
        Angle = 2,
        SourceCharacterAngle = 3,
    }

    public enum PullType
    {
        Constant = 0,
        Percentage = 1,
    }

    /// <summary>When a power casts the spell that follows it.</summary>
    public enum SpellConditions
    {
        Always = 0,
        NoTarget = 1,
        HasTarget = 2,
        HasTargetAlive = 3,
        HasTargetDead = 4,
    }
}
