/*
 * Fills a grid with one cell for each effect id and then one for each preset of the floating
 * texts, with the index running on from the first group to the second. OnStart lays out the cells
 * once, and Furnish gives each its ground, figure and name. Each cell also gets a coroutine of its
 * own, Play for effects and Show for texts, which repeats its content without end. The effect
 * cells share one pool, which must hear of an id before Play waits for the preloading.
 */
using System.Collections;
using Brightoak.UI;
using Brightoak.ZelPooling;
using Effects;

namespace Brightoak.Viewers;

/// <summary>Lays out the effects and plays them forever.</summary>
public sealed class GalleryCells : Component
{
    /// <summary>
    /// In seconds: an effect starts anew every 2.2 + 0.8 = 3 seconds, a floating text every 2.2 / 2
    /// = 1.1 seconds.
    /// </summary>
    private const float Shown = 2.2f,
        Pause = 0.8f;

    private static readonly string[] s_characters = ["Otho", "Raol", "Adaline", "Dagmyr", "Raebert", "GoblinAxeMan", "Troll", "Sceletor"];

    /// <summary>
    /// Sample path that Arrange hands to effects with a PathVfx. Its three points bend from x 0.3
    /// out to -0.6 and back to 0.3, while y falls from 0.8 to -0.8.
    /// </summary>
    private static readonly PathDef s_path = new()
    {
        PathPoints =
        [
            new()
            {
                Coordinate = [0.3f, 0.8f],
                CanScale = [true, true],
                SegmentType = PathPointDef.SegmentTypes.Curve,
                PreviewWidth = 10,
            },
            new()
            {
                Coordinate = [-0.6f, 0],
                CanScale = [true, true],
                PreviewWidth = 10,
            },
            new()
            {
                Coordinate = [0.3f, -0.8f],
                CanScale = [true, true],
                PreviewWidth = 10,
            },
        ],
        PowerDefTriggerAtPoint = 1,
        Power = new PowerDef { SpellId = Proto.SpellTypeId.Fireball },
        PowerCatchArea = new CatchAreaDef { CircleRadius = 30 },
    };

    private readonly EffectPool _pool;

    /// <summary>
    /// EffectGallery.Build sets these three properties right after adding the component. OnStart
    /// reads them once, so a later change does not alter the grid.
    /// </summary>
    public Camera Texts { private get; set; } = null!;
    public IEnumerable<string> EffectIds { private get; set; } = [];
    public string TextsAddress { private get; set; } = "";

    public GalleryCells() => _pool = new EffectPool(null!);

    protected override void OnStart()
    {
        // The cast drops the fraction: a width of 1080 gives 1080 / 250 = 4 columns. A narrow
        // screen still gets two.
        var columns = Math.Max(2, (int)(Screen.Width / EffectGallery.Cell));
        var index = 0;
        foreach (var id in EffectIds)
        {
            // Announced here because Play first waits for the pool manager's preloading to
            // complete.
            _pool.AddPredictedUsage(id, 1);
            // Integer division picks the row, the remainder the column. With 4 columns, index 5
            // lands at x = 1.5 * 250 = 375 and y = -1.78 * 250 = -445; rows grow downwards from
            // zero.
            var place = new Vec2((index % columns + 0.5f) * EffectGallery.Cell, -(index / columns + 0.78f) * EffectGallery.Cell);
            Furnish(id, place, index);
            Run(Play(id, place));
            index++;
        }

        var texts = Instantiate(Assets.BuiltIn<Template>(TextsAddress)!).Get<ZQFloatingTextManager>()!;
        // GalleryView shows one world unit per pixel, so the canvas gets a fixed factor of 1, with
        // its scaler switched off first.
        texts.Canvas!.Object.Get<UiScaler>()!.Enabled = false;
        texts.Canvas.ScaleFactor = 1;
        texts.SwitchCamera(Texts, 1, "UI");
        foreach (var preset in texts.Settings.Presets)
        {
            var place = new Vec2((index % columns + 0.5f) * EffectGallery.Cell, -(index / columns + 0.78f) * EffectGallery.Cell);
            // The index goes up only after both the place and the furniture have used it.
            Furnish(preset.Id, place, index++);
            Run(Show(texts, preset.Id, place + new Vec2(0, 100)));
        }
    }

