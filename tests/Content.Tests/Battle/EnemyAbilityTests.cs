using Brightoak.Content;
using LevelData;
using Proto;
using static CombatMaths;

/// <summary>Real enemies against heroes who only stand there: an ability that no brain ever chooses loads without an error too.</summary>
public sealed class EnemyAbilityTests : BattleTest
{
    private const CharacterTypeId Dummy = CharacterTypeId.Goblin;

    public EnemyAbilityTests()
    {
        GameContent.Register();
        DefinitionFiles.ReadCatalogue().Init(loadSprites: false);
        var dummy = Dummy.GetCharacterDef()!;
        dummy.Health = 50_000;
        dummy.RegularAttack = null;
    }

    [Fact]
    public void EnemiesUseAllThatTheyCan()
    {
        var unused = new List<string>();
        foreach (var asset in CharacterAssets.NewCharacterAssets.Instance!.AllCharacterAssets)
        {
            var def = asset.Def;
            string[] abilities =
            [
                .. def.SpecialAbility is { TimeToFillUpCharge: > 0 } special ? [special.Id] : Array.Empty<string>(),
                .. def.AdditionalRegularAttacks ?? [],
            ];
            if (def.HeroFormation is null && abilities.Length > 0)
                unused.AddRange(
                    abilities.Except(Watch(Enum.Parse<CharacterTypeId>(def.CharTypeId, true))).Select(id => $"{def.Name}: {id}")
                );
        }
        Assert.Empty(unused);
    }

    [Fact]
    public void AReapersCutsChargeTheOtherPsions()
    {
        Start(new BattleSetup { Heroes = [Dummy] });
        var friend = Spawn(CharacterTypeId.PsionAoe, 300, AiMode.Coma);
        var stranger = Spawn(CharacterTypeId.PsionAoe, 340, AiMode.Coma, "others");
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
        Spawn(CharacterTypeId.BanditWarrior, 200);
        Battle.Run(1);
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

    /// <summary>The ids of the abilities that strike within a minute, with a wounded friend beside.</summary>
    private HashSet<string> Watch(CharacterTypeId type)
    {
        Start(new BattleSetup { Heroes = [Dummy, Dummy] });
        var enemy = Spawn(type, 150);
        Spawn(Dummy, 200, AiMode.Coma).SetHitpointsFraction(0.3f, "test");
        var used = new HashSet<string>();
        for (var step = 0; step < TestBattle.StepsFor(60); step++)
        {
            Battle.Step();
            if (enemy.CurrentAct is AttackActBase { HasStartedAttack: true, Def: { } ability })
                used.Add(ability.Id);
        }
        return used;
    }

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
