/*
 * Triggers each hero's special ability at every upgrade level in a battle of its own and measures
 * what it does to three dummies. Use returns the change in health and the time spent under side
 * effects. The theory demands that level 0 does something and that each further level improves one
 * of the two without lowering the other.
 */
using System.Numerics;
using Brightoak.Content;
using Brightoak.Content.Configuration;
using LevelData;
using Proto;

/// <summary>Uses the real heroes' powers on dummies, because numbers that load without an error can still add up to nothing.</summary>
public sealed class HeroPowerTests : BattleTest
{
    private const CharacterTypeId Dummy = CharacterTypeId.Goblin;

    public HeroPowerTests()
    {
        GameContent.Register();
        DefinitionFiles.ReadCatalogue().Init(loadSprites: false);
        var dummy = Dummy.GetCharacterDef()!;
        dummy.Health = 10_000;
        dummy.RegularAttack = null;
    }

    public static TheoryData<CharacterTypeId> Heroes => [.. Roster.Heroes.Select(static row => row.Id)];

    [Theory]
    [MemberData(nameof(Heroes))]
    public void APowerHasAnEffectThatEveryUpgradeAddsTo(CharacterTypeId hero)
    {
        // Starting from zero makes level 0 prove itself too: a power without any effect would
        // equal this and fail.
        var before = (Health: 0f, SideEffects: 0);
        // The range includes the length itself, as level 0 is the power without upgrades. Two
        // upgrades give levels 0, 1 and 2; a null array gives level 0 alone.
        for (var level = 0; level <= (hero.GetCharacterDef()!.SpecialAbilityUpgrades?.Length ?? 0); level++)
        {
            var now = Use(hero, level);
            Assert.True(
                now != before && now.Health >= before.Health && now.SideEffects >= before.SideEffects,
                $"Level {level} does {now} after {before}"
            );
            before = now;
        }
    }

    /// <summary>Returns the health that the dummies lost or gained, and the steps that they spent under each side effect.</summary>
    private (float Health, int SideEffects) Use(CharacterTypeId type, int level)
    {
        Start(
            new BattleSetup
            {
                Heroes = [type, Dummy],
                EditStartArgs = args => args.Players[0].Inventory.Heroes[0].SpecialAbilityLevel = level,
            }
        );
        var hero = (CharacterServerGo)Battle.Heroes.Single(member => member.TypeId == type);
        var (x, y) = (hero.Position.x, hero.Position.y);
        CharacterGo[] dummies =
        [
            Battle.Heroes.Single(static member => member.TypeId == Dummy),
            Battle.Spawn(Dummy, x, y + 200, AiMode.Coma),
            Battle.Spawn(Dummy, x + 60, y + 260, AiMode.Coma),
        ];
        // Half health leaves room for healing, which would not show on a dummy that is full.
        dummies[0].SetHitpointsFraction(0.5f, "test");
        // Takes the base damage out of the hero's regular attack, so that the health lost can be
        // put down to the power. It has to happen before the first step.
        hero.RegularAttack?.GetPowerDef()?.BaseDamage = 0;
        Battle.Step();
        var health = Array.ConvertAll(dummies, static dummy => dummy.Hitpoints);

        using (Rng.Use(Battle.Server.Object.Scene.Random))
            hero.TriggerSpecialAbility(hero.Abilities.AimWithAssist(hero.SpecialAbility!, true), true, false);
        var sideEffects = 0;
        for (var step = 0; step < TestBattle.StepsFor(12); step++)
        {
            Battle.Step();
            // Sums over steps, dummies and effects: two dummies under one effect for 10 steps add
            // 20, as does one dummy under two.
            sideEffects += dummies.Sum(static dummy => BitOperations.PopCount((uint)dummy.SideEffectComponent.ActiveSideEffects));
        }
        // The absolute value is taken per dummy, so 300 healed on one and 300 lost on another make
        // 600 and don't cancel out.
        return (dummies.Zip(health, static (dummy, start) => MathF.Abs(dummy.Hitpoints - start)).Sum(), sideEffects);
    }
}
