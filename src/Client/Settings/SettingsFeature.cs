/*
 * Registers the settings modal and one sample for each mode, named like "settings-level". A new
 * enum value gets its sample without a change here.
 */
using Brightoak.UI;

namespace Brightoak;

[Feature]
public static class SettingsFeature
{
    public static void Register()
    {
        UiTemplates.AddModal<SettingsModal>();
        foreach (var mode in Enum.GetValues<SettingsModal.Mode>())
            AppSamples.Add("settings-" + mode.ToString().ToLowerInvariant(), () => SettingsModal.Open(mode));
    }
}
