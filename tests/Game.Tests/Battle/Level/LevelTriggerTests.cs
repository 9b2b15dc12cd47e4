/*
 * Checks level triggers by writing their conditions and effects as JSON snippets and running them
 * in a real battle. StartWith turns each pair of snippets into a Trigger on a map with two heroes
 * and one character tagged "foe". Tests then raise flags, move or kill characters and step the
 * battle. Most read the outcome through Fired, which sees the flag that the Raise effect sets; the
 * camera and order tests inspect cameras, squad and winner instead.
 */
using LevelData;
using static CombatMaths;

public sealed class LevelTriggerTests : BattleTest
{
    /// <summary>
    /// The variable name must stay the same as the one Fired reads, or no test here could see its
    /// trigger run.
    /// </summary>
    private const string Raise = """{ "EffectType": "RaiseFlag", "Variable": "fired" }""";

    private bool Fired => Battle.Level.LevelVariables.GetFlag("fired");

    /// <summary>
    /// Conditions are joined by "and": OnStart together with a false flag condition does not fire.
    /// An empty list and a lone null entry both let the trigger fire, and a tag nobody carries
    /// counts as all dead, while the living "foe" keeps its condition false.
    /// </summary>
    [Theory]
    [InlineData("", true)]
    [InlineData("null", true)]
    [InlineData("""{ "ConditionType": "OnStart" }, { "ConditionType": "FlagRaised", "Variable": "code:LevelStarted" }""", true)]
    [InlineData("""{ "ConditionType": "OnStart" }, { "ConditionType": "FlagLowered", "Variable": "code:LevelStarted" }""", false)]
    [InlineData("""{ "ConditionType": "AllDeadWithTag", "TargetTag": "nobody" }""", true)]
    [InlineData("""{ "ConditionType": "AllDeadWithTag", "TargetTag": "foe" }""", false)]
    [InlineData("""{ "ConditionType": "RemotelyTriggered", "TargetTag": null }""", false)]
    [InlineData("""{ "ConditionType": "LevelHasDifficulty", "Variable": "1" }""", true)]
    [InlineData("""{ "ConditionType": "LevelHasDifficulty", "Variable": "2" }""", false)]
    public void ATriggerFiresWhenAllItsConditionsHold(string conditions, bool fires)
    {
        StartWith((conditions, Raise));
        Battle.Step();
        Assert.Equal(fires, Fired);
    }

    [Theory]
    [InlineData("AnyHeroInside", 1)]
    [InlineData("AllHeroesInside", 2)]
    public void AreaConditionsCountTheHeroesInside(string condition, int needed)
    {
        StartWith(($$"""{ "ConditionType": "{{condition}}" }""", Raise));
        foreach (var (index, hero) in Battle.Heroes.Index())
        {
            // The heroes land at x 300 and 500 with y 1500, inside the trigger's band. They enter
            // one at a time, so after the first jump AnyHeroInside has fired and AllHeroesInside
            // has not.
            hero.JumpToPosition(new Vec2(300 + index * 200, 1500), true);
            Battle.Step();
            Assert.Equal(index + 1 >= needed, Fired);
        }
    }

    [Fact]
    public void TheFallenKeepNobodyWaiting()
    {
        StartWith(("""{ "ConditionType": "AllHeroesInside" }""", Raise));
        var heroes = Battle.Heroes.ToList();
        heroes[0].JumpToPosition(new Vec2(300, 1500), true);
        Battle.Step();
        Assert.False(Fired);
        // The second hero never enters the area. Its death alone must satisfy the condition, so
        // only living heroes are counted.
        heroes[1..].ForEach(static hero => hero.DieOnServer(null, TeamId.None, "test", false));
        Battle.Step();
        Assert.True(Fired);
    }

    [Fact]
    public void ADelayedEffectRunsOnceOnItsStepAndCanSignalAnotherTrigger()
    {
        // The leading null in the effects list must be skipped without stopping the effect after
        // it. The tag "next" links the two triggers: the first signals it and the second waits for
        // it.
        StartWith(
            (
                """{ "ConditionType": "FlagRaised", "Variable": "go" }""",
                """null, { "EffectType": "TriggerCondition", "TargetTag": "next", "Delay": 0.5 }"""
            ),
            ("""{ "ConditionType": "RemotelyTriggered", "TargetTag": "next" }""", Raise)
        );
        Battle.Level.LevelVariables.RaiseFlag("go");
        // The delayed signal must still be pending after 18 steps and arrive on the 19th, so this
        // pins the timing to a single step.
        Battle.Step(18);
        Assert.False(Fired);
        Battle.Step();
        Assert.True(Fired);

        // The "go" flag is still raised here. Lowering "fired" and waiting two seconds shows that
        // neither trigger runs a second time.
        Battle.Level.LevelVariables.LowerFlag("fired");
        Battle.Run(2);
        Assert.False(Fired);
    }

