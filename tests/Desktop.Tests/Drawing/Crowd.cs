/*
 * Builds a fixed, repeatable load for the renderer and moves it on by the frame number alone,
 * without randomness. Make creates the main camera and the component; OnWake then creates the
 * sprites, labels and sparks under the component's transform and keeps the transforms that move.
 * OnUpdate recomputes positions, bar lengths, texts and rotations from Clock.Frame, so a given
 * frame number gives the same arrangement. The sprites take their pictures from the shared static
 * sheets.
 */
using Brightoak.Engine;
using static Brightoak.Engine.Objects;

/// <summary>A busy battle: 100 walkers with shadow and health bar, 100 glowing effects, 5,000 sparks, 50 numbers that change.</summary>
public sealed class Crowd : Component
{
    public const int Walkers = 100,
        Effects = 100,
        Sparks = 5000,
        Numbers = 50;

    /// <summary>Four sheets of 256 texels, as characters come from different ones.</summary>
    public static readonly Texture[] Sheets = [.. Enumerable.Range(0, 4).Select(MakeSheet)];

    private readonly Transform[] _walkers = new Transform[Walkers],
        _bars = new Transform[Walkers],
        _effects = new Transform[Effects];
    private readonly WorldLabel[] _numbers = new WorldLabel[Numbers];

    public static Crowd Make()
    {
        var camera = New("Camera").Add<Camera>();
        camera.IsMain = true;
        // Half the visible height: centred on (270, 480), a 540 by 960 screen shows x from 0 to
        // 540 and y from 0 to 960.
        camera.OrthoSize = 480;
        camera.Clear = new Color(0.2f, 0.35f, 0.2f);
        camera.Transform.LocalPosition = new Vec3(270, 480, -1000);
        return New("Crowd").Add<Crowd>();
    }

    /// <summary>Where the walker with this number stands in a frame.</summary>
    public static Vec2 Place(int number, int frame) =>
        new(20 + (number * 0.618f * 500 + frame) % 500, 20 + (number * 0.7549f * 920 + frame * 0.5f) % 920);

    /// <summary>
    /// Cuts a sheet into 4 by 4 cells of 64 texels and starts over after 16: number 5 gives the
    /// cell at (64, 64), number 16 the one at (0, 0).
    /// </summary>
    public static Rect SheetPart(int number) => new(number % 4 * 64, number / 4 % 4 * 64, 64, 64);

    protected override void OnWake()
    {
        var ice = new Material("Sprite");
        ice.SetKeyword("FROZEN", true);
        var glow = new Material("Map/DecalShader") { Color = new Color(1, 0.8f, 0.4f, 0.7f) };
        glow.Set("_SrcBlend", 5);
        glow.Set("_DstBlend", 1);

        for (var i = 0; i < Walkers; i++)
        {
            // Walkers 0, 9, 18 and so on up to 99 get the frozen material, 12 in all, which mixes
            // two looks among the characters.
            _walkers[i] = Sprite("Walker", Transform, i, Color.White, i % 9 == 0 ? ice : null);
            Sprite("Shadow", _walkers[i], i, new Color(0, 0, 0, 0.4f), null).LocalPosition = new Vec3(8, -6, 0.01f);
            Sprite("Bar", _walkers[i], 0, Color.Black, null).LocalPosition = new Vec3(0, 40, -0.01f);
            _bars[i] = Sprite("Health", _walkers[i], 0, Color.Green, null);
            // Child 1 is the black bar, because the shadow was added before it. Changing the order
            // of creation would scale another sprite.
            _walkers[i].Child(1).LocalScale = new Vec3(0.8f, 0.1f, 1);
        }
        for (var i = 0; i < Effects; i++)
        {
            _effects[i] = Sprite("Effect", Transform, i + 3, Color.White, glow);
            // The remainders scatter the effects over the screen without randomness: effect 10
            // stands at (610 % 540, 890 % 960) = (70, 890).
            _effects[i].LocalPosition = new Vec3(i * 61 % 540, i * 89 % 960, -20);
        }
        for (var i = 0; i < Numbers; i++)
        {
            _numbers[i] = New("Number", Transform).Add<WorldLabel>();
            _numbers[i].FontSize = 24;
            _numbers[i].SortingLayer = "Projectiles";
            _numbers[i].Transform.LocalPosition = new Vec3(40 + i % 7 * 75, 60 + i / 7 * 110, -40);
        }
        var sparks = New("Sparks", Transform).Add<ParticleEmitter>();
        sparks.Transform.LocalPosition = new Vec3(270, 480, -30);
        sparks.MaxCount = Sparks;
        // The sparks practically never die and Emits is off, so the single Emit at the end keeps
        // the count at 5,000. MaxCount has to be set before that call.
        sparks.Lifetime = 1e9f;
        sparks.StartSpeed = 0.01f;
        sparks.Shape = EmitterShape.Circle;
        sparks.ShapeRadius = 400;
        sparks.StartSizeX = 4;
        sparks.StartSizeY = 4;
        sparks.StartColor = new Color32(255, 200, 90, 200);
        sparks.Emits = false;
        sparks.Sprites.Add(new Sprite { Texture = Sheets[0], Rect = SheetPart(0) });
        sparks.Object.Add<ParticleDrawer>().SortingLayer = "Projectiles";
        sparks.Emit(Sparks);
    }

