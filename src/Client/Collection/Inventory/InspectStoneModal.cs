/*
 * Shows a stone's name, description and picture, with the number owned if the caller asks for it.
 * Open creates the modal, and Setup fills it and decides whether the button uses the stone or just
 * closes the modal. Use closes the modal, checks the player's energy and only then calls the
 * server, whose reply updates the inventory.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using static LocalizationEntries;

/// <summary>Explains a stone. An energy stone can be used from here.</summary>
public class InspectStoneModal : Modal, ITemplate
{
    public ScalingButton UseButton = null!;
    public LocalizedRichText TitleText = null!;
    public LocalizedRichText Description = null!;
    public AsyncImageLoader StoneImage = null!;

    private Label _countText = null!;

    public static InspectStoneModal Open() => OpenModal<InspectStoneModal>();

    public void Build(UiRect root)
    {
        _tapOutsideToClose = true;
        var body = Frame(null, out TitleText, tone: Tone.Blue);
        var stage = body.Box("Stone").Height(260);
        stage.Rays(380);
        StoneImage = stage.AsyncImage(240);
        Description = body.Body();
        var owned = body.PanelRow(PanelStyle.Inset).Hug();
        owned.Body(UI_YOUR_STONES).Hug();
        _countText = owned.Number();
        UseButton = body.Button(ButtonRole.Confirm, UI_USE);
    }

    /// <param name="successCallback">Runs after the stone's energy has arrived, when the modal is already closed.</param>
    public InspectStoneModal Setup(Proto.Config.Stone stoneDef, Action? successCallback, bool showCount)
    {
        TitleText.Show(stoneDef.GetNameLocalizedKey());
        Description.Show(AppTexts.MetaGame(stoneDef.Description));
        StoneImage.LoadSpriteByAddress(Globals.GetStoneSpriteAddress(stoneDef));
        // The number sits in the row that Build makes, so switching its parent hides the caption
        // beside it too.
        _countText.Transform.Parent!.Object.SetActive(showCount);
        _countText.Text = Init.Instance.Player.Inventory.GetStoneCountByType(stoneDef.Type).ToString();

        // StoneEnergy5 is the one type that can be used from here; this flag sets caption, sound
        // and action together.
        var isUsable = stoneDef.Type == StoneType.StoneEnergy5;
        UseButton.CaptionLabel().Show(isUsable ? UI_USE : UI_CLOSE);
        UseButton.SetClickSfx(isUsable ? ButtonBase.Sfx.UseEnergyStone : ButtonBase.Sfx.None);
        // Adds an action without removing earlier ones, so Setup should run once per opened modal.
        UseButton.OnClick.Add(isUsable ? () => Use(stoneDef.Type, successCallback) : Close);
        return this;
    }

    public override void OnBackPressed() => OnClosePressed();

    private void Use(StoneType type, Action? successCallback)
    {
        // Keeps a second tap from sending another request while the modal closes.
        UseButton.Interactable = false;
        Close();
        var player = Init.Instance.Player;
        // With full energy the method ends before the request, so no stone is spent.
        if (player.Energy() >= player.MaxEnergy())
        {
            ZQFloatingTextManager.ShowToastText("energy_is_full", MSG_CANT_USE_ENERGY_STONE);
            return;
        }

        // No spinner: the player may go on while the energy is on its way.
        var call = player.SessionClient.UseStone(new UseStoneRequest { StoneType = type });
        call.OnSuccess = reply =>
        {
            // OnSuccess also gets replies that carry a server error, in which case neither the
            // inventory nor the callback is touched.
            if (ServerCall.ErrorOf(reply) is { } error)
            {
                ErrorBroker.ReportServerError(error, call);
                return;
            }

            // Comes before the callback, which can then read the new inventory.
            player.UpdateInventoryByServer(reply.NewInventory, "Used stone");
            successCallback?.Invoke();
        };
    }
}
