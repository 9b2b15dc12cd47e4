/*
 * Checks which brain a character gets when one is requested while other circumstances compete for
 * it. The theory starts a battle, puts a hero into a situation described by a few words, each
 * handled by Arrange, and asks six strategies about the same request. The other test goes through
 * ActivateBrain and uses a walk as a probe for whether the running brain was entered again.
 */
using LevelData;
using static CharacterGo;
using Order = HeroSquad.OrderRequestSource;

public class BrainPriorityTests : BattleTest
{
    // The answers of the strategies for a hero, a summon, an enemy, a building, a staged fight and a pure attacker; '=' grants the request.
    [Theory]
    [InlineData("debug dead", BrainId.Guard, "BrainDebug BrainDebug BrainDebug BrainDebug BrainDebug BrainDebug")]
    [InlineData("minicut dead", BrainId.SpecialAbility, "Death Death Death Death Death Death")]
    [InlineData("minicut", BrainId.SpecialAbility, "= MiniCutActor MiniCutActor MiniCutActor MiniCutActor MiniCutActor")]
    [InlineData("minicut stunned", BrainId.Arrival, "MiniCutActor MiniCutActor MiniCutActor MiniCutActor MiniCutActor MiniCutActor")]
    [InlineData("stunned", BrainId.Arrival, "ExternalInfluence = = ExternalInfluence ExternalInfluence =")]
    [InlineData(
        "stunned paused",
        BrainId.Fighting,
        "ExternalInfluence ExternalInfluence ExternalInfluence ExternalInfluence ExternalInfluence ExternalInfluence"
    )]
    [InlineData("paused", BrainId.SpecialAbility, "Turnip Turnip Turnip Turnip Turnip Turnip")]
    [InlineData("special", BrainId.Guard, "SpecialAbility SpecialAbility SpecialAbility = StagedFight =")]
    [InlineData("special paused", BrainId.Guard, "SpecialAbility Turnip Turnip Turnip Turnip Turnip")]
    [InlineData("special", BrainId.ExternalInfluence, "SpecialAbility = = = = =")]
    [InlineData("target standoff", BrainId.PassiveAbility, "= = = = StagedFight =")]
    [InlineData("target standoff", BrainId.Guard, "StandOff Fighting Fighting = StagedFight =")]
    [InlineData("target defend", BrainId.Fighting, "DefendPosition = = = StagedFight =")]
    [InlineData("target hold", BrainId.Turnip, "Fighting Fighting = = StagedFight =")]
    [InlineData("hold", BrainId.Guard, "HoldPosition SupportPosition = = StagedFight =")]
    [InlineData("defend", BrainId.Guard, "DefendPosition SupportPosition = = StagedFight =")]
    [InlineData("standoff", BrainId.Guard, "StandOff Strolling = = StagedFight =")]
    [InlineData("roam", BrainId.Guard, "= Strolling = = StagedFight =")]
    [InlineData("roam", BrainId.Fighting, "= = = = StagedFight =")]
    public void The_first_rule_that_applies_wins(string situation, BrainId requested, string expected)
    {
        // The ability aims at a position, so Arrange can trigger it on the hero's own place
        // without an opponent.
        Define(
            TestCharacters.Hero,
            """
            "TargetableSpecialAbilityType": "Position",
            "SpecialAbility": { "Id": "Special", "PowerTime": 0.4, "CloseCombat": { "Power": { "BaseDamage": 1 }, "CatchArea": { "CircleRadius": 100 } } }
            """
        );
        var hero = Start(new() { Heroes = [TestCharacters.Hero, TestCharacters.Ranged] }).Hero;
        // Only a situation with the word target puts the opponent at y = 600, where the hero finds
        // it; otherwise it stands far off at 2800. Coma keeps it from acting in either case.
        var opponent = Battle.Spawn(TestCharacters.Dummy, 600, situation.Contains("target") ? 600 : 2800, AiMode.Coma);
        Battle.Step(2);
        // Searches at once, because the target circumstance only checks what has been found.
        hero.TargetFinder.InstantTargetSweep();
        // The words apply from left to right with no step between them, so their order counts:
        // "special paused" starts the ability first and then pauses the level.
        foreach (var circumstance in situation.Split(' '))
            Arrange(hero, opponent, circumstance);

        // All six are asked about the same hero, so differences between the answers come from the
        // rules and not from the character. The order must match the columns of the expected text.
        ResolveBrainPriority[] strategies =
        [
            hero.ResolveBrainPriorityHero,
            hero.ResolveBrainPriorityPlayerSummon,
            hero.ResolveBrainPriorityEnemy,
            hero.ResolveBrainPriorityTurnip,
            hero.ResolveBrainPriorityStagedFight,
            hero.ResolveBrainPriorityOnlyPerformAttacks,
        ];
        // An answer equal to the request is written as '='. For "roam" with Guard requested, the
        // hero's strategy returns Guard and gives '=', while the summon's returns Strolling and is
        // written out.
        Assert.Equal(
            expected,
            string.Join(
                ' ',
                strategies.Select(resolve => resolve(requested) is var answer && answer == requested ? "=" : answer.ToString())
            )
        );
    }

