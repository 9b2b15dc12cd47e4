/*
 * Simulates simple particles and paints them as quads on the canvas. Play emits the style's burst
 * and turns on the steady rate, OnUpdate adds the particles that are due and moves, ages and
 * removes the living ones, and Paint draws what is left. RunToEnd only stops the supply, while
 * Stop also clears the particles at once. The styles are static and shared, so an instance keeps
 * its state in its own fields.
 */
namespace Brightoak.UI;

/// <summary>Particles that are drawn on a canvas, so that they keep their place between the cards and below later modals.</summary>
public sealed class UiSparks : UiGraphic
{
    /// <summary>
    /// Speed, Size and Life are upper limits, which Emit scales down at random for each particle.
    /// Colors needs at least one entry, because Emit picks one by index.
    /// </summary>
    public sealed record Style(string Art, int Burst, float Speed, float Size, float Life, params Color[] Colors)
    {
        /// <summary>Particles a second, from the start until the effect is told to end.</summary>
        public float Rate { get; init; }

        /// <summary>Degrees to either side of straight up.</summary>
        public float Spread { get; init; } = 180;

        /// <summary>
        /// Downward acceleration in canvas units per second squared; 0 lets particles fly straight.
        /// </summary>
        public float Gravity { get; init; }

        /// <summary>The share of its speed that a particle loses in a second.</summary>
        public float Drag { get; init; }

        /// <summary>Half the width and height of the area in which particles start.</summary>
        public Vec2 Area { get; init; }

        /// <summary>Particles start where they would have ended, and fly to the centre.</summary>
        public bool Inward { get; init; }
    }

    /// <summary>
    /// A value type: a copy taken from the list must be written back after a change.
    /// </summary>
    private struct Spark
    {
        public Vec2 Position;
        public Vec2 Velocity;
        public float Age;
        public float Life;
        public float Size;
        public float Spin;
        public Color Color;
    }

    private static readonly Color s_cream = Color.FromHex("FFF6C8");

    /// <summary>
    /// Has no burst and lives from its rate alone. Lives of 0.3 to 0.5 seconds at 110 a second keep
    /// about 44 particles in the air.
    /// </summary>
    public static readonly Style Trail = new("fx_sparkle", 0, 60, 64, 0.5f, Theme.Gold, s_cream, Color.White)
    {
        Rate = 110,
        Gravity = 220,
        Area = new Vec2(30, 30),
    };
    public static readonly Style Fountain = new("fx_star", 26, 1150, 38, 1.1f, Theme.Gold, s_cream)
    {
        Spread = 32,
        Gravity = 1700,
        Area = new Vec2(110, 10),
    };
    /// <summary>
    /// A coin thrown straight up at full speed rises about 2000 * 2000 / (2 * 2500) = 800 units and
    /// turns after 0.8 seconds.
    /// </summary>
    public static readonly Style Coins = new("icon_coin", 34, 2000, 92, 1.9f, Color.White)
    {
        Spread = 24,
        Gravity = 2500,
        Area = new Vec2(120, 10),
    };

    public static readonly Style Motes = new("fx_sparkle", 0, 110, 40, 1.8f, Theme.Gold, s_cream)
    {
        Rate = 9,
        Spread = 25,
        Area = new Vec2(130, 10),
    };
    public static readonly Style Dust = new("fx_puff", 16, 420, 110, 0.6f, Color.FromHex("C9B8F0").WithAlpha(0.55f))
    {
        Spread = 100,
        Drag = 5,
        Gravity = 120,
        Area = new Vec2(170, 6),
    };
    /// <summary>
    /// Drag and gravity balance at 520 / 2.6 = 200 units a second, so the burst slows quickly and
    /// then drifts down.
    /// </summary>
    public static readonly Style Confetti = new(
        "fx_star",
        70,
        1250,
        46,
        1.5f,
        Theme.Gold,
        Color.White,
        Theme.GoodBright,
        Color.FromHex("8ADCFF"),
        Color.FromHex("F0A8FF")
    )
    {
        Drag = 2.6f,
        Gravity = 520,
    };
    public static readonly Style Glitter = new("fx_sparkle", 22, 620, 70, 0.7f, Theme.Gold, Color.White) { Drag = 3 };
    public static readonly Style Gather = new("fx_sparkle", 60, 480, 60, 1.1f, Theme.Gold, s_cream, Color.FromHex("8ADCFF"))
    {
        Inward = true,
    };

