using System.Numerics;

namespace Brightoak.Art;

/// <summary>Where hands, feet and trunk are at one moment. Hands are relative to the chest, feet to the ground; angles in degrees.</summary>
internal record struct Pose
{
    public Vector3 Hip;
    public float Lean;
    public float Twist;
    public float HeadPitch;
    public float HeadYaw;

    /// <summary>Turns the whole character, for whirling blows.</summary>
    public float Turn;
    public Vector3 RightHand;
    public Vector3 LeftHand;

    /// <summary>The direction in which what is held points.</summary>
    public Vector3 RightGrip;
    public Vector3 LeftGrip;
    public Vector3 RightFoot;
    public Vector3 LeftFoot;
    public float Fall;

    /// <summary>How far a bow is drawn, 0 to 1.</summary>
    public float Draw;

    /// <summary>How far cloth and hair trail behind, and how far a robe swings to the front.</summary>
    public float Flow;
    public float Sway;

    /// <summary>How brightly magic shines, 0 to 1.</summary>
    public float Power;
    public Mood Mood;

    public static Pose Mix(in Pose a, in Pose b, float t) =>
        new()
        {
            Hip = Vector3.Lerp(a.Hip, b.Hip, t),
            Lean = float.Lerp(a.Lean, b.Lean, t),
            Twist = float.Lerp(a.Twist, b.Twist, t),
            HeadPitch = float.Lerp(a.HeadPitch, b.HeadPitch, t),
            HeadYaw = float.Lerp(a.HeadYaw, b.HeadYaw, t),
            Turn = float.Lerp(a.Turn, b.Turn, t),
            RightHand = Vector3.Lerp(a.RightHand, b.RightHand, t),
            LeftHand = Vector3.Lerp(a.LeftHand, b.LeftHand, t),
            RightGrip = Vector3.Lerp(a.RightGrip, b.RightGrip, t),
            LeftGrip = Vector3.Lerp(a.LeftGrip, b.LeftGrip, t),
            RightFoot = Vector3.Lerp(a.RightFoot, b.RightFoot, t),
            LeftFoot = Vector3.Lerp(a.LeftFoot, b.LeftFoot, t),
            Fall = float.Lerp(a.Fall, b.Fall, t),
            Draw = float.Lerp(a.Draw, b.Draw, t),
            Flow = float.Lerp(a.Flow, b.Flow, t),
            Sway = float.Lerp(a.Sway, b.Sway, t),
            Power = float.Lerp(a.Power, b.Power, t),
            Mood = t < 0.5f ? a.Mood : b.Mood,
        };
}
