using System.Runtime.InteropServices;

namespace Brightoak.Engine;

/// <summary>A vertex with all its material parameters, so that a change of material never breaks a batch.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex
{
    /// <summary>Pixels from the lower left of the camera's area; in meshes on the device, the mesh's own units.</summary>
    public float X,
        Y;

    /// <summary>Fractions of the page from its upper left.</summary>
    public float U,
        V;

    /// <summary>Four bytes, red lowest. Alpha is multiplied in already.</summary>
    public uint Tint;

    /// <summary>A colour laid over the sprite; its alpha is the strength.</summary>
    public uint Flash;

    /// <summary>The page, the <see cref="LookKind"/> and two settings of it.</summary>
    public byte Page,
        Kind,
        SettingA,
        SettingB;

    /// <summary>Strengths of the character states, and the row of the ramp that replaces colours, 0 for no ramp.</summary>
    public byte Frozen,
        Enraged,
        Ghostly,
        Ramp;
}
