/*
 * Sets up a battle in which a bot holds known spells among characters that stand still, so that
 * tests can predict its scores and casts. The constructor defines the characters and two spells,
 * and must run before the battle starts. Begin then wraps Personality and Calibration in a
 * configuration, starts the battle and records each cast in Casts. Bot, Dummy and SourceOf rely on
 * the started battle, so they can be used only after it.
 */
using Bots;
using Proto;
using Proto.Config;

/// <summary>A battle whose only player is a server bot. Change the personality and calibration, then call <see cref="Begin"/>.</summary>
public abstract class BotTest : BattleTest
{
    protected const SpellTypeId Cheap = (SpellTypeId)1;
    protected const SpellTypeId Costly = (SpellTypeId)2;

    protected BotTest()
    {
        // Neither character walks or has a regular attack, so positions hold and health changes
        // come from spells or from the test itself. With 1000 health, a fraction of 0.03 is 30 hit
        // points.
        Define(TestCharacters.Dummy, """ "Health": 1000, "WalkSpeed": 0, "RunSpeed": 0, "RegularAttack": null """);
        Define(TestCharacters.Hero, """ "Health": 1000, "WalkSpeed": 0, "RunSpeed": 0, "RegularAttack": null """);
        CheapSpell = DefineSpell(
            Cheap,
            """ "ManaCost": 2, "TargetCap": 1, "RangeFilter": "Small", "Instant": { "Power": { "BaseDamage": 100 } } """
        );
        // Unlike the cheap spell it has no target cap and catches everyone in a circle of 400, for
        // twice the mana.
        CostlySpell = DefineSpell(
            Costly,
            """ "ManaCost": 4, "RangeFilter": "Small", "Instant": { "Power": { "BaseDamage": 100 }, "CatchArea": { "CircleRadius": 400 } } """
        );
    }

    protected SpellDef CheapSpell { get; }
    protected SpellDef CostlySpell { get; }
    /// <summary>
    /// Multipliers of 1 leave each part of a score as calculated, so tests can work out totals by
    /// hand.
    /// </summary>
    protected BotGameplayPersonality Personality { get; } =
        new()
        {
            SkillLevel = 0.5f,
            ScoreModifiers = new()
            {
                DamageScoreMultiplier = 1,
                HealingScoreMultiplier = 1,
                OffensiveSideEffectScoreMultiplier = 1,
                DefensiveSideEffectScoreMultiplier = 1,
                PositioningScoreMultiplier = 1,
            },
        };

    /// <summary>Neither extension module is on unless the personality includes it.</summary>
    protected BotCalibration Calibration { get; } = new() { ActionSaverMinSkillLevel = 1, HistoricalScoringMinSkillLevel = 1 };
    protected PlayerGo Bot => Battle.Player;
    protected List<(SpellTypeId Spell, Vec2 Position)> Casts { get; } = [];

    protected void Begin(params SpellTypeId[] spells)
    {
        // The bot looks its personality up by the id below; without such a template the start
        // reports an error.
        var gameplay = new BotGameplay
        {
            Calibration = Calibration,
            PersonalityTemplates = new()
            {
                Templates =
                {
                    new BotGameplayPersonalityTemplates.Types.Template { Id = "old_bot", BasePersonality = Personality },
                },
            },
        };
        Start(
            new BattleSetup
            {
                Spells = spells,
                Configuration = new() { BotGameplay = gameplay },
                EditStartArgs = static args => args.Players[0].IsBot = true,
            }
        );
        // Stops recharging and empties the store, so the bot can afford nothing until a test sets
        // its mana.
        Bot.SetManaChargeModifier(0);
        Bot.ManaCharge = 0;
        // Needs the running server, so it comes after Start. It keeps the position aimed at when
        // the spell is cast.
        Battle.Server.GameplayEvents.AddOnSpellCast((spell, _, _, _, aim) => Casts.Add((spell, aim.Position)));
    }

    /// <summary>An enemy that does nothing, at an offset from the hero.</summary>
    protected CharacterGo Dummy(float x = 0, float y = 300, float health = 1)
    {
        var dummy = Battle.Spawn(TestCharacters.Dummy, Battle.Hero.Position.x + x, Battle.Hero.Position.y + y, LevelData.AiMode.Coma);
        dummy.SetHitpointsFraction(health, "test");
        return dummy;
    }

    /// <summary>
    /// The spell must be one of those passed to Begin, as the bot's lookup is taken to succeed.
    /// </summary>
    protected ActionSource SourceOf(SpellTypeId spell) => Bot.BotActionPicker!.GetSpellSource(Bot.GetAssignedSpellWithId(spell)!);
}
