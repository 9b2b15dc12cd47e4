using CharacterAssets;
using Effects;
using Morrowen.Utils.Runtime.Extensions;
using static PlayerGo;

/// <summary>Shows on the map what a dragged spell card would hit.</summary>
public sealed class SpellPreviewComponent(PlayerGo player) : PlayerComponentBase(player)
{
    private const float DefaultSpellPreviewDiameter = 80;
    private const float MinSpellNameHeight = 200;
    private const float MaxSpellNameAlpha = 0.8f;

    private RootVfx? _dragSpellUi;
    private SpriteDrawer? _dragSpellUiRenderer;
    private WorldLabel? _dragSpellUiText;
    private List<CharacterGo> _spellTargets = [];

    public void CancelSpellInteraction()
    {
        _player.ClearTargetedCharacters();
        StopSpellPreview();
    }

    /// <summary>Ends the preview. On success the cast's own effects start at once, ahead of the server's answer.</summary>
    public SpellVfxHandlerInstanceId DestroySpellDraggingEffect(NewSpellAsset spell, Vec2 worldPos, bool success)
    {
        _player.AssertIsClient();
        if (!success)
            CancelSpellInteraction();
        if (!success || _player.ClientLevelScene is not { } scene)
            return SpellVfxHandlerInstanceId.NONE;

        var handler = new SpellVfxHandler(_player, spell, worldPos, scene.CreateVfxPlayArgs(_player.ClientId));
        if (Exists(_dragSpellUi) && handler.StealDragVfx(_dragSpellUi))
            _dragSpellUi = null;
        StopSpellPreview();
        _player.Hand.AddRunningSpell(handler);
        handler.ShowStartVfx();
        return handler.SpellVfxHandlerInstanceId;
    }

    public void CreateSpellDraggingEffect(NewSpellAsset spell, Vec2 worldPos, bool flipSpriteY, bool costMet, bool isVisible)
    {
        _player.AssertIsClient();
        StopSpellPreview();
        if (_player.ClientLevelScene is not { } scene)
            return;

        var area = Targeting.GetCatchAreaForSpell(spell.Def, null);
        var diameter = area.GetDiameter() is > 0 and var size ? size : DefaultSpellPreviewDiameter;
        var isLine = area.AreaShape == CatchArea.Shape.Line;
        _dragSpellUi = scene.Effects.BorrowEffect(isLine ? GlobalEffectId.UiDragSpellRect : GlobalEffectId.UiDragSpell);
        if (_dragSpellUi is null)
        {
            Log.Player.Log($"Unable to create spell drag effect for {spell.Def.Id}");
            return;
        }

        if (isLine)
            _dragSpellUi.SetSize(new Vec2(diameter, diameter * 0.1f));
        else
            _dragSpellUi.SetDiameter(diameter);
        _dragSpellUi.SetArgs(scene.CreateVfxPlayArgs(_player.ClientId));
        _dragSpellUi.Transform.SetParent(_player.Transform, false);
        _dragSpellUi.Play(worldPos);

        _dragSpellUiRenderer = _dragSpellUi.Object.GetInChildren<SpriteDrawer>(true);
        _dragSpellUiRenderer?.Color = !_player.DragReports.IsSpellDragVisible
            ? DragColors[DragState.InvalidPos]
            : SpellPreviewColor(spell, costMet);
        _dragSpellUiRenderer?.FlipY = flipSpriteY;
        _dragSpellUiText = _dragSpellUi.Object.GetInChildren<WorldLabel>(true);
        _dragSpellUiText?.Text = spell.LocalizedName.GetLocalizedString();
        _dragSpellUiText?.Color = TouchComponent.PreviewLabelColor(costMet);
        _dragSpellUiText?.Transform.SetLocalY(MathF.Max(MinSpellNameHeight, diameter / 2));
        ShowSpellPreview(isVisible);
    }

    public void MoveSpellDraggingEffect(
        NewSpellAsset spell,
        Vec2 worldPos,
        float spellNameAlpha,
        bool flipSpriteY,
        bool costMet,
        bool isVisible
    )
    {
        _player.AssertIsClient();
        if (!Exists(_dragSpellUi))
            return;

        ShowSpellPreview(isVisible);
        if (!isVisible)
            return;

        _dragSpellUi.SetPos(worldPos);
        _dragSpellUiText?.Color = TouchComponent.PreviewLabelColor(costMet).WithAlpha(MathF.Min(MaxSpellNameAlpha, spellNameAlpha));
        _dragSpellUiRenderer?.Color = SpellPreviewColor(spell, costMet && _player.CheckSpellHeroPathfinderRequirement(spell, worldPos));
        _dragSpellUiRenderer?.FlipY = flipSpriteY;
        if (!spell.Def.ShowTargetPreview)
            return;

        _spellTargets.Clear();
        TargetingMathTools.FindTargetsForSpell(
            ref _spellTargets,
            null,
            spell.Def,
            worldPos,
            _player.GameMode.GetMirrorWorldTeamDirectionVector(_player.Team),
            _player.LevelScene,
            _player.GetSpellTeam(),
            SizeComponent.HitTest.HitArea
        );
        _player.SetTargetedCharacters(_spellTargets);
        if (_player.Touch.DevOptions is { SnapToTarget: true } && spell.Def.TargetCap == 1 && _spellTargets is [var only])
            _dragSpellUi.SetPos(only.Position);
    }

    private static Color SpellPreviewColor(NewSpellAsset spell, bool canCast) =>
        canCast ? spell.spellCircleColor : DragColors[DragState.InvalidTargetingOrCost];

    private void ShowSpellPreview(bool visible)
    {
        _dragSpellUiRenderer?.Object.SetActive(visible);
        _dragSpellUiText?.Object.SetActive(visible);
    }

    private void StopSpellPreview()
    {
        if (Exists(_dragSpellUi))
            _dragSpellUi.Stop();
        _dragSpellUi = null;
    }
}
