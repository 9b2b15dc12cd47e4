/*
 * Shows a spell's outline, name and targets while its card is dragged. The start borrows an effect
 * and finds its sprite and label, each move repositions and recolours them and refreshes the
 * marked targets, and the end stops the effect or hands it to the handler of the cast.
 * _dragSpellUi decides whether a preview exists; the sprite and label belong to that effect and
 * are looked up only at creation. Starting a new preview stops the previous one, so this state
 * serves one drag at a time.
 */
using CharacterAssets;
using Effects;
using Morrowen.Utils.Runtime.Extensions;

// The outline on the map that shows where a dragged spell will land.
public sealed partial class PlayerGo
{
    private const float DefaultSpellPreviewDiameter = 80;
    private const float MinSpellNameHeight = 200;
    private const float MaxSpellNameAlpha = 0.8f;

    private RootVfx? _dragSpellUi;
    private SpriteDrawer? _dragSpellUiRenderer;
    private WorldLabel? _dragSpellUiText;

    public void CancelSpellInteraction()
    {
        ClearTargetedCharacters();
        StopSpellPreview();
    }

    /// <summary>Ends the preview. On success the cast's own effects start at once, ahead of the server's answer.</summary>
    public SpellVfxHandlerInstanceId DestroySpellDraggingEffect(NewSpellAsset spell, Vec2 worldPos, bool success)
    {
        AssertIsClient();
        // Only a failed drag clears the marked targets here. After a success SendCast still needs
        // them for the command.
        if (!success)
            CancelSpellInteraction();
        if (!success || ClientLevelScene is not { } scene)
            return SpellVfxHandlerInstanceId.NONE;

        var handler = new SpellVfxHandler(this, spell, worldPos, scene.CreateVfxPlayArgs(ClientId));
        // Once the handler has taken over the drag effect, the field must be emptied, or
        // StopSpellPreview below would stop an effect that is now the handler's.
        if (Exists(_dragSpellUi) && handler.StealDragVfx(_dragSpellUi))
            _dragSpellUi = null;
        StopSpellPreview();
        // The list is how the cast's mana is held back until it is answered, and how its magic
        // instance finds this handler. RemoveFinishedSpellEffects takes it out when it is done.
        _runningSpellsVfx.Add(handler);
        handler.ShowStartVfx();
        return handler.SpellVfxHandlerInstanceId;
    }

    private void CreateSpellDraggingEffect(NewSpellAsset spell, Vec2 worldPos, bool flipSpriteY, bool costMet, bool isVisible)
    {
        AssertIsClient();
        StopSpellPreview();
        if (ClientLevelScene is not { } scene)
            return;

        var area = Targeting.GetCatchAreaForSpell(spell.Def, null);
        // An area without a positive diameter is drawn at the default of 80.
        var diameter = area.GetDiameter() is > 0 and var size ? size : DefaultSpellPreviewDiameter;
        var isLine = area.AreaShape == CatchArea.Shape.Line;
        _dragSpellUi = scene.Effects.BorrowEffect(isLine ? GlobalEffectId.UiDragSpellRect : GlobalEffectId.UiDragSpell);
        // The drag goes on without an outline: moves return early when the effect does not exist,
        // and the spell can still be cast.
        if (_dragSpellUi is null)
        {
            Log.Player.Log($"Unable to create spell drag effect for {spell.Def.Id}");
            return;
        }

        // A line is drawn as a strip a tenth as high as it is wide, so 300 becomes 300 by 30.
        if (isLine)
            _dragSpellUi.SetSize(new Vec2(diameter, diameter * 0.1f));
        else
            _dragSpellUi.SetDiameter(diameter);
        _dragSpellUi.SetArgs(scene.CreateVfxPlayArgs(ClientId));
        _dragSpellUi.Transform.SetParent(Transform, false);
        _dragSpellUi.Play(worldPos);

        _dragSpellUiRenderer = _dragSpellUi.Object.GetInChildren<SpriteDrawer>(true);
        _dragSpellUiRenderer?.Color = !_syncDraggingSpellIsVisible ? DragColors[DragState.InvalidPos] : SpellPreviewColor(spell, costMet);
        _dragSpellUiRenderer?.FlipY = flipSpriteY;
        _dragSpellUiText = _dragSpellUi.Object.GetInChildren<WorldLabel>(true);
        _dragSpellUiText?.Text = spell.LocalizedName.GetLocalizedString();
        _dragSpellUiText?.Color = PreviewLabelColor(costMet);
        // The name sits at half the diameter, but no lower than the minimum: 500 gives 250, while
        // 80 gives 200 and not 40.
        _dragSpellUiText?.Transform.SetLocalY(MathF.Max(MinSpellNameHeight, diameter / 2));
        // Comes after the sprite and label have been found, since those are what it switches.
        ShowSpellPreview(isVisible);
    }

    private void MoveSpellDraggingEffect(
        NewSpellAsset spell,
        Vec2 worldPos,
        float spellNameAlpha,
        bool flipSpriteY,
        bool costMet,
        bool isVisible
    )
    {
        AssertIsClient();
        if (!Exists(_dragSpellUi))
            return;

        ShowSpellPreview(isVisible);
        // While hidden, the outline keeps its last position and colour, and no targets are
        // searched for.
        if (!isVisible)
            return;

        _dragSpellUi.SetPos(worldPos);
        // The caller's fade is capped: 1 becomes 0.8, while 0.3 stays 0.3.
        _dragSpellUiText?.Color = PreviewLabelColor(costMet).WithAlpha(MathF.Min(MaxSpellNameAlpha, spellNameAlpha));
        // Greys the outline when the cost is not met or the position fails the pathfinder
        // requirement that HandleSpellCardDragEnd also checks, so the colour matches what a drop
        // here would do in those respects.
        _dragSpellUiRenderer?.Color = SpellPreviewColor(spell, costMet && CheckSpellHeroPathfinderRequirement(spell, worldPos));
        _dragSpellUiRenderer?.FlipY = flipSpriteY;
        if (!spell.Def.ShowTargetPreview)
            return;

        // Drops the previous move's result. SetTargetedCharacters keeps the characters but not
        // this list, so it can be reused.
        _previewTargets.Clear();
        TargetingMathTools.FindTargetsForSpell(
            ref _previewTargets,
            null,
            spell.Def,
            worldPos,
            GameMode.GetMirrorWorldTeamDirectionVector(Team),
            LevelScene,
            GetSpellTeam(),
            SizeComponent.HitTest.HitArea
        );
        SetTargetedCharacters(_previewTargets);
        // Moves only the outline, and only for a single-target spell with exactly one target
        // found. The cast still uses the dragged position.
        if (DevOptions is { SnapToTarget: true } && spell.Def.TargetCap == 1 && _previewTargets is [var only])
            _dragSpellUi.SetPos(only.Position);
    }

    private static Color SpellPreviewColor(NewSpellAsset spell, bool canCast) =>
        canCast ? spell.spellCircleColor : DragColors[DragState.InvalidTargetingOrCost];

    /// <summary>
    /// Switches the sprite and label only; the effect itself keeps running, so it can reappear on a
    /// later move.
    /// </summary>
    private void ShowSpellPreview(bool visible)
    {
        _dragSpellUiRenderer?.Object.SetActive(visible);
        _dragSpellUiText?.Object.SetActive(visible);
    }

    private void StopSpellPreview()
    {
        if (Exists(_dragSpellUi))
            _dragSpellUi.Stop();
        // Emptied even if the effect no longer exists, so that later moves see no preview.
        _dragSpellUi = null;
    }
}
