using System.Numerics;

namespace Brightoak.Art;

/// <summary>One thread's scratch buffers, reused between drawings.</summary>
internal sealed class Scratch
{
    // Weak, or every thread that once drew a large image would keep tens of megabytes.
    [ThreadStatic]
    private static WeakReference<Scratch>? s_current;

    /// <summary>Group of the solid seen at a sub-pixel, -1 where there is nothing.</summary>
    public int[] Part = [];
    public int[] Hit = [];
    public int[] Source = [];
    public float[] Depth = [];
    public float[] Gap = [];
    public Vector3[] Color = [];

    /// <summary>For each pixel: where its rays start, and what its middle one met.</summary>
    public float[] Start = [];
    public float[] MiddleDepth = [];
    public int[] MiddleHit = [];

    /// <summary>For each cell: the solids that its rays may meet, followed by those that throw light or shadow on them.</summary>
    public readonly List<(int X, int Y, int First, int Touched, int Near, float Back)> Cells = [];
    public readonly List<int> Solids = [];

    public static Scratch For(int size)
    {
        if (s_current is null || !s_current.TryGetTarget(out var scratch))
            s_current = new WeakReference<Scratch>(scratch = new Scratch());
        if (scratch.Part.Length < size)
        {
            scratch.Part = new int[size];
            scratch.Hit = new int[size];
            scratch.Source = new int[size];
            scratch.Depth = new float[size];
            scratch.Gap = new float[size];
            scratch.Color = new Vector3[size];
            scratch.Start = new float[size];
            scratch.MiddleDepth = new float[size];
            scratch.MiddleHit = new int[size];
        }

        scratch.Cells.Clear();
        scratch.Solids.Clear();
        Array.Fill(scratch.Part, -1, 0, size);
        Array.Fill(scratch.MiddleHit, -1, 0, size);
        return scratch;
    }
}