    [Fact]
    public void CharactersThatSpawnLaterCountAndAreKilledToo()
    {
        StartWith(
            ("""{ "ConditionType": "AllDeadWithTag", "TargetTag": "foe" }""", Raise),
            ("""{ "ConditionType": "FlagRaised", "Variable": "kill" }""", """{ "EffectType": "KillAllWithTag", "TargetTag": "foe" }""")
        );
        var first = Battle.Server.Registry.FindFirstCharacter("foe", TeamId.Everyone)!;
        // This second "foe" did not exist when the level began. Once the first one dies, the
        // condition would hold at once if it knew only the characters present at the start.
        Battle.Spawn(TestCharacters.Dummy, 900, 2600, AiMode.Coma, tags: "foe");
        first.DieOnServer(null, TeamId.None, "test", false);
        Battle.Run(5);
        Assert.False(Fired);
        // KillAllWithTag must find the late arrival as well, and its death then fires the first
        // trigger.
        Battle.Level.LevelVariables.RaiseFlag("kill");
        Until(() => Fired, 200);
    }

    [Fact]
    public void ADamageConditionWaitsForItsThreshold()
    {
        StartWith(("""{ "ConditionType": "AnyWithTagTakesDamage", "TargetTag": "foe", "Threshold": 0.5 }""", Raise));
        var foe = Battle.Spawn(TestCharacters.Dummy, 600, 550, AiMode.Coma, tags: "foe");
        Until(() => Fired);
        // The foe must have lost more than half its health before the trigger fired. The lower
        // bound makes sure it fired soon after that and not much later in the fight.
        Assert.InRange(foe.HealthNormalised, 0.35f, 0.499f);
    }

    [Fact]
    public void CameraAndSquadEffectsReachAMirroredClientAndPresentationCommandsAreRead()
    {
        // Lock, zoom and HeroesInCombat are checked below. The later effects, with their null id,
        // speaker index 7 and missing fields, have no assertion of their own and only need to be
        // read and run without failing.
        StartWith(
            (
                """{ "ConditionType": "FlagRaised", "Variable": "go" }""",
                """
                { "EffectType": "LockCamera" }, { "EffectType": "SetZoomValue", "TargetZoomValue": 2, "TimeToZoom": 0.5 },
                { "EffectType": "HeroesInCombat", "Parameter": "True" }, { "EffectType": "StartEffect", "TargetTag": "fire" },
                { "EffectType": "StartSkeletonAnim", "Id": null, "AnimSlots": { "a": "b" } }, { "EffectType": "UpdateSkeletonAnim" },
                { "EffectType": "DisplaySpeechBubble", "SpeechBubbleSpeakerIndex": 7 }, { "EffectType": "TriggerVfxOnCharacters" }, { "EffectType": "Title" }
                """
            )
        );
        var client = Battle.AddClient(mirrored: true);
        Battle.Run(1);
        var server = Battle.Player.CameraOperator!.CameraController;
        var replica = client.LocalPlayer!.CameraOperator!.CameraController;
        Battle.Level.LevelVariables.RaiseFlag("go");
        // Compares both cameras before and after every step for fifteen seconds, so a jump on
        // either the server or the client fails at the step where it happens.
        for (var step = 0; step < TestBattle.StepsFor(15); step++)
        {
            var (before, replicaBefore) = (server.CurrentCameraRect, replica.CurrentCameraRect);
            Battle.Step();
            AssertGlides(before, server.CurrentCameraRect);
            AssertGlides(replicaBefore, replica.CurrentCameraRect);
        }

        // The point (600, 1600) is the middle of the trigger area, which spans x 0 to 1200 and y
        // 1400 to 1800.
        Assert.InRange(Vec2.Distance(server.CurrentCameraRect.Center, new Vec2(600, 1600)), 0, 5);
        // The client is mirrored, so its camera centre has to be converted to server coordinates
        // before it can be compared.
        Assert.InRange(Vec2.Distance(client.ToServer(replica.CurrentCameraRect.Center), new Vec2(600, 1600)), 0, 5);
        Assert.Equal(450, replica.CurrentCameraRect.width, 0.01f);
        // The hero must end within 300 of the locked camera's centre in y.
        Assert.InRange(Battle.Hero.Position.y, 1300, 1900);
        Assert.True(client.LevelGo!.CombatStateFromLevelTrigger);

        // Limits one step to 100 units of travel and 100 of width change.
        static void AssertGlides(Rect before, Rect after)
        {
            Assert.InRange(Vec2.Distance(before.Center, after.Center), 0, 100);
            Assert.InRange(MathF.Abs(before.width - after.width), 0, 100);
        }
    }

