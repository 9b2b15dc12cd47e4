/*
 * Checks how fallen heroes return: after which wait, how often, by whose action and with how much
 * charge. StartWith puts a test's rules into the level config, Kill fells the first hero without
 * naming a killer, and the tests step the battle until that hero lives again or a limit keeps it
 * dead. The manual case also follows the client's replica.
 */
using static CombatMaths;

public sealed class ResurrectionsTests : BattleTest
{
    private Resurrections Resurrections => Battle.Mode.Resurrections!;

    /// <summary>
    /// The last wait repeats once the list runs out, so [1, 2] gives 1, 2, 2, 2. A maximum of -1
    /// sets no limit, and the loop stops at four. The limit per team still holds then, and without
    /// any maximum nobody returns.
    /// </summary>
    [Theory]
    [InlineData(""" "MaxResurrections": -1, "ResurrectionTime": [1, 2] """, new[] { 1, 2, 2, 2 })]
    [InlineData(""" "MaxResurrections": 2, "ResurrectionTime": [0] """, new[] { 0, 0 })]
    [InlineData(""" "MaxResurrections": -1, "ResurrectionsPerTeam": 1, "ResurrectionTime": [1] """, new[] { 1 })]
    [InlineData(""" "ResurrectionTime": [1] """, new int[0])]
    public void EachRevivalHasItsWaitUntilALimitIsReached(string rules, int[] seconds)
    {
        StartWith(rules);
        var waits = new List<int>();
        while (waits.Count < 4)
        {
            Kill();
            var steps = 0;
            // 150 steps are a little over four seconds, longer than the longest wait of two. A
            // hero still dead by then is taken to have reached the limit.
            for (; steps < 150 && Battle.Hero.IsDead(); steps++)
                Battle.Step();
            if (Battle.Hero.IsDead())
                break;
            // A second has 35 steps; the integer division drops the few extra steps that the
            // revival itself takes.
            waits.Add(steps / 35);
        }
        Assert.Equal(seconds, waits);
    }

    [Fact]
    public void WithoutAutoRevivalTheHeroWaitsForThePlayer()
    {
        StartWith(""" "MaxResurrections": 3, "ResurrectionTime": [2], "AutoResurrect": false """);
        var client = Battle.AddClient();
        var replica = client.GameMode.Resurrections!;
        var id = Battle.Hero.SyncedObjectId;
        Kill();
        Battle.Run(1);
        // One second into a wait of two this request comes too early, and the progress stays at
        // about a half.
        Resurrections.OnManualResurrect(Battle.Hero);
        Assert.Equal(0.5f, replica.GetResurrectProgress(id), 0.2f);
        Battle.Run(3);
        Assert.True(Battle.Hero.IsDead() && replica.CanHeroRevive(id));

        client.LocalPlayer!.HandlePortraitClickRevive(client.Find(Battle.Hero)!);
        // The replica withdraws the offer at once, before the battle has taken another step.
        Assert.False(replica.CanHeroRevive(id));
        Battle.Run(0.5f);
        Assert.False(client.Find(Battle.Hero)!.IsDead());
        Assert.Equal((2, 0f), (replica.GetCharacterResurrectionsLeft(Battle.Hero), replica.GetResurrectProgress(id)));
    }

    /// <summary>
    /// ReviveHighestCharge takes the larger of the old charge and the fixed 0.5: 0.8 stays, while
    /// 0.1 becomes 0.5.
    /// </summary>
    [Theory]
    [InlineData("Disabled", 0.8f, 0f)]
    [InlineData("ReviveKeepCharge", 0.8f, 0.8f)]
    [InlineData("ReviveFixedCharge", 0.8f, 0.5f)]
    [InlineData("ReviveHighestCharge", 0.8f, 0.8f)]
    [InlineData("ReviveHighestCharge", 0.1f, 0.5f)]
    public void TheRulesSetTheChargeAfterARevival(string mode, float before, float after)
    {
        Define(
            TestCharacters.Hero,
            """ "SpecialAbility": { "Id": "SpecialAbility", "CloseCombat": { "Power": { "BaseDamage": 1 }, "CatchArea": { "AimTarget": true } } } """
        );
        StartWith($""" "MaxResurrections": 1, "ResurrectionTime": [1], "ResurrectionChargeMode": "{mode}", "ResurrectionCharge": 0.5 """);
        Battle.Hero.SetChargeNormalised(before);
        Kill();
        Until(() => !Battle.Hero.IsDead());
        Assert.Equal(after, Battle.Hero.ChargeNormalised, 0.02f);
    }

    private void Kill() => Battle.Hero.DieOnServer(null, TeamId.None, "test", false);

    // The second hero keeps the battle from being lost.
    private void StartWith(string rules) =>
        Start(
            new BattleSetup
            {
                Heroes = [TestCharacters.Hero, TestCharacters.Melee],
                LevelConfig = $$"""{ "GameModeMods": { "HeroResurrection": { {{rules}} } } }""",
            }
        );
}
