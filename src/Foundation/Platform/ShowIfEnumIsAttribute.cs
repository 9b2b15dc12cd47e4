namespace Morrowen.Utils.Runtime.Attributes;

/// <summary>Marks a value that matters only while an enumeration beside it has a certain value.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class ShowIfEnumIsAttribute(string fieldName, string fieldValue) : Attribute
{
    public readonly string fieldName = fieldName;
    public readonly string fieldValue = fieldValue;
}
