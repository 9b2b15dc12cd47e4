using Brightoak.Rules;
using Proto;
using Proto.Config;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

namespace Brightoak.Content.Configuration;

/// <summary>The bosses and bot ladders that events offer.</summary>
public static class EventModeTable
{
    public const string SoloBoss = "solo_boss";
    public const string ClanBoss = "clan_boss";
    public const string CastleLadder = "castle_ladder";
    public const string RaceLadder = "race_ladder";

    private const int Rungs = 5;

    private static readonly PlayerIconFrameId[] s_rungFrames =
    [
        PlayerIconFrameId.Bronze,
        PlayerIconFrameId.Iron,
        PlayerIconFrameId.RuneStone,
        PlayerIconFrameId.FourSkulls,
        PlayerIconFrameId.GoldenThorns,
    ];

    /// <summary>In the middle of each ladder and chain, a squad must do without one of the roles. The bots follow the rule too.</summary>
    private const int RungWithRule = 2;

    private static readonly BossKind s_goblin = new("goblin_boss", "greengoblinboss", MapIds.Boss, CharacterTypeId.GoblinBoss, 12200);
    private static readonly BossKind s_troll = new("troll_boss1", "trollspiderboss", MapIds.TrollBoss, CharacterTypeId.TrollBoss1, 12200);
    private static readonly BossKind s_shade = new("shade_boss1", "shadeboss", MapIds.ShadeBoss, CharacterTypeId.ShadeBoss1, 10800);
    private static readonly BossKind s_psion = new("psion_boss1", "psionoverseerboss", MapIds.PsionBoss, CharacterTypeId.PsionBoss1, 12200);
    private static readonly BossKind s_scaled = new(
        "scaled_boss1",
        "scaledwarlordboss",
        MapIds.ScaledBoss,
        CharacterTypeId.ScaledBoss1,
        12200
    );

    /// <summary>The backdrops of a chain's banners, from its first boss to its last.</summary>
    private static readonly string[] s_backdrops = ["light", "nature", "shadow", "water", "fire"];

    /// <param name="Health">
    /// At level 1, for server and battle alike, whatever the character has elsewhere. To change it would move the bars of the fights that
    /// players are in.
    /// </param>
    private sealed record BossKind(string Art, string Type, string Map, CharacterTypeId Character, int Health)
    {
        public float HealthOfCharacter { get; } =
            AuthoredJson.Read($"Characters/{Character}.json").GetProperty("Def").GetProperty("Health").GetSingle();
    }

    internal static MegaBosses Bosses() =>
        new()
        {
            DefaultSecondsToPlay = 90,
            MegaBossEvents =
            {
                BossChain(
                    SoloBoss,
                    SmallTables.SoloBossTicket,
                    toughness: 2,
                    [
                        ("sluedwarcaller", s_goblin),
                        ("mugmalavaburst", s_scaled),
                        ("psionoverseer", s_psion),
                        ("battlemasterslaug", s_shade),
                        ("kingangrr", s_goblin),
                    ]
                ),
                BossChain(
                    ClanBoss,
                    SmallTables.ClanBossTicket,
                    toughness: 10,
                    [
                        ("boaldrbonebash", s_troll),
                        ("blaedhtheruiner", s_shade),
                        ("glodrdreadflame", s_scaled),
                        ("craggthevengeful", s_troll),
                        ("raegrmindslave", s_psion),
                    ]
                ),
            },
        };

    internal static BotBattles Ladders(ICatalogue catalogue) =>
        new()
        {
            BotBattleEvents =
            {
                Ladder(CastleLadder, GameModeType.BotBattleCastleConquest, MapIds.Castle, firstBot: 0, catalogue),
                Ladder(RaceLadder, GameModeType.BotBattleRaceMode, MapIds.Race, firstBot: Rungs, catalogue),
            },
        };

