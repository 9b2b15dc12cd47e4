using Brightoak.UI;

/// <summary>An entry in a list of replays. The list's owner sets its labels.</summary>
public sealed class PlaybacksModalButton : ScalingButton, ITemplate
{
    public Label Title = null!;
    public Label Player1 = null!;
    public Label Player2 = null!;

    public void Build(UiRect root)
    {
        root.Height(120).Wide();
        var face = this.Face().AsColumn(0, Anchor.Center).Backed(PanelStyle.Paper);
        Title = face.PlayerText(TextRole.Heading);
        var players = face.Row();
        Player1 = players.PlayerText().Right().Grow();
        players.Image("icon_swords", 40);
        Player2 = players.PlayerText().Left().Grow();
    }
}
