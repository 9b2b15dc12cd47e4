/*
 * Paints the world map, the maps of single areas, and the markers and dots, as bitmaps. Both kinds
 * of map are built alike: ground first, then water, roads and bridges as flat strokes, then trees,
 * props and a landmark standing on top, drawn from back to front. Roads and streams are also kept
 * as lists of points, and the scatter measures its distance to these, so the paths must be known
 * before Spread runs. One seeded Random goes through a whole map, so adding, removing or moving a
 * draw changes what comes after it.
 */
using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Brightoak.Art;

// The campaign's world map, the maps of its areas, and what marks the levels on them.
internal static partial class Scenes
{
    /// <summary>
    /// The road is laid through this many places whatever the number of levels, so its shape stays
    /// the same for an area. The stream needs the third and fourth of them.
    /// </summary>
    private const int RoadLevels = 9;

    /// <summary>
    /// A closed outline in the pixels of the world map. It is stroked as the shore, clips the land,
    /// and tells which points lie inland, so a change here moves all three together.
    /// </summary>
    private const string Coast =
        "M330 520C380 330 620 300 760 240C960 150 1100 250 1300 190C1520 120 1760 170 1930 260C2120 350 2260 480 2230 700"
        + "C2210 860 2100 920 2140 1090C2190 1300 2080 1450 1880 1500C1700 1540 1640 1690 1420 1720C1220 1750 1120 1660 930 1720"
        + "C720 1790 480 1740 360 1620C230 1490 280 1330 230 1180C170 1000 150 860 220 740C270 660 300 620 330 520Z";

    /// <summary>
    /// Starts inside the lake and ends at the southern shore, where the clip to the coast cuts it
    /// off.
    /// </summary>
    private const string River =
        "M1420 330C1470 450 1350 540 1410 660C1460 760 1430 850 1350 930C1240 1030 1150 1050 1190 1200C1230 1360 1300 1480 1260 1730";

    /// <summary>The lake from which the river comes.</summary>
    private const string Tarn = "M1330 300C1340 250 1420 230 1480 250C1540 262 1550 310 1500 336C1450 366 1320 360 1330 300Z";

    /// <summary>
    /// Lie within the lake's outline and are drawn after its water, which would cover them
    /// otherwise.
    /// </summary>
    private static readonly string[] s_floes =
    [
        "M1352 300L1372 280L1410 284L1416 300L1386 312Z",
        "M1452 272L1490 268L1512 284L1490 298L1458 292Z",
        "M1424 318L1444 308L1462 320L1446 332Z",
    ];

    /// <summary>
    /// Paints anew at each call and gives null for an unknown name. The second number of a dot is
    /// the opacity of its halo, from 0 for none to 255.
    /// </summary>
    public static Bitmap? MapPart(string name) =>
        name switch
        {
            "world" => WorldMap(),
            "marker_normal" => Marker(0x58B8FF, 0x2A6FD0, null),
            "marker_hard" => Marker(0xC48BFF, 0x7A3FD0, "swords"),
            "marker_boss" => Marker(0xFF7A5C, 0xC92F36, "skull"),
            "dot_locked" => Dot(0xB9A98C, 0),
            "dot_unlocked" => Dot(0xFFD447, 0),
            "dot_half_glow" => Dot(0xFFE98A, 130),
            "dot_full_glow" => Dot(0xFFFFFF, 255),
            _ => null,
        };

    /// <summary>An area from above, with a road that winds up through its levels to its landmark.</summary>
    /// <param name="map">See <see cref="MapLayout.AreaMap"/>. Without a number it has spots for as many levels as there is room for.</param>
    public static Bitmap AreaMap(string map)
    {
        // "frozen_5" gives the name "frozen" and 5 levels. In "lichs_tower" the text after the
        // underscore is no number, so the whole name is kept and the road's full count is used.
        // Without an underscore the index is -1 and the whole text is tried as a number.
        var end = map.LastIndexOf('_');
        return int.TryParse(map.AsSpan(end + 1), CultureInfo.InvariantCulture, out var levels)
            ? AreaMap(map[..end], levels)
            : AreaMap(map, RoadLevels);
    }