    /// <summary>
    /// Ground tiles alternate between even and odd indexes. Ids that start with "UIEffects" get no
    /// shadow and no character, only ground and name.
    /// </summary>
    private void Furnish(string id, Vec2 place, int index)
    {
        Put((index & 1) == 0 ? "path_15" : "grass_a", place + new Vec2(0, 55), new Vec3(2.5f, 2.5f, 1), -5);
        if (!id.StartsWith("UIEffects"))
        {
            Put("fx_shadow", place + new Vec2(6, 0), new Vec3(0.7f, 0.7f, 1), -2);
            var puppet = New("Character", Transform).Add<SpriteDrawer>();
            // Depth follows height: y = -445 gives z = -0.0445, so lower figures lie nearer to the
            // camera at z = -100.
            puppet.Transform.LocalPosition = new Vec3(place.x, place.y, place.y * 0.0001f);
            puppet.SortingLayer = "Characters";
            var type = s_characters[index % s_characters.Length];
            // The sprite arrives later, when the load completes; without a result the figure stays
            // empty. Types repeat after the end of the list.
            Assets.Load<CharacterSprites>($"High/{type}/{type}_sprites.asset").Completed += sprites =>
                puppet.Sprite = sprites.Result?.GetPoseSprites("Stand").GetSprite(4, 0);
        }
        var name = New("Name", Transform).Add<WorldLabel>();
        // Keeps what follows the last slash. Without a slash LastIndexOf gives -1, so the slice
        // starts at 0 and the whole id is shown.
        name.Text = id[(id.LastIndexOf('/') + 1)..];
        name.FontSize = 15;
        name.SortingLayer = "Projectiles";
        name.Color = Color.FromHex("2B1D3D");
        name.Transform.LocalPosition = new Vec3(place.x, place.y - 42, 0);
    }

    private void Put(string spriteName, Vec2 place, Vec3 scale, int order)
    {
        var drawer = New(spriteName, Transform).Add<SpriteDrawer>();
        drawer.Transform.LocalPosition = place;
        drawer.Transform.LocalScale = scale;
        drawer.SortingOrder = order;
        Assets.Load<Sprite>("Art/" + spriteName).Completed += load => drawer.Sprite = load.Result;
    }

    private IEnumerator Play(string id, Vec2 place)
    {
        yield return ZQPoolManager.Instance!.WaitForPreloadCompletion();
        while (true)
        {
            // An id for which the pool has no effect ends this coroutine alone; its cell keeps its
            // ground and name, and the other cells play on.
            if (_pool.BorrowEffect(id) is not { } effect)
                yield break;
            effect.SetArgs(new VfxPlayArgs { CameraRect = new Rect(place - new Vec2(110, 60), new Vec2(220, 230)) });
            if (id.StartsWith("UIEffects"))
                effect.SetDiameter(140);
            effect.Play(place);
            Arrange(effect, place);
            yield return Wait.Seconds(Shown);
            effect.RunToEnd();
            yield return Wait.Seconds(Pause);
        }
    }

    private static IEnumerator Show(ZQFloatingTextManager texts, string preset, Vec2 place)
    {
        yield return null;
        while (true)
        {
            texts.ShowText(
                preset,
                place,
                preset switch
                {
                    "sideeffect" => "Stunned",
                    "toast_normal" or "card_toast" => "Coming soon",
                    _ => "+248",
                },
                preset
            );
            yield return Wait.Seconds(Shown / 2);
        }
    }

    /// <summary>Does what the game does for effects between two points.</summary>
    private static void Arrange(RootVfx effect, Vec2 place)
    {
        // The ends of the quads include the cell's place, whereas those of the line below are
        // plain offsets without it.
        foreach (var quad in effect.CachedComponentsInChildren<QuadVfx>())
            quad.SetEnds(place + new Vec2(-70, 20), place + new Vec2(90, 90));
        foreach (var label in effect.CachedComponentsInChildren<WorldLabel>())
            label.Text = "Name";
        if (effect is not (AxeSweepVfx or BladedFansVfx))
            effect.GetFirstComponentInChildrenCached<LineVfx>()?.SetEnds(new Vec2(-90, 0), new Vec2(40, 70));
        effect.GetFirstComponentInChildrenCached<PathVfx>()?.Setup([s_path], 170, "Name");
    }
}