    /// <summary>The default behaviour of the foe and of somebody else, the squad's order, the camera's lead and the winner.</summary>
    [Fact]
    public void OrdersReachWhomTheyNameAndAreTakenBack()
    {
        StartWith(
            (
                Flag("hold"),
                """
                { "EffectType": "SetMode", "TargetTag": "foe", "Parameter": "Seek" },
                { "EffectType": "SetCameraLeadingDistOffset", "CameraOffset": 300 }, { "EffectType": "HoldPosition", "SquadBehaviour": "Defend" }
                """
            ),
            (Flag("free"), """{ "EffectType": "ResetCameraLeadingDistOffset" }, { "EffectType": "CancelHoldPosition" }"""),
            (Flag("end"), """{ "EffectType": "EndLevel" }""")
        );
        var foe = Battle.Server.Registry.FindFirstCharacter("foe", TeamId.Everyone)!;
        var other = Battle.Spawn(TestCharacters.Dummy, 900, 2600, AiMode.Coma);
        // Starts with the state before any order, so three orders give four rows.
        var story = new List<string> { Describe() };
        foreach (var order in new[] { "hold", "free", "end" })
        {
            Battle.Level.LevelVariables.RaiseFlag(order);
            Battle.Run(0.2f);
            story.Add(Describe());
        }
        // SetMode changes only the tagged foe, and "free" does not take it back. The squad state
        // and the camera offset do return to their first values. The winner stays None until
        // EndLevel.
        Assert.Equal(
            [
                "Turnip, Turnip, HoldPosition, 0, None",
                "Seek, Turnip, DefendPosition, 300, None",
                "Seek, Turnip, HoldPosition, 0, None",
                "Seek, Turnip, HoldPosition, 0, HeroesA",
            ],
            story
        );

        static string Flag(string name) => $$"""{ "ConditionType": "FlagRaised", "Variable": "{{name}}" }""";

        // Reads the live state at the moment of the call, so it must run after the battle has had
        // time to carry out an order.
        string Describe() =>
            $"{foe.DefaultBrain}, {other.DefaultBrain}, {Battle.Player.Squad.CurrentState}, "
            + $"{Battle.Player.CameraOperator!.ServerSideExternalCameraControllerState.LeadingDistOffset}, {Battle.Mode.WinningTeam}";
    }

    /// <summary>Two heroes, a far-away character tagged "foe", and triggers over the band from y 1400 to 1800.</summary>
    private void StartWith(params (string Conditions, string Effects)[] triggers) =>
        Start(
            new BattleSetup
            {
                Heroes = [TestCharacters.Hero, TestCharacters.Hero],
                EditMap = map =>
                {
                    // It lies in a coma far from the band, which keeps "foe" conditions false
                    // until a test kills it.
                    map.entities.Add(
                        new Entity
                        {
                            type = TestCharacters.Dummy.ToString(),
                            x = 200,
                            y = 2800,
                            level = 1,
                            mode = AiMode.Coma,
                            tags = "foe",
                        }
                    );
                    // Flips y about 1800, so local (0, 0) maps to (0, 1800) and local (1200, 400)
                    // to (1200, 1400). The inverse below must come from this same matrix.
                    var matrix = Matrix4.Translate(new Vec3(0, 1800, 0)) * Matrix4.Scale(new Vec3(1, -1, 1));
                    // The brackets turn comma-separated objects into a JSON array. Empty text
                    // becomes an empty array and "null" an array with one null entry, which the
                    // first theory relies on.
                    map.triggers.AddRange(
                        triggers.Select(trigger => new Trigger
                        {
                            matrix = matrix,
                            inverse = matrix.Inverse,
                            size = new Vec2(1200, 400),
                            position = new Vec2(0, 1800),
                            conditions = Json.Read<TriggerCondition[]>($"[{trigger.Conditions}]", "conditions"),
                            effects = Json.Read<TriggerEffect[]>($"[{trigger.Effects}]", "effects"),
                        })
                    );
                },
            }
        );
}
