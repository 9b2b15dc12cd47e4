namespace Morrowen.Utils.Runtime.Attributes;

/// <summary>Marks a value that an editor shows but does not change.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class ReadOnlyAttribute : Attribute;
