/*
 * Puts real enemies into small battles and checks that their abilities, curses and pack behaviour
 * reach somebody. Heroes and wounded friends are mostly played by a goblin whose definition the
 * constructor turns into a sturdy, harmless dummy. Two tests sweep the whole catalogue or all maps
 * and gather faults in a list, so that one run names every culprit; the others stage a single
 * scene. Watch and Follow record which abilities an enemy used and whether they changed anything,
 * and Spawn places characters relative to the first hero.
 */
using Brightoak.Content;
using Brightoak.Content.Maps;
using Google.Protobuf;
using LevelData;
using Proto;
using static CombatMaths;

/// <summary>Real enemies against heroes who only stand there: an ability that no brain ever chooses loads without an error too.</summary>
public sealed class EnemyAbilityTests : BattleTest
{
    private const CharacterTypeId Dummy = CharacterTypeId.Goblin;

    /// <summary>
    /// xUnit builds a new instance for each test, so this runs before each one. The edits must
    /// follow Init, because they change the loaded definition that all goblins of the battle share:
    /// plenty of health to outlast a minute of blows, and no regular attack that could hurt the
    /// enemy under test.
    /// </summary>
    public EnemyAbilityTests()
    {
        GameContent.Register();
        DefinitionFiles.ReadCatalogue().Init(loadSprites: false);
        var dummy = Dummy.GetCharacterDef()!;
        dummy.Health = 50_000;
        dummy.RegularAttack = null;
    }

    /// <summary>An area that is too small, or a range that ends too early, leaves an ability that nobody ever feels.</summary>
    [Fact]
    public void EnemiesUseAllThatTheyCanAndEverythingHasAnEffect()
    {
        var faults = new List<string>();
        foreach (var asset in CharacterAssets.NewCharacterAssets.Instance!.AllCharacterAssets)
        {
            var def = asset.Def;
            // Heroes are told by their formation. The dummy is left out because the constructor
            // took its attack away, and whoever has no regular attack has nothing to expect here.
            if (def.HeroFormation is not null || asset.typeId == Dummy || def.RegularAttack is null)
                continue;
            // These abilities are demanded; a special ability counts only if it has a charge time
            // above zero. Other actions are not demanded, but are judged by their effect once
            // Watch has seen them.
            string[] own =
            [
                def.RegularAttack.Id,
                .. def.SpecialAbility is { TimeToFillUpCharge: > 0 } special ? [special.Id] : Array.Empty<string>(),
                .. def.AdditionalRegularAttacks ?? [],
            ];
            var effects = Watch(asset.typeId);
            // An ability can fail in two ways. With own = [a, b] and effects = {a: false}, the
            // list gets "never uses b" and "nobody feels a".
            faults.AddRange(own.Except(effects.Keys).Select(id => $"{def.Name} never uses {id}"));
            faults.AddRange(effects.Where(static ability => !ability.Value).Select(ability => $"{def.Name}: nobody feels {ability.Key}"));
        }
        Assert.Empty(faults);
    }

    /// <summary>An enemy that may not have two calls' worth of helpers announces help that doesn't come.</summary>
    [Fact]
    public void MapsLetHelpersCome()
    {
        var faults = new List<string>();
        foreach (var id in LevelMaps.Ids)
        {
            var map = LevelMaps.Compile(id);
            if (!map.ToString().Contains("summonsetup"))
                continue;
            var config = new BattleSetup().Config.Clone();
            config.LevelData = ByteString.CopyFrom(MapPack.Pack(map));
            // The battle is really started, because the check needs the spawned characters, which
            // bring their definition and their summoning setup together.
            Start(new BattleSetup { Heroes = [Dummy], Config = config });
            foreach (var character in Battle.Server.Registry.GetAllServerControlled().Where(static c => c.LevelSetup is not null))
            {
                // Finds the largest number of helpers that a single power summons. DefaultIfEmpty
                // yields 0 for a character without powers, where Max would throw on an empty
                // sequence.
                var calls = new[] { character.Def.SpecialAbility }
                    .Concat(character.Def.Actions ?? [])
                    .SelectMany(static ability => ability?.GetAllPowerDefs() ?? [])
                    .Select(static power => power?.Summon?.Count ?? 0)
                    .DefaultIfEmpty()
                    .Max();
                foreach (var setup in character.LevelSetup!.summoningSetups ?? [])
                {
                    // The && binds tighter than the ||: any limit on the total is a fault, but a
                    // limit on concurrent helpers only if it is below two calls' worth. With calls
                    // = 3, a limit of 5 is a fault, while 6 and -1 pass.
                    if (setup.MaxTotalCharacters != -1 || setup.MaxConcurrentCharacters != -1 && setup.MaxConcurrentCharacters < 2 * calls)
                        faults.Add($"{id}: {character.TypeId}");
                }
            }
        }
        Assert.Empty(faults);
    }

