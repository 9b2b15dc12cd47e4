using CharacterAssets;
using Network;
using Proto;
using static PlayerGo;

/// <summary>Casts spells.</summary>
public sealed class CastingComponent(PlayerGo player) : PlayerComponentBase(player)
{
    /// <summary>Whether any player's team spawns on the island of the position.</summary>
    public static bool PathfinderIslandHasPlayer(ILevelScene scene, Vec2 worldPos)
    {
        var cell = LevelGo.ToPathFinderTile(worldPos);
        if (!scene.Pathfinder.IsValidCoordinate(cell))
            return false;
        var island = scene.Pathfinder.IslandId(cell);
        return scene.Registry.AllPlayers.Any(player => player.MainPathfinderIsland == island);
    }

    public bool CheckSpellHeroPathfinderRequirement(NewSpellAsset spell, Vec2 worldPos) =>
        !spell.Def.OnlyOnHeroPathfinder || PathfinderIslandHasPlayer(_player.LevelScene, worldPos);

    /// <summary>Builds the cast command for the caller to send. The position is in the server's frame.</summary>
    public bool GetSpellUseCmd(
        NewSpellAsset spell,
        int slotIndex,
        Vec2 targetPos,
        CharacterGo? targetCharacter,
        SpellVfxHandlerInstanceId vfxHandlerInstanceId,
        bool timeNetworkDelay,
        out CommandBuilder builder
    )
    {
        builder = _player
            .BuildCommand(CmdCastSpell, timeNetworkDelay)
            .WriteInt((int)spell.Def.Id)
            .WriteInt((byte)vfxHandlerInstanceId)
            .WriteInt(slotIndex)
            .WriteVector2(targetPos);
        if (Exists(targetCharacter))
            builder.WriteInt(1).WriteSyncedObjectId(targetCharacter.SyncedObjectId);
        else
            builder.WriteInt(0);
        return true;
    }

    public void OnCmdCastSpell(TypedBinaryReader payload, float networkDelay)
    {
        var spellId = (SpellTypeId)payload.ReadInt();
        var vfxHandlerId = (SpellVfxHandlerInstanceId)payload.ReadInt();
        var slot = payload.ReadInt();
        var position = payload.ReadVector2();
        var target = payload.ReadInt() switch
        {
            0 => null,
            1 => _player.FindSyncedObjectWithId<CharacterGo>(payload.ReadSyncedObjectId()),
            var count => throw new NetworkStreamException($"A cast with {count} targets"),
        };
        if (!_player.InteractionsEnabled || !IsFinite(position) || FindCastableSpell(spellId, slot) is not { } spell)
            return;
        position = _player.ClampIntoMap(position);
        if (!CheckSpellHeroPathfinderRequirement(spell, position))
            return;

        _player.SpendMana(spell.Def.ManaCost);
        if (_player.LevelTutorial.State.ForcedSpell is not null)
            _player.LevelTutorial.State.StopCurrentStep();
        var (level, aspectLevel) = GetCastLevels(spellId);
        var aim = AimResult.Create(position, _player.GameMode.GetMirrorWorldTeamDirectionVector(_player.Team), CatchArea.None);
        List<SyncedObjectId> targets = IsSpellTarget(spell.Def, target) ? [target!.SyncedObjectId] : [];
        ((ServerLevelScene)_player.LevelScene).SpawnSpellEffect(
            _player,
            spellId,
            aim,
            vfxHandlerId,
            targets,
            networkDelay,
            level,
            aspectLevel,
            spell.Def.Follow
        );
        Log.Player.Log($"Casting spell '{spellId}' for player team {_player.Team} requested at pos {position}");

        _player.Hand.ReplaceCard(slot, spell);
        _player.CountUserAction();
        _player.LevelScene.GameplayEvents.TriggerOnSpellCast(spellId, level, aspectLevel, _player.SyncedObjectId, aim);
    }

    /// <summary>The spell, if it is in that slot and the player may cast it now.</summary>
    private NewSpellAsset? FindCastableSpell(SpellTypeId spellId, int slot)
    {
        if (_player.LevelTutorial.State.Step is { SpellsAllowed: false })
            Log.Player.Warning("Forced move prevents spell casting");
        else if (HandComponent.FindSpellAsset(spellId) is null)
            _player.LogFault(Log.Player, CmdCastSpell, $"Unknown spell '{spellId}' requested");
        else if (_player.GetAssignedSpell(slot) is not { } held)
            return null;
        else if (held.Def.Id != spellId)
            _player.LogFault(
                Log.Player,
                CmdCastSpell,
                $"Spell Id mismatch between server and client. {held.Def.Id} on the server and {spellId} on the client"
            );
        else if (!_player.CanCastSpell(held.Def))
            Log.Player.Log($"Not enough mana to cast spell {spellId}. Required {held.Def.ManaCost}, but have {_player.ManaCharge}");
        else
            return held;
        return null;
    }

    private (int Level, int AspectLevel) GetCastLevels(SpellTypeId spellId)
    {
        if (_player.Hand.FixedSpellLevel(spellId) is { } fixedLevel)
            return (fixedLevel, 0);
        var owned = _player.Inventory?.FindSpell(spellId);
        var boost = _player.Inventory?.GetUnlockSpellBoost(spellId, MathTools.GetUnixTime())?.LevelsBoosted ?? 0;
        return ((owned?.Level ?? 1) + boost, owned?.AspectLevel ?? 0);
    }

    private bool IsSpellTarget(SpellDef spell, CharacterGo? target) =>
        TargetingMathTools.TargetPassesSpellFilter(spell, target, null, _player, false)
        && target!.IsActiveAndNotDead()
        && CombatMaths.IsTeamInMask(target.Team, _player.GameMode.GetTeamMaskFromFilter(_player.GetSpellTeam(), spell.TeamFilter));
}
