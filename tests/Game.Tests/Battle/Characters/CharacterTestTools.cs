/*
 * Extends characters and battles with shortcuts for tests: putting side effects on a character,
 * dealing plain damage, and stepping until something happens. Under returns its character so that
 * calls can be chained.
 */
using static CombatMaths;

internal static class CharacterTestTools
{
    /// <summary>Applies each kind of the mask for the full time.</summary>
    public static CharacterGo Under(this CharacterGo character, SideEffectId kinds, float seconds = 100)
    {
        // The power-of-two test drops zero and combined masks, which HasFlag would let through,
        // and Distinct keeps an enum value with two names from being applied twice.
        foreach (var kind in Enum.GetValues<SideEffectId>().Distinct().Where(kind => uint.IsPow2((uint)kind) && kinds.HasFlag(kind)))
            character.SideEffectComponent.TriggerSideEffect(
                SyncedObjectId.Invalid,
                1,
                null,
                TeamId.None,
                new SideEffectDef { SideEffectId = kind, SideEffectTimer = seconds },
                true
            );
        return character;
    }

    /// <summary>
    /// Without a source the damage carries an invalid id and no team.
    /// </summary>
    public static void Hurt(this CharacterGo character, float damage, CharacterGo? source = null) =>
        character.ReceiveDamage(
            new Combat.DamageParcel
            {
                Damage = new() { DirectDamage = damage },
                SourceCharacter = source,
                SourceId = source?.SyncedObjectId ?? SyncedObjectId.Invalid,
                SourceTeam = source?.Team ?? TeamId.None,
            }
        );

    /// <summary>Steps until the condition holds and returns the seconds that took.</summary>
    public static float SecondsUntil(this TestBattle battle, Func<bool> condition, float limit, string what = "")
    {
        // The condition is tested before the first step, so one that already holds gives 0. A
        // second has 35 steps.
        var steps = 0;
        for (; !condition(); steps++)
        {
            if (steps > TestBattle.StepsFor(limit))
                Assert.Fail($"Not within {limit} s: {what}\n{battle.DescribeState()}");
            battle.Step();
        }
        return steps / 35f;
    }
}
