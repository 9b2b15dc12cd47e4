/*
 * Runs the clan form in two modes, which Setup selects: founding when _previousClanInfo is null,
 * editing when it is set. Founding checks funds, texts and name rules in turn and stops at the
 * first failure before it sends CreateClan. Saving compares the form with what Setup received and
 * sends ChangeClanSettings only if something differs. Successful replies update LocalPlayer and
 * close the modal; refusals are explained in a message box where the error is a known one.
 */
using Brightoak.Rules;
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using static ClanScreens;
using static LocalizationEntries;

/// <summary>Founds a clan, or changes the description, type and banner of the player's own.</summary>
public partial class CreateClanModal : Modal
{
    private const string DefaultBanner = "clan_banner_01";

    public Label ClanNameOnEditText = null!;
    public LocalizedRichText TitleText = null!;
    public InputField NameInputField = null!;
    public InputField DescriptionInputField = null!;
    public UiImage CurrentSelectedBanner = null!;
    public LocalizedRichText CurrentSelectedTypeText = null!;
    public Label CreateClanCostText = null!;
    public ScalingButton CreateClanButton = null!;
    public SceneObject SaveCancelButtonGroup = null!;

    /// <summary>
    /// The order in which the arrows step through the types. _currentSelectedTypeIndex points into
    /// this array.
    /// </summary>
    private static readonly ClanType[] ClanTypes = [ClanType.Open, ClanType.Closed];
    private static readonly Color s_tooExpensive = new(0.8f, 0.3408f, 0.24f);

    private LocalizedRichText _clanNameLabel = null!;
    private LocalizedRichText _clanDescriptionLabel = null!;
    /// <summary>
    /// The name sent to the server. Change it through CurrentBanner, or the picture no longer
    /// matches.
    /// </summary>
    private string _currentSelectedBanner = "";
    private int _currentSelectedTypeIndex;
    /// <summary>
    /// Null while founding. OnSaveButtonPressed relies on it being set, which holds because its
    /// button is shown only when editing.
    /// </summary>
    private ClanShortInfo? _previousClanInfo;
    private string _previousDescription = "";

    private string CurrentBanner
    {
        set
        {
            _currentSelectedBanner = value;
            CurrentSelectedBanner.ShowBanner(value);
        }
    }

    private ClanType SelectedType => ClanTypes[_currentSelectedTypeIndex];

    /// <summary>
    /// A missing wallet counts as 0 gold.
    /// </summary>
    private static bool CanAfford => (LocalPlayer.Inventory.Wallet?.Gold ?? 0) >= ClanConfig.CreationCost;

    public static CreateClanModal Open() => OpenModal<CreateClanModal>();

    /// <summary>
    /// Editing needs a clanInfo that is not null, because saving compares against it. When
    /// founding, clanInfo is ignored.
    /// </summary>
    public void Setup(bool showEditSettingsModal, ClanShortInfo? clanInfo, string clanDescription)
    {
        _previousClanInfo = showEditSettingsModal ? clanInfo : null;
        _previousDescription = clanDescription;
        CreateClanButton.SetShown(!showEditSettingsModal);
        SaveCancelButtonGroup.SetActive(showEditSettingsModal);
        CurrentBanner = _previousClanInfo?.BannerIcon ?? DefaultBanner;
        // IndexOf gives -1 for a type that is not in ClanTypes, and Max turns that into 0, which
        // is Open.
        SelectType(Math.Max(0, Array.IndexOf(ClanTypes, _previousClanInfo?.ClanType ?? ClanType.Open)));
        if (_previousClanInfo is { } clan)
        {
            TitleText.Show(UI_CLAN_EDIT_TITLE);
            ClanNameOnEditText.Text = clan.Name;
            ClanNameOnEditText.SetShown(true);
            NameInputField.SetShown(false);

            // The server allows more than the field, and an untouched description must be saved as it was.
            DescriptionInputField.Limit = Math.Max(DescriptionCharacterLimit, clanDescription.Length);
            DescriptionInputField.SetSilently(clanDescription);
            return;
        }

        NameInputField.Limit = ClanConfig.ClanNameCharacterLimit.Max;
        CreateClanCostText.Text = $"{ClanConfig.CreationCost} <sprite name=\"gold\">";
        if (CanAfford)
            return;
        CreateClanCostText.Color = s_tooExpensive;
        // Blocks the tap as well as dimming the button, so the price stays readable but cannot be
        // pressed.
        CreateClanButton.SetHitboxEnabled(false);
        CreateClanButton.SetDimmed(true);
    }

    /// <summary>
    /// Adding Length - 1 steps back without going negative, since % keeps the sign in C#. From
    /// Open: 0 + 2 - 1 = 1, Closed.
    /// </summary>
    public void OnPreviousClanTypePressed() => SelectType(_currentSelectedTypeIndex + ClanTypes.Length - 1);

    public void OnNextClanTypePressed() => SelectType(_currentSelectedTypeIndex + 1);

    /// <summary>
    /// Opens with the present choice highlighted. The sprite handed back is ignored, because
    /// CurrentBanner loads the picture by name.
    /// </summary>
    public void OnBrowseClanBannerPressed() => SelectBannerModal.Open().Setup(_currentSelectedBanner, (name, _) => CurrentBanner = name);

    public override void OnBackPressed() => OnClosePressed();

    /// <summary>
    /// errorMessage is a localization key, not finished text, and is empty when the input is valid.
    /// </summary>
    public bool IsInputTextValid(string? text, out string errorMessage)
    {
        errorMessage =
            string.IsNullOrEmpty(text) ? "ui:error_empty"
            : TitleText.HasGlyphs(text, true) ? ""
            : "ui:error_invalid_characters";
        return errorMessage == "";
    }

