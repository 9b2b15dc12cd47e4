/*
 * Checks that bots find a use for each spell. For one bot template at a time, the theory goes
 * through the roster's spells and starts a campaign battle per spell, with that spell as the only
 * card and the player turned into a bot. The battle runs in slices of one second until a player's
 * magic instance shows up in the server registry or the time is over. Spells that never showed up
 * form the list that has to be empty.
 */
using Brightoak.Content;
using Brightoak.Content.Configuration;
using Brightoak.Content.Maps;
using Proto;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

/// <summary>Bots get one card after the other as their only one.</summary>
public class CardTests : BattleTest
{
    private const int MaxSeconds = 60;

    private static readonly CharacterTypeId[] s_heroes =
    [
        .. Roster.Heroes.Where(static row => row.PlayerLevel == 1).Select(static row => row.Id),
    ];

    [Theory]
    [InlineData(BotTable.OldBot)]
    [InlineData(BotTable.HardBot)]
    public void BotsPlayEveryCard(string bot)
    {
        GameContent.Register();
        DefinitionFiles.ReadCatalogue().Init(loadSprites: false);
        // The query is lazy: no battle runs until Assert.Empty enumerates it, so registration and
        // catalogue have to be ready by then.
        var idle = Roster
            .Spells.Select(static row => row.Id)
            // Those that weigh their cards keep this one for races.
            .Where(spell => spell != SpellTypeId.SprintSpell || bot == BotTable.OldBot)
            .Where(spell => !Plays(bot, spell));

        Assert.Empty(idle);
    }

    private bool Plays(string bot, SpellTypeId spell)
    {
        var world = GameWorld.Authored.Configuration(now: 0);
        Start(
            new BattleSetup
            {
                Heroes = s_heroes,
                Spells = [spell],
                HeroLevel = 6,
                Configuration = new()
                {
                    BotGameplay = world.BotGameplay,
                    Heroes = world.Heroes,
                    DynamicMetaGameSetup = world.DynamicMetaGameSetup,
                },
                Config = new()
                {
                    Mode = GameModeType.Campaign,
                    DifficultyOfLevel = 3,
                    LevelData = Google.Protobuf.ByteString.CopyFrom(
                        MapPack.Pack(LevelMaps.Compile(CampaignTable.LevelMap(CampaignTable.SecondArea, 0)))
                    ),
                },
                EditStartArgs = args =>
                {
                    // Start arguments are edited last because the setup itself has no field for
                    // bots here; the template id is what tells the two theory cases apart.
                    args.Players[0].IsBot = true;
                    args.Players[0].BotTemplateRef = new() { TemplateId = bot };
                },
            }
        );
        // A spell that gets played ends its battle early, while an idle one costs all 60 rounds.
        for (var second = 0; second < MaxSeconds; second++)
        {
            Battle.Run(1);
            if (Battle.Server.Registry.AllMagic.OfType<PlayerMagicInstanceGo>().Any())
                return true;
        }
        return false;
    }
}
