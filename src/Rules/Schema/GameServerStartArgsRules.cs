/*
 * Builds the player record of a bot from a loadout instance. CreateBotPlayer joins two halves made
 * from the same instance: CreateBotInventory lists what the bot owns, with AddHero adding one hero
 * at a time, and CreateBotProgress stores the team as a loadout. Uids are counted within the new
 * inventory, so they are unique only inside it.
 */
using Proto.Api;
using Proto.Vantor;
using Personality = Proto.Config.BotGameplayPersonalityTemplates.Types.TemplateRefDef;

/// <summary>Turns an authored team into a battle participant.</summary>
public static class GameServerStartArgsRules
{
    extension(GameServerStartArgs)
    {
        // The loadout id only shapes the progress. Id 2 gives three entries, so index 2 finds the
        // team. The entries are one shared object, so a change to one shows in all.
        public static GameServerStartArgs.Types.Player CreateBotPlayer(
            string displayNameLocKey,
            int level,
            bool hideClan,
            PlayerIconId icon,
            PlayerIconFrameId frame,
            LoadoutId loadoutId,
            LoadoutInstance loadoutInstance,
            Personality? personalityTemplate,
            GameConfiguration config,
            AppConfiguration.Types.Game? appGameConfiguration
        ) =>
            new()
            {
                IsBot = true,
                BotTemplateRef = personalityTemplate,
                DisplayNameLocKey = displayNameLocKey,
                HideClan = hideClan,
                Inventory = CreateBotInventory(level, icon, frame, loadoutInstance, config),
                Progress = CreateBotProgress(loadoutInstance.ConvertToLevelLoadout(), loadoutId),
                AppGameConfiguration = appGameConfiguration,
            };

        public static Inventory CreateBotInventory(
            int level,
            PlayerIconId icon,
            PlayerIconFrameId frame,
            LoadoutInstance loadoutInstance,
            GameConfiguration config
        )
        {
            // HeroSouls must exist before the heroes are added, because AddHero raises its counter
            // and appends to its list.
            var inventory = new Inventory
            {
                Player = new()
                {
                    Level = level,
                    CurrentIcon = icon,
                    CurrentIconFrame = frame,
                },
                HeroSouls = new(),
            };
            foreach (var hero in loadoutInstance.Heroes)
                AddHero(inventory, hero, config);
            foreach (var spell in loadoutInstance.Spells)
                inventory.Spells.Add(
                    new Inventory.Types.Spell
                    {
                        TypeId = spell.SpellId,
                        Level = spell.Level,
                        AspectLevel = spell.AspectLevel,
                    }
                );
            return inventory;
        }

        /// <summary>Loadouts are looked up by index, so the list repeats the one loadout up to its id.</summary>
        public static GameProgress CreateBotProgress(LevelLoadout loadout, LoadoutId loadoutId) =>
            new() { LoadoutsById = { Enumerable.Repeat(loadout, (int)loadoutId + 1) } };
    }

    private static void AddHero(Inventory inventory, LoadoutInstance.Types.Hero authored, GameConfiguration config)
    {
        var hero = new Inventory.Types.Hero
        {
            Id = authored.HeroId,
            Level = authored.Level,
            SpecialAbilityLevel = authored.SpecialAbilityLevel,
        };
        foreach (var passive in authored.Passives)
            hero.PassivesOwned.Add(new Inventory.Types.Passive { Id = passive.PassiveId, Level = passive.Level });
        foreach (var gear in authored.GearPieces)
        {
            // The uid is the number of pieces owned before this one is added, and the count runs
            // on across heroes. If the first hero has two pieces, they get 0 and 1, and the next
            // hero starts at 2. Adding the piece first would shift the numbers.
            var piece = new Inventory.Types.GearPieceData
            {
                Id = gear.GearId,
                Level = gear.Level,
                Uid = (uint)inventory.GearOwned.Count,
            };
            // The hero and the inventory hold the same object, so the worn piece and the owned
            // piece cannot drift apart.
            hero.Gear.Add(piece);
            inventory.GearOwned.Add(piece);
        }
        // A skin that is the default, unknown to the configuration or made for another hero is
        // ignored, and the hero's Skin stays unset. What is stored is the asset id, not the skin
        // id.
        if (authored.SkinId > HeroSkinId.Default && config.FindHeroSkin(authored.SkinId) is { } skin && skin.HeroId == hero.Id)
            hero.Skin = skin.AssetId;
        if (authored.HeroSoul is { } soul)
        {
            // The counter is raised before use, so the first soul gets uid 1, while gear starts at
            // 0. The counter then holds the last uid given out.
            hero.ActivatedSoul = new()
            {
                Id = soul.Id,
                Stats = soul.Stats,
                Uid = ++inventory.HeroSouls.UidCounter,
                State = SoulState.Activated,
                BoundToHero = hero.Id,
            };
            // The soul is also listed as owned, again as the same object that the hero has
            // activated.
            inventory.HeroSouls.SoulsOwned.Add(hero.ActivatedSoul);
        }
        inventory.Heroes.Add(hero);
    }
}
