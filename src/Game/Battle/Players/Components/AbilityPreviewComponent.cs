/*
 * Draws the outline, name label and target marks that follow the pointer while a player aims a
 * hero's special ability. CreatePortraitDragEffect borrows an effect that suits the ability,
 * MovePortraitDragEffect updates it as the aim moves, and CancelSpecialAbilityInteraction removes
 * it with the marks. The borrowed effect is the shared state: while there is none, moving and
 * colouring do nothing. Each visible move works out the hits first, then places the outline, then
 * colours it by whether the aim is valid and the cost is met.
 */
using CharacterAssets;
using Effects;
using Morrowen.Utils.Runtime.Extensions;
using static PlayerGo;
using Shape = CatchArea.Shape;
using Targetable = CharacterDef.TargetableType;

/// <summary>Shows on the map what a hero's aimed power would hit.</summary>
public sealed class AbilityPreviewComponent(PlayerGo player) : PlayerComponentBase(player)
{
    /// <summary>
    /// Stands in where an ability gives no size of its own.
    /// </summary>
    private const float SingleTargetDiameter = 100;
    private const float DirectionPreviewWidth = 250;

    private readonly List<SpriteDrawer> _abilityPreviewSprites = [];
    private RootVfx? _specialAbilityTargetTemplate;
    private WorldLabel? _specialAbilityTargetText;
    /// <summary>
    /// Not readonly, because the catch area search takes it by reference.
    /// </summary>
    private List<CharacterGo> _abilityTargets = [];

    /// <summary>Whether the ability preview currently shows an aim that can be used.</summary>
    public bool ValidSpecialAbilityTarget { get; private set; }

    /// <summary>
    /// Forgetting the effect after stopping it matters: the other methods take a live reference to
    /// mean that a drag is going on.
    /// </summary>
    public void DestroyPortraitDragEffect()
    {
        if (Exists(_specialAbilityTargetTemplate))
            _specialAbilityTargetTemplate.Stop();
        _specialAbilityTargetTemplate = null;
    }

    public void CancelSpecialAbilityInteraction()
    {
        DestroyPortraitDragEffect();
        _player.ClearTargetedCharacters();
    }

    public void EnableSpellTarget(bool enable) => EnableSpecialAbilityTarget(enable ? DragState.Normal : DragState.InvalidTargetingOrCost);

    /// <summary>
    /// Records whether the aim is usable and tints the whole outline to match. A state without a
    /// colour of its own gets the normal colour but still counts as invalid. Without a preview the
    /// flag keeps its last value.
    /// </summary>
    public void EnableSpecialAbilityTarget(DragState dragState)
    {
        if (!Exists(_specialAbilityTargetTemplate))
            return;

        ValidSpecialAbilityTarget = dragState == DragState.Normal;
        var color = DragColors.GetValueOrDefault(dragState, DragColors[DragState.Normal]);

        // A path adds sprites as it grows.
        _abilityPreviewSprites.Clear();
        _specialAbilityTargetTemplate.Object.AllInChildren(_abilityPreviewSprites, true);
        foreach (var sprite in _abilityPreviewSprites)
            sprite.Color = color;
    }

