/// <summary>Marks a member that developer tools may show.</summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class InspectAttribute : Attribute;
