namespace Brightoak.Engine;

/// <summary>What all labels share and content may set.</summary>
internal static class TextSystem
{
    public static void Reset()
    {
        SpriteSet.Default = null;
        Font.Title.File = null;
    }
}