    [Fact]
    public void TheArchersAnswerSlowsAHeroOfAnyLevel()
    {
        // Resistance and a high hero level are set against the slowing effect on purpose; it has
        // to hold in spite of both.
        Dummy.GetCharacterDef()!.MagicalResistance = 40;
        Start(new BattleSetup { Heroes = [Dummy], HeroLevel = 12 });
        var archer = Spawn(CharacterTypeId.BanditArcher, 300);
        Battle.Run(0.5f);
        // The hero's blow is resolved directly, as the dummy can't attack. It is worth 0.6 of the
        // archer's full health and provokes the answer that the test waits for.
        Battle.Server.Combat.ResolvePower(
            Battle.Hero,
            1,
            archer,
            AimResult.Create(archer, CatchArea.None),
            new PowerDef { DirectDamage = 0.6f * archer.MaxHitpoints },
            0,
            Combat.PowerTags.None
        );
        Until(() => Battle.Hero.Has(SideEffectId.Slowed));
        // Seeing the effect once isn't enough: it must still be there 1.5 seconds later.
        Battle.Run(1.5f);

        Assert.True(Battle.Hero.Has(SideEffectId.Slowed));
    }

    [Fact]
    public void AReapersCutsChargeTheOtherPsions()
    {
        Start(new BattleSetup { Heroes = [Dummy] });
        // Both receivers lie in a coma with an empty charge and differ in their group. The
        // harvester joins the default group "pack", so only the friend may gain from its cuts.
        var friend = Spawn(CharacterTypeId.PsionAoe, 300, AiMode.Coma);
        var stranger = Spawn(CharacterTypeId.PsionAoe, 340, AiMode.Coma, "others");
        friend.SetChargeNormalised(0);
        stranger.SetChargeNormalised(0);
        Spawn(CharacterTypeId.PsionHarvester, 80);
        Battle.Run(8);

        Assert.InRange(friend.ChargeNormalised, 0.25f, 1);
        Assert.Equal(0, stranger.ChargeNormalised);
    }

    [Fact]
    public void PsionsOfAPackUseTheirPowersOneAfterAnother()
    {
        Start(new BattleSetup { Heroes = [Dummy] });
        CharacterGo[] pack = [Spawn(CharacterTypeId.PsionAoe, 200), Spawn(CharacterTypeId.PsionAoe, 200)];
        // Holds the step at which each psion's charge first fell below full, which is taken as the
        // use of its power. Zero means not yet, which is why the loop counts from 1.
        var begun = new int[pack.Length];
        Battle.Run(0.5f);
        foreach (var psion in pack)
            psion.SetChargeNormalised(1);
        for (var step = 1; step < TestBattle.StepsFor(10); step++)
        {
            Battle.Step();
            for (var i = 0; i < pack.Length; i++)
            {
                if (begun[i] == 0 && pack[i].ChargeNormalised < 1)
                    begun[i] = step;
            }
        }
        Assert.DoesNotContain(0, begun);
        // Both were filled at the same moment, so the gap shows that one waited for the other: at
        // least 0.4 seconds, but no more than 5.
        Assert.InRange(Math.Abs(begun[0] - begun[1]), TestBattle.StepsFor(0.4f), TestBattle.StepsFor(5));
    }

    [Fact]
    public void WhoeverSeesAHeroCallsItsPack()
    {
        Start(new BattleSetup { Heroes = [Dummy] });
        var friend = Spawn(CharacterTypeId.BanditWarrior, 1200);
        var stranger = Spawn(CharacterTypeId.BanditWarrior, 1200, group: "others");
        Battle.Run(1);
        Assert.False(friend.HasTarget || stranger.HasTarget);
        // At 1200 nobody noticed the hero. This one stands near enough to do so and shares the
        // friend's group; the stranger far away must stay unaware.
        Spawn(CharacterTypeId.BanditWarrior, 200);
        Battle.Run(1);
        // Joins after the call went out, and must still learn of the target from its pack.
        var late = Spawn(CharacterTypeId.BanditWarrior, 1200);
        Battle.Run(1);

        Assert.Equal((true, true, false), (friend.HasTarget, late.HasTarget, stranger.HasTarget));
    }

