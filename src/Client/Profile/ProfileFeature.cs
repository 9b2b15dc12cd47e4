/*
 * Registers the profile and icon picker modals and adds a sample for each: the profile opens with
 * an empty key, meaning the local player, and the picker without a callback, so confirming stores
 * nothing.
 */
using Brightoak.UI;

namespace Brightoak;

[Feature]
public static class ProfileFeature
{
    public static void Register()
    {
        UiTemplates.AddModal<InspectPlayerModal>();
        UiTemplates.AddModal<SelectPlayerIconModal>();
        AppSamples.Add("profile", static () => InspectPlayerModal.Open().Setup(Init.Instance.Player.DisplayName ?? "", ""), "Veteran");
        AppSamples.Add("profile-icons", ShowIcons, "Veteran");
    }

    private static void ShowIcons()
    {
        var owned = Init.Instance.Player.Inventory.Customizations;
        SelectPlayerIconModal.Open().Setup(owned.PlayerIcons[0], owned.PlayerIconFrames[0], null);
    }
}