    public void OnCreateClanButtonPressed()
    {
        // Checked again here because the button's state dates from Setup, and the gold may have
        // changed since.
        if (!CanAfford)
        {
            Complain("ui:clan_funds_error_title", "ui:clan_funds_error_message");
            return;
        }
        // The || stops at the first failure, so a bad name and a bad description never open two
        // boxes at once.
        if (!Validate(NameInputField, "ui:clan_invalid_name_title", _clanNameLabel) || !ValidateDescription())
            return;

        var (name, limit) = (NameInputField.Text.Trim(), ClanConfig.ClanNameCharacterLimit);
        // The minimum counts the tidied name, the maximum the trimmed one. With a minimum of 3, a
        // name of 4 characters that Tidy cuts to 2 is refused.
        if (NameRules.Tidy(name).Length < limit.Min || name.Length > limit.Max)
        {
            Complain("ui:error", "ui:clan_name_length_error", limit.Min, limit.Max);
            return;
        }
        // Null means that no character was objected to; otherwise the one found is quoted in the
        // message.
        if (NameRules.FindUnreadable(name) is { } character)
        {
            Complain("ui:clan_invalid_name_title", "ui:clan_name_character_error", character);
            return;
        }
        if (NameRules.LooksComputerRun(name))
        {
            Complain("ui:clan_invalid_name_title", "ui:clan_name_computer_error", NameRules.CpuSuffix.Trim());
            return;
        }

        // The name goes out trimmed, the description exactly as typed.
        var request = new CreateClanRequest
        {
            Name = name,
            Description = DescriptionInputField.Text,
            BannerIcon = _currentSelectedBanner,
            ClanType = SelectedType,
        };
        this.Send(
            Calls.CreateClan(request),
            apply: static reply =>
            {
                LocalPlayer.UpdateInventoryByServer(reply.Inventory, "Created clan");
                LocalPlayer.UpdatePlayerClanInfoByServer(reply.PlayerClanInfo, "Created clan");
            },
            show: _ => Close(),
            refused: reply => ExplainRefusal(reply.Error.Error, name, request.Description.Trim())
        );
    }

    public void OnSaveButtonPressed()
    {
        var (clan, description) = (_previousClanInfo!, DescriptionInputField.Text);
        // Nothing changed, so no request is sent. The description is compared with the text given
        // to Setup, because it comes separately from the clan info.
        if (description == _previousDescription && _currentSelectedBanner == clan.BannerIcon && SelectedType == clan.ClanType)
        {
            Close();
            return;
        }
        if (!ValidateDescription())
            return;

        // The name is carried over from the clan as it was, since this form does not edit it.
        var settings = new ClanShortInfo
        {
            Name = clan.Name,
            BannerIcon = _currentSelectedBanner,
            ClanType = SelectedType,
        };
        this.Send(
            Calls.ChangeClanSettings(new ChangeClanSettingsRequest { ClanInfo = settings, Description = description }),
            apply: static reply => LocalPlayer.UpdatePlayerClanInfoByServer(reply.PlayerClanInfo, "Changed clan settings"),
            show: _ => Close(),
            refused: reply =>
            {
                // Unlike founding, every refusal closes the modal. Only the support lock gets its
                // own message here; returning false marks the others as not explained.
                Close();
                if (reply.Error.Error != Error.ClanNameOrDescLockedBySupport)
                    return false;
                Notify("ui:clan_name_locked_title", "ui:clan_name_locked_body");
                return true;
            }
        );
    }

    private static void Complain(string title, string message, params object[] arguments) =>
        Notify(title, message, arguments).SetLocalizedButtonText("ui:close");

    /// <summary>The modal stays open for what the player can correct.</summary>
    private bool ExplainRefusal(Error error, string name, string description)
    {
        // The existing-clan message quotes what the field holds when the reply arrives, while the
        // profanity messages quote the trimmed texts passed in. Any other error gives null, which
        // closes the modal and returns false.
        var box = error switch
        {
            Error.ClanAlreadyExist => Notify("ui:clan_exists_error_title", "ui:clan_exists_error_message", NameInputField.Text),
            Error.ClanNameAndDescHasProfanity => Notify(
                "ui:clan_name_and_desc_profanity_title",
                "ui:clan_name_and_desc_profanity_body",
                name,
                description
            ),
            Error.ClanNameHasProfanity => Notify("ui:clan_name_profanity_title", "ui:clan_name_profanity_body", name),
            Error.ClanDescHasProfanity => Notify("ui:clan_desc_profanity_title", "ui:clan_desc_profanity_body", description),
            _ => null,
        };
        if (box is null)
            Close();
        return box is not null;
    }

    private bool ValidateDescription() => Validate(DescriptionInputField, "ui:clan_invalid_desc_title", _clanDescriptionLabel);

    /// <summary>
    /// Passes the field's caption as an argument, so one message can name either input.
    /// </summary>
    private bool Validate(InputField input, string title, Label caption)
    {
        if (IsInputTextValid(input.Text, out var message))
            return true;
        Complain(title, message, caption.Text);
        return false;
    }

    /// <summary>
    /// Wraps past the end: 2 % 2 = 0 leads from Closed back to Open. The index must not be
    /// negative, or the array lookup would fail.
    /// </summary>
    private void SelectType(int index)
    {
        _currentSelectedTypeIndex = index % ClanTypes.Length;
        CurrentSelectedTypeText.Show(AppTexts.General(LocalizationGlobals.GetClanTypeLocalizedKey(SelectedType)));
    }
}
