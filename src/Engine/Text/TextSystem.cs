namespace Brightoak.Engine;

/// <summary>What all labels share and content may set.</summary>
internal static class TextSystem
{
    public static void Reset() => (SpriteSet.Default, Font.Title.File) = (null, null);
}
