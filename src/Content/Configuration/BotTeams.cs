using Proto.Config;
using Hero = Proto.CharacterTypeId;
using Spell = Proto.SpellTypeId;

namespace Brightoak.Content.Configuration;

/// <summary>What computer-run opponents bring. Each level at which the arena is open has several teams to pick from.</summary>
internal static class BotTeams
{
    public static IReadOnlyList<BotTeam> All =>
        [
            Team(
                "recruits",
                [Hero.Otho, Hero.Raebert, Hero.Dagmyr, Hero.Adaline, Hero.Raol],
                [Spell.Fireball, Spell.Heal, Spell.Freeze, Spell.StasisTrapSpell, Spell.Lightning]
            ),
            Team(
                "rangers",
                [Hero.Lyang, Hero.Niena, Hero.Marthe, Hero.Raol, Hero.Adaline],
                [Spell.Freeze, Spell.StasisTrapSpell, Spell.Lightning, Spell.WaterWave, Spell.Protect]
            ),
            Team(
                "shield_wall",
                [Hero.Lyang, Hero.Otho, Hero.Marthe, Hero.Dagmyr, Hero.Niena],
                [Spell.Protect, Spell.Heal, Spell.Lightning, Spell.Freeze, Spell.WaterWave]
            ),
            Team(
                "fire_and_water",
                [Hero.Otho, Hero.Montez, Hero.Marthe, Hero.Niena, Hero.Dagmyr],
                [Spell.Fireball, Spell.WaterWave, Spell.HealOasis, Spell.Lightning, Spell.Protect]
            ),
            Team(
                "duelists",
                [Hero.Lyang, Hero.Raebert, Hero.Adaline, Hero.Montez, Hero.Niena],
                [Spell.Heal, Spell.Fireball, Spell.StasisTrapSpell, Spell.Protect, Spell.WaterWave]
            ),
            Team(
                "bandits",
                [Hero.Lyang, Hero.Carmyn, Hero.Marthe, Hero.Jargen, Hero.Montez],
                [Spell.Lightning, Spell.WaterWave, Spell.Protect, Spell.HealOasis, Spell.Golems]
            ),
            Team(
                "wardens",
                [Hero.Khaare, Hero.Carmyn, Hero.Adaline, Hero.Raol, Hero.Jargen],
                [Spell.Golems, Spell.Daze, Spell.Heal, Spell.Fireball, Spell.Poison]
            ),
            Team(
                "crusaders",
                [Hero.Dyane, Hero.Qeijie, Hero.Marthe, Hero.Carmyn, Hero.Khaare],
                [Spell.Daze, Spell.SprintSpell, Spell.Poison, Spell.Tornado, Spell.HealOasis]
            ),
            Team(
                "plotters",
                [Hero.Lyang, Hero.Qeijie, Hero.Adaline, Hero.Lyc, Hero.Montez],
                [Spell.WeakenSpell, Spell.Rage, Spell.Tornado, Spell.Heal, Spell.Lightning]
            ),
            Team(
                "sages",
                [Hero.Dyane, Hero.Qeijie, Hero.Zao, Hero.Jendrik, Hero.Lyc],
                [Spell.WeakenSpell, Spell.Rage, Spell.RemoveDebuffsSpell, Spell.Revenge, Spell.Earthquake]
            ),
            Team(
                "storm",
                [Hero.Khaare, Hero.Latyra, Hero.Zao, Hero.Raebert, Hero.Jendrik],
                [Spell.Revenge, Spell.Earthquake, Spell.VampiricBlastSpell, Spell.MeteorSpell, Spell.HealOasis]
            ),
        ];

    private static BotTeam Team(string id, Hero[] heroes, Spell[] spells) =>
        new()
        {
            Id = id,
            Heroes = { heroes },
            Spells = { spells },
            // Nobody meets heroes long before they can own them.
            Criteria = new() { MinPlayerLevel = Roster.Heroes.Where(row => heroes.Contains(row.Id)).Max(row => row.PlayerLevel) - 1 },
        };
}
