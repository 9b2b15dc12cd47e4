/*
 * Asks for a voucher code, sends it and shows what came of it. Both the button and the submit
 * event of the input go to OnButton, which passes a non-blank code to AcceptVoucher. That queues
 * the server call and closes the modal, so OnReply has to do without its widgets: it starts the
 * reward display or opens a separate error modal.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using static LocalizationEntries;
using LocalizedKey = LocalizationGlobals.LocalizedKey;

/// <summary>Redeems a voucher code. It closes as soon as the code is sent; the reward or the error follows on its own.</summary>
public class EnterVoucherModal : Modal, ITemplate, IApplyRewardHandler
{
    /// <summary>
    /// Errors listed here get their own title and message in OnReply; a failure that has no entry
    /// goes to HoldForError instead.
    /// </summary>
    private static readonly Dictionary<Error, (LocalizedKey Title, LocalizedKey Message)> s_errorTexts = new()
    {
        [Error.VoucherUnknownCode] = (UI_CODE_INVALID, UI_CODE_INVALID_MSG),
        [Error.VoucherRequirementNotMet] = (UI_REQUIREMENTS_NOT_MET, UI_REQUIREMENTS_NOT_MET_MSG),
        [Error.VoucherNetYetActive] = (UI_CODE_NOT_ACTIVE, UI_CODE_NOT_ACTIVE_MSG),
        [Error.VoucherNoLongerActive] = (UI_CODE_EXPIRED, UI_CODE_EXPIRED_MSG),
        [Error.VoucherNoStock] = (UI_CODE_IS_EMPTY, UI_CODE_IS_EMPTY_MSG),
        [Error.VoucherAlreadyUsed] = (UI_CODE_ALREADY_USED, UI_CODE_ALREADY_USED_MSG),
    };

    private InputField _codeInput = null!;

    /// <summary>
    /// The reward display gets this modal as its handler after Close was called; a constant point
    /// doesn't depend on the modal's layout still being there.
    /// </summary>
    public Vec3 RewardWorldPoint => Vec3.Zero;

    public static EnterVoucherModal Open() => OpenModal<EnterVoucherModal>();

    public void Build(UiRect root)
    {
        var body = Frame(ShopKit.Key("voucher"), tone: Tone.Blue);
        body.Image("icon_ticket", 150);
        _codeInput = body.Input(UI_ENTER_VOUCHER_CODE);
        _codeInput.Submitted.Add(_ => OnButton());
        body.Button(ButtonRole.Confirm, ShopKit.Key("redeem"), OnButton);
    }

    /// <summary>Sends the code exactly as it was typed.</summary>
    public void AcceptVoucher(string voucherCode)
    {
        var call = Init.Instance.Player.SessionClient.AcceptVoucher(new AcceptVoucherRequest { VoucherCode = voucherCode });
        ShopUtils.Enqueue(new GameActionWaitForServer2<AcceptVoucherResponse>(call, OnReply, null));
        Close();
    }

    public void OnRewardApplyFinished() { }

    public override void OnBackPressed() => OnClosePressed();

    protected override void OnStart()
    {
        base.OnStart();
        Ui.Select(_codeInput.Object);
    }

    private void OnButton()
    {
        // Without this, a second press while the modal is closing would send the code again.
        if (IsClosing)
            return;
        // A blank input counts as giving up: the modal closes and nothing is sent.
        if (string.IsNullOrWhiteSpace(_codeInput.Text))
            Close();
        else
            AcceptVoucher(_codeInput.Text);
    }

    private void OnReply(GameActionWaitForServer2<AcceptVoucherResponse> action)
    {
        var reply = action.Response!;
        if (!reply.Error.IsFailure())
        {
            Init.Instance.Player.UpdateInventoryByServer(reply.NewInventory, "VoucherReward");
            RewardManager.Instance.ApplyPrizeAndChestReward(reply.Prize ?? new(), reply.Reward, this, forceChestSequence: true);
        }
        else if (s_errorTexts.TryGetValue(reply.Error.Error, out var texts))
        {
            var modal = ErrorMessageModal.Open().SetLocalizedTitle(texts.Title).SetLocalizedMessage(texts.Message);
            modal.ErrorCodeText.Object.SetActive(false);
            if (reply.Error.DevError != "")
                modal.SetDevMessage(reply.Error.DevError);
        }
        else
            action.HoldForError(action.Request);
    }
}
