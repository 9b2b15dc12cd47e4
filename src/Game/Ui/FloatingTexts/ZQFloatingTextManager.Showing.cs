using System.Globalization;
using static Brightoak.UI.ZQFTSettings;
using LocalizedKey = LocalizationGlobals.LocalizedKey;

namespace Brightoak.UI;

/// <summary>The overloads that show a text. Positions are in the world; without one a text appears where the manager is.</summary>
public sealed partial class ZQFloatingTextManager
{
    private const string ToastPreset = "toast_normal";

    public void ShowText(string presetId, string text, PresetOverride? presetOverride = null) =>
        ShowText(presetId, Transform.Position, text, presetOverride);

    public void ShowText(string presetId, Vec3 position, string text, PresetOverride? presetOverride = null)
    {
        if (Find(presetId) is not { } preset)
            return;
        var shown = RentObjectFromPool(preset);
        shown.Display(preset, position, text, presetOverride);
        if (!preset.AvoidsOverlap)
            return;
        shown.MoveBeside(_spacedTexts);
        _spacedTexts.Add(shown);
    }

    public void ShowText(string presetId, Vec3 position, string text, string id, PresetOverride? presetOverride = null)
    {
        if (Find(presetId) is { } preset)
            RentObjectFromPool(preset, id).Display(preset, position, text, presetOverride);
    }

    public void ShowText(string presetId, Vec3 position, LocalizedKey textKey, PresetOverride? presetOverride, params object[] arguments)
    {
        if (Find(presetId) is not { } preset)
            return;
        var text = RentObjectFromPool(preset);
        text.LocalizedDisplay(preset, position, textKey, presetOverride, arguments);
        if (preset.AvoidsOverlap)
            MakeWay(text);
    }

    public void ShowText(
        string presetId,
        Vec3 position,
        LocalizedKey textKey,
        string id,
        PresetOverride? presetOverride,
        params object[] arguments
    )
    {
        if (Find(presetId) is { } preset)
            RentObjectFromPool(preset, id).LocalizedDisplay(preset, position, textKey, presetOverride, arguments);
    }

    /// <summary>Returns the id with which the text can be withdrawn.</summary>
    public string ShowRewardText(Vec3 position, string text)
    {
        var id = $"reward {_rewardTexts++}";
        ShowText("reward_normal", position, text, id);
        return id;
    }

    public void Withdraw(string id)
    {
        if (_runningEntriesByIds.TryGetValue(id, out var running))
            ReturnObjectToPool(running);
    }

    public void ShowDamageText(Vec3 position, int value, CharacterGo.UiOwnerAttitude uiOwnerAttitude, CharacterGo.DamageTextType dtt) =>
        ShowText(PresetOf(uiOwnerAttitude, dtt), position, value.ToString(CultureInfo.InvariantCulture));

    public static void ShowToastText(string id, LocalizedKey textKey, params object[] arguments)
    {
        if (Instance is { } manager)
            manager.ShowText(ToastPreset, manager.Transform.Position, textKey, id, null, arguments);
    }

    public static void ShowToastText(string id, string text)
    {
        if (Instance is { } manager)
            manager.ShowText(ToastPreset, manager.Transform.Position, text, id);
    }

    public void ShowDisabledInPTCToast() => ShowToastText("arena_disabled", LocalizationEntries.MSG_NOT_IN_BUILD);

    public void ShowComingSoonToast() => ShowToastText("coming_soon", LocalizationEntries.MSG_COMING_SOON);

    public void ShowDisabledDuringTutorial() => ShowToastText("tutorial_disabled", LocalizationEntries.MSG_TUTORIAL_IN_PROGRESS);

    public void ShowCurrentlyDisabled() => ShowToastText("temp_disabled", LocalizationEntries.MSG_TEMP_DISABLED);

    private static string PresetOf(CharacterGo.UiOwnerAttitude attitude, CharacterGo.DamageTextType type) =>
        type switch
        {
            CharacterGo.DamageTextType.Damage => attitude == CharacterGo.UiOwnerAttitude.Hostile
                ? "damage_enemy_normal"
                : "damage_hero_normal",
            CharacterGo.DamageTextType.Healing => "healing",
            CharacterGo.DamageTextType.CritDamage => "critical_damage",
            CharacterGo.DamageTextType.CritHeal => "critical_heal",
            CharacterGo.DamageTextType.PassiveBonusHealing => "passive_bonus_healing",
            _ => "",
        };

    private Preset? Find(string presetId)
    {
        var preset = Settings.GetPresetById(presetId);
        if (preset is null)
            EngineLog.Write(LogLevel.Warning, $"There is no floating text \"{presetId}\"");
        return preset;
    }
}
