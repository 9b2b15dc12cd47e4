/*
 * Asks for confirmation before the application quits: the danger button calls App.Quit, while the
 * cancel button and the back key just close the modal.
 */
using Brightoak.UI;
using static LocalizationEntries;

public class QuitModal : Modal, ITemplate
{
    public static QuitModal Open() => OpenModal<QuitModal>();

    public void Build(UiRect root)
    {
        var body = Frame(UI_QUIT_GAME);
        body.Body(UI_WANT_TO_QUIT).MinHeight(130);
        var buttons = body.Row(Theme.GapLarge);
        buttons.Button(ButtonRole.Neutral, UI_CANCEL, OnCancel);
        buttons.Button(ButtonRole.Danger, UI_QUIT, OnQuit);
    }

    public void OnCancel() => Close();

    public void OnQuit() => App.Quit();

    public override void OnBackPressed() => Close();
}
