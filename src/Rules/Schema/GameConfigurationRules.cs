/*
 * Adds lookups, a check for essential content and the filling of absent tables to the game
 * configuration. The Find methods tolerate an absent table and answer null, so they work before
 * and after filling. FindMissingEssential tells an absent table from a present one by null, so it
 * must run before FillAbsentTables, which would turn missing heroes into an empty table that
 * passes. PlayerRules fills the configuration when it is built and then reads the tables without
 * null checks.
 */
using Brightoak.Rules;

public static class GameConfigurationRules
{
    extension(GameConfiguration config)
    {
        public Hero? FindHero(CharacterTypeId id) => config.Heroes?.Heroes_.FindBy(static hero => hero.Id, id);

        public Spell? FindSpell(SpellTypeId id) => config.Spells?.Spells_.FindBy(static spell => spell.TypeId, id);

        public HeroSkin? FindHeroSkin(HeroSkinId id) => config.HeroSkins?.HeroSkins_.FindBy(static skin => skin.Id, id);

        public TimedCurrencyRules? FindTimedCurrencyRules(TimedCurrencyRulesId id) =>
            config.TimedCurrencies?.Rules.FindBy(static rules => rules.Id, id);

        /// <summary>Names the first thing that a client cannot run without, or returns null if the configuration is usable.</summary>
        public string? FindMissingEssential()
        {
            // The checks stop at the first gap, so later ones can rely on what earlier ones found.
            // Heroes and spells need only be present; their lists may be empty.
            if (config.Heroes is null)
                return "heroes";
            if (config.Spells is null)
                return "spells";
            if (config.Campaign is not { } campaign)
                return "a campaign";
            // Takes the last main thread because PlayerRules, when it caches the campaign, lets a
            // later main thread replace an earlier one. Both must pick the same thread, or the
            // check would cover the wrong areas.
            if (campaign.Threads.LastOrDefault(thread => thread.MainProgression) is not { Pois.Count: > 0 } main)
                return "a main thread";
            // Looks for an area id that the campaign does not define or whose area has no levels.
            // With areas a and b, where only a has levels, the answer names b.
            if (
                main.Pois.FirstOrDefault(id => campaign.Pois.FindBy(static area => area.Id, id) is not { Levels.Count: > 0 }) is
                { } emptyArea
            )
                return $"the levels of area '{emptyArea}'";
            // A null anywhere in the chain makes the comparison false, so an absent setup, an
            // absent level table and an empty list give the same answer.
            return config.DynamicMetaGameSetup?.PlayerLevel?.LevelUpXpRequirements.Count > 0 ? null : "an experience table";
        }

        /// <summary>Replaces each absent table with an empty one, so that readers get its defaults instead of null.</summary>
        public GameConfiguration FillAbsentTables()
        {
            // Tables already present are kept, so a second call changes nothing. The caller's own
            // object is filled and returned, which lets the PlayerRules constructor read Campaign
            // straight from the result.
            config.Chests ??= new();
            config.Campaign ??= new();
            config.Expeditions ??= new();
            config.Heroes ??= new();
            config.Stones ??= new();
            config.Spells ??= new();
            config.Synergies ??= new();
            config.TrophyProgress ??= new();
            config.ElementalDungeons ??= new();
            // A nested table must follow its parent, which would otherwise still be null here.
            config.ElementalDungeons.DeeperDungeonSettings ??= new();
            config.Quests ??= new();
            config.LocalNotifications ??= new();
            config.DailyBonusCalendar ??= new();
            config.Loots ??= new();
            config.ClanRules ??= new();
            config.Season ??= new();
            config.Season.TrophyProgress ??= new();
            config.Season.MiniEvents ??= new();
            config.LoadoutFilters ??= new();
            config.MegaBosses ??= new();
            config.TimedCurrencies ??= new();
            config.LeaderboardPayouts ??= new();
            config.EventCurrencies ??= new();
            config.DropTables ??= new();
            config.BotBattles ??= new();
            config.HeroSkins ??= new();
            config.HeroSouls ??= new();
            config.SoulTiers ??= new();
            config.AutoLoadouts ??= new();
            config.HeroBackstories ??= new();
            config.Almanac ??= new();

            // The variable refers to the setup stored in the configuration, so the lines below
            // fill that one.
            var setup = config.DynamicMetaGameSetup ??= new();
            setup.Campaign ??= new();
            setup.KeyRewards ??= new();
            setup.PlayerLevel ??= new();
            setup.LevelCaps ??= new();
            setup.CharacterRarity ??= new();
            setup.GearRules ??= new();
            setup.HeroPowerUpgradeRules ??= new();
            setup.SpellAspectRules ??= new();
            setup.PassiveRules ??= new();
            setup.ClientFeatures ??= new();
            setup.Gameplay ??= new();
            setup.Tutorial ??= new();
            setup.RateTheGame ??= new();
            setup.SupportDesk ??= new();
            setup.Discord ??= new();
            setup.LicensesAndTerms ??= new();
            setup.Chat ??= new();
            setup.UnlockHeroBoost ??= new();
            setup.UnlockSpellBoost ??= new();
            setup.InactivityForfeiting ??= new();
            setup.HeroSouls ??= new();
            setup.DailyLoginBonus ??= new();
            return config;
        }
    }
}
