/*
 * Lets a server bot play a battle and checks which spells it casts, where and when. A test changes
 * the personality or calibration, calls Begin, places dummies around the hero and then sets the
 * bot's mana. Begin stops the mana from recharging, so what a test sets is the whole budget.
 * Running the battle fills Casts, which the assertions read. The last test starts its battle
 * without Begin, and so judges by the damage done.
 */
using Bots;
using Proto;

public class BotPlayTests : BotTest
{
    [Theory]
    [InlineData(false, true)]
    [InlineData(true, true)]
    [InlineData(false, false)]
    public void ABotShowsItsSpellAndThenCastsItWhereItsTargetIsOrDied(bool oldAlgorithm, bool dies)
    {
        Personality.UseOldAlgorithm = oldAlgorithm;
        Begin(Cheap);
        var target = Dummy(150);
        Dummy(-150, 5000);
        Bot.ManaCharge = 3;
        // After 0.6 seconds the bot is showing the spell but has not cast it. The target has to
        // move or die within this gap for the test to mean anything.
        Battle.Run(0.6f);
        Assert.True(Bot.BotActionRunner!.IsRunningActionOfType(BotAction.ActionType.CastSpell));
        Assert.Empty(Casts);

        if (dies)
            target.DieOnServer(null, CombatMaths.TeamId.HeroesA, "test", false);
        else
            target.Position += new Vec2(0, 60);
        // Read after the change, so the cast is expected at the new place, or where the target
        // died, and not where the bot first aimed.
        var position = target.Position;
        Battle.Run(1.5f);

        Assert.Equal([(Cheap, position)], Casts);
        // 3 - 2 = 1, so the spell was paid for once.
        Assert.Equal(1, Bot.ManaCharge);
    }

    [Theory]
    [InlineData(3, 0)]
    [InlineData(4, 1)]
    public void TheOldAlgorithmHoldsAnAreaSpellBackForACrowd(int enemies, int earlyCasts)
    {
        Personality.UseOldAlgorithm = true;
        Begin(Costly);
        // Fills rows of two, 60 apart: the fourth dummy stands at (60, 360).
        for (var i = 0; i < enemies; i++)
            Dummy(i % 2 * 60, 300 + i / 2 * 60);
        Bot.ManaCharge = 5;
        Battle.Run(2.5f);
        Assert.Equal(earlyCasts, Casts.Count);
        // Three enemies only delay the spell. By now both cases have one cast, and the 5 - 4 = 1
        // mana left cannot pay for another.
        Battle.Run(2.5f);
        Assert.Single(Casts);
    }

