namespace Morrowen.Utils.Runtime.Attributes;

/// <summary>Marks an enum whose values are flags.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class EnumBitMaskAttribute : Attribute;
