namespace Brightoak.Engine;

/// <summary>The order of a component's frame hooks: low numbers first, 0 by default.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class UpdateOrderAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}
