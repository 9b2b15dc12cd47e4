/*
 * Gathers the settings for a session and restarts the game to apply them. The server and the app
 * are picked in separate lists that pass the choice to Init as soon as a row is pressed. Only the
 * server tag waits in its field until LogIn saves it.
 */
using Brightoak.UI;

/// <summary>Chooses the session server, the platform's app and the server tag. Logging in restarts the game with them.</summary>
public sealed class DevServerSelectionModal : Modal, ITemplate
{
    private const string DefaultApp = "default for server";

    private ScalingButton _vantorButton = null!;
    private InputField _serverTagInput = null!;
    private Label _messageText = null!;

    private static Proto.SaveGame SaveGame => Init.Instance.Player.SaveGame;

    public static DevServerSelectionModal Open(string? message, bool showCloseButton)
    {
        var modal = OpenModal<DevServerSelectionModal>();
        // Relies on OpenModal having run Build, which creates the label.
        modal._messageText.Text = message ?? "";
        modal.SetShowCloseButton(showCloseButton);
        return modal;
    }

    /// <summary>
    /// Static, as it needs nothing from an open modal: the choice goes to Init.
    /// </summary>
    public static void ShowSelectVantorAppModal()
    {
        var list = DevListViewModal.Open();
        list.Title = "Select Vantor app";
        foreach (var appId in (string[])["", Settings.VantorDevClientId, Settings.VantorStagingClientId, Settings.VantorProdClientId])
            list.AddEntry(AppName(appId), () => Init.Instance.DevSetVantorAppId(appId));
    }

    public void Build(UiRect root)
    {
        var body = Frame(DevText.Of("Server"), tone: Tone.Blue);
        _messageText = body.Literal(TextRole.Body, "");
        body.Widget<DevServerButton>();
        _vantorButton = body.DevButton(DefaultApp, ShowSelectVantorAppModal);
        _serverTagInput = body.Input(DevText.Of("Server tag"));
        body.Button(ButtonRole.Confirm, DevText.Of("Log in"), LogIn);
    }

    /// <summary>
    /// Closes directly, whether or not the close button is shown.
    /// </summary>
    public override void OnBackPressed() => Close();

    protected override void OnStart()
    {
        base.OnStart();
        _serverTagInput.Text = SaveGame.Dev.ServerTag;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // Read anew on each update, because the list doesn't report back to this modal.
        _vantorButton.SetCaption(AppName(SaveGame.Dev.VantorAppId));
    }

    private static string AppName(string appId) => appId == "" ? DefaultApp : appId;

    private void LogIn()
    {
        SaveGame.Dev.ServerTag = _serverTagInput.Text;
        // Has to come before the restart, which would otherwise begin without the new tag in the
        // save file.
        SaveGame.Save();
        Init.RestartGame(async: false);
    }
}
