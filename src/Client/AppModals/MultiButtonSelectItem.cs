using Brightoak.UI;

public class MultiButtonSelectItem : Component, ITemplate
{
    private UiImage _bg = null!;
    private LocalizedRichText _nameText = null!;

    public UiImage Icon { get; private set; } = null!;
    public ScalingButton Button { get; private set; } = null!;

    public void Build(UiRect root)
    {
        Button = root.Tappable();
        var face = Button.Face();
        _bg = face.Background("panel_violet");
        Icon = face.Image(null, 110).Tinted(Color.White);
        _nameText = face.Text(TextRole.Number).FontSize(30).Hidden();
    }

    /// <summary>Lets the icon, which has to be a portrait with an empty band at its foot, fill the button, with a name in the band.</summary>
    public void ShowPortrait(LocalizationGlobals.LocalizedKey name)
    {
        _bg.Enabled = false;
        Icon.Stretch();
        _nameText.Show(name).SetShown(true);
        _nameText.Stretch(12, 176, 12, 4);
    }
}
