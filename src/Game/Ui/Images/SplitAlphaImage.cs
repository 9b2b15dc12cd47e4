/// <summary>Images that are stored as two encoded files, one with the colours and one with the transparency.</summary>
public static class SplitAlphaImage
{
    public const string SplitAlphaKeyword = "SPLIT_ALPHA";
    private const string AlphaProperty = "_AlphaChannel";

    /// <summary>
    /// The id is looked up once and used for setting the texture; the check for the property goes
    /// by name.
    /// </summary>
    public static readonly int AlphaImageProp = Shaders.PropertyId(AlphaProperty);

    /// <summary>
    /// For example, "hero" loads "hero_c.bytes" for the colours and "hero_a.bytes" for the
    /// transparency.
    /// </summary>
    public static TaskCompletionSource<(byte[] Color, byte[] Alpha)> LoadAsyncByAddress(string imageAddress) =>
        LoadAsyncByAddress(imageAddress + "_c.bytes", imageAddress + "_a.bytes");

    public static TaskCompletionSource<(byte[] Color, byte[] Alpha)> LoadAsyncByAddress(string colorAddress, string alphaAddress)
    {
        // Code that awaits the task does not run inside SetResult or SetException, so it cannot
        // delay the releases that follow them.
        var source = new TaskCompletionSource<(byte[], byte[])>(TaskCreationOptions.RunContinuationsAsynchronously);
        var color = Assets.Load<byte[]>(colorAddress);
        var alpha = Assets.Load<byte[]>(alphaAddress);
        // The inner handler is added only once the colours have finished, so both loads have ended
        // when it runs, whether they succeeded or not.
        color.Completed += _ =>
            alpha.Completed += _ =>
            {
                // One missing half fails the whole image. The colour error comes first, then the
                // alpha error, and the IOException covers a null result without an error.
                if (color.Result is not null && alpha.Result is not null)
                    source.SetResult((color.Result, alpha.Result));
                else
                    source.SetException(
                        color.Error ?? alpha.Error ?? new IOException($"Failed to load split alpha image {colorAddress} {alphaAddress}")
                    );
                color.Release();
                alpha.Release();
            };
        return source;
    }

    /// <summary>The image needs a material of its own with the "SplitAlpha" shader.</summary>
    public static void ApplyToUiImage(byte[] binaryColor, byte[] binaryAlpha, UiImage image)
    {
        // Without a material that has the alpha property, the image stays as it was and only the
        // log tells of it.
        if (image.Material is not { } material || !material.HasProperty(AlphaProperty))
        {
            EngineLog.Write(LogLevel.Error, $"Image {image.Object.Name} does not have the proper material for split alpha rendering");
            return;
        }

        image.Sprite = CreateSpriteFromTexture(Texture.FromEncoded(binaryColor));
        // Keyword and alpha texture go on the material, not the image, so another image with the
        // same material would change too.
        material.SetKeyword(SplitAlphaKeyword, true);
        material.Set(AlphaImageProp, Texture.FromEncoded(binaryAlpha));
    }

    public static Sprite CreateSpriteFromTexture(Texture tex) => Sprite.Of(tex);
}
