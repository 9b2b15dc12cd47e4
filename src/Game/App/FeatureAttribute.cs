namespace Brightoak;

/// <summary>
/// Marks a static class whose <c>Register()</c> is called once at start-up, before the first scene loads. Each feature folder has one, which
/// registers its scenes, templates and developer scenes. It must be cheap and must not depend on the order of the features.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class FeatureAttribute : Attribute;
