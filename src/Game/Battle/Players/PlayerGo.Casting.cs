/*
 * Takes a spell cast from the command to its effect on the server. GetSpellUseCmd writes the
 * fields and OnCmdCastSpell reads them in the same order, so the two must change together. The
 * server treats the content as a request: it checks it against its own hand, mana and map, and
 * only then takes the mana, spawns the effect and refills the slot.
 */
using CharacterAssets;
using Network;
using Proto;

public sealed partial class PlayerGo
{
    /// <summary>Whether any player's team spawns on the island of the position.</summary>
    public static bool PathfinderIslandHasPlayer(ILevelScene scene, Vec2 worldPos)
    {
        var cell = LevelGo.ToPathFinderTile(worldPos);
        // Has to come before IslandId, which is asked only about cells inside the grid.
        if (!scene.Pathfinder.IsValidCoordinate(cell))
            return false;
        var island = scene.Pathfinder.IslandId(cell);
        return scene.Registry.AllPlayers.Any(player => player.MainPathfinderIsland == island);
    }

    public bool CheckSpellHeroPathfinderRequirement(NewSpellAsset spell, Vec2 worldPos) =>
        !spell.Def.OnlyOnHeroPathfinder || PathfinderIslandHasPlayer(LevelScene, worldPos);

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
        builder = BuildCommand(CmdCastSpell, timeNetworkDelay)
            .WriteInt((int)spell.Def.Id)
            .WriteInt((byte)vfxHandlerInstanceId)
            .WriteInt(slotIndex)
            .WriteVector2(targetPos);
        // Writes the number of targets, 0 or 1, and then the id if there is one. A target that no
        // longer exists is sent as 0.
        if (Exists(targetCharacter))
            builder.WriteInt(1).WriteSyncedObjectId(targetCharacter.SyncedObjectId);
        else
            builder.WriteInt(0);
        return true;
    }

    private void OnCmdCastSpell(TypedBinaryReader payload, float networkDelay)
    {
        var spellId = (SpellTypeId)payload.ReadInt();
        var vfxHandlerId = (SpellVfxHandlerInstanceId)payload.ReadInt();
        var slot = payload.ReadInt();
        var position = payload.ReadVector2();
        var target = payload.ReadInt() switch
        {
            0 => null,
            1 => FindSyncedObjectWithId<CharacterGo>(payload.ReadSyncedObjectId()),
            var count => throw new NetworkStreamException($"A cast with {count} targets"),
        };
        // NaN and infinity are refused before the clamp, which could not turn NaN into a place on
        // the map.
        if (!InteractionsEnabled || !IsFinite(position) || FindCastableSpell(spellId, slot) is not { } spell)
            return;
        // Clamped before the island check, so that the check and the effect use the same position.
        position = ClampIntoMap(position);
        if (!CheckSpellHeroPathfinderRequirement(spell, position))
            return;

        // Every refusal lies above this line, so a refused cast costs no mana and keeps its slot.
        SpendMana(spell.Def.ManaCost);
        if (_tutorial.ForcedSpell is not null)
            _tutorial.StopCurrentStep();
        var (level, aspectLevel) = GetCastLevels(spellId);
        var aim = AimResult.Create(position, GameMode.GetMirrorWorldTeamDirectionVector(Team), CatchArea.None);
        // An unsuitable target does not stop the cast; the spell is spawned at the position with
        // an empty target list.
        List<SyncedObjectId> targets = IsSpellTarget(spell.Def, target) ? [target!.SyncedObjectId] : [];
        ((ServerLevelScene)LevelScene).SpawnSpellEffect(
            this,
            spellId,
            aim,
            vfxHandlerId,
            targets,
            networkDelay,
            level,
            aspectLevel,
            spell.Def.Follow
        );
        Log.Player.Log($"Casting spell '{spellId}' for player team {Team} requested at pos {position}");

        // The cast spell joins the end of the queue before the slot is refilled: with A and B
        // waiting, casting C gives A, B, C.
        _spellQueue.Enqueue(spell);
        _assignedSpells[slot] = null;
        AssignSpells();
        CountUserAction();
        LevelScene.GameplayEvents.TriggerOnSpellCast(spellId, level, aspectLevel, SyncedObjectId, aim);
    }

    /// <summary>The spell, if it is in that slot and the player may cast it now.</summary>
    private NewSpellAsset? FindCastableSpell(SpellTypeId spellId, int slot)
    {
        // The order decides what is logged. An empty slot is refused silently, a different spell
        // in the slot is logged as a fault, and missing mana only as a plain message.
        if (_tutorial.Step is { SpellsAllowed: false })
            Log.Player.Warning("Forced move prevents spell casting");
        else if (FindSpellAsset(spellId) is null)
            LogFault(Log.Player, CmdCastSpell, $"Unknown spell '{spellId}' requested");
        else if (GetAssignedSpell(slot) is not { } held)
            return null;
        else if (held.Def.Id != spellId)
            LogFault(
                Log.Player,
                CmdCastSpell,
                $"Spell Id mismatch between server and client. {held.Def.Id} on the server and {spellId} on the client"
            );
        else if (!CanCastSpell(held.Def))
            Log.Player.Log($"Not enough mana to cast spell {spellId}. Required {held.Def.ManaCost}, but have {_manaCharge}");
        else
            return held;
        return null;
    }

    private (int Level, int AspectLevel) GetCastLevels(SpellTypeId spellId)
    {
        // A fixed level replaces the inventory's level and any boost, and sets the aspect level to
        // 0.
        if (FixedSpellLevel(spellId) is { } fixedLevel)
            return (fixedLevel, 0);
        var owned = _inventory?.FindSpell(spellId);
        var boost = _inventory?.GetUnlockSpellBoost(spellId, MathTools.GetUnixTime())?.LevelsBoosted ?? 0;
        // An owned level of 5 with a boost of 2 gives 7; a spell the player does not own counts as
        // level 1 before the boost.
        return ((owned?.Level ?? 1) + boost, owned?.AspectLevel ?? 0);
    }

    /// <summary>
    /// The later tests dereference the target, so the filter has to come first and refuse null.
    /// </summary>
    private bool IsSpellTarget(SpellDef spell, CharacterGo? target) =>
        TargetingMathTools.TargetPassesSpellFilter(spell, target, null, this, false)
        && target!.IsActiveAndNotDead()
        && CombatMaths.IsTeamInMask(target.Team, GameMode.GetTeamMaskFromFilter(GetSpellTeam(), spell.TeamFilter));
}
