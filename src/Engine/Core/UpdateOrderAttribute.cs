namespace Brightoak.Engine;

/// <summary>The turn of a component's frame hooks: low numbers first, 0 where nothing is said.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class UpdateOrderAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}