    private readonly List<Spark> _sparks = [];
    private Style _style = Glitter;
    private Sprite? _sprite;
    private bool _isEmitting;
    /// <summary>
    /// The part of a particle that is owed but not yet emitted, carried from frame to frame.
    /// </summary>
    private float _due;

    /// <summary>What the particles come from, if not this object's centre. They stay behind when it moves.</summary>
    public Transform? Source { get; set; }

    public static UiSparks Add(UiRect parent, Style style, string name)
    {
        var sparks = parent.Box(name).Sized(0, 0).At(Anchor.Center).Object.Add<UiSparks>();
        sparks.CatchesPointer = false;
        sparks._style = style;
        sparks._sprite = UiArt.Get(style.Art);
        return sparks;
    }

    /// <summary>
    /// A second call adds another burst to the particles still alive. NewCardSequence uses this to
    /// play its gathering sparks twice.
    /// </summary>
    public void Play()
    {
        _isEmitting = true;
        for (var i = 0; i < _style.Burst; i++)
            Emit();
    }

    /// <summary>Stops emitting and lets the particles live out their time.</summary>
    public void RunToEnd() => _isEmitting = false;

    public void Stop()
    {
        _isEmitting = false;
        _sparks.Clear();
    }

    protected override void OnUpdate()
    {
        var delta = Clock.Delta;
        // At a rate of 110 and 60 frames a second, 1.83 particles fall due: one is emitted and
        // 0.83 stays for the next frame, which then emits two.
        for (_due += _isEmitting ? _style.Rate * delta : 0; _due >= 1; _due--)
            Emit();
        // Runs backwards, so that removing an entry does not make the loop skip the next one.
        for (var i = _sparks.Count - 1; i >= 0; i--)
        {
            var spark = _sparks[i];
            spark.Age += delta;
            // The exponential makes the slowdown independent of the frame rate. A drag of 3 leaves
            // about 5 % of the speed after one second, and a drag of 0 leaves all of it.
            spark.Velocity = spark.Velocity * MathF.Exp(-_style.Drag * delta) - Vec2.Up * (_style.Gravity * delta);
            spark.Position += spark.Velocity * delta;
            if (spark.Age < spark.Life)
                _sparks[i] = spark;
            else
                _sparks.RemoveAt(i);
        }
    }

    protected override void Paint(Painter painter, Color tint)
    {
        if (_sprite is null)
            return;
        var uv = _sprite.UvRect;
        foreach (var spark in _sparks)
        {
            var t = spark.Age / spark.Life;
            var (sin, cos) = MathF.SinCos(spark.Spin * (1 + spark.Age));
            // A particle grows to full size in the first tenth of its life and shrinks late: at
            // half its life it still has 0.875 of its size, at 0.9 about 0.27.
            var half = spark.Size / 2 * MathF.Min(1, t * 10) * (1 - t * t * t);
            var right = new Vec2(cos, sin) * half;
            var up = new Vec2(-sin, cos) * half;
            var centre = spark.Position;
            // The corners and texture coordinates must keep the same order: bottom left, top left,
            // top right, bottom right.
            painter.Quad(
                _sprite.Texture,
                [centre - right - up, centre - right + up, centre + right + up, centre + right - up],
                [uv.Min, new Vec2(uv.xMin, uv.yMax), uv.Max, new Vec2(uv.xMax, uv.yMin)],
                tint * spark.Color
            );
        }
    }

    private void Emit()
    {
        // The angle is measured from straight up, so sine gives x and cosine gives y. A spread of
        // 180 covers the full circle.
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(Rng.Range(-_style.Spread, _style.Spread)));
        var velocity = new Vec2(sin, cos) * _style.Speed * Rng.Range(0.45f, 1f);
        var life = _style.Life * Rng.Range(0.6f, 1f);
        // The source's world position is turned into this object's space, in which the particles
        // are stored and painted.
        var origin = Source is null ? Vec2.Zero : (Vec2)Transform.ToLocal.MultiplyPoint(Source.Position);
        origin += _style.Area * new Vec2(Rng.Range(-1f, 1f), Rng.Range(-1f, 1f));
        // An inward particle starts one whole flight away and reaches its origin just as its life
        // ends, at most 480 * 1.1 = 528 units for Gather. This holds only for styles without drag
        // and gravity.
        _sparks.Add(
            new Spark
            {
                Position = _style.Inward ? origin - velocity * life : origin,
                Velocity = velocity,
                Life = life,
                Size = _style.Size * Rng.Range(0.5f, 1f),
                Spin = Rng.Range(-4f, 4f),
                Color = _style.Colors[Rng.Range(0, _style.Colors.Length)],
            }
        );
    }
}
