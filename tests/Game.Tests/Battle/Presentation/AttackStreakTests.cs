using LevelData;
using static CharacterGo;

public sealed class AttackStreakTests : DuelTest
{
    private readonly Dictionary<CharacterGo, AttackStreak> _streaks = [];

    public AttackStreakTests() =>
        Fighter.SpecialAbility = new AbilityDef
        {
            PowerTime = 0.5f,
            CloseCombat = new() { Power = Hit() },
        };

    private void Follow(float seconds)
    {
        for (var step = 0; step < TestBattle.StepsFor(seconds); step++)
        {
            Battle.Step();
            foreach (var streak in _streaks.Values)
                streak.Follow(UiOwnerAttitude.Friendly);
        }
    }

    private (CharacterServerGo Fighter, CharacterServerGo Target) Attack(AiCrew crew)
    {
        Begin();
        var fighter = Place(Fighter, Friends, 0, 0);
        var target = Place(Dummy, crew, 120, 200);
        Run(0.5f);
        foreach (var twin in Twins(fighter))
            _streaks[twin] = AttackStreak.Make(twin);
        UseSpecial(fighter, target);
        Follow(0.3f);
        return (fighter, target);
    }

    [Fact]
    public void AnArrowPointsFromTheAttackerToItsTargetUntilTheBlowIsOver()
    {
        var (_, target) = Attack(Foes);
        foreach (var ((attacker, streak), twin) in _streaks.Zip(Twins(target)))
        {
            Assert.True(streak.Object.ActiveSelf);
            var expected = MathTools.AngleTowardsX(twin.Position - attacker.Position) * MathTools.RadToDeg;
            Assert.Equal(0, MathF.IEEERemainder(expected - streak.Transform.LocalRotation.Degrees, 360), 1f);
        }

        Follow(2);
        Assert.All(_streaks.Values, static streak => Assert.False(streak.Object.ActiveSelf));
    }

    [Fact]
    public void TheArrowGoesWithATargetThatVanishes()
    {
        var (_, target) = Attack(Foes);
        Destroy(target.Object);
        Follow(0.2f);
        Assert.All(_streaks.Values, static streak => Assert.False(streak.Object.ActiveSelf));
    }

    [Fact]
    public void HelpForAFriendHasNoArrow()
    {
        Attack(Friends);
        Assert.All(_streaks.Values, static streak => Assert.False(streak.Object.ActiveSelf));
    }
}
