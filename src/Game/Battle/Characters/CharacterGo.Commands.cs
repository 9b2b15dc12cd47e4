/*
 * Carries battle events from the server to clients, each as a command number with a typed payload.
 * The payload has no field names, so OnCommand and its handlers must read exactly what the sender
 * wrote, in the same order and types, and a change on one side needs the same change on the other.
 * The damage and healing handlers here only show the event, while activation, position, level and
 * revival also change the client's copy of the character.
 */
using Network;
using PowerTags = Combat.PowerTags;

// The events that the server tells clients about, and what a client does with each.
public abstract partial class CharacterGo
{
    /// <summary>
    /// An unknown command falls through the switch without effect.
    /// </summary>
    public override void OnCommand(int cmd, TypedBinaryReader payload)
    {
        AssertIsClient();
        switch (cmd)
        {
            case CmdActivate:
                // The server sends this after its own checks have passed. A client sets both flags
                // itself, because Activate would otherwise return at its first test.
                Blackboard.IsActiveForEncounter = true;
                Blackboard.IsActiveInTiled = true;
                // Activating plays the appear effect itself.
                if (IsActive())
                    TriggerAppearAffect();
                else
                    Activate("RPC Activate");
                break;
            case CmdDie:
                // Reads the position that the payload carries; DieOnClient takes none.
                payload.ReadVector2AbsPos();
                DieOnClient();
                break;
            case CmdRevive:
                // Passes true so that the revival keeps the power charge.
                Revive(payload.ReadVector2AbsPos(), true);
                break;
            case CmdTakeDamage:
                HandleTakeDamageCommand(payload);
                break;
            case CmdReceiveHealing:
                HandleReceiveHealingCommand(payload);
                break;
            case CmdSetPosition:
                HandleSetPositionCommand(payload);
                break;
            case CmdSetAsTargeted:
                if (payload.ReadBool())
                    _charRender.SetTargetVfx();
                else
                    _charRender.ClearTargetVfx();
                break;
            case CmdPassiveBonusTriggered:
                OnTriggerPassiveBonus(payload.ReadInt());
                break;
            case CmdChangeLevel:
                // The level is read before the health, as the payload has them, and the bar is set
                // up last, when both are new.
                _characterLevel = CharacterLevel.Deserialize(payload);
                _health.Deserialize(payload);
                SetupHealthBar();
                break;
            case CmdSideEffectReceived:
                HandleReceiveSideEffectCommand(payload);
                break;
            case CmdCombatStanceChanged:
                // Arguments are evaluated from left to right, so the flag is read before the
                // number.
                SoundsComponent!.OnCharacterCombatStanceSet(payload.ReadBool(), payload.ReadInt());
                break;
        }
    }

    public void SetAsTargeted(bool isTargeted) => BuildCommand(CmdSetAsTargeted).WriteBool(isTargeted).Send();

    public void OnTriggerPassiveBonus(int passiveId)
    {
        if (passiveId == 0)
            return;
        // Runs on both sides: the server sends the id, and the client's handler calls this method
        // again to play the effect. An id of 0 is dropped on both, and one without a definition on
        // the client.
        if (IsServer)
            BuildCommand(CmdPassiveBonusTriggered).WriteInt(passiveId).Send();
        else if (World.GetPassiveDef((Proto.PassiveId)passiveId) is { } passive)
            PlayPassiveVfx(passive);
    }

    public bool SendSideEffectReceivedCmd(Combat.SideEffectParcel parcel)
    {
        BuildCommand(CmdSideEffectReceived)
            .WriteSyncedObjectId(parcel.SourceId)
            .WriteUInt((uint)parcel.SideEffectId)
            .WriteBool(parcel.IsTargetImmune)
            .Send();
        return true;
    }

    /// <summary>
    /// Initializers run in the order they are written, so these lines are the wire order of
    /// SendSideEffectReceivedCmd. Sorting them would mix up the fields.
    /// </summary>
    private static Combat.SideEffectParcel ReadSideEffectParcel(TypedBinaryReader buffer) =>
        new()
        {
            SourceId = buffer.ReadSyncedObjectId(),
            SideEffectId = (CombatMaths.SideEffectId)buffer.ReadUInt(),
            IsTargetImmune = buffer.ReadBool(),
        };

