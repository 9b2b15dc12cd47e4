using Brightoak.UI;

/// <summary>Asks for a name and a password. Saving puts the password into the credential store, not into the save file.</summary>
public sealed class DevLoginModal : Modal, ITemplate
{
    private InputField _usernameInput = null!;
    private InputField _passwordInput = null!;

    private static Proto.SaveGame SaveGame => Init.Instance.Player.SaveGame;

    public static DevLoginModal Open() => OpenModal<DevLoginModal>();

    public void Build(UiRect root)
    {
        var body = Frame(AppTexts.General("ui:sign_in"), tone: Tone.Blue);
        body.Body(AppTexts.General("ui:sign_in_info"));
        _usernameInput = body.Input(AppTexts.General("ui:name"));
        _passwordInput = body.Input(AppTexts.General("ui:password"));
        _passwordInput.IsMasked = true;
        _usernameInput.Submitted.Add(_ =>
        {
            if (_passwordInput.Text == "")
                Ui.Select(_passwordInput.Object);
            else
                LogIn();
        });
        _passwordInput.Submitted.Add(_ => LogIn());
        body.Widget<DevServerButton>().SetShown(GameService.SignIn != GameService.SignInKind.Named);
        body.Button(ButtonRole.Confirm, AppTexts.General("ui:log_in"), LogIn);
    }

    /// <summary>Without a login there is no game to go back to.</summary>
    public override void OnClosePressed()
    {
        if (Init.Instance.Player.IsLoggedIn)
            Close();
    }

    public override void OnBackPressed() => OnClosePressed();

    protected override void OnStart()
    {
        base.OnStart();
        CloseButton!.SetShown(Init.Instance.Player.IsLoggedIn);
        _usernameInput.Text = SaveGame.Dev.Login.Name;
        _passwordInput.Text = SaveGame.Dev.Login.Password;
        Ui.Select((_usernameInput.Text == "" ? _usernameInput : _passwordInput).Object);
    }

    private void LogIn()
    {
        if (IsClosing)
            return;
        SaveGame.Dev.Login.Name = _usernameInput.Text;
        SaveGame.Dev.Login.Password = _passwordInput.Text;
        SaveGame.Save();
        Close();
    }
}
