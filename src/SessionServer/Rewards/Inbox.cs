namespace Brightoak.Server;

internal static class Inbox
{
    public static void Send(PlayerRecord player, InboxItem item)
    {
        // The generation only grows, so no id is used twice.
        item.Id = (long)++player.Doc.Generation;
        item.Internal = new() { AddedAt = player.Now };
        player.Doc.Inbox.Add(item);
    }

    public static InboxListResponse List(PlayerRecord player, InboxListRequest request) =>
        new() { InboxItems = { player.Doc.Inbox }, ServerNow = player.Now };

    public static InboxAcceptResponse Accept(PlayerRecord player, InboxAcceptRequest request)
    {
        var item = player.Doc.Inbox.FirstOrDefault(item => item.Id == request.InboxId) ?? throw Refusal.Unknown();
        player.Doc.Inbox.Remove(item);
        return new()
        {
            InboxId = item.Id,
            Reward = item,
            ChestsRewards = { player.Grant(item.Prize ?? new(), ChestSource.Inbox) },
        };
    }
}
