using Brightoak.UI;
using Proto;

/// <summary>A player's avatar in its frame. It is 96 wide and can be given any other size.</summary>
public class PlayerIcon : Component, ITemplate
{
    private UiImage _iconImage = null!;
    private UiImage _frameImage = null!;
    private ScalingButton _button = null!;
    private SceneObject _playerLevel = null!;
    private Label _playerLevelText = null!;

    public PlayerIconId ShownPlayerIconId { get; private set; }
    public PlayerIconFrameId ShownPlayerIconFrameId { get; private set; }

    public void Build(UiRect root)
    {
        _button = root.Sized(96, 96).Tappable().Stretch();
        _button.Interactable = false;

        // Until it has something to do, it must not take the clicks of the row that it lies on.
        _button.SetHitboxEnabled(false);
        var face = _button.Face();
        _iconImage = face.Image(null).Named("Icon").Stretch();
        _frameImage = face.Image(null).Named("Frame").Stretch();
        var badge = face.Image("button_gold", 46, 42).At(Anchor.BottomLeft, -8, -8).Hidden();
        _playerLevel = badge.Object;
        _playerLevelText = badge.Object.Rect.Number().FontSize(24).Stretch(4, 0, 4, 6);
    }

    /// <summary>An id of 0 keeps what is shown.</summary>
    public void Setup(PlayerIconId iconId, PlayerIconFrameId frameId)
    {
        SetIcon(iconId);
        SetFrame(frameId);
    }

    public void SetIcon(PlayerIconId iconId)
    {
        if (iconId == 0 || iconId == ShownPlayerIconId)
            return;

        ShownPlayerIconId = iconId;
        Init.Instance.LoadSpriteFromAddress(_iconImage, Globals.GetPlayerIconAddress(iconId), releaseAfterLoad: true);
    }

    public void SetFrame(PlayerIconFrameId frameId)
    {
        if (frameId == 0 || frameId == ShownPlayerIconFrameId)
            return;

        ShownPlayerIconFrameId = frameId;
        Init.Instance.LoadSpriteFromAddress(_frameImage, Globals.GetPlayerIconFrameAddress(frameId), releaseAfterLoad: true);
    }

    /// <summary>Adds to the callbacks of earlier calls.</summary>
    public void SetCallback(Action onClick)
    {
        _button.Interactable = true;
        _button.SetHitboxEnabled(true);
        _button.OnClick.Add(onClick);
    }

    public void ShowPlayerLevel(int playerLevel)
    {
        _playerLevel.SetActive(true);
        _playerLevelText.Text = playerLevel.ToString();
    }
}
