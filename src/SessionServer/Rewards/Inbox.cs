namespace Brightoak.Server;

internal static class Inbox
{
    /// <summary>Far more than anybody leaves lying there. It keeps other players from making a record grow without end.</summary>
    private const int FullAt = 200;

    public static bool IsFull(PlayerRecord player) => player.Doc.Inbox.Count >= FullAt;

    /// <summary>A full inbox takes no more news, but always a prize.</summary>
    public static void Send(PlayerRecord player, InboxItem item)
    {
        if (item.Prize is null && IsFull(player))
            return;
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
