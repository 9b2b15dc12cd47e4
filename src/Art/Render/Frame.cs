using System.Numerics;

namespace Brightoak.Art;

/// <summary>A position and an orientation; everything is placed relative to one of these.</summary>
internal readonly record struct Frame(Vector3 Origin, Quaternion Turn)
{
    public static readonly Frame World = new(Vector3.Zero, Quaternion.Identity);

    public Vector3 Point(float x, float y, float z) => Point(new Vector3(x, y, z));

    public Vector3 Point(Vector3 local) => Origin + Vector3.Transform(local, Turn);

    public Vector3 Direction(Vector3 local) => Vector3.Transform(local, Turn);

    /// <summary>A child frame, turned by yaw (about Y), pitch (about X) and roll (about Z), in degrees.</summary>
    public Frame Child(float x, float y, float z, float yaw = 0, float pitch = 0, float roll = 0) =>
        new(Point(x, y, z), Turn * Angles(yaw, pitch, roll));

    public static Quaternion Angles(float yaw, float pitch, float roll) =>
        Quaternion.CreateFromYawPitchRoll(float.DegreesToRadians(yaw), float.DegreesToRadians(pitch), float.DegreesToRadians(roll));

    /// <summary>A frame whose Y axis runs along a direction; Z stays as close as possible to the hint.</summary>
    public static Frame Along(Vector3 origin, Vector3 direction, Vector3 forwardHint)
    {
        var y = Vector3.Normalize(direction);
        var x = Vector3.Cross(y, forwardHint);
        x = Vector3.Normalize(x.LengthSquared() < 1e-5f ? Vector3.Cross(y, new Vector3(0.31f, 0.2f, 0.93f)) : x);
        var z = Vector3.Cross(x, y);
        return new Frame(
            origin,
            Quaternion.CreateFromRotationMatrix(new Matrix4x4(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1))
        );
    }
}
