using Brightoak.UI;

/// <summary>Shows an image whose colour and transparency are loaded separately.</summary>
public sealed class SplitImageTest : DevSceneRoot
{
    public string address = "Otho";

    private UiImage _image = null!;

    protected override void Build(UiRect root, UiRect column) => _image = column.Image(null, 600, 800);

    protected override void OnStart()
    {
        base.OnStart();
        Init.Instance.LoadSplitAlphaImageFromAddress(_image, address, null);
    }
}
