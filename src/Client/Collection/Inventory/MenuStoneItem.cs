/*
 * A tappable tile for one type of stone, with name, picture and count. Setup keeps the stone's
 * definition, and a tap passes it to InspectStoneModal without a callback or count.
 */
using Brightoak.UI;
using Proto;

public class MenuStoneItem : Component, ITemplate
{
    public LocalizedRichText NameText = null!;
    public Label CountText = null!;
    public AsyncImageLoader Image = null!;
    public ScalingButton Button = null!;

    private Proto.Config.Stone? _def;

    public void Build(UiRect root)
    {
        Button = root.Tappable(OnClick).Stretch();
        var face = Button.Face().AsColumn(Theme.GapSmall, Anchor.Center).Backed(PanelStyle.Paper);
        face.Rays(400);
        NameText = face.Heading().FontSize(Theme.TitleSize);
        Image = face.AsyncImage(250);
        CountText = face.Image("purse", 150, 60).Object.Rect.Number().FontSize(40);
    }

    public void Setup(StoneType type, int numberOwned)
    {
        _def = World.GetStoneDef(type);
        // For a type without a definition the old texts stay, but OnClick then finds null and
        // opens nothing.
        if (_def is null)
            return;
        NameText.Show(_def.GetNameLocalizedKey());
        // The label's parent is the purse image, so both vanish when none are owned.
        CountText.Transform.Parent!.Object.SetActive(numberOwned > 0);
        CountText.Text = numberOwned.ToString();
        Image.LoadSpriteByAddress(Globals.GetStoneSpriteAddress(_def));
    }

    private void OnClick()
    {
        if (_def is not null)
            InspectStoneModal.Open().Setup(_def, null, false);
    }
}
