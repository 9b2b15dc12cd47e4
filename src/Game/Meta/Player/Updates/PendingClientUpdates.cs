using Proto;

/// <summary>What the server has sent while the screen that presents it was not showing.</summary>
public sealed class PendingClientUpdates
{
    public readonly PendingClientDataQueue<ChestReward> Chests = new();
    public readonly PendingClientDataQueue<Prize> Prizes = new();
    public readonly PendingClientDataQueue<GameResult> GameResults = new();
    public readonly PendingClientDataQueue<Proto.Api.Session.LoginResponse.Types.ProductGift> ProductGifts = new();
    public readonly PendingClientDataFlag UnlockedNewArea = new();
    public readonly PendingClientDataFlag UnlockedNewLevel = new();
    public readonly PendingClientDataFlag CompletedSideQuest = new();
    public readonly PendingClientDataQueue<ShopPlanReward> ShopPlanRewards = new();
    public readonly PendingClientDataQueue<ResponseError> ErrorsToShow = new();
    public readonly PendingClientDataQueue<Proto.Shop.ProductPlacement> PlacementsToShow = new();
    public readonly PendingClientDataCounter ArenaKeys = new();
    public readonly PendingClientDataQueue<int> ScratchKeys = new();
    public readonly PendingClientDataFlag ScheduledDealDailyFree = new();
    public readonly PendingClientDataFlag ScheduledDealWeeklyFree = new();
    public readonly PendingClientDataFlag ScheduledDealMonthlyFree = new();
    public readonly PendingClientDataCounter PromotionsConsecutiveCampaignWins = new();
    public readonly PendingClientDataFlag NeedDownloadExtraBundle = new();
}
