using Brightoak.UI;
using Proto.Api.Session;

/// <summary>A clan member's open challenge.</summary>
public class FriendlyMatchBar : Component, ITemplate
{
    private AsyncImageLoader _modeImage = null!;
    private Label _playerNameText = null!;
    private LocalizedRichText _infoText = null!;
    private ScalingButton _joinButton = null!;

    /// <summary>Modes without an image of their own share one.</summary>
    public static string ImageAddress(Proto.GameplayConfig.Types.GameModeType mode) =>
        Globals.GetFriendlyMatchBarImageAddress(mode) is { Length: > 0 } address ? address : "Arena/duel_bar.png";

    public void Build(UiRect root)
    {
        root.AsRow().Backed(PanelStyle.Dark).Height(116).Padding(20, 8, 130, 8);
        _modeImage = root.AsyncImage(0).Stretch(6);
        _modeImage.Image.PreserveAspect = false;
        var texts = root.Column(0, Anchor.Left).Grow();
        _playerNameText = texts.PlayerText(TextRole.Heading).Left();
        _infoText = texts.Caption().Outlined().Left().Fitted().Height(34);
        _joinButton = root.Button(ButtonRole.Confirm, LocalizationEntries.UI_JOIN, size: ButtonSize.Small).Width(130);
    }

    public void Setup(FriendlyMatchData matchData)
    {
        var mode = matchData.Cookie.SignedData.OwnerGameplayConfig.Mode;
        _modeImage.LoadSpriteByAddress(ImageAddress(mode));
        _playerNameText.Text = matchData.PlayerInfo.DisplayName;
        _infoText.Show(ModeScreens.Text("friendly_mode"), LocalizationGlobals.GetLocalizedKey(mode).GetLocalizedString());
    }

    public void SetOnJoinButtonClicked(Action action) => _joinButton.SetOnClick(action);
}
