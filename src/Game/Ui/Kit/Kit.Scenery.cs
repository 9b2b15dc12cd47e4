namespace Brightoak.UI;

// Scenery lies on a stage of the size of the canvas. Its coordinates go right and down from the stage's upper left corner.
public static partial class Kit
{
    /// <summary>A stage that covers the parent like a full-screen background, and scales all that is on it alike.</summary>
    public static UiRect Scenery(this UiRect parent)
    {
        var stage = parent.Box("Scenery").Sized(Theme.ScreenWidth, Theme.ScreenHeight).At(Anchor.Center);
        stage.Object.Add<CoverParent>();
        return stage;
    }

    /// <summary>Plays a puppet, which is a series of drawings named "puppet_NAME_0" and so on. The point is the ground under it.</summary>
    /// <param name="returns">True for a hop, which is drawn only up to its highest point.</param>
    public static UiImage Puppet(this UiRect stage, string name, float x, float y, float framesPerSecond, bool returns = false)
    {
        var image = stage.Image($"puppet_{name}_0").Named(name);
        image.Object.Add<Flipbook>().Play($"puppet_{name}_", framesPerSecond, returns);
        var size = image.NativeSize;
        image.Object.Rect.Pivot = new Vec2(0.5f, 0.1375f);
        image.Object.Rect.Place(new Vec2(0, 1), new Vec2(x, -y), size);
        return image;
    }

    /// <summary>Clouds that slowly cross the stage between two heights.</summary>
    public static void Clouds(this UiRect stage, float top, float bottom, Color tint)
    {
        for (var i = 0; i < 4; i++)
        {
            var cloud = stage.Image("cloud").Tinted(tint);
            var size = cloud.NativeSize * (0.5f + i * 37 % 45 * 0.01f);
            cloud.Object.Rect.Place(new Vec2(0, 1), new Vec2(0, -float.Lerp(top, bottom, i * 2 % 5 / 4f)), size);
            cloud.Object.Add<Drift>().Start = i * 0.27f;
        }
    }

    /// <summary>Autumn leaves that sail down the parent.</summary>
    public static void Leaves(this UiRect parent, int count)
    {
        for (var i = 0; i < count; i++)
        {
            var leaf = parent.Image("autumn_leaf");
            leaf.Object.Rect.Place(new Vec2(0, 1), Vec2.Zero, leaf.NativeSize * (0.5f + i * 29 % 60 * 0.01f));
            leaf.Object.Add<Fall>().Begin(i, Theme.ScreenHeight);
        }
    }

    /// <summary>Lets a sheen cross a button's plate now and then, behind its caption.</summary>
    public static void Glinting(this UiRect face, float height)
    {
        var window = face.Box("Glint").Stretch(7, 7, 7, 14);
        window.SiblingIndex = 1;
        window.Object.Add<ClipRect>();
        var sheen = window.Image("hud_sheen", 90, height * 1.6f).Tinted(Color.White.WithAlpha(0.55f)).At(Anchor.Center);
        sheen.PreserveAspect = false;
        sheen.Transform.LocalRotation = Rotation.FromDegrees(-20);
        sheen.Object.Add<Glint>();
    }

    /// <summary>Lets a widget pop up some seconds after its screen has opened. It can be pressed from the start.</summary>
    public static UiRect Arriving(this UiRect rect, float delay)
    {
        rect.Object.Add<Arrival>().Delay = delay;
        return rect;
    }
}
