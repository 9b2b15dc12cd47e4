using System.Numerics;

namespace Brightoak.Art;

// The layers of the large chest that opens. They share one view, and their pivot is the ground under the chest.
internal static partial class MenuArt
{
    private const float ChestRim = 0.26f;

    private static readonly View s_chestView = new(690, -13)
    {
        Elevation = 17,
        Outline = 6,
        InnerLine = 2.6f,
        Samples = 2,
    };

    private static Bitmap ChestPart(string name)
    {
        var (body, metal) = ChestColors(name);
        var fittings = Paints.Of(metal, Surface.Metal);
        var model = new Model();
        if (name.EndsWith("_front"))
            ChestBase(
                model,
                body,
                fittings,
                Has(name, "small", "free") ? null : Paints.Of(Has(name, "royal") && body == 0xC8344A ? 0x4FC8FFu : 0xF0485Au, Surface.Gem)
            );
        else if (name.EndsWith("_back"))
            Treasure(model);
        else
            ChestLid(model, body, fittings, name.EndsWith("_open"));
        return Rasterizer.Draw(model, s_chestView);
    }

    private static void ChestBase(Model m, uint body, Tint fittings, Tint? jewel)
    {
        var ground = Frame.World;
        for (var plank = 0; plank < 3; plank++)
            m.Group().Box(ground.Child(0, 0.055f + plank * 0.074f, 0), 0.25f, 0.039f, 0.17f, 0.014f, Plank(body, plank));
        m.Group().Box(ground.Child(0, ChestRim - 0.016f, 0), 0.266f, 0.02f, 0.186f, 0.012f, fittings);
        m.Group().Box(ground.Child(0, ChestRim, 0), 0.232f, 0.007f, 0.15f, 0.006f, Paints.Of(0x24122A, Surface.Glow));
        m.Group().Box(ground.Child(0, 0.018f, 0), 0.264f, 0.018f, 0.184f, 0.012f, fittings);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            m.Group().Box(ground.Child(side * 0.175f, 0.125f, 0), 0.028f, 0.115f, 0.182f, 0.01f, fittings);
            for (var rivet = 0; rivet < 3; rivet++)
                m.Group().Ball(ground.Point(side * 0.175f, 0.068f + rivet * 0.06f, 0.18f), 0.012f, fittings);
        }

        m.Group().Shield(ground.Child(0, 0.17f, 0.195f), 0.062f, 0.066f, 0.016f, fittings);
        if (jewel is not null)
        {
            m.Group().Ball(ground.Child(0, 0.175f, 0.21f), 0.03f, 0.034f, 0.02f, jewel);
            return;
        }
        m.Group().Ball(ground.Child(0, 0.185f, 0.21f), 0.018f, 0.018f, 0.01f, Paints.Of(0x3A2038));
        m.Box(ground.Child(0, 0.16f, 0.21f), 0.008f, 0.022f, 0.008f, 0.004f, Paints.Of(0x3A2038));
    }

    private static void ChestLid(Model m, uint body, Tint fittings, bool open)
    {
        var lid = Frame.World.Child(0, ChestRim, -0.18f, 0, open ? -104 : 0).Child(0, 0, 0.18f);
        m.Group().Box(lid.Child(0, 0.022f, 0), 0.266f, 0.02f, 0.186f, 0.012f, fittings);
        if (open)
            m.Group().Box(lid.Child(0, 0.004f, 0), 0.23f, 0.006f, 0.15f, 0.005f, new Tint(Tones.Drop(Tones.Rgb(body), 0.35f)));

        // Planks and bands follow an arch from front to back.
        const int Planks = 5;
        m.Group().Box(lid.Child(0, 0.07f, 0), 0.24f, 0.05f, 0.125f, 0.02f, Plank(body, 1));
        for (var i = 0; i < Planks; i++)
        {
            var angle = (i - (Planks - 1) / 2f) * 29;
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angle));
            var plank = lid.Child(0, 0.022f + cos * 0.122f, sin * 0.152f, 0, angle * 0.9f);
            m.Group().Box(plank, 0.25f, 0.022f, 0.043f, 0.012f, Plank(body, i));
        }
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            m.Group(0.01f);
            for (var angle = -72; angle <= 72; angle += 12)
            {
                var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angle));
                m.Box(
                    lid.Child(side * 0.175f, 0.022f + cos * 0.14f, sin * 0.17f, 0, angle * 0.9f),
                    0.028f,
                    0.014f,
                    0.024f,
                    0.008f,
                    fittings
                );
            }
        }
        m.Group().Box(lid.Child(0, 0.03f, 0.19f), 0.036f, 0.04f, 0.014f, 0.012f, fittings);
    }

    private static void Treasure(Model m)
    {
        var gold = Paints.Of(0xFFD23A, Surface.Metal);
        for (var i = 0; i < 28; i++)
        {
            var x = -0.185f + i % 7 * 0.062f + (i / 7 % 2 - 0.5f) * 0.014f;
            var z = -0.1f + i / 7 * 0.066f;
            var heap = 0.062f * (1 - x * x / 0.05f) * (1 - z * z / 0.03f);
            m.Group()
                .Cone(
                    Frame.World.Child(x, ChestRim + 0.018f + heap, z, i * 47 % 60 - 30, 18 + i * 13 % 30, i * 29 % 40 - 20),
                    0.042f,
                    0.042f,
                    0.007f,
                    0.005f,
                    gold
                );
        }
        m.Group().Ball(new Vector3(-0.11f, ChestRim + 0.08f, 0.07f), 0.03f, Paints.Of(0xE04AC8, Surface.Gem));
        m.Group().Ball(new Vector3(0.12f, ChestRim + 0.075f, 0.06f), 0.026f, Paints.Of(0x4FC8FF, Surface.Gem));
    }

    private static Tint Plank(uint body, int index) => new(Tones.Lift(Tones.Rgb(body), index % 2 * 0.09f));
}
