/*
 * Measures what gear, sets, souls and passives are worth by playing the same staged fight with and
 * without them. Fight returns a table of results in which a higher number is always better, and
 * AssertRising plays it once per step of equipment and compares each table with the one before.
 * Equipment is added to the owned hero through the start arguments, before the battle exists. The
 * soul test skips the fight and compares starting health alone.
 */
using System.Numerics;
using Brightoak.Content;
using Brightoak.Content.Configuration;
using LevelData;
using Proto;
using Proto.Config;
using static CombatMaths;
using GearId = Proto.GearPiece.Types.GearId;
using OwnedHero = Proto.Player.Inventory.Types.Hero;

/// <summary>Fights dummies with the real gear and passives: each step up must gain something and lose nothing.</summary>
public sealed class HeroBonusTests : BattleTest
{
    private const CharacterTypeId Dummy = CharacterTypeId.Goblin;

    private static readonly GameConfigurationForGameServer s_configuration = new() { Heroes = Roster.BuildHeroes() };

    /// <summary>
    /// Runs before each test. Health of 50,000 lets the foe survive a whole fight, so that the
    /// damage dealt isn't cut short by its death, and without an attack the dummies add no blows of
    /// their own.
    /// </summary>
    public HeroBonusTests()
    {
        GameContent.Register();
        DefinitionFiles.ReadCatalogue().Init(loadSprites: false);
        var dummy = Dummy.GetCharacterDef()!;
        dummy.Health = 50_000;
        dummy.RegularAttack = null;
    }

    [Fact]
    public void EveryGearPieceGainsWithItsLevel()
    {
        foreach (var gear in World.GearItems.Gear)
        {
            // A bonus to healing is tried on Adaline, all other gear on Carmyn.
            var hero = gear.Bonuses.HealingPercent > 0 ? CharacterTypeId.Adaline : CharacterTypeId.Carmyn;
            // Two steps make one comparison: level 1 at step 0 against level 10 at step 1.
            AssertRising($"{gear.Id}", hero, 2, (owned, step) => Wear(owned, 1 + 9 * step, gear.Id));
        }
    }

    [Fact]
    public void ASoulGivesItsHeroHealth()
    {
        // The tolerance is one hitpoint: if the hero has 200 without the bonus, anything from 299
        // to 301 passes with it.
        Assert.Equal(1.5f * Health(0), Health(0.5f), 1f);

        float Health(float bonus)
        {
            var soul = new Proto.Player.Inventory.Types.HeroSoul
            {
                Id = HeroSoulId._1,
                BoundToHero = CharacterTypeId.Carmyn,
                State = SoulState.Activated,
                Stats = new() { HitpointsPercent = bonus },
            };
            Start(
                new BattleSetup
                {
                    Heroes = [CharacterTypeId.Carmyn],
                    Configuration = s_configuration,
                    EditStartArgs = args => args.Players[0].Inventory.HeroSouls = new() { SoulsOwned = { soul } },
                }
            );
            return Battle.Heroes[0].Hitpoints;
        }
    }

    [Fact]
    public void EveryPieceOfASetAddsToIt()
    {
        // Step 0 wears nothing, hence the extra step. A set of three pieces is fought with 0, 1, 2
        // and 3 of them, which gives three comparisons.
        foreach (var set in World.GearItems.GearSets)
            AssertRising($"{set.Id}", CharacterTypeId.Carmyn, set.Members.Length + 1, (owned, step) => Wear(owned, 1, set.Members[..step]));
    }

    [Fact]
    public void EveryHeroGainsFromCriticalChance()
    {
        foreach (var hero in Roster.Heroes)
        {
            var plain = Fight(hero.Id, static _ => { });
            var geared = Fight(hero.Id, static owned => Wear(owned, 10, GearId.AttackSteelArrowhead));
            // One of the two is enough, since a hero may turn critical chance into healing instead
            // of damage.
            Assert.True(geared["damage"] > plain["damage"] || geared["healing"] > plain["healing"], $"{hero.Id} gains nothing");
        }
    }

    [Fact]
    public void EveryRankOfAPassiveAddsToIt()
    {
        foreach (var passive in Roster.Heroes.SelectMany(static row => row.Passives).Distinct())
        {
            // Each passive is tried once, on the first hero that has it, with ranks 0 to 3. Rank 0
            // adds no entry and is the baseline.
            AssertRising($"{passive}", Roster.Heroes.First(row => row.Passives.Contains(passive)).Id, 4, Learn);

            void Learn(OwnedHero owned, int rank)
            {
                if (rank > 0)
                    owned.PassivesOwned.Add(new Proto.Player.Inventory.Types.Passive { Id = passive, Level = rank });
            }
        }
    }

    private static void Wear(OwnedHero hero, int level, params GearId[] gear) =>
        hero.Gear.AddRange(gear.Select(id => new Proto.Player.Inventory.Types.GearPieceData { Id = id, Level = level }));

