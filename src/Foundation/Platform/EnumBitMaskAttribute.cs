namespace Morrowen.Utils.Runtime.Attributes;

/// <summary>Marks an enumeration whose values are bits that can be set together.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class EnumBitMaskAttribute : Attribute;
