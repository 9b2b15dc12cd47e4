/*
 * Keeps a ledger of damage and healing that is on its way, and answers whether a target will die
 * of it. The BookDamage overloads settle the attacker's level and meet in BookDamageInternal,
 * which stores a booking under a ticket and adds its net damage to the target's running total. The
 * ticket's holder ends the booking with RemoveBooking, and PruneBookings drops those that nobody
 * ended. Both collections must change together: a booking that is removed takes the same amount
 * off the total that it once added. The booking that dooms a target also sends other characters
 * looking for a new one.
 */
using System.Globalization;

// Attackers announce damage before it lands, so that others do not waste attacks on a target that is about to die.
public partial class Combat
{
    public interface IDamageBookable
    {
        SyncedObjectId SyncedObjectId { get; }
        ILevelScene LevelScene { get; }

        void AssertIsServer();
    }

    public sealed class DamageBooking
    {
        public IDamageBookable? Attacker;
        /// <summary>
        /// The ids are copied at set-up, and the debug listings match on them and not on the
        /// references.
        /// </summary>
        public SyncedObjectId AttackerSid;
        public CharacterGo? Defender;
        public SyncedObjectId DefenderSid;
        public float DamageAmount;
        public float HealingAmount;

        /// <summary>Seconds, counted in whole pruning passes.</summary>
        public float Age;

        /// <summary>
        /// Negative if healing outweighs damage: 10 damage with 25 healing counts as -15 and lowers
        /// the target's total. Must not change while the booking is in the ledger, because removal
        /// subtracts it again.
        /// </summary>
        public float NetDamage => DamageAmount - HealingAmount;

        public void Setup(IDamageBookable? attacker, CharacterGo? defender, float damage, float healing)
        {
            Attacker = attacker;
            AttackerSid = attacker?.SyncedObjectId ?? SyncedObjectId.Invalid;
            Defender = defender;
            DefenderSid = IdOf(defender);
            DamageAmount = damage;
            HealingAmount = healing;
            Age = 0;
        }

        /// <summary>
        /// Clears the references too, so that an idle booking does not keep characters reachable.
        /// </summary>
        public void Reset() => Setup(null, null, 0, 0);
    }

    /// <summary>Totals are read this much too low, so that rounding never dooms a target that would survive.</summary>
    public const float INCONSISTENCY_DAMAGE_BOOKING_THRESHOLD = 1;

    private const float PruningInterval = 1;
    /// <summary>
    /// Compared with "greater than": with passes of 1 second a booking survives at ages 1, 2 and 3
    /// and goes on the fourth pass, about 3 to 4 seconds after it was made.
    /// </summary>
    private const float MaxBookingAge = 3;

    public uint BookDamage(IDamageBookable? attacker, int level, CharacterGo? target, PowerDef? power, PowerTags powerTags) =>
        BookDamageInternal(attacker, target, power, level, powerTags);

    /// <summary>
    /// A missing or destroyed attacker counts as level 1.
    /// </summary>
    public uint BookDamage(CharacterGo? attacker, CharacterGo? target, PowerDef? power, PowerTags powerTags) =>
        BookDamageInternal(attacker, target, power, Exists(attacker) ? attacker.Level : 1, powerTags);

    /// <summary>
    /// Uses the level of the spell, not that of the character who cast it.
    /// </summary>
    public uint BookDamage(MagicInstanceGo attacker, CharacterGo? target, PowerDef? power, PowerTags powerTags) =>
        BookDamageInternal(attacker, target, power, attacker.SpellLevel, powerTags);

    /// <summary>
    /// A total of 100 reads as 99. Anything up to 1, a negative total and an unknown target all
    /// read as 0.
    /// </summary>
    public float GetTotalBookedDamage(CharacterGo target) =>
        _totalBookedDamages.TryGetValue(target, out var total) ? MathF.Max(total - INCONSISTENCY_DAMAGE_BOOKING_THRESHOLD, 0) : 0;

    /// <summary>
    /// With 99 health and armor, a booked total of 100 dooms the target, while 99.5 reads as 98.5
    /// and does not.
    /// </summary>
    public bool IsBookedToDie(CharacterGo target) => GetTotalBookedDamage(target) >= target.TotalHealthAndArmor;

    public bool IsBookedBy(IDamageBookable attacker, CharacterGo target)
    {
        foreach (var booking in _damageBookings.Values)
        {
            if (booking.Attacker == attacker && booking.Defender == target)
                return true;
        }
        return false;
    }

    public string GetAllDefenderBookingsFor(SyncedObjectId targetSid) =>
        string.Concat(_damageBookings.Values.Where(b => b.DefenderSid == targetSid).Select(b => Describe(b.AttackerSid, b)));

    public string GetAllAttackerBookingsFor(SyncedObjectId targetSid) =>
        string.Concat(_damageBookings.Values.Where(b => b.AttackerSid == targetSid).Select(b => Describe(b.DefenderSid, b)));

    /// <summary>Ends a booking. Ticket 0 and tickets that have already ended are ignored.</summary>
    public void RemoveBooking(uint ticket)
    {
        if (_damageBookings.Remove(ticket, out var booking))
            OnBookingRemoved(booking);
    }