    /// <summary>
    /// ReadDamageParcel mirrors this field by field. In CmdTakeDamage the kind of damage text
    /// follows after the parcel.
    /// </summary>
    private static void WriteDamageParcel(in Combat.DamageParcel parcel, TypedBinaryWriter writer)
    {
        writer.WriteFloat(parcel.Damage.AttackDamage);
        writer.WriteFloat(parcel.Damage.CriticalDamage);
        writer.WriteFloat(parcel.Damage.DirectDamage);
        writer.WriteUInt((uint)parcel.Damage.DamageType);
        writer.WriteBool(parcel.Damage.CriticalDamageReduced);
        writer.WriteSyncedObjectId(parcel.SourceId);
        writer.WriteUInt((uint)parcel.PowerTags);
        writer.WriteUInt((uint)parcel.SourceTeam);
        writer.WriteVector2(parcel.Direction);
    }

    /// <summary>
    /// The nested damage struct is read completely before SourceId, just as it is written.
    /// </summary>
    private static Combat.DamageParcel ReadDamageParcel(TypedBinaryReader reader) =>
        new()
        {
            Damage = new Combat.DamageStruct
            {
                AttackDamage = reader.ReadFloat(),
                CriticalDamage = reader.ReadFloat(),
                DirectDamage = reader.ReadFloat(),
                DamageType = (CombatMaths.AttackType)reader.ReadUInt(),
                CriticalDamageReduced = reader.ReadBool(),
            },
            SourceId = reader.ReadSyncedObjectId(),
            PowerTags = (PowerTags)reader.ReadUInt(),
            SourceTeam = (CombatMaths.TeamId)reader.ReadUInt(),
            Direction = reader.ReadVector2(),
        };

    private void HandleReceiveSideEffectCommand(TypedBinaryReader buffer) =>
        SideEffectComponent.HandleSideEffectParcel(ReadSideEffectParcel(buffer));

    /// <summary>Only shows the hit; the hit points come with the next update.</summary>
    private void HandleTakeDamageCommand(TypedBinaryReader buffer)
    {
        var parcel = ReadDamageParcel(buffer);
        DisplayDamageText(parcel.Damage.TotalDamage, (DamageTextType)buffer.ReadUInt());
        var isCritical = parcel.PowerTags.HasFlag(PowerTags.CriticalAttack);
        if (isCritical)
            ShowCriticalHit(parcel.Damage);
        // The number and the critical hit are shown for a dead character too; the recoil and the
        // sound are not.
        if (IsDead())
            return;

        var standsFirm =
            _def.ArcheType == ArcheType.Building
            || _def.CollisionCategory == CollisionCategory.Immovable
            || StagedFight is { IsCommandeered: true };
        // A HitImpactStrength of 2 gives 2 for a normal hit, 3 for a critical one and 0 for a
        // character that stands firm.
        var strength = standsFirm ? 0 : (isCritical ? 1.5f : 1) * _def.HitImpactStrength;
        // The direction should be at most of unit length. A squared length of 1.1 leaves room for
        // rounding, up to a length of about 1.05. A longer one is logged and still used.
        if (parcel.Direction.SqrLength > 1.1f)
            Log.Characters.Error($"Invalid direction for CharacterGo.HandleTakeDamageCommand: {parcel.Direction}", this);
        if (strength > 0)
            _charRender.TriggerHitImpact(parcel.Direction, strength);
        SoundsComponent?.OnCharacterTakeDamage();
    }

    private void HandleReceiveHealingCommand(TypedBinaryReader buffer)
    {
        var amount = buffer.ReadFloat();
        var textType = (DamageTextType)buffer.ReadUInt();
        var tags = (PowerTags)buffer.ReadUInt();
        // All fields have been read by now, so hiding the number from others doesn't disturb the
        // payload. The shock for a critical heal doesn't depend on the attitude.
        if (_uiOwnerAttitude == UiOwnerAttitude.Friendly)
            DisplayDamageText(amount, textType);
        if (tags.HasFlag(PowerTags.CriticalHeal))
            ClientLevelScene?.Shock.AddShock(Shock.Magnitude.Moderate);
    }

    private void HandleSetPositionCommand(TypedBinaryReader buffer)
    {
        _localPosition = buffer.ReadVector2AbsPos();
        // The collision body moves together with the character, so that the two don't drift apart.
        _collision.Position = _localPosition;
        var angle = buffer.ReadFloat();
        // KeepAngle marks a move that leaves the facing alone.
        if (angle != KeepAngle)
        {
            // On a mirrored map the angle is turned over: 30 becomes 330.
            SetAngle(MirrorHeight == 0 ? angle : 360 - angle);
            ForceUpdateAngle();
        }
        // Position and angle are applied and drawn before a running teleport act hears of the
        // move.
        _charRender.Update();
        (_currentAct as TeleportAct)?.HandleCharacterSetPosition();
    }
}
