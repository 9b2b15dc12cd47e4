using Proto;
using Type = SyncedObjectTypes.Type;

/// <summary>The factories through which the battle creates and removes characters and spells.</summary>
public sealed partial class ServerLevelScene
{
    public CharacterGo SpawnEnemyCharacter(
        LevelData.Entity entityData,
        Vec2 spawnOffset,
        CombatMaths.TeamId team,
        bool triggerSpawnEvent,
        CharacterLevel characterLevel
    )
    {
        var character = Spawn<CharacterServerGo>(Type.Character, ClientId.Nobody);
        character.SetupEnemy(entityData, spawnOffset, team, characterLevel);
        character.BuildSpecialAbility();
        if (!string.IsNullOrEmpty(entityData.combatGroupName))
        {
            if (!_combatGroups.TryGetValue(entityData.combatGroupName, out var group))
                _combatGroups[entityData.combatGroupName] = group = new CombatGroup(entityData.combatGroupName);
            group.AddMember(character);
        }
        if (triggerSpawnEvent)
            GameplayEvents.TriggerOnCharacterSpawned(character);
        return character;
    }

    public PlayerMagicInstanceGo SpawnSpellEffect(
        PlayerGo owner,
        SpellTypeId spellId,
        AimResult aimResult,
        SpellVfxHandlerInstanceId runningSpellSpellVfxHandlerInstanceId,
        List<SyncedObjectId> targetIds,
        float networkDelay,
        int level,
        int aspectLevel,
        CombatMaths.FollowType overriddenFollowType
    )
    {
        var magic = Spawn<PlayerMagicInstanceGo>(Type.PlayerMagic, owner.ClientId);
        magic.Object.Name += ":" + spellId;
        magic.InitMagicInstance(aimResult);
        magic.Setup(
            owner,
            runningSpellSpellVfxHandlerInstanceId,
            networkDelay,
            level,
            aspectLevel,
            spellId,
            aimResult.Position,
            aimResult.Direction,
            targetIds,
            Combat.PowerTags.PlayerSpell,
            overriddenFollowType
        );
        return magic;
    }

    /// <summary>Returns null when the caster no longer exists.</summary>
    public OtherMagicInstanceGo? SpawnCharacterSpell(
        CharacterGo? caster,
        SpellTypeId spellId,
        IReadOnlyCollection<string>? modIds,
        AimResult aimResult,
        List<SyncedObjectId>? targets,
        Combat.PowerTags tagsToPassAlong,
        CharacterLevel casterLevel,
        CombatMaths.FollowType overriddenFollowType
    )
    {
        if (!Exists(caster))
            return null;
        var magic = Spawn<OtherMagicInstanceGo>(Type.OtherMagic, ClientId.Nobody);
        magic.InitMagicInstance(aimResult);
        caster.BookCharacterSpell(magic);
        magic.Setup(
            caster.SyncedObjectId,
            casterLevel,
            spellId,
            aimResult.Position,
            aimResult.Direction,
            targets,
            tagsToPassAlong | Combat.PowerTags.CharacterSpell,
            modIds,
            overriddenFollowType
        );
        return magic;
    }

    /// <summary>Heroes are only deactivated, so that they can be revived.</summary>
    public void DestroyCharacter(CharacterGo target)
    {
        target.CleanBeforeDestroy();
        if (target.Blackboard.DestroyOnDeath && !DebugGlobals.PreserveDeadCharacters)
            Destroy(target.Object);
        else
            target.Object.SetActive(false);
    }

    private T Spawn<T>(Type type, ClientId owner)
        where T : NetworkBehaviour
    {
        var go = (T)SyncedObjectPool.Get(type);
        Endpoint.AddSyncedObject(owner, go);
        return go;
    }
}
