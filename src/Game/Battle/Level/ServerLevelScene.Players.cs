using CharacterAssets;
using Proto;
using Proto.Player;
using Entry = Proto.Api.GameServerStartArgs.Types.Player;
using Type = SyncedObjectTypes.Type;

/// <summary>Turns the entries of the start arguments into players and their heroes.</summary>
public sealed partial class ServerLevelScene
{
    private const int SquadSize = 5;

    private static readonly CharacterTypeId[] s_fallbackHeroes =
    [
        CharacterTypeId.Raebert,
        CharacterTypeId.Adaline,
        CharacterTypeId.Otho,
        CharacterTypeId.Raol,
        CharacterTypeId.Dagmyr,
    ];

    private long Now => Exists(_app) && Init.ClientInterface is { } client ? client.GetUnixTime() : MathTools.GetUnixTime();

    public static int GetRarityCorrectedHeroLevel(Rarity rarity, int level) =>
        level
        + rarity switch
        {
            Rarity.Rare => 2,
            Rarity.Epic => 4,
            _ => 0,
        };

    /// <summary>
    /// Returns what is wrong with the squads in the start arguments, or null. It is for arguments that come from another process:
    /// a hero that can't be spawned would end the battle for everybody. An empty squad is valid.
    /// </summary>
    public string? FindSquadFault()
    {
        foreach (var entry in _startArgs.Players)
        {
            if (
                entry.Progress is null
                || GameModeList.Shared.GetDescriptor(GameplayConfig.Mode)?.GetLevelLoadout(entry.Progress, GameplayConfig) is not { } squad
            )
                continue;
            if (squad.Heroes.Count > SquadSize || squad.SpellIds.Count > SquadSize)
                return $"{entry.PlayerId} brings {squad.Heroes.Count} heroes and {squad.SpellIds.Count} spells.";
            foreach (var id in squad.Heroes)
                if (id != CharacterTypeId.None && GameConfiguration.Heroes?.Heroes_.Any(hero => hero.Id == id) != true)
                    return $"{entry.PlayerId} brings {id}, which is not a hero.";
            foreach (var id in squad.SpellIds)
                if (id != SpellTypeId.SpellsInvalidType && NewCharacterAssets.Instance?.GetSpellAsset(id) is null)
                    return $"{entry.PlayerId} brings {id}, which is not a spell.";
        }
        return null;
    }

    public CharacterGo SpawnHeroCharacter(PlayerGo owner, CharacterTypeId typeId, int baseLevel, float x, float y, bool isLeader)
    {
        var hero = Spawn<CharacterServerGo>(Type.Character, owner.ClientId);
        var def = GameConfiguration.Heroes?.Heroes_.LastOrDefault(entry => entry.Id == typeId);
        var level = new CharacterLevel
        {
            BaseLevel = Math.Max(1, baseLevel),
            AddFromRarity = GetRarityCorrectedHeroLevel(def?.Rarity ?? Rarity.Common, 0),
            AddFromElementalEnhancement = GameMode.GetElementalModifier(def?.ElementalType ?? ElementalType.Neutral),
            AddFromUnlockHeroBoost = owner.Inventory?.GetUnlockHeroBoost(typeId, Now)?.LevelsBoosted ?? 0,
        };
        hero.Setup(
            owner.SyncedObjectId,
            typeId,
            subtype: "",
            owner.Team,
            level,
            x,
            y,
            angle: MathTools.AngleTowardsX(GameMode.GetTeamDirectionVector(owner.Team)) * MathTools.RadToDeg,
            isLeader,
            scale: 1,
            overrideHealthBarOffset: false,
            healthBarOffsetOverrideY: 0
        );
        if (owner.Inventory?.FindHero(typeId) is { } owned)
            Equip(hero, owned, owner.Inventory);
        hero.BuildSpecialAbility();
        PassiveBonuses.OnCharacterCreated(hero);
        return hero;
    }

    private void CreatePlayer(ClientId clientId, Entry entry)
    {
        if (entry.IsBot && entry.Inventory is not { Heroes.Count: > 0 })
            throw new InvalidOperationException("bot creation error");
        var loadout = ChooseLoadout(entry);
        Log.ServerLevelScene.Log($"New player created: clientId:{clientId} player:{entry.DisplayName}/{entry.PlayerId} loadout:{loadout}");
        var camera = Spawn<CameraOperatorGo>(Type.CameraOperator, clientId);
        var player = Spawn<PlayerGo>(Type.Player, clientId);
        player.SetCameraOperator(camera);
        Describe(player, entry);
        player.Team = GameMode.AddPlayer(player);
        var spawnCell = LevelGo.ToPathFinderTile(GameMode.GetTeamSpawnPoint(player.Team));
        if (Pathfinder.IsValidCoordinate(spawnCell))
            player.MainPathfinderIsland = Pathfinder.IslandId(spawnCell);
        player.SetInitialSpellSelection(loadout?.SpellIds);

        SpawnTeam(player, _app?.CurrentSmokeTest?.GetLoadout() ?? loadout, out var heroes);
        player.Squad.Init(heroes);
        PassiveBonuses.OnSquadCreated(player.Squad);
        foreach (var hero in player.Squad.Members)
            hero.Analytics.CacheHeroStats();
        if (!entry.IsBot)
            return;
        player.SetUpBotObjects();
        GameplayEvents.AddOnCharacterDied(player.EmoteOnCharacterDied);
    }

