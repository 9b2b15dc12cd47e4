using Network;
using static CharacterDef;

/// <summary>A character's shapes and rendered scale. Dynamic scaling changes only how large it is drawn.</summary>
public sealed class SizeComponent : CharacterComponentBase
{
    public enum HitTest
    {
        /// <summary>The body.</summary>
        Shape = 0,

        /// <summary>Where a player's aim finds the character.</summary>
        HitArea = 1,
    }

    /// <summary>The radius of the body in world units.</summary>
    public static readonly IReadOnlyDictionary<CharacterSize, float> SizeLookup = new Dictionary<CharacterSize, float>
    {
        [CharacterSize.Small] = 30,
        [CharacterSize.Medium] = 45,
        [CharacterSize.Large] = 60,
        [CharacterSize.ExtraLarge] = 75,
        [CharacterSize.Huge] = 90,
    };

    /// <summary>The distance from walls that paths keep, in cells.</summary>
    public static readonly IReadOnlyDictionary<CharacterSize, int> PathfinderSizeLookup = new Dictionary<CharacterSize, int>
    {
        [CharacterSize.Small] = 1,
        [CharacterSize.Medium] = 2,
        [CharacterSize.Large] = 3,
        [CharacterSize.ExtraLarge] = 3,
        [CharacterSize.Huge] = 3,
    };

    private readonly DynamicScaleDef? _dynamicScaling;
    private float _currentDynamicScale = 1;
    private float _targetDynamicScale = 1;

    public SizeComponent(CharacterGo inCharacter, float instanceScale, bool overrideHealthBarOffset, float healthBarOffsetOverrideY)
        : base(inCharacter)
    {
        var def = inCharacter.Def;
        InstanceScale = instanceScale;
        OverrideHealthBarOffset = overrideHealthBarOffset;
        HealthBarOffsetOverrideY = healthBarOffsetOverrideY;
        if (def.DynamicScaling is { useDynamicScaling: true })
            _dynamicScaling = def.DynamicScaling;

        if (def.Shape is { OffsetX: not 0 } or { OffsetY: not 0 })
            Log.Characters.Warning($"Character type {inCharacter.TypeId} has a Shape defined with an offset. This offset will be ignored!");
        var body = def.Shape is null ? new ShapeCircle(SizeLookup[def.Size]) : CreateShapeFromShapeDef(def.Shape);
        Body = new CharacterShape(inCharacter, body, Vec2.Zero);
        HitArea = def.UiArea is { } area
            ? new CharacterShape(inCharacter, CreateShapeFromShapeDef(area), new Vec2(area.OffsetX, area.OffsetY))
            : new CharacterShape(inCharacter, body.Clone(), Body.Offset);
        Shape = new Dictionary<HitTest, CharacterShape> { [HitTest.Shape] = Body, [HitTest.HitArea] = HitArea };
    }

    public IReadOnlyDictionary<HitTest, CharacterShape> Shape { get; }
    public CharacterShape Body { get; }
    public CharacterShape HitArea { get; }
    public bool UsesDynamicScaling => _dynamicScaling is not null;
    public float InstanceScale { get; }
    public bool OverrideHealthBarOffset { get; }
    public float HealthBarOffsetOverrideY { get; }

    public static ShapeBase CreateShapeFromShapeDef(ShapeDef shape) =>
        shape.Type switch
        {
            ShapeDef.ShapeType.Circle => new ShapeCircle(shape.Radius),
            ShapeDef.ShapeType.Ellipse => new ShapeEllipse(
                new Vec2(MathF.Max(shape.Radius, shape.RadiusX), MathF.Max(shape.Radius, shape.RadiusY))
            ),
            _ => throw new ArgumentOutOfRangeException(nameof(shape), shape.Type, "Unknown shape type"),
        };

    public float GetRenderedScale() => _character.Def.Scale * InstanceScale * _currentDynamicScale;

    public bool IsGiant() => _character.Def.Shape is not null && Body.EnclosingCircleRadius() > 1.5f * SizeLookup[CharacterSize.Huge];

    public float GetCharacterAreaDiameter() => 2 * Body.InscribedCircleRadius();

    public void GetHealthBarOffsets(out float offsetY, out float positionScale)
    {
        offsetY = OverrideHealthBarOffset ? HealthBarOffsetOverrideY : _character.Def.GetHealthBarOffsetY(_character.GetCurVariation());
        positionScale = OverrideHealthBarOffset ? 1 : InstanceScale;
    }

    public void ApplyDynamicScaleChange(float change)
    {
        if (_dynamicScaling is not null)
            _targetDynamicScale = MathTools.Clamp(
                _targetDynamicScale + change,
                _dynamicScaling.minDynamicScale,
                _dynamicScaling.maxDynamicScale
            );
    }

    public void Tick()
    {
        if (_dynamicScaling is null)
            return;
        if (_dynamicScaling.flatGrowthRate != 0)
            ApplyDynamicScaleChange(_dynamicScaling.flatGrowthRate * Ticker.Dt.Fixed);
        _currentDynamicScale +=
            (_targetDynamicScale - _currentDynamicScale) * Math.Clamp(Ticker.Dt.Fixed * _dynamicScaling.dynamicScalingSpeed, 0, 1);
    }

    /// <summary>Once a frame, on clients.</summary>
    public void Update()
    {
        if (UsesDynamicScaling)
            _character.Renderer.SetScale(GetRenderedScale());
    }

    public void Serialize(TypedBinaryWriter w)
    {
        if (UsesDynamicScaling)
            w.WriteFloat(_targetDynamicScale);
    }

    public void Deserialize(TypedBinaryReader r)
    {
        if (UsesDynamicScaling)
            _targetDynamicScale = r.ReadFloat();
    }
}
