public partial class CharacterDef
{
    public enum CharacterSize
    {
        Small = 0,
        Medium = 1,
        Large = 2,
        ExtraLarge = 3,
        Huge = 4,
    }

    /// <summary>What a player points at to use the special ability; without anything the ability cannot be used.</summary>
    public enum TargetableType
    {
        None = 0,
        Position = 1,
        Character = 2,
        Cone = 3,
        Direction = 4,
        Path = 5,
        UseCatchArea = 6,
    }

    public enum HealthBarKind
    {
        Short = 0,
        Normal = 1,
        Long = 2,
        Large = 3,
    }

    /// <summary>When a character calls its group.</summary>
    public enum AlertOthersOnType
    {
        Never = 0,
        Threat = 1,
    }

    /// <summary>How the portrait sits on the hero screens.</summary>
    public struct HeroPortraitAdjustments
    {
        public Vec2 offset;
        public float scale;
    }
}