    /// <param name="toughness">How many times its kind's health each boss has.</param>
    private static MegaBossEvent BossChain(string id, TimedCurrencyType ticket, int toughness, (string Name, BossKind Kind)[] bosses) =>
        new()
        {
            Id = id,
            TimedCurrencyCost = new() { Type = ticket, Amount = 1 },
            DefaultLoadoutFilter = HeroExtras.DefaultFilter,
            Levels =
            {
                bosses.Select(
                    (boss, index) =>
                        new MegaBossEvent.Types.Level
                        {
                            BossName = "boss:name_" + boss.Name,
                            BossType = "boss:type_" + boss.Kind.Type,
                            BannerImage = $"{boss.Kind.Art}_on_{s_backdrops[index]}",
                            DisplayedLevel = Curves.LadderLevel(index),
                            LevelPath = boss.Kind.Map,
                            OverriddenLoadoutFilter = index == RungWithRule ? HeroExtras.NoHealersFilter : "",
                            BossHp = (int)(boss.Kind.Health * toughness * Curves.Growth(Curves.LadderLevel(index))),
                            StatBonuses = new() { HitpointsPercent = toughness * boss.Kind.Health / boss.Kind.HealthOfCharacter - 1 },
                            EnemyLevelModification = CampaignTable.EnemiesAt(Curves.LadderLevel(index)),
                            LootTableId = ChestTable.BossLoot,
                            RewardWhenDefeated = Prizes
                                .EventCoins(80 + 40 * index)
                                .And(Prizes.Chest(index < Rungs - 1 ? ChestTable.Level : ChestTable.Triple)),
                        }
                ),
            },
        };

    private static BotBattleEvent Ladder(string id, GameModeType mode, string map, int firstBot, ICatalogue catalogue) =>
        new()
        {
            Id = id,
            GameModeType = mode,
            TimedCurrencyCost = new() { Type = SmallTables.BotTicket, Amount = 1 },
            LoadoutFilterId = HeroExtras.DefaultFilter,
            Levels = { Enumerable.Range(0, Rungs).Select(index => Rung(mode, map, index, firstBot + index, catalogue)) },
        };

    private static BotBattleEvent.Types.Level Rung(GameModeType mode, string map, int index, int bot, ICatalogue catalogue)
    {
        var level = Curves.LadderLevel(index);
        var (filter, barred) =
            index != RungWithRule ? ("", default)
            : mode == GameModeType.BotBattleRaceMode ? (HeroExtras.NoTanksFilter, HeroRoleType.RoleTank)
            : (HeroExtras.NoHealersFilter, HeroRoleType.RoleHealer);
        var (heroes, spells) = Roster.Team(bot, barred);
        var rung = new BotBattleEvent.Types.Level
        {
            BotName = $"bot:bot_battle_{bot + 1}_name",
            BotLevel = level,
            PlayerIconId = Enum.Parse<PlayerIconId>(heroes[0].Id.ToString()),
            PlayerIconFrameId = s_rungFrames[index],
            LevelPath = map,
            LoadoutFilterId = filter,
            BotPersonalityTemplate = BotTable.Ref(
                index switch
                {
                    < 2 => BotTable.EasyBot,
                    < 4 => BotTable.OldBot,
                    _ => BotTable.HardBot,
                }
            ),
            BotTeam = BotKits.Equip(
                new()
                {
                    // Rarity counts as two levels a step in battle.
                    Heroes =
                    {
                        heroes.Select(hero => new LoadoutInstance.Types.Hero
                        {
                            HeroId = hero.Id,
                            Level = Math.Max(1, level - 2 * ((int)hero.Rarity - 1)),
                        }),
                    },
                    Spells = { spells.Select(spell => new LoadoutInstance.Types.Spell { SpellId = spell, Level = level }) },
                },
                // Players have heroes of such a level at about twice that player level.
                2 * level,
                catalogue
            ),
            NumTimesToBeat = 2,
            CompletionScore = 1000,
            CompletionPrize = Prizes.Chest(index < Rungs - 1 ? ChestTable.Level : ChestTable.Triple),
            FirstTimeWinPrizes = { Prizes.EventCoins(30 + 10 * index), Prizes.EventCoins(50 + 10 * index) },
            RepeatWinLootTableId = ChestTable.BotLoot,
        };

        SimpleEnemyLevelModification AtLevel() => new() { Add = level - 1, Multiply = 1 };
        CastleConquestPlayerModifiers CastleSide() =>
            new()
            {
                CastleMod = AtLevel(),
                TowerMod = AtLevel(),
                MinionMod = AtLevel(),
            };
        RaceModePlayerModifiers RaceSide() => new() { TowerMod = AtLevel(), EnemyMod = AtLevel() };
        if (mode == GameModeType.BotBattleRaceMode)
        {
            rung.RaceModeModifiers = new() { PlayerAMods = RaceSide(), PlayerBMods = RaceSide() };
            rung.GameRuleText = "gmr:race_at_opponents_level";
        }
        else
        {
            rung.CastleConquestModifiers = new() { PlayerAMods = CastleSide(), PlayerBMods = CastleSide() };
            rung.GameRuleText = "gmr:castle_at_opponents_level";
        }
        return rung;
    }
}
