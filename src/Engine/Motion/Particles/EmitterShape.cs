namespace Brightoak.Engine;

/// <summary>Where an emitter's particles spawn, and their initial direction.</summary>
public enum EmitterShape
{
    /// <summary>At the emitter, upwards.</summary>
    Point,

    /// <summary>In a circle, away from its centre.</summary>
    Circle,

    /// <summary>On the base line of a cone that opens upwards.</summary>
    Cone,

    /// <summary>On the triangles of a mesh, upwards.</summary>
    Triangles,
}
