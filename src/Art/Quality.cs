namespace Brightoak.Art;

/// <summary>The size at which character sprites are drawn.</summary>
public enum Quality
{
    Low,
    High,
}