    [Fact]
    public void NobodyHealsBesideADeadZombie()
    {
        Start(new BattleSetup { Heroes = [Dummy] });
        Kill(Spawn(CharacterTypeId.RestlessZombie, 60));
        Battle.Run(1);

        Assert.True(Battle.Hero.Has(SideEffectId.HealingCurse));
    }

    [Fact]
    public void WhoDiesUnderTheLichsCurseRisesOnItsSide()
    {
        // One of the two dummies dies below, which leaves the other to carry on the battle.
        Start(new BattleSetup { Heroes = [Dummy, Dummy] });
        Spawn(CharacterTypeId.RestlessLich, 250);
        Until(() => Battle.Heroes.Exists(static hero => hero.Has(SideEffectId.SummonCurse)));
        Kill(Battle.Heroes.Find(static hero => hero.Has(SideEffectId.SummonCurse))!);
        Battle.Run(1);

        Assert.Contains(
            Battle.Server.Registry.GetAllServerControlled(),
            static character => character.TypeId == CharacterTypeId.RestlessZombie
        );
    }

    /// <summary>
    /// The abilities that an enemy uses within a minute, with a wounded friend beside, and then those that only staged fights ask for.
    /// The value tells whether a strike ever changed anything for anybody else.
    /// </summary>
    private Dictionary<string, bool> Watch(CharacterTypeId type)
    {
        Start(new BattleSetup { Heroes = [Dummy, Dummy] });
        var enemy = Spawn(type, 400, AiMode.Seek);
        var friend = Spawn(Dummy, 420, AiMode.Coma);
        friend.SetHitpointsFraction(0.3f, "test");
        var effects = new Dictionary<string, bool>();
        // For the first minute the enemy's own brain decides. Only what is then still missing gets
        // staged below.
        Follow(enemy, friend, 60, effects);
        foreach (var action in enemy.Def.Actions ?? [])
        {
            if (effects.ContainsKey(action.Id) || !Exists(enemy) || enemy.IsDead())
                continue;
            // The "is var" pattern always matches and merely names the aim. An action without a
            // valid aim is skipped and so stays out of the result.
            if (enemy.Abilities.AimWithAssist(action, false) is var aim && !aim.IsValid())
                continue;
            enemy.Acts.StartAction(action.Id.ToLowerInvariant(), AttackActParameters.CreateFromAimResult(aim), "test");
            Follow(enemy, friend, 3, effects);
        }
        return effects;
    }

    /// <summary>
    /// Steps the battle and credits changes to the ability used last. Effects keeps its entries
    /// between calls: TryAdd never resets an ability that was already felt.
    /// </summary>
    private void Follow(CharacterGo enemy, CharacterGo friend, float seconds, Dictionary<string, bool> effects)
    {
        string? ability = null;
        var steps = 0;
        // The enemy itself is not among the others, so healing itself doesn't count as an effect.
        var others = Battle.Heroes.Append(friend).ToList();
        var before = State();
        for (var step = 0; step < TestBattle.StepsFor(seconds); step++)
        {
            Battle.Step();
            if (enemy.CurrentAct is AttackActBase { Def: { } def } act && (act.HasStartedAttack || act is SuicideAct))
            {
                // Projectiles arrive when the act is long over.
                (ability, steps) = (def.Id, TestBattle.StepsFor(1));
                effects.TryAdd(ability, false);
            }
            var after = State();
            // Any difference in the number of summoned helpers or in the others' summed health
            // counts, be it harm or healing. The countdown runs only once an ability is known.
            if (ability is not null && steps-- > 0 && after != before)
                effects[ability] = true;
            before = after;
        }

        (int, float) State() => (enemy.SummonComponent.GetSummonedCharactersCount(), others.Sum(static other => other.Hitpoints));
    }

    /// <summary>
    /// Measures the distance along y from where the first hero stands now, not from where it began.
    /// Characters spawned without a group name share "pack" and so are each other's allies in the
    /// tests above.
    /// </summary>
    private CharacterGo Spawn(CharacterTypeId type, float distance, AiMode mode = AiMode.Guard, string group = "pack")
    {
        var (x, y) = (Battle.Hero.Position.x, Battle.Hero.Position.y + distance);
        return Battle.Spawn(
            new Entity
            {
                type = type.ToString(),
                x = x,
                y = y,
                mode = mode,
                level = 1,
                tags = "",
                combatGroupName = group,
            }
        );
    }

    private static void Kill(CharacterGo character) => character.DieOnServer(null, TeamId.None, "test", true);
}
