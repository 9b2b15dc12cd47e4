using System.Numerics;

namespace Brightoak.Art;

/// <summary>What stands on a beach and under blossoming trees. One unit is a hero's height, a tile 0.6.</summary>
internal static class Shores
{
    private static readonly Tint s_palmBark = Paints.Of(0xB98A5E);
    private static readonly Tint s_ring = Paints.Of(0x8E6444);
    private static readonly Tint s_hull = Paints.Of(0x3F8FA8);
    private static readonly Tint s_plank = Paints.Of(0xE0B57C);
    private static readonly Tint s_stone = Paints.Of(0xC9C4D2);

    /// <summary>Leans with the wind, to one side or the other by its number.</summary>
    public static Model Palm(int seed)
    {
        const int Pieces = 6;
        var m = new Model();
        var lean = (seed % 2 == 0 ? -1 : 1) * (0.16f + seed * 0.03f);
        var height = 0.72f + seed * 0.06f;
        m.Group(0.03f).Ball(Frame.World.Child(0, 0.02f, 0), 0.13f, 0.04f, 0.1f, Paints.Of(0xF0DCA8));
        for (var i = 0; i < Pieces; i++)
        {
            m.Limb(TrunkAt(i), TrunkAt(i + 1), 0.062f - i * 0.004f, 0.05f - i * 0.004f, s_palmBark);
            m.Ball(new Frame(TrunkAt(i + 1), Quaternion.Identity), 0.055f - i * 0.003f, 0.014f, 0.055f - i * 0.003f, s_ring);
        }

        var crown = TrunkAt(Pieces);
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-0.06f, 0.05f), (0.05f, 0.07f), (0.01f, -0.05f)])
            m.Group().Ball(crown + new Vector3(x, -0.05f, z), 0.048f, Paints.Of(0x7A4A30));
        m.Around(
            8,
            MathF.Tau / 8,
            seed * 0.5f,
            (sin, cos, i) =>
            {
                // A frond rises a little and hangs down at its end.
                var reach = 0.34f + i % 2 * 0.06f;
                var middle = crown + new Vector3(sin * reach * 0.55f, 0.11f - i % 3 * 0.02f, cos * reach * 0.45f);
                var tip = crown + new Vector3(sin * reach, -0.07f - i % 2 * 0.05f, cos * reach * 0.8f);
                var green = Paints.Of(i % 2 == 0 ? 0x4FAE50u : 0x74C653u);
                m.Group(0.02f).Limb(crown, middle, 0.03f, 0.062f, green);
                m.Limb(middle, tip, 0.062f, 0.012f, green);
            }
        );
        return m;

        Vector3 TrunkAt(int piece)
        {
            var share = piece / (float)Pieces;
            return new Vector3(lean * share * share, 0.03f + height * share, 0);
        }
    }

    /// <summary>A fisherman's boat, pulled up on the sand, with its oars across.</summary>
    public static Model Boat()
    {
        var m = new Model();
        var at = Frame.World.Child(0, 0.1f, 0, 14, 0, 5);
        m.Group(0.03f).Ball(at, 0.34f, 0.12f, 0.15f, s_hull);
        m.Group().Ball(at.Child(0, 0.065f, 0), 0.315f, 0.05f, 0.13f, Paints.Of(0x6E4A34));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            m.Group()
                .Limb(at.Point(-0.25f, 0.075f, side * 0.1f), at.Point(0.25f, 0.075f, side * 0.1f), 0.026f, 0.026f, Paints.Of(0xF6E8C8));
            m.Limb(at.Point(side * 0.25f, 0.075f, -0.1f), at.Point(side * 0.36f, 0.1f, 0), 0.026f, 0.02f, Paints.Of(0xF6E8C8));
            m.Limb(at.Point(side * 0.25f, 0.075f, 0.1f), at.Point(side * 0.36f, 0.1f, 0), 0.026f, 0.02f, Paints.Of(0xF6E8C8));
        }

        foreach (var x in (ReadOnlySpan<float>)[-0.11f, 0.11f])
            m.Group().Box(at.Child(x, 0.1f, 0), 0.035f, 0.012f, 0.115f, 0.006f, s_plank);
        m.Group().Limb(at.Point(-0.2f, 0.13f, 0.16f), at.Point(0.24f, 0.14f, -0.12f), 0.014f, 0.014f, s_plank);
        m.Ball(at.Child(0.27f, 0.14f, -0.14f), 0.055f, 0.012f, 0.03f, s_plank);
        return m;
    }

    /// <summary>A light under a roof of stone; its glow is an effect.</summary>
    public static Model StoneLantern()
    {
        var m = new Model();
        m.Group().Box(Frame.World.Child(0, 0.03f, 0), 0.13f, 0.03f, 0.12f, 0.012f, s_stone);
        m.Cone(Frame.World.Child(0, 0.2f, 0), 0.055f, 0.045f, 0.15f, 0.01f, s_stone);
        m.Group().Box(Frame.World.Child(0, 0.37f, 0), 0.115f, 0.025f, 0.11f, 0.012f, s_stone);
        m.Group().Box(Frame.World.Child(0, 0.48f, 0), 0.08f, 0.09f, 0.075f, 0.012f, Paints.Of(0xFFD98A, Surface.Glow));
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(-1, -1), (1, -1), (-1, 1), (1, 1)])
            m.Limb(new Vector3(x * 0.085f, 0.38f, z * 0.08f), new Vector3(x * 0.085f, 0.58f, z * 0.08f), 0.016f, 0.016f, s_stone);
        m.Group().Cone(Frame.World.Child(0, 0.63f, 0), 0.145f, 0.045f, 0.05f, 0.014f, Paints.Of(0x8E8AA4));
        m.Ball(new Vector3(0, 0.71f, 0), 0.034f, s_stone);
        return m;
    }

    /// <summary>A hole in the rocks, with what its owner left of the last meal.</summary>
    public static Model Den()
    {
        var m = new Model();
        var rock = Paints.Of(0x6C6386);
        foreach (
            var (x, y, z, size) in (ReadOnlySpan<(float, float, float, float)>)
                [
                    (-0.33f, 0.15f, 0.02f, 0.19f),
                    (0.34f, 0.17f, 0, 0.2f),
                    (-0.25f, 0.42f, -0.05f, 0.18f),
                    (0.24f, 0.44f, -0.06f, 0.19f),
                    (0, 0.56f, -0.06f, 0.2f),
                ]
        )
            m.Group(0.02f).Box(Frame.World.Child(x, y, z, x * 60, 0, -x * 40), size, size * 0.82f, size, 0.07f, rock, 0.12f);
        m.Group().Ball(Frame.World.Child(0, 0.19f, 0.2f), 0.23f, 0.29f, 0.05f, Paints.Of(0x1E1630));
        m.Group().Limb(new Vector3(-0.3f, 0.03f, 0.25f), new Vector3(-0.12f, 0.05f, 0.3f), 0.022f, 0.022f, Paints.Of(0xF2EAD8));
        m.Ball(new Vector3(0.26f, 0.06f, 0.26f), 0.06f, Paints.Of(0xF2EAD8));
        return m;
    }
}
