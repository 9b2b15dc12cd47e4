/// <summary>For attackers that hit one target several times with the same power. Tickets are retrieved oldest first.</summary>
public class MultiDamageBookingHelper : IDamageBookingHelper
{
    /// <summary>
    /// Target, power and tags together form the key; several entries may share it.
    /// </summary>
    private readonly record struct Booking(CharacterGo Target, PowerDef Power, Combat.PowerTags Tags, uint Ticket);

    protected readonly Combat.IDamageBookable _attacker;
    private readonly int _attackerLevel;
    private readonly bool _bookIfSelfBookedToDie;

    // An attack holds few bookings, so a list is fast enough and allocates nothing once warm.
    private readonly List<Booking> _bookings = [];

    public MultiDamageBookingHelper(Combat.IDamageBookable attacker, int attackerLevel, bool bookIfSelfBookedToDie)
    {
        attacker.AssertIsServer();
        _attacker = attacker;
        _attackerLevel = attackerLevel;
        _bookIfSelfBookedToDie = bookIfSelfBookedToDie;
    }

    /// <summary>
    /// Looked up at each use, and null when the attacker is not in a server level. Book then does
    /// nothing and Release only empties the list.
    /// </summary>
    private Combat? Combat => (_attacker.LevelScene as ServerLevelScene)?.Combat;

    public void Book(CharacterGo target, PowerDef power, Combat.PowerTags powerTags)
    {
        // An attacker already booked to die adds no bookings unless the flag allows it. A later
        // retrieval for the skipped hit finds no ticket of its own.
        if (Combat is not { } combat || (!_bookIfSelfBookedToDie && _attacker is CharacterGo character && combat.IsBookedToDie(character)))
            return;
        // The hook must run before Add, so that a subclass can take out an older entry with the
        // same key without catching the new one.
        BeforeBooking(target, power, powerTags);
        _bookings.Add(new Booking(target, power, powerTags, combat.BookDamage(_attacker, _attackerLevel, target, power, powerTags)));
    }

    public uint RetrieveBooking(CharacterGo target, PowerDef power, Combat.PowerTags powerTags)
    {
        TryTake(target, power, powerTags, out var ticket);
        return ticket;
    }

    /// <summary>
    /// Retrieved tickets have already left the list, so they are not removed from combat here.
    /// </summary>
    public void Release()
    {
        foreach (var booking in _bookings)
            Combat?.RemoveBooking(booking.Ticket);
        _bookings.Clear();
    }

    protected virtual void BeforeBooking(CharacterGo target, PowerDef power, Combat.PowerTags powerTags) { }

    /// <summary>
    /// Searches from the front, and RemoveAt keeps the order. With tickets 7, 8 and 9, where 7 and
    /// 9 share a key, two calls for that key give 7 and then 9; a third returns false and 0.
    /// </summary>
    protected bool TryTake(CharacterGo target, PowerDef power, Combat.PowerTags powerTags, out uint ticket)
    {
        for (var i = 0; i < _bookings.Count; i++)
        {
            var booking = _bookings[i];
            if (booking.Target != target || booking.Power != power || booking.Tags != powerTags)
                continue;
            _bookings.RemoveAt(i);
            ticket = booking.Ticket;
            return true;
        }
        ticket = 0;
        return false;
    }
}
