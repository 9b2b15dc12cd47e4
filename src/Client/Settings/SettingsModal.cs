/*
 * Runs the settings window from opening to saving. Open records the mode right after creating the
 * modal, and OnStart relies on it to decide on the damage numbers button before it calls
 * AddButtons. The press handlers change the options but leave the controls alone; ShowSwitches,
 * repeated from OnUpdate, brings the controls in line with the current values. OnClosing then
 * saves the game.
 */
using Brightoak.UI;
using Proto;

/// <summary>The settings. Music and sound can be muted in every mode; the mode decides which buttons stand below them.</summary>
public partial class SettingsModal : Modal, IApplyRewardHandler
{
    public enum Mode
    {
        Standard = 0,
        Level = 1,
        Support = 2,
        Advanced = 3,
    }

    private static SettingsModal? _instance;

    private LocalizedRichText _title = null!;
    private SceneObject _musicMuteImage = null!;
    private SceneObject _soundMuteImage = null!;
    private UiRect _buttonGroup = null!;
    private LocalizedRichText _supportIdText = null!;
    private Label _versionText = null!;
    private UiRect _cloudGameGroup = null!;
    private ScalingButton _damageNumbersButton = null!;
    private Mode _mode;

    /// <summary>
    /// A static field would otherwise keep a modal from before the reset.
    /// </summary>
    static SettingsModal() => EngineHost.OnReset(static () => _instance = null);

    public Vec3 RewardWorldPoint => (Vec3)Object.Rect.Pivot;

    private static Player Player => Init.Instance.Player;
    private static Options Options => Player.SaveGame.Options;

    public static SettingsModal Open(Mode mode)
    {
        _instance = OpenModal<SettingsModal>();
        _instance._mode = mode;
        return _instance;
    }

    /// <summary>Closes the settings that were opened last, if they are still open.</summary>
    public static void CloseSettingsModalInstance()
    {
        // A modal that is already closing isn't closed a second time. The reference is dropped in
        // either case.
        if (Exists(_instance) && !_instance.IsClosing)
            _instance.Close();
        _instance = null;
    }

    public override void OnBackPressed() => OnClosePressed();

    public void OnRewardApplyFinished() { }

    protected override void OnStart()
    {
        base.OnStart();
        _versionText.Text = Init.GetLongVersion();
        _supportIdText.SetArguments(Player.SupportId ?? "");
        // Without a current level scene the comparison with true yields false, so the row stays
        // hidden.
        _cloudGameGroup.Object.SetActive(ClientLevelScene.FindCurrentClientScene()?.IsRemoteServer == true);
        // Hidden in the Standard and Support modes.
        _damageNumbersButton.Object.SetActive(_mode is Mode.Level or Mode.Advanced);
        ShowSwitches();
        AddButtons();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();

        // Settings that lie on top of these may change them.
        if (Init.IsItSasfe)
            ShowSwitches();
    }

    /// <summary>
    /// The mute handlers change the options in memory without saving, so this is where their
    /// changes get stored.
    /// </summary>
    protected override void OnClosing()
    {
        base.OnClosing();
        Player.SaveGame.Save();
        SupportDeskWrapper.Instance?.UpdatePendingMessageCount();
    }

    /// <summary>
    /// The option flips even when there is no audio handler to tell. The mark follows at the next
    /// ShowSwitches.
    /// </summary>
    private static void OnMusicPressed()
    {
        Options.MuteMusic = !Options.MuteMusic;
        GlobalAudioHandler.Instance?.UpdateMuteStates(null);
    }

    private static void OnSoundPressed()
    {
        Options.MuteSfx = !Options.MuteSfx;
        GlobalAudioHandler.Instance?.UpdateMuteStates(null);
    }

    private static void OnDamageNumbersPressed() =>
        ClientLevelScene.DisplayDamageFloatingTexts = !ClientLevelScene.DisplayDamageFloatingTexts;

    private void ShowSwitches()
    {
        _musicMuteImage.SetActive(Options.MuteMusic);
        _soundMuteImage.SetActive(Options.MuteSfx);
        _damageNumbersButton.SetToggle(ClientLevelScene.DisplayDamageFloatingTexts);
    }
}