    /// <summary>
    /// Each step is compared with its predecessor, not with the bare hero, so a step that adds
    /// nothing is caught even if earlier ones gained a lot.
    /// </summary>
    private void AssertRising(string what, CharacterTypeId hero, int steps, Action<OwnedHero, int> equip)
    {
        var before = Fight(hero, owned => equip(owned, 0));
        for (var step = 1; step < steps; step++)
        {
            var now = Fight(hero, owned => equip(owned, step));
            // Timing shifts a little from fight to fight, so a small loss is noise.
            Assert.True(
                now.Any(stat => stat.Value > before[stat.Key]) && now.All(stat => stat.Value >= 0.95f * before[stat.Key]),
                $"{what} on {hero}, step {step}: {string.Join(' ', now)} after {string.Join(' ', before)}"
            );
            before = now;
        }
    }

    /// <summary>
    /// The hero is wounded, slowed and sped up three times, fells an enemy with a lucky blow, and heals a friend with a power. More is better
    /// in all results.
    /// </summary>
    private Dictionary<string, float> Fight(CharacterTypeId type, Action<OwnedHero> equip)
    {
        Start(
            new BattleSetup
            {
                Heroes = [type, Dummy],
                Configuration = s_configuration,
                EditStartArgs = args => equip(args.Players[0].Inventory.Heroes[0]),
            }
        );
        var hero = Battle.Heroes.Single(member => member.TypeId == type);
        var friend = Battle.Heroes.Single(static member => member.TypeId == Dummy);
        var foe = Battle.Spawn(Dummy, hero.Position.x, hero.Position.y + 200, AiMode.Coma);
        friend.SetHitpointsFraction(0.2f, "test");
        // Damage and healing begin as offsets that the end of the fight completes: a foe that
        // falls from 50,000 to 42,000 leaves 8,000 as damage. The next four are read before the
        // first step, and defense and charge are then updated during the fight.
        var results = new Dictionary<string, float>
        {
            ["health"] = hero.Hitpoints,
            ["defense"] = hero.CalculateDefense(true),
            ["resistance"] = hero.CalculateMagicalDefense(true, false),
            ["charge"] = hero.CalculateChargeRate(),
            ["damage"] = foe.Hitpoints,
            ["healing"] = -friend.Hitpoints,
            ["recovery"] = 0,
            ["debuffs"] = 0,
            ["freedom"] = 0,
        };
        for (var step = 0; step < TestBattle.StepsFor(48); step++)
        {
            // True at seconds 2, 18 and 34 of the 48, which makes the three rounds.
            if (step % TestBattle.StepsFor(16) == TestBattle.StepsFor(2))
            {
                // Full health first, so that each wound is the same share. With 1000 hitpoints the
                // wound is 700 and 300 are left; a hero that stands at 340 after both hits adds 40
                // to recovery. Rounding drops tiny float differences.
                hero.SetHitpointsFraction(1, "test");
                var wound = 0.7f * hero.Hitpoints;
                var left = hero.Hitpoints - wound;
                Hit(foe, hero, new() { DirectDamage = wound });
                Hit(friend, hero, new() { SideEffectId = SideEffectId.Speed, SideEffectTimer = 0.1f });
                results["recovery"] += MathF.Round(hero.Hitpoints - left);

                // Emptied right before the two hits, with no step in between, so only the charge
                // that the kill and the heal bring is counted.
                hero.SetChargeNormalised(0);
                var victim = Battle.Spawn(Dummy, foe.Position.x, foe.Position.y + 200, AiMode.Coma);
                // Twice the dummy's health, to fell it in one blow. The victim is a new one each
                // time, because the foe has to live on as the measure of damage.
                Hit(hero, victim, new() { DirectDamage = 100_000 }, Combat.PowerTags.RegularAttack | Combat.PowerTags.CriticalAttack);
                Hit(hero, friend, new() { Healing = 1 }, Combat.PowerTags.SpecialAbility);
                results["charge"] += hero.ChargeNormalised;
            }
            // Comes at second 0 and every 5 seconds after. Freedom counts the steps without the
            // slowing effect, so a bonus that shortens or prevents it raises the number.
            if (step % TestBattle.StepsFor(5) == 0)
                Hit(foe, hero, new() { SideEffectId = SideEffectId.Slowed, SideEffectTimer = 2 });
            Battle.Step();
            // Some passives protect only the wounded.
            results["defense"] = MathF.Max(results["defense"], hero.CalculateDefense(true));
            results["debuffs"] += BitOperations.PopCount((uint)foe.SideEffectComponent.ActiveSideEffects);
            results["freedom"] += hero.SideEffectComponent.HasSideEffect(SideEffectId.Slowed) ? 0 : 1;
        }
        results["damage"] -= foe.Hitpoints;
        results["healing"] += friend.Hitpoints;
        return results;
    }

    /// <summary>
    /// Resolves a power at once, outside the battle's own step, which is why the scene's random
    /// source has to be put in place for the length of the call.
    /// </summary>
    private void Hit(CharacterGo source, CharacterGo target, PowerDef power, Combat.PowerTags tags = Combat.PowerTags.None)
    {
        using var random = Rng.Use(Battle.Server.Object.Scene.Random);
        Battle.Server.Combat.ResolvePower(source, 1, target, target.Abilities.AimAtOwnPosition(), power, 0, tags);
    }
}
