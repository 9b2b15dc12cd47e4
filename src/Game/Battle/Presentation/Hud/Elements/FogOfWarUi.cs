/*
 * Covers a strip along the top edge with a pointer blocker and a fog effect that ends where the
 * blocker ends. Setup supplies the player, canvas, camera and point converter, SetActive switches
 * blocker and effect together, and SetHeight sets the strip's depth. UpdateVfx has to be called
 * again whenever the height, the view or the zoom changes, as nothing here calls it.
 */
using Brightoak.UI;
using Effects;

namespace LevelUi;

/// <summary>The fog along the top edge that keeps a tall screen from showing more of the map than an opponent's does.</summary>
public sealed class FogOfWarUi : LevelUiBase, ITemplate
{
    private const string FogEffect = "FogOfWar_Fog_FX";

    private PlayerGo? _assignedPlayer;
    private UiCanvas? _canvas;
    private Camera? _canvasWorldCamera;
    private Func<Vec2, Vec2>? _screenToRootPointConverter;
    private RootVfx? _fowVfx;

    public UiRect InteractionBlockerRect { get; private set; } = null!;

    public void Build(UiRect root)
    {
        InteractionBlockerRect = root.Stretch().Blocker().Hidden().Object.Rect;
        // Together with the pivot this pins the strip to the top edge, so that SetHeight extends
        // it downwards.
        InteractionBlockerRect.AnchorMin = new Vec2(0, 1);
        InteractionBlockerRect.Pivot = new Vec2(0.5f, 1);
    }

    public void Setup(PlayerGo assignedPlayer, UiCanvas canvas, Camera canvasWorldCamera, Func<Vec2, Vec2> screenToRootPointConverter)
    {
        _assignedPlayer = assignedPlayer;
        _canvas = canvas;
        _canvasWorldCamera = canvasWorldCamera;
        _screenToRootPointConverter = screenToRootPointConverter;
    }

    public void SetActive(bool active)
    {
        InteractionBlockerRect.Object.SetActive(active);
        // A repeated call with true starts no second effect. Without a player or a scene the
        // blocker alone is shown, and a later call can still start the fog.
        if (!active)
            DropEffect();
        else if (_fowVfx is null && _assignedPlayer?.ClientLevelScene is { } scene)
            _fowVfx = scene.Effects.TriggerEffect(FogEffect, scene.EffectParent, Vec2.Zero, Vec2.Zero, -1);
    }

    public void SetHeight(float height) => InteractionBlockerRect.SetSizeKeepingAnchors(1, height);

    /// <summary>Keeps the fog at the blocker's edge and at a constant size on the screen.</summary>
    public void UpdateVfx()
    {
        if (_assignedPlayer is not { FowIsEnabled: true } || !Exists(_fowVfx))
            return;

        // Screen height counts from the bottom: on 1920 pixels, a blocker of 100 units at a scale
        // factor of 1.5 puts the edge at 1770.
        var edge = new Vec2(
            _canvas!.PixelRect.Center.x,
            _canvasWorldCamera!.PixelHeight - InteractionBlockerRect.Size.y * _canvas.ScaleFactor
        );
        // A zoom of 2 gives a scale of 0.5, which cancels the magnification; a missing or
        // non-positive zoom gives 1.
        var scale = _assignedPlayer.CameraOperator?.CameraController.CurrentCameraZoom is > 0 and var zoom ? 1 / zoom : 1;
        _fowVfx.Transform.LocalPosition = _screenToRootPointConverter!(edge);
        _fowVfx.Transform.LocalScale = new Vec3(scale, scale, 1);
    }

    protected override void OnDestroyed() => DropEffect();

    private void DropEffect()
    {
        if (Exists(_fowVfx))
            _fowVfx.RunToEnd();
        // Clearing the reference lets the next SetActive(true) start a new effect while the old
        // one runs out.
        _fowVfx = null;
    }
}
