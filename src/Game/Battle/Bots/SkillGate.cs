namespace Bots;

/// <summary>Which optional behaviours a bot has: those that its personality names, else those that fit its skill.</summary>
internal static class SkillGate
{
    /// <summary>A maximum of 0 or less sets no upper bound.</summary>
    public static bool Enables<T>(T id, ICollection<T> included, ICollection<T> excluded, float skill, float minSkill, float maxSkill) =>
        included.Contains(id) || (!excluded.Contains(id) && skill >= minSkill && (maxSkill <= 0 || skill <= maxSkill));
}
