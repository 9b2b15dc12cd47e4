/*
 * Makes the app's general modals available and adds a sample of each to the kit. Register first
 * adds the templates by type and then the samples, whose lambdas call Open only when one is shown.
 * A new modal needs a template here before anything opens it.
 */
using Brightoak.UI;
using static LocalizationEntries;

namespace Brightoak;

[Feature]
public static class AppModalsFeature
{
    public static void Register()
    {
        UiTemplates.AddModal<RateTheGameModal>();
        UiTemplates.AddModal<CreditsModal>();
        UiTemplates.AddModal<SelectLanguageModal>();
        UiTemplates.AddModal<DevInputBoxModal>();
        UiTemplates.AddModal<MultiButtonSelectionModal>();
        UiTemplates.AddModal<QuitModal>();

        // Opened without a flow and a match id, which the modal takes as optional.
        KitSamplesFeature.AddModal("modal-rate", static () => RateTheGameModal.Open(null, null));
        KitSamplesFeature.AddModal("modal-credits", static () => CreditsModal.Open());
        KitSamplesFeature.AddModal("modal-language", static () => SelectLanguageModal.Open().Setup(null));
        // Borrows the texts for naming a loadout, so the sample needs no entries of its own.
        KitSamplesFeature.AddModal(
            "modal-input",
            static () => DevInputBoxModal.Open().SetLocalizedMessage(MSG_LOADOUT_NAME_TITLE, MSG_LOADOUT_NAME_DESC, "ui:save")
        );
        // The names serve as data and as art keys: "flame" becomes "icon_flame". Picking one does
        // nothing, as the selection callback is empty.
        KitSamplesFeature.AddModal(
            "modal-selection",
            static () =>
                MultiButtonSelectionModal
                    .Open()
                    .Setup(
                        ["flame", "drop", "leaf", "air", "sun", "moon"],
                        static (name, icon) => icon.SetArt("icon_" + name),
                        static _ => { },
                        UI_ELEMENT_FILTER
                    )
        );
        KitSamplesFeature.AddModal("modal-quit", static () => QuitModal.Open());
    }
}
