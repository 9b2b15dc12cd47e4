/// <summary>Holds at most one booking for each target, power and set of tags. A replaced booking expires inside combat.</summary>
public sealed class SingleDamageBookingHelper(Combat.IDamageBookable attacker, int attackerLevel, bool bookIfSelfBookedToDie)
    : MultiDamageBookingHelper(attacker, attackerLevel, bookIfSelfBookedToDie)
{
    protected override void BeforeBooking(CharacterGo target, PowerDef power, Combat.PowerTags powerTags)
    {
        if (TryTake(target, power, powerTags, out _))
            Log.Combat.Warning(
                $"SingleDamageBookingHelper tried to book twice with the same keys, attacker '{_attacker}' SID {_attacker.SyncedObjectId}"
            );
    }
}
