namespace Proto.Math;

/// <summary>The flat form holds x and y of the position, the rotation and the scale, in this order.</summary>
public sealed partial class Uniform2dTRS
{
    public static (float X, float Y, float Z, float W) Identity => (0, 0, 0, 1);

    public void ToFloat(out float x, out float y, out float z, out float w) => (x, y, z, w) = ToVector4();

    public (float X, float Y, float Z, float W) ToVector4() => (Position?.X ?? 0, Position?.Y ?? 0, RotationDegrees, Scale);

    public void FromVector4((float X, float Y, float Z, float W) flat) => FromFloat(flat.X, flat.Y, flat.Z, flat.W);

    /// <summary>A position of zero is written only where there is one already.</summary>
    public void FromFloat(float x, float y, float z, float w)
    {
        if (Position != null)
            (Position.X, Position.Y) = (x, y);
        else if (x != 0 || y != 0)
            Position = Vec2.Create(x, y);

        RotationDegrees = z;
        Scale = w;
    }
}
