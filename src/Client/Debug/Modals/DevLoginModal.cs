/*
 * Collects a name and password for the login but doesn't contact a server itself. OnStart fills
 * the fields from the save game; LogIn writes them back, saves and closes. ChooseAccount is the
 * other way out: it takes over an account that the save game knows from elsewhere, and ignores the
 * fields.
 */
using Brightoak.UI;

/// <summary>Asks for a name and a password. Saving puts the password into the credential store, not into the save file.</summary>
public sealed class DevLoginModal : Modal, ITemplate
{
    private UiRect _otherAccounts = null!;
    private InputField _usernameInput = null!;
    private InputField _passwordInput = null!;

    private static Proto.SaveGame SaveGame => Init.Instance.Player.SaveGame;

    public static DevLoginModal Open() => OpenModal<DevLoginModal>();

    public void Build(UiRect root)
    {
        var body = Frame(AppTexts.General("ui:sign_in"), tone: Tone.Blue);
        _otherAccounts = body.Column();
        _otherAccounts.Body(AppTexts.General("ui:played_here_before_info"));
        _otherAccounts.Button(ButtonRole.Neutral, AppTexts.General("ui:played_here_before"), ChooseAccount).Width(440);
        _otherAccounts.Divider();
        body.Body(AppTexts.General("ui:sign_in_info"));
        _usernameInput = body.Input(AppTexts.General("ui:name"));
        _passwordInput = body.Input(AppTexts.General("ui:password"));
        _passwordInput.IsMasked = true;
        // Submitting the name moves on to the password while that is empty, and logs in once both
        // steps are done.
        _usernameInput.Submitted.Add(_ =>
        {
            if (_passwordInput.Text == "")
                Ui.Select(_passwordInput.Object);
            else
                LogIn();
        });
        _passwordInput.Submitted.Add(_ => LogIn());
        // Named sign-in offers no choice of server here.
        body.Widget<DevServerButton>().SetShown(GameService.SignIn != GameService.SignInKind.Named);
        body.Button(ButtonRole.Confirm, AppTexts.General("ui:log_in"), LogIn);
    }

    /// <summary>Without a login there is no game to go back to.</summary>
    public override void OnClosePressed()
    {
        // Otherwise the press is ignored. The back button comes through here too, so it can't get
        // around the login either.
        if (Init.Instance.Player.IsLoggedIn)
            Close();
    }

    public override void OnBackPressed() => OnClosePressed();

    protected override void OnStart()
    {
        base.OnStart();
        // Hidden under the same condition under which OnClosePressed would ignore it.
        CloseButton!.SetShown(Init.Instance.Player.IsLoggedIn);
        _otherAccounts.SetShown(SaveGame.OtherAccounts.Count > 0);
        _usernameInput.Text = SaveGame.Dev.Login.Name;
        _passwordInput.Text = SaveGame.Dev.Login.Password;
        // Puts the cursor where input is likely missing: in the name if there is none, else in the
        // password.
        Ui.Select((_usernameInput.Text == "" ? _usernameInput : _passwordInput).Object);
    }

    /// <summary>Only the player can say that this is the same server as before: no server may get what opens an account on another one.</summary>
    private void ChooseAccount()
    {
        var servers = SaveGame.OtherAccounts;
        if (servers is [""])
        {
            Take("");
            return;
        }
        var list = DevListViewModal.Open();
        list.Title = AppTexts.General("ui:which_account").GetLocalizedString();
        foreach (var server in servers)
            list.AddEntry(server == "" ? AppTexts.General("ui:account_of_older_version").GetLocalizedString() : server, () => Take(server));

        // Closes the login modal, not the list. A list opened above closes itself after this
        // callback.
        void Take(string server)
        {
            SaveGame.TakeOtherAccount(server);
            Close();
        }
    }

    private void LogIn()
    {
        // The button and both fields can submit, so a second one may arrive while the modal is
        // closing. It must not save and close again.
        if (IsClosing)
            return;
        SaveGame.Dev.Login.Name = _usernameInput.Text;
        SaveGame.Dev.Login.Password = _passwordInput.Text;
        // Has to follow both assignments, as it stores what they set.
        SaveGame.Save();
        Close();
    }
}
