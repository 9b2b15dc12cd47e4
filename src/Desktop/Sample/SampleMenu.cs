/*
 * Builds the sample's menu once, from code, on a canvas for the given camera. Build calls one
 * method for each part; Image, Text and Clickable are the helpers they share, and pictures arrive
 * later through SampleSprites. Hero cards and buttons act on the meadow, whose figures are looked
 * up at the click and not while the menu is built. The sparks have to be made before the buttons,
 * since the battle button sets them off.
 */
using System.Collections;

namespace Brightoak.Desktop.Sample;

/// <summary>The menu over the meadow: purses, a title, a speech bubble in two scripts, a list of heroes and buttons.</summary>
internal static class SampleMenu
{
    /// <summary>
    /// Shared by the labels that Text makes; the speech bubble sets up its own label without it.
    /// </summary>
    private static readonly Material s_title = new Lettering(
        0.07f,
        Color.FromHex("2B1D3D"),
        new Vec2(0, -0.05f),
        Color.FromHex("2B1D3D")
    ).ToMaterial("Title");

    private static readonly (string Name, string Frame)[] s_heroes =
    [
        ("Otho", "rare"),
        ("Raol", "common"),
        ("Adaline", "legendary"),
        ("Dagmyr", "epic"),
        ("Raebert", "rare"),
        ("Niena", "epic"),
        ("Marthe", "common"),
        ("Jargen", "legendary"),
        ("Iroshi", "rare"),
        ("Qeijie", "epic"),
        ("Bezar", "common"),
        ("Cruzo", "legendary"),
    ];

    public static void Build(Camera camera, Meadow meadow)
    {
        var canvas = UiCanvas.Make("Menu", null, camera);
        var root = canvas.Object.Rect;
        Purses(root);
        Title(root);
        Bubble(root);
        var sparks = Sparks(root);
        Heroes(root, meadow);
        Buttons(root, meadow, sparks);
        canvas.Object.Add<Music>();
    }

    private static void Purses(UiRect root)
    {
        (string Icon, string Amount)[] purses = [("icon_bolt", "24/30"), ("icon_coin", "12,480"), ("icon_gem", "350")];
        for (var i = 0; i < purses.Length; i++)
        {
            var purse = Image("Purse", root, "purse", ImageType.Sliced);
            // The offsets from the top centre are -245, 0 and 245. At a width of 200 this leaves
            // 45 between two purses.
            purse.Place(new Vec2(0.5f, 1), new Vec2((i - 1) * 245, -50), new Vec2(200, 52));
            Image("Icon", purse, purses[i].Icon).Place(new Vec2(0, 0.5f), new Vec2(8, 2), new Vec2(64, 64));
            // Moving the left edge in by 30 after filling keeps the amount clear of the icon.
            Text("Amount", purse, purses[i].Amount, 32).Fill().LowerLeft = new Vec2(30, 0);
        }
    }

    private static void Title(UiRect root)
    {
        var ribbon = Image("Ribbon", root, "ribbon_red", ImageType.Sliced);
        ribbon.Place(new Vec2(0.5f, 1), new Vec2(0, -155), new Vec2(560, 110));
        Text("Text", ribbon, "The Lost Bridge", 50).Place(new Vec2(0.5f, 0.5f), new Vec2(0, 8), new Vec2(440, 80));
        // The small scale is set first because the tween starts from the current one; it grows to
        // full size in half a second.
        ribbon.LocalScale = new Vec3(0.6f, 0.6f, 1);
        Tween.LocalScale(ribbon, 1, 0.5f).Eased(Ease.OutBack);
    }

