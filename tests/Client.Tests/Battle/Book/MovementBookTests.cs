using LevelData;
using Proto;
using static CombatMaths;
using OrderRequestSource = HeroSquad.OrderRequestSource;

/// <summary>
/// Movement.txt holds where the heroes of a squad are and look while they walk, hold a place, and come back from where they got stuck.
/// </summary>
public sealed class MovementBookTests : BookTest
{
    private static readonly CharacterTypeId[] s_squad = [CharacterTypeId.Otho, CharacterTypeId.Raebert, CharacterTypeId.Adaline];

    private readonly List<string> _book = [];

    [Fact]
    public void Squads_go_where_they_should()
    {
        // The way leads around the first wall's right end until there is a gate, and then around the second one's left end.
        Begin("A gate opens", SquadBehaviour.Travel, new Rect(0, 900, 900, 100), new Rect(300, 1900, 900, 100));
        Walk(4);
        Write("The gate is open");
        Open(new Rect(100, 900, 400, 100));
        Walk(10);

        Begin("The squad defends a place", SquadBehaviour.Guard);
        var area = RectangleTrs.FromRaw(new Vec2(600, 1500), Vec2.Up, new Vec2(400, 300));
        Battle.Player.Squad.DefendPosition(OrderRequestSource.LevelTriggerHoldPosition, area, false);
        Walk(1);
        Write("Two are held on their way");
        Trap(Battle.Heroes[0]);
        Trap(Battle.Heroes[1]);
        Walk(10);
        Write("One is carried off");
        Battle.Heroes[1].Position += new Vec2(-100, 400);
        Walk(5);
        Write("It may go on");
        Battle.Player.Squad.CancelOrder(OrderRequestSource.LevelTriggerHoldPosition);
        Walk(4);

        Begin("The squad holds a place", SquadBehaviour.Guard);
        Battle.Player.Squad.HoldSquadPosition(OrderRequestSource.LevelTriggerHoldPosition, area, false);
        Walk(1);
        Trap(Battle.Heroes[0]);
        Walk(8);

        // The wall leaves no way around it.
        Begin("Two land in a wall", SquadBehaviour.Guard, new Rect(0, 700, 1200, 200));
        Walk(1);
        Battle.Heroes[0].Position = new Vec2(500, 870);
        Battle.Heroes[1].Position = new Vec2(700, 740);
        Walk(3);
        Write("One is pushed against it");
        Battle.Heroes[0].Position = new Vec2(900, 640);
        Battle.Heroes[1].Position = new Vec2(900, 500);
        Hit(Battle.Heroes[1], Battle.Heroes[0], new() { KnockBackDistance = 400, KnockBackSpeed = 1000 });
        Walk(2);

        Begin("One is frightened", SquadBehaviour.Guard);
        Afflict(Battle.Heroes[0], SideEffectId.Frightened, 4);
        Walk(6);
        AcceptedText.Check("Movement.txt", _book);
    }

    private static void Trap(CharacterGo hero) => Afflict(hero, SideEffectId.Trapped, 1.5f);

    private static void Afflict(CharacterGo hero, SideEffectId kind, float seconds) =>
        hero.SideEffectComponent.TriggerSideEffect(
            hero.SyncedObjectId,
            1,
            hero.LevelStruct,
            hero.Team,
            new PowerDef { SideEffectId = kind, SideEffectTimer = seconds },
            true
        );

    private void Begin(string title, SquadBehaviour behaviour, params Rect[] walls)
    {
        if (_book.Count > 0)
            _book.Add("");
        _book.Add($"# {title}");
        Start(
            new BattleSetup
            {
                Heroes = s_squad,
                HeroLevel = Level,
                Behaviour = behaviour,
                Spawn = new(300, 400),
                EditMap = map => Array.ForEach(walls, wall => AddWall(map, wall)),
            }
        );
        // Keeps the level from being won for lack of enemies.
        Battle
            .Spawn(Dummy, 100, 2950, AiMode.Coma)
            .SetTargetingPriority(CharacterGo.PriorityChanger.LevelTriggers, CharacterDef.PriorityType.None);
    }

    private void Open(Rect gate)
    {
        var (from, to) = (LevelGo.ToPathFinderTile(gate.Min), LevelGo.ToPathFinderTile(gate.Max));
        Battle.Server.Pathfinder.SetRectBlocked(from.x, from.y, to.x - from.x, to.y - from.y + 1, false);
    }

    private void Write(string what) => _book.Add($"   {what}:");

    private void Walk(int seconds)
    {
        for (var second = 0; second < seconds; second++)
        {
            Battle.Run(1);
            var goal = Battle.Heroes[0].Blackboard.FormationTarget;
            _book.Add(
                $"{second + 1, 3}  {string.Join("  ", Battle.Heroes.Select(Describe))}, {Battle.Heroes[0].TypeId} should be at {Round(goal)}"
            );
        }
    }

    private static string Describe(CharacterGo hero) => $"{hero.TypeId} {Round(hero.Position)} {Look(hero.Forward)}";

    private static char Look(Vec2 direction) =>
        "→↗↑↖←↙↓↘"[((int)MathF.Round(MathTools.AngleTowardsX(direction) * MathTools.RadToDeg / 45) + 8) % 8];

    private static string Round(Vec2 place) =>
        FormattableString.Invariant($"{20 * (int)MathF.Round(place.x / 20), 4}, {20 * (int)MathF.Round(place.y / 20), 4}");
}
