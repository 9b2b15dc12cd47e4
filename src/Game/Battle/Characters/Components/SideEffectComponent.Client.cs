/*
 * Turns the kinds that a client receives into effects, renderer tints and floating texts.
 * UnpackUpdate replaces the active mask and feeds each entry's debounce; TickClient reads the
 * debounce, starts the visuals when it is on, and removes an entry once it is off and its kind
 * inactive, which also ends the visuals. Texts come by another way, HandleSideEffectParcel, which
 * may run before or after the update for the same application. ShownText and the cooldowns, which
 * both paths consult, keep a text from appearing twice.
 */
using Morrowen.Utils.Runtime.Extensions;
using Network;
using static CombatMaths;

// Effects, tints and floating texts.
public sealed partial class SideEffectComponent
{
    private const float SideEffectTextCooldownTime = 1.2f;
    private const float ClientSideEffectShowTime = 0;
    private const float ClientSideEffectHideTime = 0.15f;

    /// <summary>Applied is false for the text that announces an immunity.</summary>
    private readonly Dictionary<(SideEffectId Kind, bool Applied), SideEffectCooldown> _sideEffectTextCooldowns = [];
    private SideEffectId _displayedSideEffects;

    /// <summary>Lags a little behind the end of a kind, so that short ones can be seen.</summary>
    public SideEffectId DisplayedSideEffects => _displayedSideEffects;

    public void UnpackUpdate(TypedBinaryReader r)
    {
        var received = SideEffectId.None;
        for (var count = r.ReadUInt(); count > 0; count--)
        {
            var kind = (SideEffectId)r.ReadUInt();
            // A running cooldown means the command came first and has shown its text, so the new
            // entry is marked as done.
            if (!_sideEffectEntries.ContainsKey(kind))
                AddEntry(kind).ShownText = _sideEffectTextCooldowns.GetValueOrDefault((kind, true)) is { IsCoolingDown: true };
            received |= kind;
        }
        // Entries missing from the update are only switched off here; TickClient removes them
        // after the hide time.
        foreach (var entry in _sideEffectEntries.Values)
            entry.ShowOnClient.Input = (entry.Id & received) != 0;
        _activeSideEffects = received;
    }

    /// <summary>Shows a text once for each application, whether this command or the update comes first.</summary>
    public void HandleSideEffectParcel(Combat.SideEffectParcel parcel)
    {
        if (_character.ClientLevelScene is not { } scene)
            return;
        var kind = parcel.SideEffectId;
        var options = Proto.SaveGame.Load().Options;
        if (parcel.IsTargetImmune)
        {
            // The option is tested first, so a hidden text starts no cooldown.
            if (!options.HideSideEffectImmunityFloatingText && TryStartTextCooldown(kind, false))
                scene.DisplaySideEffectImmuneText(_character.Transform, kind);
            return;
        }
        if (
            kind == SideEffectId.Untargetable
            || _character.UiOwnershipAttitude != CharacterGo.UiOwnerAttitude.Friendly
            || options.HideSideEffectFloatingText
        )
            return;
        if (_sideEffectEntries.TryGetValue(kind, out var entry))
        {
            if (entry.ShownText)
                return;
            // Set even if the cooldown then holds the text back, so this entry stays silent until
            // it is removed.
            entry.ShownText = true;
        }
        if (TryStartTextCooldown(kind, true))
            scene.DisplaySideEffectText(_character.Transform, kind);
    }

    private bool TryStartTextCooldown(SideEffectId kind, bool applied)
    {
        // A new cooldown starts at its full 1.2 seconds, so the first text passes and blocks those
        // that follow.
        if (!_sideEffectTextCooldowns.TryGetValue((kind, applied), out var cooldown))
            return _sideEffectTextCooldowns.TryAdd((kind, applied), new SideEffectCooldown());
        if (cooldown.IsCoolingDown)
            return false;
        cooldown.Reset();
        return true;
    }

    private void TickClient()
    {
        // Rebuilt each tick from the debounced outputs, not from the active mask.
        _displayedSideEffects = SideEffectId.None;
        foreach (var entry in _sideEffectEntries.Values)
        {
            entry.ShowOnClient.Advance(Ticker.Dt.Fixed);
            // The output can be off while the kind is active, so an entry goes only when both are
            // off.
            if (entry.ShowOnClient.Output)
            {
                _displayedSideEffects |= entry.Id;
                if (!entry.ShownVisuals)
                    StartVisuals(entry);
            }
            else if (!HasSideEffect(entry.Id))
                RemoveEntry(entry);
        }
        foreach (var cooldown in _sideEffectTextCooldowns.Values)
            cooldown.Tick();
    }

    private void StartVisuals(SideEffectEntry entry)
    {
        entry.ShownVisuals = true;
        var effect =
            entry.Id == SideEffectId.Protected && _character.ArcheType == ArcheType.Building
                ? GlobalEffectId.CharacterInvincibleBuilding
                : SideEffectVfxMap.GetValueOrDefault(entry.Id);
        if (effect != GlobalEffectId.None)
            entry.Vfx = _character.EffectPool?.TriggerEffect(
                effect,
                _character,
                Vec2.Zero,
                _character.SizeComponent.GetCharacterAreaDiameter()
            );
        entry.VfxUseCount = entry.Vfx?.UseCount ?? 0;
        if (entry.Id == SideEffectId.Protected)
            entry.Vfx?.Transform.SetLocalZ(-1);
        SetRendererState(entry.Id, true);
    }

    private void EndVisuals(SideEffectEntry entry)
    {
        // A changed count means the pooled effect now serves another use and must be left running.
        if (Exists(entry.Vfx) && entry.Vfx.UseCount == entry.VfxUseCount)
            entry.Vfx.RunToEnd();
        SetRendererState(entry.Id, false);
    }

    private void SetRendererState(SideEffectId kind, bool on)
    {
        switch (kind)
        {
            case SideEffectId.Frozen:
                _character.Renderer.Frozen = on;
                break;
            case SideEffectId.Stunned:
                _character.Renderer.Stunned = on;
                break;
            case SideEffectId.Chilled:
                _character.Renderer.Chilled = on;
                break;
        }
    }
}
