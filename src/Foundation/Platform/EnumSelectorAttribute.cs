namespace Morrowen.Utils.Runtime.Attributes;

/// <summary>Marks an enumeration that is chosen from a list.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class EnumSelectorAttribute : Attribute;
