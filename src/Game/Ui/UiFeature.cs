namespace Brightoak.UI;

[Feature]
public static class UiFeature
{
    public static void Register()
    {
        UiTemplates.AddModal<MessageBoxSmallModal>();
        UiTemplates.AddModal<MessageBoxLargeModal>();
        UiTemplates.AddModal<MultipleAccountsModal>();
        UiTemplates.AddModal<ErrorMessageModal>();
        UiTemplates.Add(Globals.UI_CLOCK_TIMER_ASSET_ID, static root => Kit.BuildTimer(root, LocalizationEntries.UI_ENDS_IN));
        UiTemplates.AddPool(Globals.UI_CLOCK_TIMER_ASSET_ID, 2);
    }
}
