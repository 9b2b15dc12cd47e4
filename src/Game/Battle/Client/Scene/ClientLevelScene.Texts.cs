using Brightoak.UI;
using LevelData;
using Proto;
using static LocalizationGlobals;
using SideEffectId = CombatMaths.SideEffectId;

// Titles, captions, floating texts and the other small services that battle objects ask for.
public sealed partial class ClientLevelScene
{
    private const string SideEffectPreset = "sideeffect";
    private static readonly Color s_opponentTint = new(1, 100 / 255f, 100 / 255f);

    public static bool DisplayDamageFloatingTexts { get; set; } = true;

    private static ZQFloatingTextManager? FloatingTexts =>
        DisplayDamageFloatingTexts && !DebugGlobals.RecordingModeHideInWorldUI ? ZQFloatingTextManager.Instance : null;

    /// <summary>Titles show one after another, in the order of their arrival.</summary>
    public void DisplayLevelTriggerTitle(TriggerEffect effect) =>
        _titleTriggersPlaying.Add(new LevelTriggerTitle(_levelTriggerTitle, effect));

    public void ClearAllTriggerEffects()
    {
        if (_titleTriggersPlaying.Count > 0)
            _titleTriggersPlaying[0].Hide();
        _titleTriggersPlaying.Clear();
    }

    public void DisplayRaceTitle(string? text, float fade)
    {
        var isShown = fade > 0 && !string.IsNullOrEmpty(text);
        _raceCounter.Object.SetActive(isShown);
        if (!isShown)
            return;
        _raceCounter.Text = text!;
        _raceCounter.Color = Color.White.WithAlpha(MathF.Min(fade, 1));
    }

    public void SetLevelCaption(string text)
    {
        _levelCaptionMaster.Object.SetActive(true);
        _levelCaptionText.SetNonLocalizedText(text);
    }

    public void SetLocalizedLevelCaption(LocalizedKey key, params object[] arguments)
    {
        _levelCaptionMaster.Object.SetActive(true);
        _levelCaptionText.SetLocalizationReference(key, arguments);
    }

    /// <param name="offset">From the anchor, in world units.</param>
    public void DisplayDamageText(
        Transform anchor,
        int value,
        CharacterGo.UiOwnerAttitude attitude,
        CharacterGo.DamageTextType type,
        Vec2 offset = default
    ) => FloatingTexts?.ShowDamageText(ToUiPoint(anchor.Position + (Vec3)offset), value, attitude, type);

    public void DisplayFloatingText(Transform anchor, string presetId, LocalizedKey key, Color color) =>
        FloatingTexts?.ShowText(presetId, ToUiPoint(anchor.Position), key, new ZQFTSettings.PresetOverride { Color = color });

    public void DisplaySideEffectText(Transform anchor, SideEffectId sideEffect) =>
        DisplayFloatingText(anchor, SideEffectPreset, GetLocalizedKey(sideEffect), sideEffect.ToColor());

    public void DisplaySideEffectImmuneText(Transform anchor, SideEffectId sideEffect) =>
        DisplayFloatingText(anchor, SideEffectPreset, LocalizationEntries.STS_SE_IMMUNE, sideEffect.ToColor());

    public void DisplayCritResistantText(Transform anchor) =>
        DisplayFloatingText(anchor, SideEffectPreset, LocalizationEntries.STS_SE_REDUCED_CRIT, Color.White);

    public void DisplayCritImmuneText(Transform anchor) =>
        DisplayFloatingText(anchor, SideEffectPreset, LocalizationEntries.STS_SE_CRIT_IMMUNE, Color.White);

    public void SendMultiplayerEmote(EmoteId emoteId)
    {
        _localPlayer?.SendMultiplayerEmote(emoteId);
        _emoteSelector.ShowBottomEmote(emoteId);
    }

    public void ShowRemoteEmote(EmoteId emoteId) => _emoteSelector.ShowTopEmote(emoteId);

    /// <summary>Tints an opponent's character, in the modes in which both sides may field the same ones.</summary>
    public void SetCharacterColor(CharacterGo c)
    {
        if (
            _asyncInitDone
            && GameMode.EnableColoringOpponentCharacters
            && c.Def.ArcheType == ArcheType.Character
            && CombatMaths.IsTeamInMask(c.Team, GameMode.GetOpponentTeamMask(_localPlayer!.Team))
        )
        {
            c.Renderer.SetPrimaryColor(s_opponentTint);
            if (c.Visuals.Sprite is { } sprite)
                CharacterOutline.Attach(sprite, SideColors.Opponent);
        }
    }

    public void FlashDeathOverlay() => _bottomLayout.FlashDeathOverlay();

    public void CleanupAfterGameplayContinue()
    {
        if (!_asyncInitDone)
            return;
        _localPlayer!.CleanupAfterGameplayContinue();
        _bottomLayout.CleanupAfterGameplayContinue();
    }

    private Vec3 ToUiPoint(Vec3 position) => Init.Instance.UICamera.ScreenToWorld(Camera.WorldToScreen(position) with { z = 0 });

    private void SetUpEmotes()
    {
        var features = Init.Instance.Player.GameConfiguration?.DynamicMetaGameSetup?.ClientFeatures;
        _emoteSelector.Object.SetActive(
            features?.MultiplayerEmoteVisibleDuration > 0 && GameModeList.Shared.IsMultiplayerMode(GameplayConfig.Mode)
        );
        _emoteSelector.EmoteSelected += SendMultiplayerEmote;
    }

    private void UpdateTitles()
    {
        _titleTriggersPlaying.RemoveAll(static title => title.IsDone);
        if (_titleTriggersPlaying.Count > 0)
            _titleTriggersPlaying[0].Update();
    }
}
