public static class SkeletonAnimationExtensions
{
    /// <summary>The first event of that name, or null.</summary>
    public static SkeletonEvent? FindEvent(this SkeletonAnimation animation, string name) =>
        Array.Find(animation.Events, moment => moment.Name == name);
}
