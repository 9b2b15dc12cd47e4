/*
 * Shows a preview icon above a grid of the owned icons or frames, depending on the tab. The
 * preview holds the state of the choice: a click in the grid changes only the preview, each tab
 * reads its selection back from it, and Confirm passes its icon and frame to the callback. Setup
 * must therefore run before a tab is shown. Nothing is sent to the server here; that is left to
 * the callback.
 */
using Brightoak.UI;
using Proto;
using static LocalizationEntries;

/// <summary>Lets the player combine one of their icons with one of their frames.</summary>
public class SelectPlayerIconModal : Modal, ITemplate
{
    private const float CellSize = 134;

    private readonly List<ScalingButton> _iconButtons = [];
    private UiTabs _tabs = null!;
    private ScalingButton _iconTemplateButton = null!;
    private PlayerIcon _previewIcon = null!;
    /// <summary>
    /// The one button that is toggled on and not clickable; null while the grid has no selection.
    /// </summary>
    private ScalingButton? _selectedButton;
    private Action<PlayerIconId, PlayerIconFrameId>? _callback;

    public IReadOnlyList<ScalingButton> Choices => _iconButtons;

    /// <summary>
    /// Falls back to an empty set, so a player without customizations gets an empty grid.
    /// </summary>
    private static Proto.Player.Inventory.Types.Customizations Owned => Init.Instance.Player.Inventory.Customizations ?? new();

    public static SelectPlayerIconModal Open() => OpenModal<SelectPlayerIconModal>();

    public void Build(UiRect root)
    {
        var body = Frame(UI_EDIT_PLAYER_ICON, 1060, tone: Tone.Blue);
        var stage = body.Box("Preview").Height(190);
        stage.Rays(290);
        _previewIcon = stage.Widget<PlayerIcon>().Sized(180, 180);
        _tabs = body.Tabs(UI_IMAGE, UI_FRAME);
        _tabs.Changed.Add(OnTabChanged);
        body.ScrollGrid(out var grid, CellSize, CellSize, 4, 10, PanelStyle.Inset);
        // The pattern for the cells of both tabs. Its two backgrounds are the on and off looks
        // that SetToggle switches between.
        _iconTemplateButton = grid.Widget<ScalingButton>(
            static (button, _) =>
            {
                var face = button.Face();
                button.ToggleGroupOn = face.Background("button_green").Object;
                button.ToggleGroupOff = face.Background("panel_paper").Object;
                face.AsyncImage(CellSize - 30).At(Anchor.Center, 0, 3);
            }
        );
        body.Button(ButtonRole.Confirm, UI_SET_ICON, Confirm);
    }

    /// <param name="callback">Gets the choice. Closing the modal in any other way calls nothing.</param>
    public void Setup(PlayerIconId currentIcon, PlayerIconFrameId currentFrame, Action<PlayerIconId, PlayerIconFrameId>? callback)
    {
        _callback = callback;
        // Comes before the tab is filled, because SetImagesTab takes the selected icon from the
        // preview.
        _previewIcon.Setup(currentIcon, currentFrame);
        SetImagesTab();
    }

    public void SetImagesTab()
    {
        _tabs.Select(0);
        ShowChoices(Owned.PlayerIcons, _previewIcon.ShownPlayerIconId, Globals.GetPlayerIconAddress, _previewIcon.SetIcon);
    }

    public void SetFramesTab()
    {
        _tabs.Select(1);
        ShowChoices(Owned.PlayerIconFrames, _previewIcon.ShownPlayerIconFrameId, Globals.GetPlayerIconFrameAddress, _previewIcon.SetFrame);
    }

    public override void OnBackPressed() => OnClosePressed();

    private void OnTabChanged(int index)
    {
        if (index == 0)
            SetImagesTab();
        else
            SetFramesTab();
    }

    /// <summary>
    /// Fills the grid for either tab; the caller supplies how to find a sprite and which part of
    /// the preview a click changes. A selected value missing from the choices leaves no button
    /// marked.
    /// </summary>
    private void ShowChoices<T>(IEnumerable<T> choices, T selected, Func<T, string> addressOf, Action<T> choose)
        where T : struct, Enum
    {
        // Releases the old selection first, since its button may go on to show another choice and
        // would otherwise stay unclickable.
        SetSelectedButton(null);
        _iconButtons.ShowRows(
            _iconTemplateButton,
            choices,
            (button, choice) =>
            {
                button.Object.GetInChildren<AsyncImageLoader>(true)!.LoadSpriteByAddress(addressOf(choice));
                button.SetToggle(false);
                // A button can be filled again on a tab change. Without the clearing, a click
                // would also run the handler of its earlier choice.
                button.OnClick.Clear();
                button.OnClick.Add(() =>
                {
                    choose(choice);
                    SetSelectedButton(button);
                });
                if (choice.Equals(selected))
                    SetSelectedButton(button);
            }
        );
    }

    private void SetSelectedButton(ScalingButton? button)
    {
        // The old button is released before the new one is marked, so passing the same button
        // twice still leaves it selected.
        _selectedButton?.SetToggle(false);
        _selectedButton?.Interactable = true;
        _selectedButton = button;
        button?.SetToggle(true);
        button?.Interactable = false;
    }

    private void Confirm()
    {
        // The choice is read from the preview after closing, and a null callback just closes the
        // modal.
        Close();
        _callback?.Invoke(_previewIcon.ShownPlayerIconId, _previewIcon.ShownPlayerIconFrameId);
    }
}
