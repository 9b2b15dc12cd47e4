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

    /// <summary>Sends what the player had earned but not collected in time, in one mail; none if there is nothing.</summary>
    public static void SendUncollected(PlayerRecord player, IEnumerable<Prize?> prizes, string title, string message)
    {
        var sum = prizes.OfType<Prize>().Aggregate(new Prize(), Grants.Add);
        if (sum.CalculateSize() == 0)
            return;
        Send(
            player,
            new()
            {
                Type = InboxItem.Types.Type.Quest,
                Title = title,
                Message = message,
                Prize = sum,
            }
        );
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
