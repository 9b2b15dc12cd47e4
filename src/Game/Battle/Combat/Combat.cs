using Morrowen.Utils;
using Ticker;

/// <summary>The server's combat resolver: it books damage that is on its way and resolves every hit, heal and effect.</summary>
public sealed partial class Combat(ServerLevelScene scene)
{
    public const uint INVALID_TICKET = 0;
    public const uint NO_POWER_CLUSTER = 0;

    private readonly ServerLevelScene _scene = scene;
    private readonly Dictionary<uint, DamageBooking> _damageBookings = [];
    private readonly LazyPool<DamageBooking> _bookingPool = new(static booking => booking.Reset(), 50, 10);

    /// <summary>The net damage of the open bookings by defender; negative when more healing than damage is booked.</summary>
    private readonly Dictionary<CharacterGo, float> _totalBookedDamages = [];

    /// <summary>Spare target lists. A resolution can start another one, so each needs a list of its own.</summary>
    private readonly LazyPool<List<CharacterGo>> _targetLists = new(static list => list.Clear(), 2, 1);

    private uint _nextDamageBookingTicket = 1;
    private uint _nextPowerClusterTicket = 1;
    private float _timeSinceLastCombatEvent;
    private float _timeSinceLastDamageEvent;
    private float _timeSinceLastPruning;
    private int _powersTriggered;
    private int _criticalPowerDepth;
    private bool _criticalPowersRanAway;

    /// <summary>While false nothing is booked or resolved, but old bookings still expire.</summary>
    public bool Enabled { get; set; }

    public float TimeSinceLastCombatEvent => _timeSinceLastCombatEvent;
    public float TimeSinceLastDamageEvent => _timeSinceLastDamageEvent;

    private GameModifiers Modifiers => _scene.GameMode.Modifiers;

    public uint TakeTicket() => _nextDamageBookingTicket++;

    /// <summary>A ticket by which all resolutions of one action are recognised as belonging together.</summary>
    public uint GetPowerClusterTicket() => _nextPowerClusterTicket++;

    /// <summary>Returns the number of resolutions since the last call.</summary>
    public int ConsumePowersTriggered()
    {
        var count = _powersTriggered;
        _powersTriggered = 0;
        return count;
    }

    public void Tick()
    {
        _timeSinceLastCombatEvent += Dt.Fixed;
        _timeSinceLastDamageEvent += Dt.Fixed;
        _timeSinceLastPruning += Dt.Fixed;
        if (_timeSinceLastPruning <= PruningInterval)
            return;
        PruneBookings(_timeSinceLastPruning);
        _timeSinceLastPruning = 0;
    }

    private static SyncedObjectId IdOf(CharacterGo? character) => character?.SyncedObjectId ?? SyncedObjectId.Invalid;
}
