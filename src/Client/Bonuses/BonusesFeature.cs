/*
 * Registers the two bonus modals and adds named samples that show them in chosen states. Some
 * samples overwrite the local player's reward data before they show anything.
 */
using Brightoak.UI;

namespace Brightoak;

[Feature]
public static class BonusesFeature
{
    public static void Register()
    {
        UiTemplates.AddModal<DailyLoginBonusModal>();
        UiTemplates.AddModal<BonusCalendarModal>();
        AppSamples.Add("bonus-login", ShowThirdDay);
        AppSamples.Add("bonus-login-waiting", static () => DailyLoginBonusModal.Open().Setup());
        AppSamples.Add("bonus-calendar", static () => BonusCalendarModal.Open());
        AppSamples.Add("bonus-scratch", ShowScratchBoxes);
    }

    private static void ShowThirdDay()
    {
        var rewards = Init.Instance.Player.Inventory.Rewards;
        // The index counts from 0, so 2 marks two days as collected and makes the third the next.
        rewards.DailyBonusCollectIndex = 2;
        // A time long past makes the prize due at once.
        rewards.DailyBonusCanCollectAt = 0;
        DailyLoginBonusModal.Open().Setup();
    }

    private static void ShowScratchBoxes()
    {
        Init.Instance.Player.Inventory.Rewards.ScratchBonusState = 0b10;
        Init.Instance.Player.InvokeInventoryChanged();
    }
}
