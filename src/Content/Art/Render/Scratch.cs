using System.Numerics;

namespace Brightoak.Content.Art;

/// <summary>The working pictures of one thread, kept from one drawing to the next.</summary>
internal sealed class Scratch
{
    [ThreadStatic]
    private static Scratch? _current;

    /// <summary>Group of the solid seen at a sub-pixel, -1 where there is nothing.</summary>
    public int[] Part = [];
    public int[] Hit = [];
    public int[] Source = [];
    public float[] Depth = [];
    public float[] Gap = [];
    public Vector3[] Color = [];
    public Vector3[] Lined = [];

    public static Scratch For(int size)
    {
        var scratch = _current ??= new Scratch();
        if (scratch.Part.Length < size)
        {
            scratch.Part = new int[size];
            scratch.Hit = new int[size];
            scratch.Source = new int[size];
            scratch.Depth = new float[size];
            scratch.Gap = new float[size];
            scratch.Color = new Vector3[size];
            scratch.Lined = new Vector3[size];
        }

        Array.Fill(scratch.Part, -1, 0, size);
        return scratch;
    }
}