    protected override void OnUpdate()
    {
        for (var i = 0; i < Walkers; i++)
        {
            Vec3 place = Place(i, Clock.Frame);
            // A smaller z is nearer to the camera, so walkers lower on the screen cover those
            // above them; z runs from about -9.998 to -9.906.
            _walkers[i].LocalPosition = place with { z = place.y * 0.0001f - 10 };
            // Rises from 0.2 to 0.79 over 60 frames and drops back, with walkers one frame apart,
            // so the bars differ in length.
            var health = 0.2f + (Clock.Frame + i) % 60 * 0.01f;
            _bars[i].LocalScale = new Vec3(health, 0.06f, 1);
            _bars[i].LocalPosition = new Vec3(0, 40, -0.02f);
        }
        // Twelve characters hold any int, even with a minus sign, so formatting fits and creates
        // no string. The buffer is taken once, outside the loop, since stack space comes back only
        // when the method returns.
        Span<char> digits = stackalloc char[12];
        for (var i = 0; i < Numbers; i++)
        {
            (Clock.Frame * 7 + i).TryFormat(digits, out var length);
            _numbers[i].SetText(digits[..length]);
        }
        for (var i = 0; i < Effects; i++)
            _effects[i].LocalRotation = Rotation.FromDegrees(Clock.Frame * 3 + i);
    }

    private static Transform Sprite(string name, Transform parent, int number, Color color, Material? material)
    {
        var drawer = New(name, parent).Add<SpriteDrawer>();
        // Neighbouring numbers use different sheets, and the cell changes after every four: number
        // 6 takes sheet 2, cell 1. Walkers drawn in turn therefore keep switching textures.
        drawer.Sprite = new Sprite { Texture = Sheets[number % Sheets.Length], Rect = SheetPart(number / 4) };
        drawer.Color = color;
        drawer.Material = material;
        drawer.SortingLayer = "Characters";
        return drawer.Transform;
    }

    private static Texture MakeSheet(int number)
    {
        var pixels = new Color32[256 * 256];
        for (var i = 0; i < pixels.Length; i++)
        {
            float x = i % 64 - 31.5f,
                y = i / 256 % 64 - 31.5f;
            // Gives each cell a disc that is opaque up to 29 texels from its middle and fades to
            // nothing at 30.
            var edge = Math.Clamp(30 - MathF.Sqrt(x * x + y * y), 0, 1);
            pixels[i] = new Color(0.4f + i % 256 * 0.002f, 0.9f - number * 0.2f, 0.3f + i / 256 * 0.002f, edge);
        }
        return Texture.FromPixels(256, 256, pixels);
    }
}