    private static void Bubble(UiRect root)
    {
        var bubble = Image("Bubble", root, "bubble", ImageType.Sliced);
        bubble.Place(new Vec2(0.5f, 1), new Vec2(150, -300), new Vec2(380, 120));
        var text = New("Text", bubble).Add<Label>();
        (text.Text, text.FontSize, text.RichText, text.Wrap) = (
            "Ready when you are! <b><color=#D8402F>\u05DE\u05D5\u05DB\u05E0\u05D9\u05DD?</color></b> <sprite name=\"gems\">",
            30,
            true,
            true
        );
        (text.Color, text.Align) = (Color.FromHex("2B1D3D"), TextAlign.Center);
        text.Object.Rect.Fill(14);

        var swing = new Sequence();
        // Starts from the -300 set above and rises by 10; the yoyo loop brings it back down the
        // same way.
        swing.Append(Tween.AnchoredPosition(bubble, new Vec2(150, -290), 1.2f).Eased(Ease.InOutSine));
        swing.Loops(-1, LoopKind.Yoyo);
    }

    private static void Heroes(UiRect root, Meadow meadow)
    {
        var frame = Image("Heroes", root, "panel_dark", ImageType.Sliced);
        frame.Place(new Vec2(0.5f, 0), new Vec2(0, 265), new Vec2(740, 190));
        var window = New("Window", frame).Rect.Fill(14);
        window.Object.Add<ClipRect>();
        window.Object.Add<UiImage>().Color = Color.Clear;

        // The content is tied to the window's left edge and as high as the window. Its width is 12
        // * 132 + 8 = 1592 against the window's 712, so there is something to scroll. The 132 is
        // the step of the cards below, 122 wide with a gap of 10, and both have to change
        // together.
        var content = New("Content", window).Rect;
        (content.AnchorMin, content.AnchorMax, content.Pivot) = (Vec2.Zero, new Vec2(0, 1), new Vec2(0, 0.5f));
        (content.AnchoredPosition, content.SizeDelta) = (Vec2.Zero, new Vec2(s_heroes.Length * 132 + 8, 0));
        var scroll = window.Object.Add<ScrollView>();
        (scroll.Content, scroll.Vertical) = (content, false);

        for (var i = 0; i < s_heroes.Length; i++)
        {
            var (name, rarity) = s_heroes[i];
            var card = Image(name, content, "card_" + rarity, ImageType.Sliced);
            card.Place(new Vec2(0, 0.5f), new Vec2(70 + i * 132, 0), new Vec2(122, 150));
            Image("Portrait", card, name).Place(new Vec2(0.5f, 0.5f), new Vec2(0, 12), new Vec2(112, 112));
            Text("Name", card, name, 24).Place(new Vec2(0.5f, 0), new Vec2(0, 20), new Vec2(120, 30));
            // The card is captured and not i, because a for loop has one i for all rounds, which
            // would be 12 by the time of a click. With 12 cards and 10 figures the remainder wraps
            // around: card 10 plays figure 0. The first five cards match the figures of the same
            // name, the others do not.
            Clickable(card, () => meadow.Figures[card.SiblingIndex % meadow.Figures.Count].Perform("Special"));
        }
    }

    private static void Buttons(UiRect root, Meadow meadow, ParticleEmitter sparks)
    {
        Action battle = () =>
        {
            sparks.Emit(60);
            meadow.Cheer();
        };
        (string Text, string Look, float X, float Width, float Size, Action Do)[] buttons =
        [
            ("Team", "button_blue", -280, 170, 44, () => Turn(meadow, -10)),
            ("Battle", "button_gold", 0, 350, 68, battle),
            ("Map", "button_green", 280, 170, 44, () => Turn(meadow, 10)),
        ];
        // A foreach has fresh variables in each round, so each button keeps its own action.
        foreach (var (text, look, x, width, size, action) in buttons)
        {
            var button = Image(text, root, look, ImageType.Sliced);
            // Only the battle button is wider than 200, so it alone gets the height of 120.
            button.Place(new Vec2(0.5f, 0), new Vec2(x, 90), new Vec2(width, width > 200 ? 120 : 96));
            Text("Text", button, text, size).Fill().AnchoredPosition = new Vec2(0, 6);
            Clickable(button, action);
        }
    }

