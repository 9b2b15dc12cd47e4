/*
 * Times one TestBattle step over a populated field. Setup raises the health, installs the
 * characters, spawns both sides, adds the clients and runs ten steps; Frame then keeps stepping
 * that same battle, so each measured step continues from the state the previous one left.
 */
using BenchmarkDotNet.Attributes;
using LevelData;

namespace Brightoak.Bench;

/// <summary>One frame of a battle between two crowds that cannot die: a server step and, with clients, their steps too.</summary>
[MemoryDiagnoser]
public class BattleBench
{
    private const int PerRow = 20;

    private TestBattle _battle = null!;

    [Params(50, 200)]
    public int Characters { get; set; }

    [Params(0, 2)]
    public int Clients { get; set; }

    [GlobalSetup]
    public void Setup()
    {
        EngineHost.Reset();
        Log.InitLogger();

        var characters = TestCharacters.Standard().ToArray();
        foreach (var character in characters)
            character.Def.Health = 100_000_000;
        TestCharacters.Install(characters, [], new PassivesDef());
        _battle = new TestBattle(new BattleSetup { MapTiles = new(20, 30) });
        for (var i = 0; i < Characters; i++)
        {
            var ally = i % 2 == 0;
            // An even index and the odd one after it share a slot, one on each side: 45 gives slot
            // 22, so row 1, column 2, x 360 and y 1500 + 230 = 1730.
            var (row, column) = Math.DivRem(i / 2, PerRow);
            var y = 1500 + (ally ? -1 : 1) * (150 + row * 80);
            _battle.Spawn(
                i % 6 < 4 ? TestCharacters.Melee : TestCharacters.Ranged,
                200 + column * 80,
                y,
                AiMode.Seek,
                ally ? AiCrew.PlayerCrew1 : AiCrew.None
            );
        }
        for (var i = 0; i < Clients; i++)
            _battle.AddClient();
        _battle.Run(10);
    }

    [Benchmark]
    public void Frame() => _battle.Step();
}
