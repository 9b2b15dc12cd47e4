/*
 * Sets up a quiet battle in which a test can single out one effect. The constructor prepares the
 * definitions; after Begin, a test adds characters with Place, acts through Apply or UseSpecial,
 * and lets time pass with Run or RunUntil. Twins then finds the clients' copies of a server
 * character, and AssertSettled compares them with it. Both read the client list, which is empty
 * until Begin has run.
 */
using LevelData;
using Proto;

/// <summary>
/// A battle for single powers, acts and spells: characters that do nothing by themselves, far from the hero, watched by a plain and a
/// mirrored client. Change the definitions, then call <see cref="Begin"/>.
/// </summary>
public abstract class DuelTest : BattleTest
{
    /// <summary>
    /// Has to match the Health in Inert, because Lost subtracts from it: 970 hitpoints left give
    /// 30, or three hits of HitDamage.
    /// </summary>
    protected const int FullHealth = 1000;
    protected const float HitDamage = 10;
    protected const AiCrew Friends = AiCrew.PlayerCrew1;
    protected const AiCrew Foes = AiCrew.None;
    protected const CharacterTypeId DummyId = TestCharacters.Dummy;
    protected const SpellTypeId SpellId = (SpellTypeId)1;
    protected const SpellTypeId SecondSpellId = (SpellTypeId)2;

    private const string Inert = """ "Health": 1000, "WalkSpeed": 0, "RunSpeed": 0, "RegularAttack": null """;

    private static readonly Vec2 s_center = new(1000, 1500);
    /// <summary>
    /// Begin puts the plain client first and the mirrored one second; JoinLate appends plain ones
    /// behind them.
    /// </summary>
    private readonly List<TestClient> _clients = [];

    protected DuelTest()
    {
        // With the $$ prefix, double braces insert a value and single ones stay part of the JSON.
        Fighter = Define(TestCharacters.Melee, $$""" {{Inert}}, "AttackAnim": { "Fps": 10 }, "Projectiles": [{ "Speed": 800 }] """);
        Dummy = Define(DummyId, Inert);
        Spell = DefineSpell(SpellId, """ "Trigger": { "Power": {} } """);
        SecondSpell = DefineSpell(SecondSpellId, """ "Trigger": { "Power": {} } """);
        // Both spells are defined with a trigger and then stripped of it, so neither has one until
        // a test sets it.
        Spell.Trigger = null;
        SecondSpell.Trigger = null;
    }

    /// <summary>Its attack pose lasts a second.</summary>
    protected CharacterDef Fighter { get; }
    protected CharacterDef Dummy { get; }
    protected SpellDef Spell { get; }
    protected SpellDef SecondSpell { get; }
    protected ServerLevelScene Server => Battle.Server;
    protected IReadOnlyList<TestClient> Clients => _clients;

    protected static PowerDef Hit(float times = 1) => new() { DirectDamage = times * HitDamage };

    protected static CatchAreaDef Circle(float radius) => new() { CircleRadius = radius };

    /// <summary>
    /// Builds a new definition on each call, so a test can change its hook without touching
    /// another's.
    /// </summary>
    protected static AbilityDef Hook() =>
        new()
        {
            LineAttack = new()
            {
                Power = Hit(),
                ThrowTime = 0.2f,
                PullTime = 0.4f,
                Time = 0.4f,
                Offset = 10,
                PoseLoopOut = "Stand",
                PoseLoopBack = "Stand",
                PoseSpecialEnd = "Special",
            },
        };

    protected static float Lost(CharacterGo character) => FullHealth - character.Hitpoints;

    /// <summary>
    /// Undoes the client's mirroring, so that the result compares directly with a server position.
    /// The character has to come from a client, or the cast throws.
    /// </summary>
    protected static Vec2 ServerSidePosition(CharacterGo twin) => ((TestClient)twin.LevelScene).ToServer(twin.Position);