    /// <summary>
    /// The number goes into the x of a position, so it is a sideways push of the whole meadow and
    /// not an angle: -10 for Team, 10 for Map.
    /// </summary>
    private static void Turn(Meadow meadow, float degrees) => Tween.PunchPosition(meadow.Transform, new Vec3(degrees, 0, 0), 0.4f);

    private static ParticleEmitter Sparks(UiRect root)
    {
        var place = New("Sparks", root);
        place.Rect.Place(new Vec2(0.5f, 0), new Vec2(0, 120), Vec2.One);
        // The emitter does not run by itself; sparks come only from the Emit call of the battle
        // button, 60 at a time and 400 at most.
        var sparks = place.Add<ParticleEmitter>();
        (sparks.Emits, sparks.Shape, sparks.ShapeRadius, sparks.MaxCount) = (false, EmitterShape.Circle, 60, 400);
        (sparks.Lifetime, sparks.StartSpeed, sparks.Gravity) = (new Spread(0.6f, 1.4f), new Spread(250, 700), 500);
        sparks.StartSizeX = sparks.StartSizeY = new Spread(18, 46);
        (sparks.StartColor, sparks.OtherStartColor) = (Color.FromHex("FFE98A"), Color.FromHex("FF8A3A"));
        sparks.SizeOverLife = Curve.Lines((0, 1), (1, 0));
        (sparks.Spin, sparks.StartRotation) = (new Spread(-200, 200), new Spread(0, 360));
        var load = Assets.Load<Sprite>("Art/fx_star");
        // The star is added when its load completes. If there is no result, the list of sprites
        // stays as it is.
        load.Completed += done =>
        {
            if (done.Result is { } sprite)
                sparks.Sprites.Add(sprite);
        };
        place.Add<ParticleDrawer>().SortingOrder = 10;
        return sparks;
    }

    private static void Clickable(UiRect what, Action action)
    {
        // The sound and the bounce come before the action. Setting the scale outright makes a
        // quick second click start again from 0.92.
        what.Object.Add<Button>()
            .Clicked.Add(() =>
            {
                Audio.Post("play_ui_gen_button_select");
                what.LocalScale = new Vec3(0.92f, 0.92f, 1);
                Tween.LocalScale(what, 1, 0.25f).Eased(Ease.OutBack);
                action();
            });
    }

    private static UiRect Image(string name, UiRect parent, string picture, ImageType type = ImageType.Simple)
    {
        var image = New(name, parent).Add<UiImage>();
        // The type decides more than the drawing. Simple pictures keep their proportions and let
        // the pointer through, so that a portrait does not take the click from its card; sliced
        // ones stretch and catch it.
        image.PreserveAspect = type == ImageType.Simple;
        SampleSprites.Show(picture, image, type);
        image.CatchesPointer = type != ImageType.Simple;
        return image.Object.Rect;
    }

    /// <summary>
    /// Labels made here do not catch the pointer either, so a click on a button's text reaches the
    /// button.
    /// </summary>
    private static UiRect Text(string name, UiRect parent, string text, float size)
    {
        var label = New(name, parent).Add<Label>();
        (label.Text, label.Font, label.FontSize, label.Align, label.Material, label.CatchesPointer) = (
            text,
            Font.Title,
            size,
            TextAlign.Center,
            s_title,
            false
        );
        return label.Object.Rect;
    }

    /// <summary>Music from the first frame on.</summary>
    private sealed class Music : Component
    {
        protected override void OnStart() => Run(Play());

        private static IEnumerator Play()
        {
            // Lets one frame pass before the sound calls. The music state is then set before the
            // song is posted.
            yield return null;
            Audio.SetState("ST_Music", "st_mus_meta");
            Audio.Post("play_mus_song");
        }
    }
}
