namespace Brightoak.Engine;

/// <summary>What happens at the ends of a <see cref="ScrollView"/>.</summary>
public enum ScrollMovement
{
    /// <summary>The content goes on without end.</summary>
    Free,

    /// <summary>The content can be pulled a little beyond its ends and springs back.</summary>
    Elastic,

    /// <summary>The content stops at its ends.</summary>
    Clamped,
}
