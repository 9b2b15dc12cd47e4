/*
 * Checks how long side effects last, how several of them combine, and what a client shows of them.
 * Each test gets its target from SpawnTarget, which starts the battle, so a definition has to be
 * changed before that call. Durations are measured by stepping the battle until the effect has
 * gone.
 */
using LevelData;
using static CombatMaths;
using static CombatMaths.SideEffectId;

public class SideEffectTests : BattleTest
{
    private const string Resistant = """ "MagicalResistance": 60 """;

    /// <summary>
    /// The duration is 2 + 0.5 * (level - 1), with the level add counted in: level 3 + 2 gives 4
    /// seconds. This resistance takes off 1.5 seconds from Slowed, but nothing from Stunned or
    /// Enraged. A level below 1 counts as 1. The minimum time lifts 0.5 to 1.2, yet a minimum of 9
    /// gives no more than the unresisted 2.
    /// </summary>
    [Theory]
    [InlineData("", Slowed, 1, 0, 0, 2)]
    [InlineData("", Slowed, 3, 0, 0, 3)]
    [InlineData("", Slowed, 3, 2, 0, 4)]
    [InlineData(Resistant, Slowed, 1, 0, 0, 0.5f)]
    [InlineData(Resistant, Slowed, 3, 0, 0, 1.5f)]
    [InlineData(Resistant, Slowed, 1, -4, 0, 0.5f)]
    [InlineData(Resistant, Slowed, 1, 0, 1.2f, 1.2f)]
    [InlineData(Resistant, Slowed, 1, 0, 9, 2)]
    [InlineData(Resistant, Stunned, 1, 0, 0, 2)]
    [InlineData(Resistant, Enraged, 1, 0, 0, 2)]
    [InlineData(""" "ArcheType": "Building" """, Slowed, 1, 0, 0, 0)]
    [InlineData(""" "SideEffectImmunities": ["Slowed"] """, Slowed, 1, 0, 0, 0)]
    public void The_duration_grows_with_the_level_and_shrinks_with_resistance(
        string target,
        SideEffectId kind,
        int level,
        int levelAdd,
        float floor,
        float expected
    )
    {
        Define(TestCharacters.Melee, target);
        var effects = SpawnTarget().SideEffectComponent;
        var def = new SideEffectDef
        {
            SideEffectId = kind,
            SideEffectTimer = 2,
            SideEffectLevelTimeMultiplier = 0.5f,
            SideEffectLevelAdd = levelAdd,
            SideEffectMinTime = floor,
        };

        effects.TriggerSideEffect(SyncedObjectId.Invalid, level, null, TeamId.HeroesA, def, false);

        // One step lasts about 0.029 seconds, so the tolerance forgives a single step.
        Assert.Equal(expected, Battle.SecondsUntil(() => !effects.HasSideEffect(kind), 10), 0.04f);
    }

    [Fact]
    public void A_kind_lasts_as_long_as_its_longest_instance_and_healing_debuffs_ends_and_bars_debuffs()
    {
        var target = SpawnTarget().Under(Slowed, 2).Under(Slowed | Enraged, 1);
        var effects = target.SideEffectComponent;
        // Kinds are counted, not instances: Slowed runs twice, and Enraged is no debuff.
        Assert.Equal(1, effects.CountSideEffects(Debuffs));
        Assert.Equal(2, Battle.SecondsUntil(() => effects.ActiveSideEffects == None, 10), 0.04f);

        target.Under(Slowed | Enraged).Under(HealDebuffs).Under(Frozen);
        // Frozen is refused at once, while the Slowed that was already there goes with the next
        // step.
        Assert.Equal(Slowed | Enraged | HealDebuffs, effects.ActiveSideEffects);
        Battle.Step();
        Assert.Equal(Enraged | HealDebuffs, effects.ActiveSideEffects);
    }

    [Theory]
    [InlineData(0.01f)]
    [InlineData(0.1f)]
    public void A_client_shows_even_the_shortest_stun(float seconds)
    {
        var target = SpawnTarget();
        var shown = Battle.AddClient().Find(target)!.SideEffectComponent;

        target.Under(Stunned, seconds);

        Battle.SecondsUntil(() => shown.DisplayedSideEffects == Stunned, 1);
        // A stun of 0.01 seconds is shorter than one step, so the client has to stretch what it
        // displays.
        Assert.InRange(Battle.SecondsUntil(() => shown.DisplayedSideEffects == None, 1), 0.15f, 0.6f);
    }

    private CharacterGo SpawnTarget()
    {
        var target = Start().Spawn(TestCharacters.Melee, 600, 2000, AiMode.Coma);
        Battle.Step(2);
        return target;
    }
}
