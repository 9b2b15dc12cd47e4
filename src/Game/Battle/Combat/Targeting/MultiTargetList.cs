/// <summary>The targets that an attack will hit one after the other, each with its damage booking. Server only.</summary>
public sealed class MultiTargetList(CharacterGo character)
{
    private const int INITIAL_QUEUE_CAPACITY = 4;

    private readonly Queue<(CharacterGo? Target, uint Booking)> _targets = new(INITIAL_QUEUE_CAPACITY);
    private PowerDef? _power;
    private Combat.PowerTags _powerTags;

    public int Count => _targets.Count;

    private Combat Combat
    {
        get
        {
            character.AssertIsServer();
            return ((ServerLevelScene)character.LevelScene).Combat;
        }
    }

    public void SetPower(PowerDef? power, Combat.PowerTags powerTags)
    {
        _power = power;
        _powerTags = powerTags;
    }

    public void Populate(CharacterGo? target, PowerDef? power, Combat.PowerTags powerTags)
    {
        SetPower(power, powerTags);
        Add(target);
    }

    public void Populate(IEnumerable<CharacterGo> targets, PowerDef? power, Combat.PowerTags powerTags)
    {
        SetPower(power, powerTags);
        foreach (var target in targets)
            Add(target);
    }

    /// <summary>Takes the next target. If it has been destroyed, releases its booking and returns false.</summary>
    public bool Consume(ref CharacterGo? target, ref uint booking)
    {
        character.AssertIsServer();
        (target, booking) = _targets.Dequeue();
        if (Exists(target))
            return true;
        Combat.RemoveBooking(booking);
        booking = Combat.INVALID_TICKET;
        return false;
    }

    /// <summary>Forgets the power and the targets, but leaves their bookings open.</summary>
    public void Reset()
    {
        character.AssertIsServer();
        SetPower(null, Combat.PowerTags.None);
        _targets.Clear();
    }

    public void ReleaseBookings()
    {
        var combat = Combat;
        while (_targets.TryDequeue(out var entry))
            combat.RemoveBooking(entry.Booking);
    }

    public IEnumerable<SyncedObjectId> GetTargetSids() =>
        _targets.Select(entry => Exists(entry.Target) ? entry.Target.SyncedObjectId : SyncedObjectId.Invalid);

    // An attacker that is about to die promises no damage.
    private void Add(CharacterGo? target) =>
        _targets.Enqueue(
            (target, Combat.IsBookedToDie(character) ? Combat.INVALID_TICKET : Combat.BookDamage(character, target, _power, _powerTags))
        );
}