    /// <summary>
    /// Levels change just the sandy patches under the road's places. The seed comes from the name
    /// without its number, and the plants keep clear of all nine places, so two maps of one area
    /// with different counts have the same scenery.
    /// </summary>
    private static Bitmap AreaMap(string name, int levels) =>
        Bitmap.Paint(
            MapLayout.AreaWidth,
            MapLayout.AreaHeight,
            canvas =>
            {
                var land = LandOf(name);
                // The hash is stable, so a name gives the same map again. The shift halves the
                // value before the cast to a seed.
                var random = new Random((int)(StableHash.Of(name).Value >> 1));
                Pen.Fill(canvas, Pen.Box(0, 0, MapLayout.AreaWidth, MapLayout.AreaHeight), 0, Pen.Hex(land.Shade), Pen.Hex(land.Ground));
                Mottle(canvas, random, MapLayout.AreaWidth, MapLayout.AreaHeight, 110, land);

                // The layout counts y upwards from the bottom and the canvas downwards from the
                // top. A level at (100, 200) comes to (120, height - 180).
                var places = Enumerable
                    .Range(0, RoadLevels)
                    .Select(i => new Vector2(MapLayout.Level(i).X + 20, MapLayout.AreaHeight + 20 - MapLayout.Level(i).Y))
                    .ToList();
                // Joins one curve per place, each starting where the last one ended. The first
                // starts 15 pixels below the bottom edge, so the road seems to come from outside
                // the picture.
                var road = places
                    .SelectMany(
                        (place, i) =>
                            Curve(
                                i == 0 ? new Vector2(place.X + 100, MapLayout.AreaHeight + 15) : places[i - 1],
                                place,
                                MapLayout.LevelBend(i)
                            )
                    )
                    .ToList();
                // Halfway between the third and fourth places, so the road crosses the water
                // between two levels and not at one.
                var streamY = (places[2].Y + places[3].Y) / 2;
                // Runs from x = -20 to 800 in steps of 20, swinging 34 pixels up and down. The
                // points serve both to draw the stream and to measure distances to it.
                var stream = Enumerable.Range(-1, 42).Select(i => new Vector2(i * 20, streamY + 34 * MathF.Sin(i * 0.24f + 1))).ToList();
                Water(canvas, Outline(stream), 54, land.Dweller == "Lich");
                Road(canvas, Outline(road), 66);
                // Collects the road's points within 52 pixels of the stream. Bridge looks at the
                // first and last of them, so the road has to meet the stream, and in one stretch.
                Bridge(canvas, [.. road.Where(point => !IsClear(point, stream, 52))]);
                // The last place gets its patch whatever the count, because the landmark stands
                // there. With nine levels it is painted twice, which changes nothing.
                foreach (var place in places.Take(levels).Append(places[^1]))
                    Pen.Fill(canvas, Pen.Box(place.X - 84, place.Y - 46, 168, 116), 58, Pen.Hex(0xEBCD9B));

                var (trees, props) = Growth(land, 128);
                // The height reaches 100 pixels past the edge, so plants rooted below the picture
                // still show their tops. More than 250 pixels from x = 384 they all stay; nearer,
                // two in five do. Where the road passes close above a point, a tree would hide it,
                // so a prop is picked; elsewhere three in four are trees. These later steps are
                // lazy and draw from random when enumerated, so go through the sequence just once.
                var things = Spread(
                        random,
                        MapLayout.AreaWidth,
                        MapLayout.AreaHeight + 100,
                        1500,
                        62,
                        point => IsClear(point, road, 92) && IsClear(point, stream, 56) && IsClear(point - new Vector2(0, 30), places, 150)
                    )
                    .Where(point => MathF.Abs(point.X - 384) > 250 || random.Next(5) < 2)
                    .Select(point =>
                        (point, Pick(random, IsClear(point - new Vector2(0, 70), road, 110) && random.Next(4) > 0 ? trees : props))
                    )
                    .Append(
                        (
                            places[^1] + new Vector2(0, 50),
                            Render(
                                Landmark(land),
                                land.Landmark switch
                                {
                                    "castle" => 96,
                                    "haunted_keep" or "lichs_tower" => 140,
                                    _ => 230,
                                },
                                -12
                            )
                        )
                    );
                StandAll(canvas, things);
            }
        );