    private LevelLoadout? ChooseLoadout(Entry entry)
    {
        if (GameMode.LevelConfig.FixedLoadout is { } layout)
            return new LevelLoadout
            {
                Heroes = { layout.Heroes },
                HeroLevels = { layout.HeroLevels },
                SpellIds = { layout.Spells },
                SpellLevels = { layout.SpellLevels },
            };
        if (entry.PlayerId.StartsWith("player", StringComparison.Ordinal))
            return entry.Progress?.DevProgress?.LoadoutDevAlt;
        if (GameplayConfig.Dev is { UseDevLoadout: true } && entry.Progress?.DevProgress?.LoadoutDev is { } devLoadout)
            return devLoadout;
        return entry.Progress is null ? null : GameMode.Descriptor.GetLevelLoadout(entry.Progress, GameplayConfig);
    }

    private static void Describe(PlayerGo player, Entry entry)
    {
        player.StartArgs = entry;
        player.SetPlayerName(entry.DisplayName);
        player.SetLocalizedPlayerName(entry.DisplayNameLocKey);
        if (entry.Inventory?.Player is { } record)
        {
            player.SetPlayerLevel(record.Level);
            player.SetPlayerIcon(record.CurrentIcon);
            player.SetPlayerIconFrame(record.CurrentIconFrame);
        }
        if (entry.ClanInfo is { } clan)
        {
            player.SetPlayerClanName(clan.Name);
            player.SetPlayerClanBanner(clan.BannerIcon);
        }
        player.SetPlayerHideClan(entry.HideClan);
        player.SetInventory(entry.Inventory);
        player.SetAppGameConfiguration(entry.AppGameConfiguration);
        player.SetUpHeroesAlwaysRun();
        player.SetTrophyBonus(entry.TrophyBonus);
        player.IsBot = entry.IsBot;
        player.BotTemplate = entry.BotTemplateRef;
    }

    private void SpawnTeam(PlayerGo owner, LevelLoadout? loadout, out List<CharacterGo> heroes)
    {
        var map = LevelGo!.Map;
        if (map.useFixedHeroesSpawnPoints)
        {
            Log.ServerLevelScene.Log("Spawning heroes from level setup for player SID " + owner.SyncedObjectId);
            heroes = map.fixedHeroesSpawnInfo.ConvertAll(spawn =>
                SpawnHeroCharacter(owner, spawn.HeroId, spawn.Entity.level, spawn.Entity.x, spawn.Entity.y, false)
            );
            return;
        }
        heroes = [];
        foreach (var (slot, id) in (loadout?.Heroes ?? []).Take(SquadSize).Index())
        {
            if (id != CharacterTypeId.None)
                heroes.Add(
                    SpawnHeroCharacter(
                        owner,
                        id,
                        slot < loadout!.HeroLevels.Count ? loadout.HeroLevels[slot] : OwnedLevel(id),
                        0,
                        0,
                        (int)id == loadout.HeroLeader
                    )
                );
        }
        if (heroes.Count > 0)
        {
            Log.Characters.Log("Spawning heroes from player battle loadout for player SID " + owner.SyncedObjectId);
            return;
        }
        Log.ServerLevelScene.Log("Spawning fallback hero selection for player SID " + owner.SyncedObjectId);
        foreach (var id in s_fallbackHeroes)
            heroes.Add(SpawnHeroCharacter(owner, id, OwnedLevel(id), 0, 0, id == s_fallbackHeroes[0]));

        int OwnedLevel(CharacterTypeId id) => owner.Inventory?.FindHero(id)?.Level ?? 0;
    }

    private static void Equip(CharacterGo hero, Inventory.Types.Hero owned, Inventory inventory)
    {
        hero.AssignGear([.. owned.Gear]);
        hero.AssignPassives([.. owned.PassivesOwned]);
        hero.SetSpecialAbilityLevel(owned.SpecialAbilityLevel);
        hero.SetSkin(owned.Skin);
        foreach (var soul in inventory.HeroSouls?.SoulsOwned ?? [])
        {
            if (soul.BoundToHero != owned.Id)
                continue;
            hero.AssignHeroSoul(soul);
            hero.Analytics.HeroSoulId = soul.Id;
            hero.Analytics.HeroSoulTier = soul.Tier;
        }
    }
}
