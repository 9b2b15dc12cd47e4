/*
 * Shows a fixed notice about cloud battles that the player can leave by the confirm button, by a
 * tap outside or by the back button, with no result reported to the opener.
 */
using Brightoak.UI;
using static LocalizationEntries;

/// <summary>Explains battles that run on a server.</summary>
public class CloudBattleInfoModal : Modal, ITemplate
{
    public static CloudBattleInfoModal Open() => OpenModal<CloudBattleInfoModal>();

    public void Build(UiRect root)
    {
        _tapOutsideToClose = true;
        var body = Frame(UI_CLOUD_GAMES_TITLE, tone: Tone.Blue);
        body.Image("icon_people", 128);
        body.Body(UI_CLOUD_GAMES_DESC1);
        body.Panel(PanelStyle.Inset).Body(UI_CLOUD_GAMES_DESC2);
        EnterButton = body.Button(ButtonRole.Confirm, UI_OK, Close);
    }

    public override void OnBackPressed() => Close();
}
