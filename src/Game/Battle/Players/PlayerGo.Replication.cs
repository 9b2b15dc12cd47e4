using CharacterAssets;
using Network;
using Proto;

public sealed partial class PlayerGo
{
    private const byte HandFollows = 7;

    public override void PackSpawn(TypedBinaryWriter w)
    {
        _tutorial.Pack(w, true);
        w.WriteSyncedObjectId(CameraOperator?.SyncedObjectId ?? SyncedObjectId.Invalid);
        w.WriteString(DisplayName);
        w.WriteString(_displayLocName);
        w.WriteInt(DisplayLevel);
        w.WriteUInt((uint)DisplayPlayerIcon);
        w.WriteUInt((uint)DisplayPlayerIconFrame);
        w.WriteString(DisplayClanName);
        w.WriteString(DisplayClanBanner);
        w.WriteBool(HideClan);
        w.WriteUInt((uint)Team);
        w.WriteBool(CurrentAutoPlayEnabled);
        w.WriteUInt((uint)CurrentGameSpeedMode);
        w.WriteBool(IsBot);
        w.WriteString(_botTemplateId);
        w.WriteBool(HeroesAlwaysRun);
        PackHand(w);
        w.WriteFloat(ManaChargeModifier);
        Squad.PackSpawn(w);

        w.WriteByte(checked((byte)_initialSpells.Count), true);
        foreach (var spell in _initialSpells)
            w.WriteInt((int)spell);

        w.WriteBool(FogOfWarConfiguration is not null);
        if (FogOfWarConfiguration is not { } fog)
            return;
        w.WriteBool(fog.Enabled);
        w.WriteFloat(fog.AspectRatioWidth);
        w.WriteFloat(fog.AspectRatioHeight);
    }

    public override void UnpackSpawn(TypedBinaryReader r)
    {
        UnpackTutorial(r);
        CameraOperator = FindSyncedObjectWithId<CameraOperatorGo>(r.ReadSyncedObjectId());
        SetPlayerName(r.ReadString());
        SetLocalizedPlayerName(r.ReadString());
        DisplayLevel = r.ReadInt();
        DisplayPlayerIcon = (PlayerIconId)r.ReadUInt();
        DisplayPlayerIconFrame = (PlayerIconFrameId)r.ReadUInt();
        DisplayClanName = r.ReadString();
        DisplayClanBanner = r.ReadString();
        HideClan = r.ReadBool();
        Team = (CombatMaths.TeamId)r.ReadUInt();
        CurrentAutoPlayEnabled = r.ReadBool();
        CurrentGameSpeedMode = (Options.Types.GameSpeedMode)r.ReadUInt();
        IsBot = r.ReadBool();
        _botTemplateId = r.ReadString();
        HeroesAlwaysRun = r.ReadBool();
        UnpackHand(r);
        ManaChargeModifier = r.ReadFloat();
        Squad.UnpackSpawn(r);

        _initialSpells = [];
        for (int count = r.ReadByte(); count > 0; count--)
        {
            if (r.ReadInt() is not 0 and var id)
                _initialSpells.Add((SpellTypeId)id);
        }
        FogOfWarConfiguration = r.ReadBool()
            ? new()
            {
                Enabled = r.ReadBool(),
                AspectRatioWidth = r.ReadFloat(),
                AspectRatioHeight = r.ReadFloat(),
            }
            : null;

        SetUpMainPathfinderIsland();
        if (_botTemplateId.Length > 0)
            Log.Bot.Warning($"Using Bot template ID '{_botTemplateId}'");
    }

    public override void PackUpdate(TypedBinaryWriter w)
    {
        _tutorial.Pack(w, false);
        w.WriteFloat(_manaCharge);
        w.WriteByte(_assignedSpellsChanged ? HandFollows : (byte)0, true);
        if (_assignedSpellsChanged)
            PackHand(w);
        _assignedSpellsChanged = false;
        Squad.PackUpdate(w);
        w.WriteFloat(_serverRecallOrderCooldown);
        PackDrag(w);
    }

    public override void UnpackUpdate(TypedBinaryReader r)
    {
        UnpackTutorial(r);
        _manaCharge = r.ReadFloat();
        CountManaOnItsWay();
        if (r.ReadByte() != 0)
            UnpackHand(r);
        Squad.UnpackUpdate(r);
        _clientRecallOrderCooldown.SetRabbitValue(r.ReadFloat());
        UnpackDrag(r);
    }

    private void PackHand(TypedBinaryWriter w)
    {
        var filled = _assignedSpells.OfType<NewSpellAsset>().ToList();
        w.WriteUInt(filled.Count);
        foreach (var spell in filled)
            w.WriteInt((int)spell.Def.Id);
        w.WriteBool(_nextSpell is not null);
        if (_nextSpell is not null)
            w.WriteInt((int)_nextSpell.Def.Id);
    }

    private void UnpackHand(TypedBinaryReader r)
    {
        var filled = r.ReadUInt();
        if (filled > SPELL_SLOTS)
            throw new NetworkStreamException($"A hand of {filled} spells");
        for (var slot = 0; slot < SPELL_SLOTS; slot++)
            _assignedSpells[slot] = slot < filled ? UnpackSpell(r) : null;
        _nextSpell = r.ReadBool() ? UnpackSpell(r) : null;
        _assignedSpellsChanged = true;
    }

    private NewSpellAsset? UnpackSpell(TypedBinaryReader r)
    {
        var spell = FindSpellAsset((SpellTypeId)r.ReadInt());
        if (spell is not null)
            ClientLevelScene?.AddPredictedSpellUsage(spell);
        return spell;
    }
}
