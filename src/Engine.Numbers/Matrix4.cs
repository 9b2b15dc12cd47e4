/*
 * Builds, combines and inverts 4x4 transformations and applies them to points and directions. Trs
 * and the simple factories produce affine matrices, whose bottom row is 0, 0, 0, 1. MultiplyPoint,
 * MultiplyVector and Inverse rely on that and never read the bottom row, while the product and
 * Equals cover all sixteen fields. Inverse solves the upper left 3x3 block first and then uses
 * that result to derive its translation.
 */
using System.Runtime.InteropServices;

namespace Brightoak.Engine;

/// <summary>A transformation matrix for column vectors: the translation is in m03, m13, m23.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Matrix4 : IEquatable<Matrix4>
{
    /// <summary>
    /// The first digit is the row and the second the column. With the sequential layout the values
    /// lie in memory row by row, so reordering the fields changes what code reading the raw memory
    /// sees.
    /// </summary>
    public float m00,
        m01,
        m02,
        m03;
    public float m10,
        m11,
        m12,
        m13;
    public float m20,
        m21,
        m22,
        m23;
    public float m30,
        m31,
        m32,
        m33;

    public static Matrix4 Identity =>
        new()
        {
            m00 = 1,
            m11 = 1,
            m22 = 1,
            m33 = 1,
        };

    public static Matrix4 Translate(Vec3 by) => Identity with { m03 = by.x, m13 = by.y, m23 = by.z };

    public static Matrix4 Scale(Vec3 by) =>
        new()
        {
            m00 = by.x,
            m11 = by.y,
            m22 = by.z,
            m33 = 1,
        };

    /// <summary>Scales, then rotates, then translates.</summary>
    public static Matrix4 Trs(Vec3 position, Rotation turn, Vec3 scale)
    {
        // The formulas below hold only for a quaternion of length 1; another length would distort
        // the axes.
        float x = turn.x,
            y = turn.y,
            z = turn.z,
            w = turn.w;
        // Each column of the rotation is multiplied by the scale of one axis, which equals
        // translation * rotation * scale without two matrix products. For 90 degrees about z, z
        // and w are about 0.7071, so m00 is 0 and m10 is 1 * scale.x: with scale.x = 2 the point
        // (1, 0, 0) lands at (0, 2, 0) plus the position.
        return new Matrix4
        {
            m00 = (1 - 2 * (y * y + z * z)) * scale.x,
            m01 = 2 * (x * y - z * w) * scale.y,
            m02 = 2 * (x * z + y * w) * scale.z,
            m03 = position.x,
            m10 = 2 * (x * y + z * w) * scale.x,
            m11 = (1 - 2 * (x * x + z * z)) * scale.y,
            m12 = 2 * (y * z - x * w) * scale.z,
            m13 = position.y,
            m20 = 2 * (x * z - y * w) * scale.x,
            m21 = 2 * (y * z + x * w) * scale.y,
            m22 = (1 - 2 * (x * x + y * y)) * scale.z,
            m23 = position.z,
            m33 = 1,
        };
    }

    public readonly Vec3 Position => new(m03, m13, m23);

    /// <summary>
    /// Takes the point's fourth component as 1, so the translation is added, and does no
    /// perspective division.
    /// </summary>
    public readonly Vec3 MultiplyPoint(Vec3 p) =>
        new(m00 * p.x + m01 * p.y + m02 * p.z + m03, m10 * p.x + m11 * p.y + m12 * p.z + m13, m20 * p.x + m21 * p.y + m22 * p.z + m23);

    /// <summary>
    /// Leaves the translation out, as a direction or an offset has no place. Lengths still change
    /// with the scale.
    /// </summary>
    public readonly Vec3 MultiplyVector(Vec3 v) =>
        new(m00 * v.x + m01 * v.y + m02 * v.z, m10 * v.x + m11 * v.y + m12 * v.z, m20 * v.x + m21 * v.y + m22 * v.z);

    /// <summary>The inverse of an affine matrix. An axis with scale 0 stays 0 instead of failing.</summary>
    public readonly Matrix4 Inverse
    {
        get
        {
            // True when z neither affects the result nor receives anything, as with a z scale of 0
            // and a turn about z only. Such a matrix would have determinant 0, although its x and
            // y part may well be invertible.
            var flat = m02 == 0 && m12 == 0 && m20 == 0 && m21 == 0 && m22 == 0;
            var c22 = flat ? 1 : m22;
            // Cofactors of the first row. They give the determinant and, divided by it, the first
            // column of the inverse.
            float c00 = m11 * c22 - m12 * m21,
                c01 = m12 * m20 - m10 * c22,
                c02 = m10 * m21 - m11 * m20;
            var det = m00 * c00 + m01 * c01 + m02 * c02;
            // Other singular matrices, such as a scale of (0, 1, 1), get a result that sends every
            // point to the origin, which avoids a division by zero.
            if (det == 0)
                return new Matrix4 { m33 = 1 };
            var k = 1 / det;
            // For a scale of (2, 4, 0), c00 is 4 and the determinant 8, so m00 becomes 4 / 8 =
            // 0.5, m11 becomes 2 / 8 = 0.25 and m22 is put back to 0.
            var r = new Matrix4
            {
                m00 = c00 * k,
                m01 = (m02 * m21 - m01 * c22) * k,
                m02 = (m01 * m12 - m02 * m11) * k,
                m10 = c01 * k,
                m11 = (m00 * c22 - m02 * m20) * k,
                m12 = (m02 * m10 - m00 * m12) * k,
                m20 = c02 * k,
                m21 = (m01 * m20 - m00 * m21) * k,
                m22 = flat ? 0 : (m00 * m11 - m01 * m10) * k,
                m33 = 1,
            };
            // The inverse has to undo the translation after unscaling and unrotating, so the old
            // position goes through the new 3x3 block, which must be complete by now. With scale 2
            // and position 6, x gets 0.5 and -3, and 8 returns to 1.
            var back = r.MultiplyVector(Position);
            r.m03 = -back.x;
            r.m13 = -back.y;
            r.m23 = -back.z;
            return r;
        }
    }

    /// <summary>
    /// Applied to a point, the product does b first and then a, so a parent's matrix belongs on the
    /// left. Swapping the operands gives another result in general.
    /// </summary>
    public static Matrix4 operator *(in Matrix4 a, in Matrix4 b) =>
        new()
        {
            m00 = a.m00 * b.m00 + a.m01 * b.m10 + a.m02 * b.m20 + a.m03 * b.m30,
            m01 = a.m00 * b.m01 + a.m01 * b.m11 + a.m02 * b.m21 + a.m03 * b.m31,
            m02 = a.m00 * b.m02 + a.m01 * b.m12 + a.m02 * b.m22 + a.m03 * b.m32,
            m03 = a.m00 * b.m03 + a.m01 * b.m13 + a.m02 * b.m23 + a.m03 * b.m33,
            m10 = a.m10 * b.m00 + a.m11 * b.m10 + a.m12 * b.m20 + a.m13 * b.m30,
            m11 = a.m10 * b.m01 + a.m11 * b.m11 + a.m12 * b.m21 + a.m13 * b.m31,
            m12 = a.m10 * b.m02 + a.m11 * b.m12 + a.m12 * b.m22 + a.m13 * b.m32,
            m13 = a.m10 * b.m03 + a.m11 * b.m13 + a.m12 * b.m23 + a.m13 * b.m33,
            m20 = a.m20 * b.m00 + a.m21 * b.m10 + a.m22 * b.m20 + a.m23 * b.m30,
            m21 = a.m20 * b.m01 + a.m21 * b.m11 + a.m22 * b.m21 + a.m23 * b.m31,
            m22 = a.m20 * b.m02 + a.m21 * b.m12 + a.m22 * b.m22 + a.m23 * b.m32,
            m23 = a.m20 * b.m03 + a.m21 * b.m13 + a.m22 * b.m23 + a.m23 * b.m33,
            m30 = a.m30 * b.m00 + a.m31 * b.m10 + a.m32 * b.m20 + a.m33 * b.m30,
            m31 = a.m30 * b.m01 + a.m31 * b.m11 + a.m32 * b.m21 + a.m33 * b.m31,
            m32 = a.m30 * b.m02 + a.m31 * b.m12 + a.m32 * b.m22 + a.m33 * b.m32,
            m33 = a.m30 * b.m03 + a.m31 * b.m13 + a.m32 * b.m23 + a.m33 * b.m33,
        };

    /// <summary>
    /// Compares exactly, without the tolerance that == has on the vectors.
    /// </summary>
    public readonly bool Equals(Matrix4 o) =>
        m00 == o.m00
        && m01 == o.m01
        && m02 == o.m02
        && m03 == o.m03
        && m10 == o.m10
        && m11 == o.m11
        && m12 == o.m12
        && m13 == o.m13
        && m20 == o.m20
        && m21 == o.m21
        && m22 == o.m22
        && m23 == o.m23
        && m30 == o.m30
        && m31 == o.m31
        && m32 == o.m32
        && m33 == o.m33;

    public override readonly bool Equals(object? other) => other is Matrix4 m && Equals(m);

    /// <summary>
    /// HashCode.Combine takes at most eight values, so half the fields are left out. Matrices that
    /// differ only in those collide, and Equals tells them apart.
    /// </summary>
    public override readonly int GetHashCode() => HashCode.Combine(m00, m01, m10, m11, m22, m03, m13, m23);
}
