namespace Brightoak.UI;

/// <summary>Marks a non-nullable field of a template that code fills after the builder has run.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SetLaterAttribute : Attribute;
