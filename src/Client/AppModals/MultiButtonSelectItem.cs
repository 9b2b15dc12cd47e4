using Brightoak.UI;

public class MultiButtonSelectItem : Component, ITemplate
{
    public UiImage Icon { get; private set; } = null!;
    public ScalingButton Button { get; private set; } = null!;

    public void Build(UiRect root)
    {
        Button = root.Tappable();
        Icon = Button.Face().Backed(PanelStyle.Violet).Image(null, 110).Tinted(Color.White);
    }
}
