namespace Brightoak.Server;

/// <summary>Bought plans pay into the inbox, once for each tick that has passed. Plans of one slot run one after the other.</summary>
internal static class Plans
{
    public static PurchasedShopPlan New(ShopPlanDescriptor plan) =>
        new()
        {
            ProductId = plan.ProductId,
            Slot = plan.Logic.Slot,
            TickRate = plan.Logic.TickRate,
            TotalTicks = plan.Logic.Ticks,
            TicksRemaining = plan.Logic.Ticks,
            TickRewards = new() { Gems = plan.TickContent.FixedReward.Gems },
        };

    public static void Activate(PlayerRecord player, PurchasedShopPlan plan)
    {
        var plans = player.Doc.ShopData.PurchasedShopPlans;
        plan.Activated = plans.All(running => running.Slot != plan.Slot);
        plan.LastTickTime = player.Now;
        plans.Add(plan);
    }

    public static void PayDue(PlayerRecord player)
    {
        var plans = player.Doc.ShopData.PurchasedShopPlans;
        while (plans.FirstOrDefault(plan => plan.Activated && plan.LastTickTime + plan.TickRate.Seconds <= player.Soon) is { } plan)
        {
            plan.LastTickTime += plan.TickRate.Seconds;
            plan.SuccessfulTicks++;
            plan.TicksRemaining--;
            Pay(player, plan);
            player.Inventory.ShopInventoryVersion++;
            if (plan.TicksRemaining > 0)
                continue;

            plans.Remove(plan);
            if (plans.FirstOrDefault(waiting => waiting.Slot == plan.Slot) is not { } next)
                continue;
            next.Activated = true;
            next.LastTickTime = plan.LastTickTime;
        }
    }

    private static void Pay(PlayerRecord player, PurchasedShopPlan plan)
    {
        var content = player.Realm.Content;
        var descriptor = content
            .Shop(player.Now, player.Level)
            .MonthlyPlans.FirstOrDefault(offer => offer.Descriptor_.ProductId == plan.ProductId)
            ?.Descriptor_;
        var style = (descriptor ?? content.FirstPurchasePlan).InboxStyling;
        Inbox.Send(
            player,
            new()
            {
                Type = style.Type,
                Icon = style.Icon,
                Title = style.Title,
                Message = plan.TicksRemaining > 0 ? style.Message : style.MessageLast,
                Prize = new() { Gems = plan.TickRewards.Gems },
            }
        );
    }
}