    [Theory]
    [InlineData(0.9f, 0)]
    [InlineData(0.5f, 1)]
    public void TheOldAlgorithmHealsOnlyTheHurt(float health, int casts)
    {
        const SpellTypeId Heal = (SpellTypeId)3;
        // The spell must be defined before Begin hands it to the bot. It costs 2 of the 3 mana set
        // below, so at most one cast is possible.
        DefineSpell(Heal, """ "ManaCost": 2, "TargetCap": 1, "TeamFilter": "SameTeam", "Instant": { "Power": { "Healing": 50 } } """);
        Personality.UseOldAlgorithm = true;
        Begin(Heal);
        Dummy();
        Battle.Hero.SetHitpointsFraction(health, "test");
        Bot.ManaCharge = 3;
        Battle.Run(4);
        Assert.Equal(casts, Casts.Count);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ABotUsesAChargedSpecialInAFight(bool oldAlgorithm)
    {
        Define(
            TestCharacters.Hero,
            """
            "Health": 1000, "TargetableSpecialAbilityType": "Position",
            "SpecialAbility": {
              "Id": "Special", "Pose": "Special", "PowerTime": 0.1, "AddsCharge": false,
              "AimFilters": { "AutoAimRange": 400, "ManualAimRange": 400 }, "AimAssist": [{ "Selection": "MaximizeTargetCount" }],
              "Incantation": { "Powers": [{ "DirectDamage": 10 }], "CatchArea": { "CircleRadius": 100 } }
            }
            """
        );
        Personality.UseOldAlgorithm = oldAlgorithm;
        Begin(Cheap);
        Dummy(0, 60);
        Battle.Run(1);
        Battle.Hero.SetChargeNormalised(1);
        // Begin left the bot without mana, so it has no spell to cast and a falling charge shows
        // that it used the special.
        Battle.SecondsUntil(() => Battle.Hero.ChargeNormalised < 1, 20);

        // Auto-play hesitates each time.
        Battle.Hero.SetChargeNormalised(1);
        // SecondsUntil returns the time waited. The old algorithm must take more than 2.7 seconds
        // again, while the other one only has to act within 20.
        Assert.True(Battle.SecondsUntil(() => Battle.Hero.ChargeNormalised < 1, 20) > 2.7f || !oldAlgorithm);
    }

    [Fact]
    public void ABotPausesAfterEachAction()
    {
        // Equal bounds make the pause exactly 5 seconds. Mana for five casts is at hand, so only
        // the pause holds the bot back.
        Personality.MinPostActionCooldown = Personality.MaxPostActionCooldown = 5;
        Begin(Cheap);
        Dummy();
        Bot.ManaCharge = 10;
        Battle.Run(5.5f);
        Assert.Single(Casts);
        Battle.Run(2.5f);
        Assert.Equal(2, Casts.Count);
    }

    [Fact]
    public void ABotSavesUntilEnoughActionsAreReadyAndThenSpendsThem()
    {
        Personality.ActionsReadyToStopSaving = 2;
        Begin(Cheap, Costly);
        Dummy();
        // 5 mana pays for either spell but not for both, which cost 2 + 4 = 6. The log therefore
        // counts one ready action, short of the threshold of two.
        Bot.ManaCharge = 5;
        Battle.Run(4);
        Assert.Empty(Casts);
        Bot.BotActionPicker!.StartNewLog();
        Assert.Contains("\nModule: 'timing' [ 1 action(s) ready, thresholds 0/2, gate value -1 ]", Bot.BotActionPicker.EndLog().ToString());

        Bot.ManaCharge = 6;
        Battle.Run(6);
        Assert.Equal(0, Bot.ManaCharge);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ABotThatCanSaveWaitsForASpellWorthMuchMore(bool canSave)
    {
        Calibration.ActionSaverMinScoreRatioToSave = 1.8f;
        Calibration.ActionSaverMaxSaveTime = 6;
        if (canSave)
            Personality.IncludedExtensionModules.Add(Proto.Config.BotExtensionModule.ActionSaver);
        Begin(Cheap, Costly);
        // Six enemies within reach of the area spell make it worth 6 * 100 / 4 = 150 per mana,
        // against 100 / 2 = 50 for the cheap one. That ratio of 3 is above the 1.8 needed to save.
        for (var i = 0; i < 6; i++)
            Dummy(i % 3 * 60, 300 + i / 3 * 60);
        Bot.ManaCharge = 3;
        Battle.Run(3);
        Assert.Equal(canSave ? [] : [Cheap], Casts.Select(static cast => cast.Spell));

        // Enough for the costly spell in both cases. The bot that did not save has already spent
        // mana on the cheap one.
        Bot.ManaCharge = 4;
        Battle.Run(3);
        Assert.Equal(canSave ? [Costly] : [Cheap, Costly], Casts.Select(static cast => cast.Spell));
    }

    [Fact]
    public void ACancelledDragCastsNothing()
    {
        // The long pause keeps a second action from starting after the cancelled one, as the mana
        // for it is still there.
        Personality.MinPostActionCooldown = Personality.MaxPostActionCooldown = 60;
        Begin(Cheap);
        Dummy();
        Bot.ManaCharge = 3;
        Battle.Run(0.6f);
        Assert.True(Bot.BotActionRunner!.IsRunning);
        Bot.CancelBotAction();
        Battle.Run(2);
        Assert.Empty(Casts);
    }

    [Fact]
    public void WithoutAnyTemplateABotStillPlays()
    {
        // The error is raised while the battle starts, so it has to be expected beforehand.
        ExpectError("no bot personality 'old_bot'");
        Start(
            new BattleSetup
            {
                Spells = [Cheap],
                Configuration = new(),
                EditStartArgs = static args => args.Players[0].IsBot = true,
            }
        );
        var target = Dummy();
        Bot.ManaCharge = 5;
        Battle.Run(3);
        Assert.True(target.HealthMissing > 0);
    }
}