    /// <summary>
    /// Replaces any earlier preview. It quietly shows nothing when there is no client scene or the
    /// hero has no special ability, and logs a warning when no effect fits or none can be borrowed.
    /// </summary>
    public void CreatePortraitDragEffect(CharacterGo hero, float capDist, Vec2 worldPos, bool costMet)
    {
        DestroyPortraitDragEffect();
        if (_player.ClientLevelScene is not { } scene || hero.SpecialAbility is not { } special)
            return;

        var type = hero.TargetableSpecialAbilityType;
        var area = hero.GetModifiedAbilityCatchAreaForAiming(special, true);
        if (AbilityPreviewId(type, area.AreaShape) is not { } id || scene.Effects.BorrowEffect(id) is not { } preview)
        {
            Log.Player.Warning($"Failed to create portrait drag effect for SID {hero.SyncedObjectId} '{hero.TypeId}'");
            return;
        }

        _specialAbilityTargetTemplate = preview;
        preview.Transform.SetParent(_player.Transform, false);
        preview.Play(Vec2.Zero);
        // A drag that begins outside the map starts with its preview disabled.
        preview.SetEnabled(scene.IsScreenPointInMapArea(Pointer.Position));
        // Abilities that use a catch area are sized from that area; the others take the diameter
        // the hero reports and a target capped at capDist.
        if (type == Targetable.UseCatchArea)
            FitToCatchArea(preview, area, DrawnPosition(hero));
        else
            FitToAbility(preview, hero, MathTools.CapAtDistFromSource(DrawnPosition(hero), worldPos, capDist));

        _specialAbilityTargetText = preview.Object.GetInChildren<WorldLabel>(true);
        _specialAbilityTargetText?.Text =
            NewCharacterAssets.Instance?.GetCharacterAsset(hero.TypeId, true)?.LocalizedUltimatePowerName.GetLocalizedString() ?? "";
        _specialAbilityTargetText?.Color = TouchComponent.PreviewLabelColor(costMet);
    }

    /// <summary>
    /// The shape matters only for UseCatchArea: a Position ability gets the round target even if
    /// its area is a line. A pair that is not listed gives null, and then no preview is made.
    /// PlaceAbilityPreview switches over the same pairs, so a new one belongs in both.
    /// </summary>
    private static GlobalEffectId? AbilityPreviewId(Targetable type, Shape shape) =>
        (type, shape) switch
        {
            (Targetable.Position or Targetable.Character, _) or (Targetable.UseCatchArea, Shape.AimTarget or Shape.Circle) =>
                GlobalEffectId.UiSpecialAbilityTarget,
            (Targetable.Cone, _) or (Targetable.UseCatchArea, Shape.Cone) => GlobalEffectId.UiSpecialAbilityTargetCone,
            (Targetable.Direction, _) => GlobalEffectId.UiSpecialAbilityTargetDirection,
            (Targetable.UseCatchArea, Shape.Line) => GlobalEffectId.UiSpecialAbilityTargetRect,
            (Targetable.Path, _) => GlobalEffectId.UiSpecialAbilityPath,
            _ => null,
        };

    /// <summary>
    /// Sets the size the preview starts with. A circle of radius 150 becomes 300 across; one with
    /// radius 0 misses the first case and falls to the second, which gives it 100.
    /// </summary>
    private static void FitToCatchArea(RootVfx preview, CatchArea area, Vec2 origin)
    {
        switch (area.AreaShape)
        {
            case Shape.Circle when area.CircleRadius > 0:
                preview.SetDiameter(2 * area.CircleRadius);
                break;
            case Shape.AimTarget or Shape.Circle:
                preview.SetDiameter(SingleTargetDiameter);
                break;
            case Shape.Line:
                preview.SetPos(origin);
                preview.SetDiameter(area.GetDiameter());
                break;
            case Shape.Cone:
                preview.SetSize(ConeSize(area.ConeAngle, area.ConeLength));
                break;
        }
    }

    private static void FitToAbility(RootVfx preview, CharacterGo hero, Vec2 target)
    {
        var type = hero.TargetableSpecialAbilityType;
        // A positive diameter from the hero wins. Without one, a Character ability gets 100 and
        // the other types keep the size the effect came with.
        if (hero.GetSpecialAbilityAreaDiameterForPreviewUi() is > 0 and var diameter)
            preview.SetDiameter(diameter);
        else if (type == Targetable.Character)
            preview.SetDiameter(SingleTargetDiameter);

        // Cones and directions grow out of the hero, so they sit at its position; other effects
        // draw a line to the target if they have one.
        if (type is Targetable.Cone or Targetable.Direction)
            preview.SetPos(DrawnPosition(hero));
        else
            preview.Get<LineVfx>()?.SetEnds(DrawnPosition(hero), target);
    }

