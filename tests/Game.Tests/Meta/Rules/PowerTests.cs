using CharacterAssets;
using Proto;
using Proto.Config;
using static Proto.AutoLoadouts.Types;
using static SampleState;
using GearId = Proto.GearPiece.Types.GearId;
using GearType = Proto.GearPiece.Types.GearType;
using OwnedHero = Proto.Player.Inventory.Types.Hero;
using Passive = Proto.Player.Inventory.Types.Passive;
using Piece = Proto.Player.Inventory.Types.GearPieceData;
using Synergy = Proto.Synergies.Types.Synergy;

/// <summary>Three heroes who differ in hit points only (the tank has most), each with two attack slots.</summary>
public class PowerTests : SessionTest
{
    private const GearId Torch = GearId.AttackBeltOfStrength,
        Claw = GearId.AttackBearClaw;
    private const PassiveId Toughness = (PassiveId)1,
        Trick = (PassiveId)2,
        Rally = (PassiveId)3;
    private const GameplayConfig.Types.GameModeType Mode = GameplayConfig.Types.GameModeType.Campaign;

    public PowerTests()
    {
        Catalogue.AddReady(
            "World/gear",
            $$"""
            { "Gear": [ { "Id": "{{Torch}}", "Type": "Attack", "ElementalType": "Fire", "Bonuses": { "DamageAbs": 5 } },
                        { "Id": "{{Claw}}", "Type": "Attack", "Bonuses": { "DamageAbs": 1 } } ],
              "GearSets": [ { "Members": [ "{{Torch}}", "{{Claw}}" ], "Bonuses": [
                  { "UnlockRequirement": 1, "StatBonus": { "HitpointsAbs": 100 } }, { "UnlockRequirement": 2, "StatBonus": { "HitpointsAbs": 9000 } } ] } ] }
            """
        );
        PassiveDef[] passives =
        [
            new()
            {
                Id = Toughness,
                Trigger = PassiveDef.TriggerType.Creation,
                Effect = PassiveDef.EffectType.GainStats,
                StatBonuses = [new(), new() { HitpointsPercent = 0.5f }],
            },
            new() { Id = Trick, PowerScoreMultiplier = 10 },
            new()
            {
                Id = Rally,
                Trigger = PassiveDef.TriggerType.SquadCreation,
                EnableWhen = PassiveDef.EnableType.Leader,
                EffectAppliesTo = PassiveDef.AppliesTo.Squad,
                StatBonuses = [new() { HitpointsAbs = 100 }],
            },
        ];
        TestCatalogue.RegisterIcons();
        foreach (var atlas in new[] { "Cards", "ProjectileAtlas" })
            Catalogue.Add(atlas, () => new Atlas(atlas, new Texture(1, 1), []));
        new NewCharacterAssets(
            [Character(Tank, 300), Character(Archer, 200), Character(Healer, 100)],
            [new(new SpellDef { Id = SampleState.Spell, BaseSpellPower = 10 })],
            new() { Passives = passives }
        ).Init();

        var configuration = CreateConfiguration();
        var reply = LoginReply();
        foreach (var hero in configuration.Heroes.Heroes_)
        {
            hero.GearSlots.Add([GearType.Attack, GearType.Attack]);
            hero.Passives.Add([Toughness, Trick]);
            reply.Inventory.Heroes.Add(
                new OwnedHero
                {
                    Id = hero.Id,
                    Level = 1,
                    Gear = { new Piece(), new Piece() },
                }
            );
        }
        reply.Inventory.Spells.Add(new Proto.Player.Inventory.Types.Spell { TypeId = SampleState.Spell, Level = 1 });
        reply.GameConfigurationBytes = LoginReply(configuration).GameConfigurationBytes;
        LogIn(reply);
    }

    private static Proto.Player.Inventory Inventory => Player.Inventory;

    [Fact]
    public void AHeroScoresWhatWasWorkedOutByHand()
    {
        var tank = Inventory.FindHero(Tank)!;
        tank.Gear[0] = new Piece { Id = Torch, Level = 2 };
        tank.Gear[1] = new Piece { Id = Torch, Level = 1 };
        tank.PassivesOwned.Add([new Passive { Id = Toughness, Level = 2 }, new Passive { Id = Trick, Level = 3 }]);
        Inventory.HeroSouls = new()
        {
            SoulsOwned =
            {
                new Proto.Player.Inventory.Types.HeroSoul
                {
                    BoundToHero = Tank,
                    Stats = new() { DefenseAbs = 1000 },
                },
            },
        };
        Player.GameConfiguration.Synergies.Synergies_.Add([Fire(2, 900), Fire(1, 70), Fire(1, 30)]);
        List<CharacterTypeId> team = [CharacterTypeId.None, Tank];

        // Damage 10 + 5 * (3 + 2) with a tenth of the hits doubled, every 2 s. One set piece: 300 * 1.5 + 100 hit points, of which 62.5 % get through.
        const double Offence = 35 * 1.1 / 2 * 22,
            Survivability = 550 / 0.625 * 1.1,
            Special = 4 * 11,
            Passives = 1.21394 * 3.5 * 10 * 11;
        Assert.Equal(Offence + Survivability + Special + Passives + 70, MetaGameTools.CalcHeroesPower(team, Tank), 0.01);
        Assert.Equal([Tank], team);

        static Synergy Fire(int count, int power) =>
            new()
            {
                Title = "fire",
                PowerScore = power,
                Elements =
                {
                    new Synergies.Types.ElementalRequirement { Type = ElementalType.Fire, Count = count },
                },
            };
    }

