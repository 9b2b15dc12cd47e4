/*
 * Loads a picture by name and gives it to a drawer or an image when the load completes. Each load
 * also puts a Holder on the same object, which releases the handle when that object is destroyed.
 */
namespace Brightoak.Desktop.Sample;

/// <summary>Shows drawn pictures as soon as they are there. They stay loaded while their object lives.</summary>
internal static class SampleSprites
{
    public static void Show(string name, SpriteDrawer on) => Load(name, on, sprite => on.Sprite = sprite);

    public static UiImage Show(string name, UiImage on, ImageType type = ImageType.Simple)
    {
        on.Type = type;
        Load(name, on, sprite => on.Sprite = sprite);
        return on;
    }

    private static void Load(string name, Component on, Action<Sprite> show)
    {
        var load = Assets.Load<Sprite>("Art/" + name);
        on.Object.Add<Holder>().Load = load;
        load.Completed += done =>
        {
            // The target may be destroyed before the load completes, and a load may bring no
            // sprite; either way nothing is shown.
            if (Exists(on) && done.Result is { } sprite)
                show(sprite);
        };
    }

    private sealed class Holder : Component
    {
        public Handle? Load;

        protected override void OnDestroyed() => Load?.Release();
    }
}
