namespace Morrowen.Utils.Runtime.Extensions;

/// <summary>2D positions. In a battle, a higher y is further back.</summary>
public static class TransformExtensions
{
    public const float GO_Z = 0;

    private const float DepthPerHeight = 0.0001f;

    public static void SetLocalX(this Transform t, float x) => t.LocalPosition = t.LocalPosition with { x = x };

    public static void SetLocalY(this Transform t, float y) => t.LocalPosition = t.LocalPosition with { y = y };

    public static void SetLocalZ(this Transform t, float z) => t.LocalPosition = t.LocalPosition with { z = z };

    public static void SetLocalXY(this Transform t, float x, float y) => t.LocalPosition = t.LocalPosition with { x = x, y = y };

    public static void SetLocalXY(this Transform t, Vec2 v) => t.SetLocalXY(v.x, v.y);

    /// <summary>The depth of a battle object at a height.</summary>
    public static float CalcGoZ(float y) => y * DepthPerHeight + GO_Z;

    public static void SetLocalGoXY(this Transform t, float x, float y) => t.LocalPosition = new Vec3(x, y, CalcGoZ(y));

    public static void SetLocalGoXY(this Transform t, Vec2 v) => t.SetLocalGoXY(v.x, v.y);

    public static void UpdateLocalGoZ(this Transform t) => t.SetLocalZ(CalcGoZ(t.LocalPosition.y));

    /// <summary>Sets the position, the rotation about z and the scale from a matrix.</summary>
    public static void SetLocalTRSMatrix2D(this Transform t, in Matrix4 matrix)
    {
        t.LocalPosition = matrix.Position;
        t.LocalRotation = Rotation.FromDegrees(MathF.Atan2(matrix.m10, matrix.m00) * MathTools.RadToDeg);
        t.LocalScale = new Vec3(new Vec2(matrix.m00, matrix.m10).Length, new Vec2(matrix.m01, matrix.m11).Length, 1);
    }

    /// <summary>Positive angles turn clockwise.</summary>
    public static void SetLocalRotation(this Transform t, float angleInDeg) => t.LocalRotation = Rotation.About(Vec3.Back, angleInDeg);

    /// <summary>Rotates the object's +x axis to the direction.</summary>
    public static void SetLocalRotationAlong(this Transform t, Vec2 ray)
    {
        var angle = Vec2.Angle(ray, Vec2.Right);
        t.SetLocalRotation(ray.y > 0 ? 360 - angle : angle);
    }

    public static void MirrorX(this Transform t) => t.LocalScale = t.LocalScale with { x = -t.LocalScale.x };

    /// <summary>Puts another object right before or after this one, under the same parent.</summary>
    public static void AddSibling(this Transform t, Transform newSibling, bool after)
    {
        newSibling.SetParent(t.Parent, false);
        if (t.Parent is null)
            Scenes.Move(newSibling.Object, t.Object.Scene);

        int own = t.SiblingIndex,
            before = newSibling.SiblingIndex;
        newSibling.SiblingIndex = own + (after ? 1 : 0) - (before < own ? 1 : 0);
    }
}
