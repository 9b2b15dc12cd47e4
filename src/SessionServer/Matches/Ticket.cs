namespace Brightoak.Server;

/// <summary>One player's search for a match, and then their seat in it.</summary>
/// <param name="key">Tickets with the same key are paired.</param>
/// <param name="squad">As it was when it was checked. What the player stores meanwhile is for later battles.</param>
/// <param name="created">A timestamp of the server's stopwatch, like <see cref="LastPolled"/>.</param>
internal sealed class Ticket(Session session, string key, GameplayConfig battle, LevelLoadout squad, long created)
{
    public Session Session => session;

    public string PlayerId => session.PlayerId;

    public string Key => key;

    public GameplayConfig Battle => battle;

    public LevelLoadout Squad => squad;

    public long Created { get; } = created;

    public long LastPolled { get; set; } = created;

    /// <summary>Set while the player waits for a member of their clan, and only for one.</summary>
    public Invitation? Invitation { get; set; }

    public Match? Match { get; set; }

    /// <summary>What the next poll is told in place of a match.</summary>
    public Error? Failure { get; set; }

    public bool IsSearching => Match is null && Failure is null;
}