    [Fact]
    public void Only_a_granted_request_restarts_the_running_brain()
    {
        var enemy = Start().Spawn(TestCharacters.Melee, 600, 2500, AiMode.Seek);
        Battle.Step(2);

        // Entering the brain makes the character stand, which ends a walk.
        bool Restarts(BrainId requested, bool allowRestart)
        {
            // A fresh walk is started for each call, so a walk ended by an earlier activation
            // cannot be mistaken for a restart.
            enemy.StartAct(ActSlotId.Movement, MovementActParameters.Position(new(200, 2500)), "Test");
            enemy.ActivateBrain(requested, allowRestart, "Test");
            return enemy.CurrentActSlotId != ActSlotId.Movement;
        }

        // The enemy was spawned in Seek, so this asks for the brain it already has; without leave
        // to restart, the walk goes on.
        Assert.False(Restarts(BrainId.Seek, false));
        Assert.True(Restarts(BrainId.Seek, true));
        // From here on the strategy answers MiniCutActor instead of the request, so even a
        // permitted restart must leave the walk alone.
        enemy.GrabForMinicut("Test");
        Assert.False(Restarts(BrainId.Seek, true));
    }

    /// <summary>
    /// Brings about one circumstance by the calls the game itself offers. The word target changes
    /// nothing and only asserts that the sweep found the opponent. An unknown word throws, so a
    /// misspelt situation cannot pass as an empty one.
    /// </summary>
    private void Arrange(CharacterGo hero, CharacterGo opponent, string circumstance)
    {
        var squad = Battle.Player.Squad;
        Action arrange = circumstance switch
        {
            "debug" => () => hero.SetBrainDebugState(true),
            "dead" => () => hero.Hurt(5000),
            "minicut" => () => hero.GrabForMinicut("Test"),
            "stunned" => () => hero.Under(CombatMaths.SideEffectId.Stunned),
            "paused" => () => Battle.Mode.LevelPhase.RequestPhase(LevelPhase.Phase.Intermission),
            "special" => () => ((CharacterServerGo)hero).TriggerSpecialAbility(hero.Abilities.AimAtOwnPosition(), true, false),
            "target" => () => Assert.Same(opponent, hero.TargetFinder.BestFoundTarget),
            "standoff" => () => squad.SetStandOffFight(Order.StagedFight, opponent, false),
            "defend" => () => squad.DefendPosition(Order.StagedFight, hero.Position, Vec2.Zero, Vec2.Up, false),
            "hold" => () => squad.HoldSquadPosition(Order.StagedFight, hero.Position, Vec2.Zero, Vec2.Up, false),
            "roam" => () => squad.FreeRoam(Order.StagedFight),
            _ => throw new ArgumentException(circumstance),
        };
        arrange();
    }
}
