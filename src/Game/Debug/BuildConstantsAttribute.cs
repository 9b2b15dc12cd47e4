namespace Kessa.Buildtool;

/// <summary>Tells build tools which source file holds the build's identity.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class BuildConstantsAttribute(string sourceFilePath) : Attribute
{
    public readonly string sourceFilePath = sourceFilePath;
}
