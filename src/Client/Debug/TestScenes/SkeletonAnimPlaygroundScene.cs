/*
 * Tries out two unrelated things: a skeleton animation with texts attached to it, and a banner
 * loaded from its address. Build makes the parents and the text labels, which OnStart hands to a
 * new LevelSkeletonAnimations before it prepares and preloads the skeleton. From then on the
 * button or Space starts the announcement, and OnUpdate calls UpdateSkeletonAnims each frame. The
 * banner buttons share only _sceneObject, the banner now loaded.
 */
using Brightoak.UI;
using Brightoak.ZelPooling;
using static LevelSkeletonAnimations;

/// <summary>Plays the announcement of a wave on Space, and loads and unloads a product banner.</summary>
public sealed class SkeletonAnimPlaygroundScene : DevSceneRoot
{
    /// <summary>
    /// The skeleton is prepared in OnStart and displayed in OnRestartClick under this name, so both
    /// must use the same one.
    /// </summary>
    private const string SkeletonName = "Signposting";
    private const string BannerAddress = ProductPackTemplateManager.BasicBannerStem + ProductPackTemplateManager.Extension;

    private UiRect _skeletonAnimsRect = null!;
    private UiRect _bannerParent = null!;
    private LocalizedRichText[] _localizedTextPool = null!;
    private LevelSkeletonAnimations? _skeletonAnimations;
    private SceneObject? _sceneObject;

    public void OnPlayVFXClick()
    {
        // The banner from the last click goes first, so that repeated clicks do not pile up
        // banners.
        Destroy(_sceneObject);
        _sceneObject = AssetAddressTools.LoadTemplateBlocking<BasicProductPackBanner>(BannerAddress, _bannerParent)?.Object;
    }

    public void OnUnloadClick()
    {
        EngineLog.Write(LogLevel.Warning, "OnUnloadClick");
        Destroy(_sceneObject);
        // Forgotten, so that the next load or unload does not destroy the same object a second
        // time.
        _sceneObject = null;
    }

    /// <summary>
    /// Needs OnStart to have run, as _skeletonAnimations is null until then.
    /// </summary>
    public void OnRestartClick() =>
        _skeletonAnimations!.DisplayLevelTriggerSkeletonAnim(
            SkeletonName,
            "",
            "Wave",
            new AnimationParams
            {
                DisplayDuration = 5,
                AttachedTexts =
                [
                    Headline("WavesIncoming", "Waves", LocalizationEntries.SKELETON_WAVES, applySlotOffset: false),
                    new()
                    {
                        BoneId = "WavesIncoming",
                        SlotId = "Incoming",
                        LocalizedKey = LocalizationEntries.EMPTY,
                    },
                    Headline("Wave", "Wave", LocalizationEntries.SKELETON_WAVE, applySlotOffset: true),
                ],
            }
        );

    protected override void Build(UiRect root, UiRect column)
    {
        _bannerParent = column.Column().Grow();
        column.DevButton("Announce a wave", OnRestartClick, ButtonRole.Confirm);
        var row = column.Row();
        row.DevButton("Load banner", OnPlayVFXClick);
        row.DevButton("Unload", OnUnloadClick, ButtonRole.Danger);
        _skeletonAnimsRect = root.Box("Overlays").Stretch(0, 0, 0, 300);
        // Three labels, as many as the texts that OnRestartClick attaches.
        _localizedTextPool = [.. Enumerable.Range(0, 3).Select(_ => _skeletonAnimsRect.Title().Fitted().Hidden())];
    }

    protected override void OnStart()
    {
        base.OnStart();
        _skeletonAnimations = new LevelSkeletonAnimations(_skeletonAnimsRect, new Effects.EffectPool(Transform), _localizedTextPool);
        _skeletonAnimations.PrepareSkeletonAnim(SkeletonName, "UI/InGame/Signposting");
        _skeletonAnimations.Preload();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Keys.Down(Key.Space))
            OnRestartClick();
        _skeletonAnimations?.UpdateSkeletonAnims();
    }

    /// <summary>
    /// Both headlines share their font range, colour and box; only the one on the bone "Wave" asks
    /// for the slot offset.
    /// </summary>
    private static AttachedTextParams Headline(string bone, string slot, LocalizationGlobals.LocalizedKey key, bool applySlotOffset) =>
        new()
        {
            BoneId = bone,
            SlotId = slot,
            LocalizedKey = key,
            FontSizeMin = 30,
            FontSizeMax = 100,
            FontColor = Color.White,
            RectSize = new(550, 160),
            ApplySlotOffset = applySlotOffset,
        };
}
