using System.Collections.Concurrent;

namespace Brightoak.Server;

/// <summary>The battles that may run at once, each with a port of its own.</summary>
internal sealed class BattlePlaces
{
    // What a battle server takes at most.
    private const int BattlesPerCore = 8;
    private const long BattleMemory = 250L << 20;

    private readonly ServerOptions _options;
    private readonly SemaphoreSlim _free;

    // The port that has been free for longest comes first: clients that lost their line may still look for the last battle on the others.
    private readonly ConcurrentQueue<int> _ports;

    public BattlePlaces(ServerOptions options)
    {
        _options = options;
        _ports = new(options.BattlePorts);
        _free = new(_ports.IsEmpty ? CountPlaces() : Math.Min(CountPlaces(), _ports.Count));
    }

    /// <summary>Waits for a place. Returns its port, or 0 if the battle server has to find one.</summary>
    public async Task<int> Take(CancellationToken stop)
    {
        await _free.WaitAsync(stop);
        for (var tries = _ports.Count; tries > 0 && _ports.TryDequeue(out var port); tries--)
        {
            try
            {
                if (BattlePort.Find(_options.Listen.Address, port) is not null)
                    return port;
            }
            catch
            {
                Release(port);
                throw;
            }
            _ports.Enqueue(port);
        }
        if (!_ports.IsEmpty)
            _options.LogError("[server] Other programs use all ports for battles, so this one gets another, which a firewall may block.");
        return 0;
    }

    public void Release(int port)
    {
        if (port != 0)
            _ports.Enqueue(port);
        _free.Release();
    }

    /// <summary>As many battles as the machine carries, when the battles may use half of its memory.</summary>
    private static int CountPlaces() =>
        (int)Math.Clamp(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes / 2 / BattleMemory, 1, Environment.ProcessorCount * BattlesPerCore);
}
