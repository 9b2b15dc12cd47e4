/*
 * Starts the viewer and switches character, skin and pose. Initialise waits for the asset
 * catalogue, fills the character list and loads the selected one; _charactersInited is set last
 * and lets OnUpdate begin. A new character or skin means a new CharacterRenderer, which then has
 * to be given its shadow offset and pose again. The drop-downs are set silently here so that their
 * handlers don't load things twice.
 */
using System.Collections;
using CharacterAssets;
using Effects;
using Proto;
using static CharacterGo;

public sealed partial class CharacterPuppet
{
    /// <summary>
    /// DefaultEffectParent and SkinSelector must be assigned by now. The pool is made here because
    /// MakeRenderer hands it to the renderer.
    /// </summary>
    protected override void OnWake()
    {
        _effectPool = new EffectPool(DefaultEffectParent);
        SkinSelector.ValueChanged.Add(OnSkinSelect);
    }

    protected override void OnStart() => Run(Initialise());

    private IEnumerator Initialise()
    {
        while (NewCharacterAssets.Instance is null)
            yield return null;
        FillCharacters(NewCharacterAssets.Instance);
        _enableStride = true;
        _fps = 10;
        _movement = Vec2.Zero;
        Transform.LocalPosition = Vec3.Zero;
        // Without characters _charactersInited stays false, so OnUpdate keeps returning early.
        if (_characters.Count == 0)
            yield break;
        ReloadSelectedCharacter();
        _charactersInited = true;
    }

    private void FillCharacters(NewCharacterAssets catalogue)
    {
        // A row in the drop-down is an index into this list, so both must keep the same order.
        _characters =
        [
            .. catalogue
                .AllCharacterAssets.Where(static asset => asset.typeId != CharacterTypeId.GenericForTest)
                .OrderBy(static asset => asset.typeId.ToString().ToLowerInvariant(), StringComparer.Ordinal),
        ];
        CharacterSelector.ClearOptions();
        CharacterSelector.AddOptions(_characters.Select(static asset => asset.typeId.ToString()));

        var first = _characters.FindIndex(static asset =>
            asset.typeId.ToString().Equals(FirstCharacter, StringComparison.OrdinalIgnoreCase)
        );
        if (first < 0 && FirstCharacter is { Length: > 0 })
            EngineLog.Write(LogLevel.Warning, $"There is no character {FirstCharacter}");
        // FindIndex gives -1 for an unset or unknown name, which becomes row 0.
        CharacterSelector.SetSilently(Math.Max(first, 0));
        if (_characters.Count > 0)
            _characterType = _characters[CharacterSelector.Value].typeId;
    }

    private void ReloadSelectedCharacter()
    {
        if (AssetInUse() is not { } asset)
            return;
        _charDef = asset.Def;
        _skinName = "";
        // Must happen before MakeRenderer replaces the renderer, as the old one is out of reach
        // afterwards.
        _charRender?.StopAllAttachedVfx();
        MakeRenderer(_skinName);
        foreach (var effect in asset.UsedVfxPaths)
            _effectPool.AddPredictedUsage(effect, 1);

        SetCenterOffset(_charDef.CenterOffsetX, _charDef.CenterOffsetY);
        SetShadowOffsetY(_charDef.ShadowOffsetY);
        HealthBarOffsetSlider.SetSilently(_healthBarY = _charDef.HealthBarOffsetY);
        _movement = Vec2.Zero;

        _availableAnims.Clear();
        foreach (var id in _charDef.AnimationTable!.Keys)
            _availableAnims.Add(id.ToString());
        PoseSelector.ClearOptions();
        PoseSelector.AddOptions(_availableAnims);
        // Keeps the current pose if the new character has it, otherwise takes row 0. The animation
        // table must therefore hold at least one entry.
        PoseSelector.SetSilently(Math.Max(_availableAnims.IndexOf(_pose ?? ""), 0));
        SetPose(_availableAnims[PoseSelector.Value]);

        SkinSelector.ClearOptions();
        // The extra first row is why OnSkinSelect subtracts 1: row 0 means no alternative skin,
        // row 2 is AlternativeSkins[1].
        SkinSelector.AddOptions(asset.AlternativeSkins.Select(static skin => skin.Id).Prepend("default"));
    }

    private void SetSkin(string? skin)
    {
        MakeRenderer(skin);
        // Uses the current offset, not the definition's, so a changed value outlives the change of
        // skin.
        SetShadowOffsetY(_shadowY);
        ApplyPose();
    }

    /// <summary>The renderer takes the size that it finds for the character's own.</summary>
    private void MakeRenderer(string? skin)
    {
        // Otherwise a scale left by an earlier renderer would be taken as the character's own.
        Transform.LocalScale = Vec3.One;
        _charRender = new CharacterRenderer(
            null,
            _characterType,
            skin,
            ParentForCenterOffset,
            _charDef!.Scale,
            Get<SpriteDrawer>(),
            shadowrender,
            true,
            _effectPool
        );
    }

    private void SetPose(string name)
    {
        _pose = name;
        _fps = AnimationOf(name).Fps;
        _charRender!.StopAllAttachedVfx();
        ApplyPose();
        Silently(ref _scrubUIHack, () => ScrubUI.Value = 0);
    }

    private void ApplyPose()
    {
        if (_pose is not null)
            _charRender?.SetPose(_pose, AnimationOf(_pose), 1, _enableLoop, true);
    }

    /// <summary>
    /// SetFrame and SetDirection return early while their flag is up, so a change made here isn't
    /// taken for the user's.
    /// </summary>
    private static void Silently(ref bool hack, Action change)
    {
        hack = true;
        change();
        hack = false;
    }
}
