using Brightoak.Content;
using Brightoak.Content.Configuration;
using Brightoak.Desktop;
using LevelData;
using Proto;

/// <summary>
/// The base of tests that compare what happens in battle with a text. Each piece of content acts in a fresh scene with a fresh seed, so a
/// change shows in its own lines.
/// </summary>
public abstract class BookTest : BattleTest
{
    protected const CharacterTypeId Dummy = CharacterTypeId.Goblin;
    protected const int Level = 5;

    /// <summary>The name of a path on the map.</summary>
    protected const string Way = "way";

    private static readonly Vec2 s_middle = new(600, 1000);

    /// <summary>To the left of the foes.</summary>
    private static readonly Rect s_wall = new(250, 1200, 100, 600);
    private static readonly PowerDef s_blow = new() { BaseDamage = 100 };

    protected BookTest()
    {
        GameBootstrap.Register();
        DefinitionFiles.ReadCatalogue().Init(loadSprites: false);
        var dummy = Dummy.GetCharacterDef()!;
        dummy.Health = 10_000;
        dummy.RegularAttack = null;
        dummy.Defense = 100;
        dummy.MagicalResistance = 50;
    }

    protected CharacterServerGo Actor { get; private set; } = null!;
    protected CharacterGo[] Foes { get; private set; } = [];

    /// <summary>
    /// Two friends and four foes who only stand there: one friend is hurt and one slowed, one foe has little health left, one stands by
    /// a wall, and one is too far away for most.
    /// </summary>
    private protected BattleNotes Open(CharacterTypeId actor, SpellTypeId spell = 0, Action<Proto.Api.GameServerStartArgs>? edit = null)
    {
        Start(
            new BattleSetup
            {
                Heroes = [actor, Dummy, Dummy],
                HeroLevel = Level,
                Spells = spell == 0 ? [] : [spell],
                Spawn = s_middle,
                Configuration = new() { Heroes = Roster.BuildHeroes() },
                EditMap = static map =>
                {
                    AddWall(map, s_wall);
                    map.enemyPaths.Add(
                        new()
                        {
                            Name = Way,
                            Points = [new(1100, 1500), new(1100, 1100), new(800, 1300), new(800, 1900)],
                            PathAi = PathAi.Ignore,
                        }
                    );
                },
                EditStartArgs = args =>
                {
                    foreach (var owned in args.Players[0].Inventory.Spells)
                        owned.Level = Level;
                    edit?.Invoke(args);
                },
            }
        );
        Actor = (CharacterServerGo)Battle.Heroes.Find(hero => hero.TypeId == actor)!;
        var friends = Battle.Heroes.Where(hero => hero != Actor).ToList();
        Foes = [Place(0, 180), Place(90, 240), Place(-130, 330), Place(0, 620)];
        friends[0].SetHitpointsFraction(0.3f, "test");
        Foes[1].SetHitpointsFraction(0.003f, "test");
        Hit(Foes[0], friends[1], new() { SideEffectId = CombatMaths.SideEffectId.Slowed, SideEffectTimer = 20 });
        return new BattleNotes(
            Battle,
            (Actor, actor == Dummy ? "leader" : $"{actor}"),
            (friends[0], "hurt friend"),
            (friends[1], "slowed friend"),
            (Foes[0], "near foe"),
            (Foes[1], "weak foe"),
            (Foes[2], "foe by the wall"),
            (Foes[3], "far foe")
        );

        CharacterGo Place(float x, float y) => Battle.Spawn(Dummy, Actor.Position.x + x, Actor.Position.y + y, AiMode.Coma, level: Level);
    }

    /// <summary>Charges the actor's power and uses it where the game itself would aim it. The notes leave the charging out.</summary>
    private protected void UsePower(BattleNotes? notes = null)
    {
        Actor.SetChargeNormalised(1);
        notes?.ForgetPoints();
        var aim = Actor.Abilities.AimWithAssist(Actor.SpecialAbility!, true);
        Battle.Call(
            Battle.Player,
            PlayerGo.CmdSpecialAbility,
            writer =>
            {
                writer.WriteSyncedObjectId(Actor.SyncedObjectId);
                AimResult.Serialize(aim, writer);
            }
        );
    }

    /// <summary>Makes a character use one of its abilities, which it otherwise only does in staged fights or through skills.</summary>
    private protected static void Use(BattleNotes notes, CharacterGo who, string ability)
    {
        who.SetBrainDebugState(true);
        notes.Run(0.5f);
        Assert.Equal("", ((BrainDebug)who.CurrentBrain!).SetData(ability));
        notes.Run(5);
        notes.RunOut();
    }

    /// <summary>Blocks the cells whose centres lie in the rectangle.</summary>
    protected static void AddWall(Map map, Rect wall)
    {
        var width = map.tileSize.x * Map.CollisionScale;
        for (var cell = 0; cell < map.collisionMap.Length; cell++)
            map.collisionMap[cell] |= wall.Contains(LevelGo.FromPathFinderTile(new Vec2i(cell % width, cell / width)));
    }

    /// <summary>A blow of the same strength each time, which shows what protects the target and what weakens the source.</summary>
    protected void Strike(CharacterGo source, CharacterGo target) =>
        Hit(source, target, s_blow, Combat.PowerTags.RegularAttack | Combat.PowerTags.Melee);

    protected void Hit(CharacterGo source, CharacterGo target, PowerDef power, Combat.PowerTags tags = Combat.PowerTags.None)
    {
        using var random = Rng.Use(Battle.Server.Object.Scene.Random);
        Battle.Server.Combat.ResolvePower(source, Level, target, target.Abilities.AimAtOwnPosition(), power, 0, tags);
    }
}
