namespace Brightoak.Art;

internal static partial class Poses
{
    private static (float At, Pose Pose)[] Special(Stance stance, Pose b)
    {
        var crouch = b with
        {
            Hip = V(0, -0.07f, -0.01f),
            Lean = 16,
            HeadPitch = 4,
            Power = 0.3f,
            RightHand = V(-0.22f, -0.06f, 0.16f),
            LeftHand = V(0.22f, -0.06f, 0.16f),
        };
        switch (stance)
        {
            case Stance.Staff:
                var gather = crouch with
                {
                    Hip = V(0, -0.03f, 0),
                    Lean = 10,
                    RightHand = V(-0.18f, 0.02f, 0.22f),
                    LeftHand = V(0.16f, 0.04f, 0.24f),
                    Power = 0.5f,
                };
                var call = b with
                {
                    RightHand = V(-0.25f, 0.27f, 0.04f),
                    LeftHand = V(0.29f, 0.23f, 0.04f),
                    RightGrip = V(-0.2f, 1, 0.05f),
                    Lean = -9,
                    HeadPitch = -12,
                    Hip = V(0, 0.07f, 0),
                    Power = 1,
                    Flow = 0.9f,
                    Mood = Mood.Shout,
                    RightFoot = b.RightFoot + V(0, 0.05f, -0.02f),
                    LeftFoot = b.LeftFoot + V(0, 0.05f, 0),
                };
                return
                [
                    (0, b),
                    (0.28f, gather),
                    (0.5f, call),
                    (0.76f, call with { Hip = V(0, 0.085f, 0) }),
                    (0.88f, Pose.Mix(call, b, 0.6f)),
                    (1, b),
                ];
            case Stance.Bow:
                var sky = b with
                {
                    LeftHand = V(0.10f, 0.24f, 0.20f),
                    RightHand = V(-0.06f, 0.12f, 0.12f),
                    LeftGrip = V(-0.15f, 0.85f, -0.5f),
                    Twist = -26,
                    Lean = -14,
                    HeadPitch = -16,
                    Draw = 0.4f,
                    Power = 0.4f,
                };
                var bent = sky with { RightHand = V(-0.17f, 0.02f, -0.03f), Draw = 1, Twist = -34, Power = 1 };
                var shot = sky with
                {
                    RightHand = V(-0.28f, 0.02f, -0.08f),
                    Draw = 0,
                    Lean = -4,
                    Power = 0.6f,
                    Mood = Mood.Shout,
                    Flow = 0.6f,
                };
                return [(0, b), (0.22f, sky), (0.45f, bent), (0.58f, bent), (0.68f, shot), (0.84f, Pose.Mix(shot, b, 0.45f)), (1, b)];
            case Stance.Twin or Stance.Claw:
                var arms = b with
                {
                    RightHand = V(-0.34f, 0.02f, 0.02f),
                    LeftHand = V(0.34f, 0.02f, 0.02f),
                    RightGrip = V(-1, 0.1f, 0.1f),
                    LeftGrip = V(1, 0.1f, 0.1f),
                    Hip = V(0, 0.03f, 0),
                    Lean = 4,
                    Flow = 1,
                    Power = 1,
                    Mood = Mood.Shout,
                    RightFoot = b.RightFoot + V(0, 0.03f, 0),
                };
                return
                [
                    (0, b),
                    (0.25f, crouch with { Twist = 36 }),
                    (0.42f, arms with { Turn = -80 }),
                    (0.84f, arms with { Turn = -340 }),
                    (1, b with { Turn = -360 }),
                ];
            case Stance.Throw or Stance.Aim:
                var lift = b with
                {
                    RightHand = V(-0.16f, 0.31f, -0.03f),
                    LeftHand = V(0.16f, 0.31f, -0.03f),
                    RightGrip = V(0, 1, -0.2f),
                    Lean = -14,
                    HeadPitch = -10,
                    Hip = V(0, 0.04f, -0.02f),
                    Power = 0.7f,
                };
                var fling = b with
                {
                    RightHand = V(-0.09f, 0.04f, 0.37f),
                    LeftHand = V(0.09f, 0.04f, 0.37f),
                    RightGrip = V(0, 0.3f, 1),
                    Lean = 26,
                    Hip = V(0, -0.04f, 0.06f),
                    Power = 1,
                    Flow = 0.9f,
                    Mood = Mood.Shout,
                };
                return
                [
                    (0, b),
                    (0.2f, crouch),
                    (0.42f, lift),
                    (0.52f, lift),
                    (0.64f, fling),
                    (0.78f, fling),
                    (0.9f, Pose.Mix(fling, b, 0.6f)),
                    (1, b),
                ];
            default:
                var leap = b with
                {
                    RightHand = V(-0.13f, 0.32f, -0.04f),
                    LeftHand = V(0.24f, 0.16f, 0.10f),
                    RightGrip = V(-0.2f, 0.8f, -0.6f),
                    Hip = V(0, 0.20f, 0.02f),
                    Lean = -12,
                    Power = 0.6f,
                    Flow = 0.2f,
                    Mood = Mood.Shout,
                    RightFoot = b.RightFoot + V(0, 0.17f, -0.08f),
                    LeftFoot = b.LeftFoot + V(0, 0.21f, 0.05f),
                };
                var slam = b with
                {
                    RightHand = V(0.02f, -0.10f, 0.34f),
                    LeftHand = V(0.30f, 0.08f, -0.04f),
                    RightGrip = V(0.1f, -0.35f, 1),
                    Hip = V(0, -0.08f, 0.05f),
                    Lean = 30,
                    Power = 1,
                    Flow = 1,
                    Mood = Mood.Shout,
                    LeftFoot = b.LeftFoot + V(0.03f, 0, 0.12f),
                    RightFoot = b.RightFoot + V(-0.02f, 0, -0.08f),
                };
                return
                [
                    (0, b),
                    (0.18f, crouch),
                    (0.42f, leap),
                    (0.5f, leap),
                    (0.62f, slam),
                    (0.78f, slam),
                    (0.9f, Pose.Mix(slam, b, 0.6f)),
                    (1, b),
                ];
        }
    }
}