    private static Bitmap WorldMap() =>
        Bitmap.Paint(
            MapLayout.WorldWidth,
            MapLayout.WorldHeight,
            canvas =>
            {
                // A fixed seed, so the world looks the same each time.
                var random = new Random(7);
                Sea(canvas, random);
                // The layout's x is mirrored here. The regions and the list of roads below refer
                // to these places by index, so their order must not change. Two further regions
                // use the plain land with a reach of 0: they paint no ground but still claim the
                // plants nearest to them.
                Vector2[] places =
                [
                    .. new[]
                    {
                        MapLayout.City,
                        MapLayout.Woods,
                        MapLayout.Trail,
                        MapLayout.Camp,
                        MapLayout.Wilds,
                        MapLayout.Keep,
                        MapLayout.Tower,
                    }.Select(static place => place with { X = MapLayout.WorldWidth - place.X }),
                ];
                (Vector2 Centre, Land Land, float Reach)[] regions =
                [
                    (places[0], LandOf("city"), 230),
                    (places[1], LandOf("blasted"), 230),
                    (places[2], LandOf("trail"), 230),
                    (places[3], LandOf("goblin"), 230),
                    (places[4], LandOf("dark"), 230),
                    (new(1850, 330), LandOf("frozen"), 330),
                    (places[5], LandOf("haunted_keep"), 300),
                    (places[6], LandOf("lichs_tower"), 250),
                    (new(1700, 1180), LandOf(""), 0),
                    (new(720, 460), LandOf(""), 0),
                ];

                using var coast = SKPath.ParseSvgPathData(Coast);
                using var river = SKPath.ParseSvgPathData(River);
                // Until Restore, everything is cut off at the coast, even Clear, which thus fills
                // the land and leaves the sea. Roads and trees come after Restore, so that no
                // treetop is cut by the shore.
                canvas.Save();
                canvas.ClipPath(coast, antialias: true);
                canvas.Clear(Pen.Hex(0xA9D866));
                Mottle(canvas, random, MapLayout.WorldWidth, MapLayout.WorldHeight, 300, LandOf(""));
                // Lands with a white tint keep the common green. The others get a blurred oval of
                // their own ground, wider than high: a reach of 230 gives radii of 253 and 207.
                foreach (var (centre, land, reach) in regions.Where(static region => region.Land.Tint != 0xFFFFFF))
                {
                    using var paint = new SKPaint
                    {
                        Color = Pen.Hex(land.Ground),
                        MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 36),
                    };
                    canvas.DrawOval(centre.X, centre.Y, reach * 1.1f, reach * 0.9f, paint);
                }
                // The clip hides the outer half of this stroke, which leaves a beach 23 pixels
                // wide.
                Pen.Line(canvas, Coast, Pen.Hex(0xF3DFA8), 46);
                // The bank goes under the river and the lake over it, so the river's start and the
                // inner half of the bank vanish beneath the lake's water.
                Pen.Line(canvas, Tarn, Pen.Hex(0xF3DFA8), 20);
                Water(canvas, River, 40);
                Pen.Shape(canvas, Tarn, Pen.Hex(0x6CCBF2));
                foreach (var floe in s_floes)
                    Pen.Shape(canvas, floe, Pen.Hex(0xEAF8FF));
                canvas.Restore();

                // Turns the river into 60 points at equal distances, both ends included, since
                // IsClear compares points and not paths.
                using var measure = new SKPathMeasure(river);
                List<Vector2> stream =
                [
                    .. Enumerable
                        .Range(0, 60)
                        .Select(i => measure.GetPosition(measure.Length * i / 59))
                        .Select(static point => new Vector2(point.X, point.Y)),
                ];
                // The river's points do not span the lake, so three more stand for it. The roads
                // join the list as they are drawn, and the scatter then avoids them too.
                List<Vector2> taken = [new(1380, 300), new(1430, 290), new(1490, 300), .. stream];
                // Pairs of indices into places, such as (0, 3) for the road from the city to the
                // camp.
                foreach (var (from, to) in (ReadOnlySpan<(int, int)>)[(0, 1), (1, 2), (0, 3), (0, 4), (2, 5), (5, 6)])
                {
                    var road = Curve(places[from], places[to], MapLayout.AreaBend).ToList();
                    Road(canvas, Outline(road), 38);
                    // Most roads may not meet the river at all, and a bridge needs two points to
                    // have a direction. At this scale its deck is about 55 pixels wide, over a
                    // road of 38.
                    if (road.Where(point => !IsClear(point, stream, 40)).ToArray() is { Length: > 1 } crossing)
                        Bridge(canvas, crossing, 0.62f);
                    taken.AddRange(road);
                }

                // The last region but one marks where the great oak stands.
                var oak = regions[^2].Centre;
                // Renders the plants once per land, not once per point. Distinct is needed because
                // two regions share the plain land and a key may occur just once.
                var growth = regions
                    .Select(static region => region.Land)
                    .Distinct()
                    .ToDictionary(static land => land, static land => Growth(land, 84));
                // The tests look 20 and 50 pixels above a plant's foot, nearer to the middle of
                // what it covers, so that it does not hide a road or a place behind it.
                var things = Spread(
                        random,
                        MapLayout.WorldWidth,
                        MapLayout.WorldHeight,
                        5000,
                        48,
                        point =>
                            IsInland(point)
                            && IsClear(point - new Vector2(0, 20), taken, 62)
                            && IsClear(point - new Vector2(0, 50), [.. places, oak], 170)
                    )
                    .Select(point =>
                    {
                        // The nearest centre decides, whatever its reach, so plants may change a
                        // little before or after the tinted ground does.
                        var land = regions.MinBy(region => Vector2.Distance(region.Centre, point)).Land;
                        var (trees, props) = growth[land];

                        // Slow waves part the land into forests and open fields. The realm of the dead has few fields.
                        var isForest =
                            MathF.Sin(point.X * 0.011f + 1) + MathF.Sin(point.Y * 0.014f + point.X * 0.004f)
                            > (land.Dweller is "Ghost" or "Lich" ? -1.2f : -0.15f);
                        // The sum of the two sines lies between -2 and 2, so a limit of -0.15
                        // makes about half the land forest and -1.2 most of it. In a field, three
                        // of four points get null and are dropped by the Where below.
                        return (
                            point,
                            Bitmap: isForest ? Pick(random, trees)
                            : random.Next(4) == 0 ? Pick(random, props)
                            : null
                        );
                    })
                    .Where(static thing => thing.Bitmap is not null)
                    .Append((oak + new Vector2(0, 110), Render(Props.Oak(0xF0B62E, 0xFFCB3E, 0xFFE066), 330)));
                // Before StandAll, so the light lies behind the oak and its neighbours.
                Pen.Glow(canvas, oak.X, oak.Y, 340, Pen.Hex(0xFFF2A0, 220));
                // Here the lazy picks are made, once. The nulls are already filtered out, which
                // the compiler can't tell.
                StandAll(canvas, things!);

                // Tests the corners of a box around the foot, 50 pixels to the sides and above and
                // 40 below, which keeps plants off the beach.
                bool IsInland(Vector2 point) =>
                    coast.Contains(point.X - 50, point.Y - 50)
                    && coast.Contains(point.X + 50, point.Y - 50)
                    && coast.Contains(point.X - 50, point.Y + 40)
                    && coast.Contains(point.X + 50, point.Y + 40);
            }
        );

    /// <summary>
    /// Goes first in the world map: the land later covers the inner part of what is drawn along the
    /// coast.
    /// </summary>
    private static void Sea(SKCanvas canvas, Random random)
    {
        Pen.Fill(canvas, Pen.Box(0, 0, MapLayout.WorldWidth, MapLayout.WorldHeight), 0, Pen.Hex(0x3E9BE0), Pen.Hex(0x2F7FCB));
        // Each wavelet is two small arcs, 44 pixels long together.
        for (var i = 0; i < 420; i++)
            Pen.Line(
                canvas,
                $"M{random.Next(MapLayout.WorldWidth)} {random.Next(MapLayout.WorldHeight)}q11 10 22 0q11 10 22 0",
                SKColors.White.WithAlpha(90),
                4
            );

        // Shallows, foam and a brown copy of the land are drawn 30 pixels lower. The land itself
        // goes on top unshifted, so the brown shows along southern shores as a cliff.
        canvas.Save();
        canvas.Translate(0, 30);
        Pen.Line(canvas, Coast, Pen.Hex(0x6CCBF2), 150, 14);
        Pen.Line(canvas, Coast, Pen.Hex(0xE8FAFF), 40);
        Pen.Shape(canvas, Coast, Pen.Hex(0xA9754A), 8);
        canvas.Restore();
        Pen.Line(canvas, Coast, Pen.Hex(0x7A5236), 8);
    }

    /// <summary>
    /// Chooses by the land's dweller, which differs for each entry of s_lands, and renders the
    /// models at the given size. Lands without a case of their own, such as the plain one, get the
    /// last set.
    /// </summary>
    private static (Bitmap[] Trees, Bitmap[] Props) Growth(Land land, float size)
    {
        Model[] rocks = [Props.Rock(8), Props.Rock(3)];
        (Model[] Trees, Model[] Props) models = land.Dweller switch
        {
            "Treant" => (
                [Landmarks.DeadTree(1), Landmarks.DeadTree(4), Props.Oak(0xA8482E, 0xD0682E, 0xF0963A)],
                [Camp.Stump(), Camp.Log(), Landmarks.Toadstools(0xE8483E)]
            ),
            "Bandit" => (
                [Landmarks.Crag(2, 0xC9905A), Landmarks.Crag(5, 0xD9A86A), Props.Oak(0xC08A2E, 0xD9A83A, 0xEBC24E)],
                [Camp.Barrels(), Camp.Crates(), Camp.Tent(0xC9483E)]
            ),
            "Skeleton" => (
                [Landmarks.DeadTree(2), Props.Oak(0x5A4590, 0x6E55A8, 0x8A6CC8)],
                [Landmarks.Gravestone(), Landmarks.Crystals(0xB45AE8)]
            ),
            "FrostTroll" => (
                [Props.Pine(2, snowy: true), Props.Pine(6, snowy: true), Landmarks.Crag(6, 0xB8C8E0)],
                [Landmarks.Crystals(0x8FD8F8)]
            ),
            "Ghost" => (
                [Props.Pine(4, snowy: true), Landmarks.DeadTree(3), Props.Pine(1, snowy: true)],
                [Landmarks.Gravestone(), Burials.Railing(), Landmarks.Crystals(0x8FD8F8)]
            ),
            "Lich" => (
                [Landmarks.DeadTree(5), Landmarks.Crag(4, 0x655C80), Landmarks.DeadTree(2)],
                [Landmarks.Gravestone(), Landmarks.Crystals(0x7AE86A), Landmarks.Toadstools(0x6AD85A)]
            ),
            "Goblin" => (
                [Props.Pine(2), Props.Pine(6), Props.Oak(4)],
                [Camp.Tent(0x7A9A3A), Camp.Fireplace(), Camp.Stump(), Props.Bush(1)]
            ),
            "Otho" => (
                [Props.Oak(4), Props.Birch(2), Props.Pine(2), Props.Oak(7)],
                [Landmarks.House(0xD9583E), Landmarks.House(0x3E7FD9), Landmarks.Haystack(), Props.Bush(2, 0xF0483A), Props.Bush(1)]
            ),
            _ => ([Props.Oak(4), Props.Birch(2), Props.Pine(2)], [Props.Bush(2, 0xF0483A), Props.Bush(1)]),
        };
        // Rocks join the props of each land, so neither array is ever empty, as Pick requires.
        // Props are smaller than trees: 92 pixels where a tree has 128.
        return (
            [.. models.Trees.Select(model => Render(model, size))],
            [.. models.Props.Concat(rocks).Select(model => Render(model, size * 0.72f, -12))]
        );
    }

    /// <summary>
    /// Breaks up flat ground with faint patches in the land's two colours by turns, and a tuft of
    /// three blades for each. It takes six draws per round, so another count changes all that is
    /// drawn from random afterwards.
    /// </summary>
    private static void Mottle(SKCanvas canvas, Random random, int width, int height, int count, Land land)
    {
        for (var i = 0; i < count; i++)
        {
            // Starting at -60 lets patches run over the left edge.
            var (x, y) = (random.Next(-60, width), random.Next(height));
            Pen.Fill(
                canvas,
                Pen.Box(x, y, random.Next(90, 240), random.Next(36, 66)),
                33,
                Pen.Hex(i % 2 == 0 ? land.Shade : land.Ground, 80)
            );
            Pen.Line(canvas, $"M{random.Next(width)} {random.Next(height)}l-5 -9m10 9v-12m5 12l5 -9", Pen.Ink.WithAlpha(45), 3);
        }
    }

    /// <param name="isHaunted">Whether it glows green between dark banks, as it does in the battles there.</param>
    private static void Water(SKCanvas canvas, string outline, float width, bool isHaunted = false)
    {
        // Three strokes on one path, widest first, so each leaves a rim of the one below. A width
        // of 54 gives 74, 54 and 42: a bank of 10 pixels and a dark edge of 6 on either side.
        var (bank, edge, middle) = isHaunted ? (0x8C7FA6u, 0x1F8C78u, 0x3CC09Au) : (0xF3DFA8u, 0x3E9BE0u, 0x6CCBF2u);
        Pen.Line(canvas, outline, Pen.Hex(bank), width + 20);
        Pen.Line(canvas, outline, Pen.Hex(edge), width);
        Pen.Line(canvas, outline, Pen.Hex(middle), width - 12);
    }

    /// <summary>
    /// The darker stroke beneath shows as a rim of 5 pixels on either side.
    /// </summary>
    private static void Road(SKCanvas canvas, string outline, float width)
    {
        Pen.Line(canvas, outline, Pen.Hex(0x7A5236, 130), width + 10);
        Pen.Line(canvas, outline, Pen.Hex(0xEBCD9B), width);
    }

    /// <summary>Planks and rails along the stretch of a road that crosses water.</summary>
    private static void Bridge(SKCanvas canvas, Vector2[] stretch, float size = 1)
    {
        const float HalfWidth = 44,
            PlankWidth = 17;
        // The bridge is straight from the first point to the last; those between are ignored. The
        // stretch must not be empty.
        var (from, to) = (stretch[0], stretch[^1]);
        // Lengths inside are scaled later, so the distance is divided by the size first. A
        // distance of 62 at size 0.62 gives 54, the extra 4 letting the deck reach past the
        // water's margin.
        var half = Vector2.Distance(from, to) / 2 / size + 4;
        canvas.Save();
        // Moves the origin to the middle of the crossing and turns the x axis along the road, so
        // the rest can be drawn as if the bridge lay level.
        canvas.Translate((from.X + to.X) / 2, (from.Y + to.Y) / 2);
        canvas.RotateRadians(MathF.Atan2(to.Y - from.Y, to.X - from.X));
        canvas.Scale(size);
        Pen.Fill(canvas, Pen.Box(-half, -HalfWidth, 2 * half, 2 * HalfWidth), 4, Pen.Hex(0x7A5236));
        // Rounds down to whole planks, then stretches their pitch to fill the deck. With half at
        // 54 there are 6 planks, 17.67 apart, with gaps of 2 between them and at both ends.
        var planks = (int)(2 * half / PlankWidth);
        var pitch = (2 * half - 2) / planks;
        for (var i = 0; i < planks; i++)
            Pen.Fill(
                canvas,
                Pen.Box(2 - half + i * pitch, -HalfWidth, pitch - 2, 2 * HalfWidth),
                3,
                Pen.Hex(i % 2 == 0 ? 0xD9A168u : 0xC98F56)
            );
        foreach (var side in (ReadOnlySpan<float>)[-HalfWidth, HalfWidth])
        {
            var rail = Outline([new(-half, side), new(half, side)]);
            Pen.Line(canvas, rail, Pen.Hex(0x5A3A2A), 15);
            Pen.Line(canvas, rail, Pen.Hex(0xB4703A), 9);
        }
        canvas.Restore();
    }

    /// <summary>The curve that the map's dots follow. The bend is given with y up.</summary>
    private static IEnumerable<Vector2> Curve(Vector2 from, Vector2 to, Vector2 bend)
    {
        // Just the bend's y is negated, as "with" binds tighter than the sum. The curve is drawn
        // towards this point but goes half as far: a bend of (0, 40) lifts its middle by 20.
        var control = (from + to) / 2 + bend with { Y = -bend.Y };
        // A quadratic Bézier curve by repeated interpolation: 21 points, both ends included.
        for (var step = 0; step <= 20; step++)
            yield return Vector2.Lerp(Vector2.Lerp(from, control, step / 20f), Vector2.Lerp(control, to, step / 20f), step / 20f);
    }

    /// <summary>
    /// Writes points as path data, "M0 0L20 5". The invariant culture matters, since a decimal
    /// comma would break the numbers.
    /// </summary>
    private static string Outline(IEnumerable<Vector2> points) =>
        "M" + string.Join("L", points.Select(static point => FormattableString.Invariant($"{point.X} {point.Y}")));

    /// <summary>
    /// Exactly at the distance does not count as clear; an empty list leaves every point clear.
    /// </summary>
    private static bool IsClear(Vector2 point, List<Vector2> others, float distance) =>
        others.TrueForAll(other => Vector2.Distance(point, other) > distance);

    /// <summary>
    /// Takes one draw. The array must not be empty.
    /// </summary>
    private static Bitmap Pick(Random random, Bitmap[] bitmaps) => bitmaps[random.Next(bitmaps.Length)];

    /// <summary>Random points that keep a distance from each other.</summary>
    private static List<Vector2> Spread(Random random, int width, int height, int attempts, float distance, Func<Vector2, bool> isAllowed)
    {
        // Tries random points and keeps those that pass, so the result may hold far fewer than the
        // attempts. Each attempt takes two draws whether it succeeds or not, so a changed rule
        // does not shift where later draws begin.
        List<Vector2> points = [];
        for (var i = 0; i < attempts; i++)
        {
            var point = new Vector2(random.Next(width), random.Next(height));
            if (isAllowed(point) && IsClear(point, points, distance))
                points.Add(point);
        }
        return points;
    }

    /// <summary>
    /// Lower on the canvas means nearer, so those with a greater y are drawn later and overlap the
    /// ones behind. Sorting reads the whole sequence once before the first is drawn.
    /// </summary>
    private static void StandAll(SKCanvas canvas, IEnumerable<(Vector2 Point, Bitmap Bitmap)> things)
    {
        foreach (var (point, bitmap) in things.OrderBy(static thing => thing.Point.Y))
            Stand(canvas, bitmap, point.X, point.Y);
    }

    private static Bitmap Marker(uint light, uint dark, string? emblem) =>
        Bitmap.Paint(
            140,
            140,
            canvas =>
            {
                // Built from the outside in. The light gold face is 8 pixels shorter than the dark
                // one beneath, which shows below it as a thick edge.
                Pen.Shadow(canvas, Pen.Box(18, 24, 104, 100), 52);
                Pen.Fill(canvas, Pen.Box(14, 14, 112, 116), 56, Pen.Ink);
                Pen.Fill(canvas, Pen.Box(19, 19, 102, 106), 51, Pen.Hex(0xFFD447), Pen.Hex(0xB8741E));
                Pen.Fill(canvas, Pen.Box(19, 19, 102, 98), 50, Pen.Hex(0xFFF0A8), Pen.Hex(0xFFB82E));
                Pen.Fill(canvas, Pen.Box(28, 27, 84, 82), 42, Pen.Ink);
                Pen.Fill(canvas, Pen.Box(31, 30, 78, 76), 39, Pen.Hex(light), Pen.Hex(dark));
                Pen.Fill(canvas, Pen.Box(46, 35, 48, 22), 11, SKColors.White.WithAlpha(110), SKColors.White.WithAlpha(10));
                // The emblem sits at the lower left, over the rim. Its icon must exist, as a null
                // is not handled here.
                if (emblem is not null)
                    Pen.Put(canvas, Icons.Find("icon_" + emblem, 96)!, 27, 112, 54);
            }
        );

    private static Bitmap Dot(uint color, byte glow) =>
        Bitmap.Paint(
            48,
            48,
            canvas =>
            {
                Pen.Glow(canvas, 24, 24, 24, Pen.Hex(0xFFF2A0, glow));
                // The inner disc leaves 2 pixels of rim at the top and sides but 4 at the bottom,
                // which gives the dot some thickness.
                Pen.Fill(canvas, Pen.Box(14, 14, 20, 21), 10, Pen.Hex(0x7A5236));
                Pen.Fill(canvas, Pen.Box(16, 16, 16, 15), 8, Pen.Hex(color));
            }
        );
}