    protected static void UseSpecial(CharacterServerGo user, CharacterGo target)
    {
        var aim = AimResult.NoneResults;
        // Works out the aim for this target and stores it in aim. The charge is spent before the
        // ability is triggered with that aim.
        Targeting.GetAimForSpecificTarget(user, user.SpecialAbility!, target, ref aim, true);
        user.ExpendCharge();
        user.TriggerSpecialAbility(aim, true, true);
    }

    protected void Begin()
    {
        Start(new BattleSetup { MapTiles = new(24, 30), Spawn = new(1000, 400) });
        _clients.Add(Battle.AddClient());
        _clients.Add(Battle.AddClient(mirrored: true));
    }

    /// <summary>
    /// From here on Twins and AssertSettled cover the newcomer too, so it must have the characters
    /// they ask for.
    /// </summary>
    protected void JoinLate() => _clients.Add(Battle.AddClient());

    /// <summary>
    /// Coordinates are offsets from the centre, so x = 50 spawns at 1050. The edit runs after the
    /// defaults are set and before the spawn, so it can override any of them.
    /// </summary>
    protected CharacterServerGo Place(CharacterDef def, AiCrew crew, float x, float y, Action<Entity>? edit = null)
    {
        var entity = new Entity
        {
            type = def.CharTypeId,
            x = s_center.x + x,
            y = s_center.y + y,
            mode = AiMode.Coma,
            crew = crew,
            level = 1,
        };
        edit?.Invoke(entity);
        return (CharacterServerGo)Battle.Spawn(entity);
    }

    protected void Run(float seconds) => Battle.Run(seconds);

    protected void RunUntil(Func<bool> condition)
    {
        // The condition is tested before each step, so one that already holds costs no time. It is
        // evaluated again for the assertion, so asking must not change its answer.
        for (var step = 0; step < TestBattle.StepsFor(10) && !condition(); step++)
            Battle.Step();
        Assert.True(condition(), "Waited in vain");
    }

    /// <summary>
    /// Resolves at level 1 on the spot where the target stands, without an attacker unless a source
    /// is given.
    /// </summary>
    protected void Apply(CharacterGo target, PowerDef power, CharacterGo? source = null, Combat.PowerTags tags = Combat.PowerTags.None) =>
        Server.Combat.ResolvePower(source, 1, target, target.Abilities.AimAtOwnPosition(), power, 0, tags);

    /// <summary>
    /// The query is lazy: a missing copy throws when the result is enumerated, and each enumeration
    /// looks the copies up again.
    /// </summary>
    protected IEnumerable<CharacterGo> Twins(CharacterGo character) =>
        _clients.Select(client => client.Find(character) ?? throw new InvalidOperationException("A client lacks the character"));

    /// <summary>Nothing holds on to the survivors any more, and the clients have them where the server has.</summary>
    protected void AssertSettled(params CharacterGo[] characters)
    {
        foreach (var character in characters)
        {
            // Bookings are checked before the dead are skipped, because those against a dead
            // character must be gone as well.
            Assert.Equal("", Server.Combat.GetAllDefenderBookingsFor(character.SyncedObjectId));
            if (!character.IsActiveAndNotDead())
                continue;
            // The server's own character passes through the same checks as its copies.
            foreach (var side in Twins(character).Append(character))
            {
                Assert.Equal(
                    (false, false, false),
                    (side.RemoteControl.IsRemoteControlled, side.Pulls.HasPullsLeft, side.Impacts.HasImpacts)
                );
                Assert.Equal(
                    (character.CurrentActSlotId, CharacterDef.PriorityType.Normal, true),
                    (
                        side.CurrentActSlotId,
                        side.PriorityType,
                        side.LevelGo.Collision.Contains(side.CollisionObject) && !side.CollisionObject.Disabler.IsOpen()
                    )
                );
            }
            // Positions are compared in server coordinates, with 50 units of leeway between a copy
            // and the server's character.
            Assert.All(Twins(character), twin => Assert.InRange(Vec2.Distance(ServerSidePosition(twin), character.Position), 0, 50));
        }
    }
}
