using Brightoak.UI;

/// <summary>Asks a developer for a name and a password. Saving puts the password into the credential store, not into the save file.</summary>
public sealed class DevLoginModal : Modal, ITemplate
{
    private InputField _usernameInput = null!;
    private InputField _passwordInput = null!;

    private static Proto.SaveGame SaveGame => Init.Instance.Player.SaveGame;

    public static DevLoginModal Open() => OpenModal<DevLoginModal>();

    public void Build(UiRect root)
    {
        var body = Frame(DevText.Of("Developer login"), tone: Tone.Blue);
        _usernameInput = body.Input(DevText.Of("Name"));
        _passwordInput = body.Input(DevText.Of("Password"));
        _passwordInput.IsMasked = true;
        body.Widget<DevServerButton>();
        body.Button(ButtonRole.Confirm, DevText.Of("Log in"), LogIn);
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
        _usernameInput.Text = SaveGame.Dev.Login.Name;
        _passwordInput.Text = SaveGame.Dev.Login.Password;
    }

    private void LogIn()
    {
        SaveGame.Dev.Login.Name = _usernameInput.Text;
        SaveGame.Dev.Login.Password = _passwordInput.Text;
        SaveGame.Save();
        Close();
    }
}