    [Fact]
    public void ALeadersPassiveCountsForEachMemberWhileItsOwnerLeads()
    {
        var plain = MetaGameTools.CalcHeroesPower([Tank, Archer], Tank);
        Inventory.FindHero(Tank)!.PassivesOwned.Add(new Passive { Id = Rally, Level = 1 });

        Assert.Equal(plain + 2 * 100 * 1.1, MetaGameTools.CalcHeroesPower([Tank, Archer], Tank), 0.01);
        Assert.Equal(plain, MetaGameTools.CalcHeroesPower([Tank, Archer], Archer), 0.01);
    }

    [Fact]
    public void ASharedLoadoutIsScoredWithItsOwnSoulsAndGrowsByLevel()
    {
        Inventory.HeroSouls = new()
        {
            SoulsOwned =
            {
                new Proto.Player.Inventory.Types.HeroSoul
                {
                    BoundToHero = Tank,
                    Stats = new() { HitpointsAbs = 5000 },
                },
            },
        };
        var loadout = new LoadoutInstance
        {
            Heroes =
            {
                new LoadoutInstance.Types.Hero
                {
                    HeroId = Tank,
                    Level = 2,
                    HeroSoul = new() { Stats = new() { HitpointsAbs = 10 } },
                },
            },
            Spells =
            {
                new LoadoutInstance.Types.Spell
                {
                    SpellId = SampleState.Spell,
                    Level = 2,
                    AspectLevel = 5,
                },
            },
        };
        var (heroes, spells) = MetaGameTools.CalcLoadoutPower(loadout);
        Assert.Equal(1.072 * (121 + 44) + (321 + 10) * 1.1, heroes, 0.01);
        Assert.Equal(1.072 * 55, spells, 0.01);
    }

    [Fact]
    public void AutoEquipGivesEachPieceOnceAndTheStrongestFirst()
    {
        Inventory.GearOwned.Add([
            new Piece
            {
                Id = Claw,
                Level = 1,
                Uid = 1,
            },
            new Piece
            {
                Id = Claw,
                Level = 3,
                Uid = 2,
            },
            new Piece
            {
                Id = Claw,
                Level = 2,
                Uid = 3,
            },
        ]);
        Inventory.FindHero(Healer)!.Gear[0] = new Piece
        {
            Id = Claw,
            Level = 9,
            Uid = 4,
        };

        var targets = GearTools.GetAutoEquipTargets([.. Inventory.Heroes], includeEquipped: false, onlyEmptySlots: true);

        Assert.Equal(
            [(2u, Tank, 0), (3u, Tank, 1), (1u, Healer, 1)],
            targets.Select(target => (target.TargetUid, target.NewOwner, target.NewOwnerSlotIndex))
        );
    }

    [Theory]
    [InlineData(HeroFillStrategy.Healer, 2, new[] { Healer, Tank })]
    [InlineData(HeroFillStrategy.Support, 2, new[] { Tank, Archer })]
    [InlineData(HeroFillStrategy.DamageDealer, 1, new[] { Archer })]
    [InlineData(HeroFillStrategy.Tank, 5, new[] { Tank, Archer, Healer })]
    public void ARecipeFillsItsSlotsByRoleAndThenByPower(HeroFillStrategy strategy, int slots, CharacterTypeId[] heroes)
    {
        Player.GameConfiguration.AutoLoadouts.Loadouts.Add(
            new AutoLoadout
            {
                GameModes = { Mode },
                HeroFillStrategy = { strategy, HeroFillStrategy.HighestPower },
                SpellFillStrategy = { SpellFillStrategy.Random },
            }
        );
        var (loadout, _) = LevelLoadout.GenerateLoadoutWithGear(
            new LevelLoadoutFilter { HeroesCount = slots, SpellsCount = 2 },
            null,
            Mode
        );
        Assert.Equal(heroes, loadout!.Heroes);
        Assert.Equal([SampleState.Spell], loadout.SpellIds);
    }

    [Fact]
    public void ARoleQuotaStopsWhenTheLoadoutIsFull() =>
        Assert.Equal([Tank, Archer], LevelLoadout.GenerateBalancedLoadout(new LevelLoadoutFilter { HeroesCount = 2 }, null).Heroes);

    private static CharacterAsset Character(CharacterTypeId id, int health)
    {
        var power = new PowerDef
        {
            BaseDamage = 10,
            CanLandCriticalHit = true,
            CriticalRate = 0.1f,
            CriticalDamage = 1,
        };
        var attack = new AbilityDef
        {
            RecoveryTime = 2,
            CloseCombat = new() { Power = power },
        };
        return new CharacterAsset(id)
        {
            Def = new()
            {
                CharTypeId = id.ToString(),
                Health = health,
                BaseSpecialPower = 4,
                RegularAttack = attack,
            },
        };
    }
}