    /// <summary>
    /// Recomputes the hits, the marks, the placement and the colour from scratch for the new
    /// pointer position. A hidden preview returns before any of that work.
    /// </summary>
    public void MovePortraitDragEffect(CharacterGo hero, Vec2 worldPos, bool validAim, bool costMet, bool isVisible)
    {
        if (!Exists(_specialAbilityTargetTemplate) || hero.SpecialAbility is not { } special)
            return;

        _specialAbilityTargetTemplate.Object.SetActive(isVisible);
        if (!isVisible)
            return;

        _specialAbilityTargetText?.Color = TouchComponent.PreviewLabelColor(costMet);
        var area = hero.GetModifiedAbilityCatchAreaForAiming(special, true);
        // Cleared before the checks, so an aim that is not allowed marks nobody instead of keeping
        // the targets of the last move.
        _abilityTargets.Clear();
        // An ability may permit aiming at invalid places, which overrides validAim, but without
        // AimAssist it cannot be aimed at all.
        var canAim = (special.AllowManualAimPositionInInvalidAreas() || validAim) && special.AimAssist is not null;
        // When canAim is false PreviewAim does not run, so worldPos and area stay as they were and
        // the outline still follows the pointer.
        var isValid = canAim && PreviewAim(hero, special, ref worldPos, ref area);
        if (special.ShowTargetPreview)
            _player.SetTargetedCharacters(_abilityTargets);

        // Comes after the hit test, so the cap shifts where the outline is drawn and not which
        // characters were found.
        if (special.AimFilters is { } filters)
            worldPos = Targeting.ApplyManualAimRangeCap(hero, filters, worldPos);
        PlaceAbilityPreview(_specialAbilityTargetTemplate, hero, area, worldPos);
        // An unmet cost gives the invalid colour even when the aim itself is good, though the
        // targets stay marked.
        EnableSpecialAbilityTarget(costMet && isValid ? DragState.Normal : DragState.InvalidTargetingOrCost);
    }

    /// <summary>Collects the characters that an aim would hit, and returns whether it is valid.</summary>
    private bool PreviewAim(CharacterGo hero, AbilityDef special, ref Vec2 worldPos, ref CatchArea area)
    {
        var isValid = _player.GetSpecialAbilityAimResult(hero, worldPos, out var aim);
        // The aim result can bring its own catch area; it replaces the caller's too, so that the
        // hits and the drawn outline agree.
        if (!aim.CustomCatchArea.IsNone())
            area = aim.CustomCatchArea;
        if (DebugGlobals.ShowManualAiming)
            DebugDrawAim(hero, special, aim, area);
        // Validity does not depend on the target list, so an ability that shows no targets skips
        // the search.
        if (!special.ShowTargetPreview)
            return isValid;

        // A snapping ability marks just the character it snaps to. The outline jumps to that
        // character only with the developer option on; otherwise it stays under the pointer.
        if (aim.Character is { } target && special.SnapToTarget())
        {
            _abilityTargets.Add(target);
            if (_player.Touch.DevOptions is { SnapToTarget: true })
                worldPos = target.Position;
        }
        else
            Targeting.GetCharactersInCatchArea(hero, special.AimFilters ?? AimFilterDef.Default, aim, area, true, ref _abilityTargets);
        return isValid;
    }

    private static void DebugDrawAim(CharacterGo hero, AbilityDef special, AimResult aim, CatchArea area)
    {
        var processed = AimResult.NoneResults;
        Targeting.ProcessAimResult(hero, special.TargetProcessing, aim, ref processed);
        DebugTools.DrawArrow(hero.Position, processed.Position, 30, DebugTools.neonYellow);
        processed.Character?.SizeComponent.HitArea.DebugDraw();
        area.DebugDraw(processed.Position, processed.Direction);
    }

