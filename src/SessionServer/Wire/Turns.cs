namespace Brightoak.Server;

/// <summary>
/// Clients make one call at a time. Further calls of the same client wait here and not at the lock, where they would delay all others.
/// They also wait a little longer, so that the others get their turn.
/// </summary>
internal sealed class Turns
{
    private const int Count = 1024;

    private static readonly TimeSpan s_pause = TimeSpan.FromMilliseconds(20);

    private readonly SemaphoreSlim[] _turns = [.. Enumerable.Range(0, Count).Select(_ => new SemaphoreSlim(1))];

    /// <param name="client">The secret by which the server knows the client.</param>
    public async Task<T> Take<T>(string? client, Func<T> call, CancellationToken aborted)
    {
        var turn = _turns[(uint)string.GetHashCode(client) % Count];
        var isFree = turn.Wait(0, CancellationToken.None);
        if (!isFree)
            await turn.WaitAsync(aborted);
        try
        {
            if (!isFree)
                await Task.Delay(s_pause, aborted);
            return call();
        }
        finally
        {
            turn.Release();
        }
    }
}
