/*
 * Builds an image with a material made from SplitAlpha, then has Init load the picture at the
 * address into it when the scene starts.
 */
using Brightoak.UI;

/// <summary>Shows an image whose colour and transparency are loaded separately.</summary>
public sealed class SplitImageTest : DevSceneRoot
{
    public const string SampleAddress = "Dev/split_sample";

    /// <summary>
    /// Read once, in OnStart, so a later change loads nothing.
    /// </summary>
    public string address = SampleAddress;

    private UiImage _image = null!;

    protected override void Build(UiRect root, UiRect column)
    {
        _image = column.Image("white", 600, 1066);
        _image.Material = new Material("SplitAlpha");
    }

    protected override void OnStart()
    {
        base.OnStart();
        Init.Instance.LoadSplitAlphaImageFromAddress(_image, address, null);
    }
}