    /// <summary>
    /// Moves, turns and sizes the outline according to the ability type, and puts the label at its
    /// far end or above the target. A pair without a case is left where it is.
    /// </summary>
    private void PlaceAbilityPreview(RootVfx preview, CharacterGo hero, CatchArea area, Vec2 target)
    {
        var size = area.GetMaxSize();
        switch (hero.TargetableSpecialAbilityType, area.AreaShape)
        {
            case (Targetable.Position or Targetable.Character, _):
                // Half the diameter lifts the label to the upper edge of the circle.
                DrawLineTo(preview, hero, target, hero.GetSpecialAbilityAreaDiameterForPreviewUi() / 2);
                break;
            case (Targetable.UseCatchArea, Shape.AimTarget):
                DrawLineTo(preview, hero, target, 65);
                break;
            case (Targetable.UseCatchArea, Shape.Circle):
                // A radius of 200 puts the label 136 above the target; with no radius, the
                // fallback of 100 puts it 68 above.
                DrawLineTo(preview, hero, target, 0.68f * (area.CircleRadius > 0 ? area.CircleRadius : SingleTargetDiameter));
                break;
            case (Targetable.Cone, _) or (Targetable.UseCatchArea, Shape.Cone):
                PointAt(preview, hero, target, ConeSize(area.ConeAngle, size));
                break;
            case (Targetable.Direction, _):
                PointAt(preview, hero, target, new Vec2(DirectionPreviewWidth, size));
                break;
            case (Targetable.UseCatchArea, Shape.Line):
                PointAt(preview, hero, target, new Vec2(area.LineWidth, area.LineLength));
                break;
            case (Targetable.Path, _):
                PointAt(preview, hero, target, null);
                DrawPaths(preview, hero, target, size);
                break;
        }

        // The name stays readable when the outline points down the screen.
        _specialAbilityTargetText?.Transform.Rotation = Rotation.None;
    }

    private void DrawLineTo(RootVfx preview, CharacterGo hero, Vec2 target, float labelHeight)
    {
        preview.Get<LineVfx>()?.SetEnds(DrawnPosition(hero), target);
        _specialAbilityTargetText?.Transform.SetLocalXY(target + Vec2.Up * labelHeight);
    }

    /// <summary>
    /// The outline is turned towards the target, so its local y axis runs along the aim and a label
    /// at y = length sits at the far end. With a null size neither the size nor the label changes,
    /// which the path case relies on.
    /// </summary>
    private void PointAt(RootVfx preview, CharacterGo hero, Vec2 target, Vec2? size)
    {
        preview.SetPos(DrawnPosition(hero));
        preview.SetDirection((target - hero.Position).Normalized);
        if (size is not { } extent)
            return;

        preview.SetSize(extent);
        _specialAbilityTargetText?.Transform.SetLocalY(extent.y);
    }

    private static void DrawPaths(RootVfx preview, CharacterGo hero, Vec2 target, float maxLength)
    {
        // Cannot be null here: MovePortraitDragEffect returns early for a hero without a special
        // ability.
        var special = hero.SpecialAbility!;
        if (special.GetPowerDef() is not { } power || HandComponent.FindSpellAsset(power.SpellId)?.Def is not { } spell)
            return;

        var paths = spell.PathMagic?.Paths;
        // Later mods win: the last one that has paths of its own replaces those of the spell, and
        // a mod without any leaves the choice as it is.
        foreach (var modId in power.SpellModIds ?? [])
            paths = spell.GetSpellMod(modId)?.PathMagic?.Paths ?? paths;

        var end = MathTools.CapAtDistFromSource(DrawnPosition(hero), target, maxLength, special.AimFilters?.MinTargetRange ?? 0);
        preview.Get<PathVfx>()?.Setup(paths ?? [], (end - hero.Position).Length, special.DisplayName);
    }

    /// <summary>
    /// Width at the far end, then length. A cone of 90 degrees and length 300 is 2 * 300 * tan(45°)
    /// = 600 wide. The angle must stay below 180 degrees, where the tangent has no bound.
    /// </summary>
    private static Vec2 ConeSize(float degrees, float length) => new(2 * length * MathF.Tan(float.DegreesToRadians(degrees / 2)), length);

    /// <summary>
    /// Where the hero's transform stands, used to anchor what is drawn; aim directions are taken
    /// from hero.Position instead.
    /// </summary>
    private static Vec2 DrawnPosition(CharacterGo hero) => hero.Transform.LocalPosition;
}
