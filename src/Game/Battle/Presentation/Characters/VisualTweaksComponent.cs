/*
 * Looks up whether an experiment swaps one of a character's effects for another. The constructor
 * reads the client's configuration once and stores the matching entries by the usage reference of
 * the effect they replace, so a configuration that arrives later changes nothing here. Both
 * TweakVfx overloads then only read that dictionary, and an effect without a matching entry comes
 * back unchanged.
 */
using CharacterAssets;

/// <summary>Replaces a character's effects with others, as the server's experiments specify. Clients only.</summary>
public sealed class VisualTweaksComponent : CharacterComponentBase
{
    private readonly Dictionary<string, VisualTweakEntryDef> _tweaksByVfxUsageRef = [];

    public VisualTweaksComponent(CharacterGo character)
        : base(character)
    {
        character.AssertIsClient();
        if (character.Def?.VisualTweaks is not { Length: > 0 } known)
            return;
        foreach (var tweaks in Configured())
        {
            if (NewCharacterAssets.CharacterTypeIdConverter(tweaks.CharacterTypeId) != character.TypeId)
                continue;
            foreach (var id in tweaks.TweakIds)
            {
                if (Array.Find(known, tweak => tweak.tweakId == id) is { } found)
                    Activate(found);
            }
        }
    }

    public VfxRefDef TweakVfx(VfxRefDef vfx) => Find(vfx, VisualTweakEntryDef.Type.ReplaceVfxRef)?.vfxRef ?? vfx;

    /// <summary>
    /// Unlike in the overload for references, a matching entry whose replacement is null gives null
    /// here, not the original.
    /// </summary>
    public VfxSetupDef? TweakVfx(VfxSetupDef vfx) =>
        Find(vfx.Vfx, VisualTweakEntryDef.Type.ReplaceVfxSetup) is { } entry ? entry.vfxSetup : vfx;

    private static IEnumerable<Proto.Vantor.AppConfiguration.Types.Client.Types.Experiments.Types.CharacterVisualTweak> Configured() =>
        FindFirst<Init>()?.Player.AppConfiguration?.Client?.Experiments?.CharacterVisualTweaks ?? [];

    private void Activate(VisualTweaksDef tweak)
    {
        foreach (var entry in tweak.entries)
        {
            if (string.IsNullOrEmpty(entry.vfxUsageReference) || !Enum.IsDefined(entry.tweakType))
                continue;
            var usage = entry.vfxUsageReference;
            // A duplicate is logged but not refused: the entry activated last wins.
            if (_tweaksByVfxUsageRef.ContainsKey(usage))
                EngineLog.Write(LogLevel.Error, $"Multiple visual tweaks applied to replace the same VFX usage ref '{usage}'");
            _tweaksByVfxUsageRef[usage] = entry;
        }
    }

    /// <summary>
    /// One usage reference holds one entry, so an entry of the other type counts as none. Activate
    /// stores no empty reference, so an effect without one finds nothing.
    /// </summary>
    private VisualTweakEntryDef? Find(VfxRefDef vfx, VisualTweakEntryDef.Type type) =>
        _tweaksByVfxUsageRef.TryGetValue(vfx.UsageReference ?? "", out var entry) && entry.tweakType == type ? entry : null;
}