    public void RemoveAllBookingsBy(IDamageBookable attacker)
    {
        // Removes entries while enumerating, which relies on the dictionary permitting removal in
        // a loop. Do not add bookings in here.
        foreach (var (ticket, booking) in _damageBookings)
        {
            if (booking.Attacker == attacker)
                RemoveBooking(ticket);
        }
    }

    public void RemoveAllBookingsOn(CharacterGo defender)
    {
        foreach (var (ticket, booking) in _damageBookings)
        {
            if (booking.Defender == defender)
                RemoveBooking(ticket);
        }
        // The removals above have already subtracted their amounts. Dropping the entry also
        // discards what float rounding may have left in it.
        _totalBookedDamages.Remove(defender);
    }

    public void DebugDraw()
    {
        if (!DebugGlobals.ShowDamageBookings)
            return;
        foreach (var booking in _damageBookings.Values)
        {
            if (!Exists(booking.Defender) || OriginOf(booking.Attacker) is not { } origin)
                continue;
            var color = IsBookedToDie(booking.Defender) ? DebugTools.purple : DebugTools.brightOrange;
            DebugTools.DrawDirOffset(origin, booking.Defender.Position, -16, 2, color);
            DebugTools.DrawCircle(booking.Defender.Position, 16, color);
        }
    }

    private uint BookDamageInternal(IDamageBookable? attacker, CharacterGo? target, PowerDef? power, int attackerLevel, PowerTags powerTags)
    {
        _timeSinceLastCombatEvent = 0;
        // A refused booking returns the invalid ticket, which callers can hand to RemoveBooking
        // like any other.
        if (!Enabled || power is null || !Exists(target) || !CombatMaths.IsTeamInMask(target.Team, _scene.GameMode.DamageBookingTeamMask))
            return INVALID_TICKET;

        // Null for spells and other attackers that are not characters; the calculations then have
        // only the level to go by.
        var source = attacker as CharacterGo;
        var damage = CombatMaths.CalculateDamageReceived(Modifiers, source, attackerLevel, target, power, powerTags).TotalDamage;
        var healing = CombatMaths.CalculateFinalHealing(source, power, attackerLevel, powerTags);
        if (damage <= 0 && healing <= 0)
            return INVALID_TICKET;

        // Has to be read before the new booking is added, so that only the one that crosses the
        // line alerts others. With 50 health and 30 booked (read as 29), a booking of 25 makes 55
        // (read as 54) and triggers the search; the next booking does not.
        var wasDoomed = IsBookedToDie(target);
        var ticket = TakeTicket();
        var booking = _bookingPool.TakeWrapperless()!;
        booking.Setup(attacker, target, damage, healing);
        _damageBookings.Add(ticket, booking);
        _totalBookedDamages[target] = _totalBookedDamages.GetValueOrDefault(target) + booking.NetDamage;
        if (!wasDoomed && IsBookedToDie(target))
            PropagateFinalDamageBooked(target);
        return ticket;
    }

    /// <summary>Makes everybody who is after the target, but has not started an attack on it, look for another one.</summary>
    private void PropagateFinalDamageBooked(CharacterGo target)
    {
        foreach (var character in GameplayQuery.Query.ActiveIn(_scene.Registry))
        {
            var finder = character.TargetFinder;
            if (character.IsDead() || (finder.CurrentTarget != target && finder.BestFoundTarget != target))
                continue;
            // Attackers who are committed or have booked damage carry on. The new booking is
            // already in the ledger by now, so the character who made it is not sent away by it.
            if (finder.CommittedTarget != target && !IsBookedBy(character, target))
                finder.QueueTargetSweep();
        }
    }

    private void OnBookingRemoved(DamageBooking booking)
    {
        // The total may already be gone, because PruneBookings drops it for dead or inactive
        // defenders. Then there is nothing to subtract, and the booking just returns to the pool.
        if (booking.Defender is { } defender && _totalBookedDamages.TryGetValue(defender, out var total))
            _totalBookedDamages[defender] = total - booking.NetDamage;
        _bookingPool.Return(booking);
    }

    private void PruneBookings(float elapsed)
    {
        foreach (var (ticket, booking) in _damageBookings)
        {
            booking.Age += elapsed;
            if (booking.Age > MaxBookingAge)
                RemoveBooking(ticket);
        }
        // Bookings on such a defender may outlive the total; they end by ticket or by age.
        foreach (var defender in _totalBookedDamages.Keys)
        {
            if (!defender.IsActiveAndNotDead())
                _totalBookedDamages.Remove(defender);
        }
    }

    private static string Describe(SyncedObjectId other, DamageBooking booking) =>
        string.Create(
            CultureInfo.InvariantCulture,
            $"{other} ({booking.Age:F1}s, {booking.DamageAmount:F2}dmg, {booking.HealingAmount:F2}heal), "
        );

    /// <summary>
    /// A spell is drawn from its caster while that exists, otherwise from the spell itself. Null
    /// makes DebugDraw skip the booking.
    /// </summary>
    private static Vec2? OriginOf(IDamageBookable? attacker) =>
        attacker switch
        {
            CharacterGo character => character.Position,
            MagicInstanceGo spell => Exists(spell.Source) ? spell.Source.Position : spell.Position,
            _ => null,
        };
}
