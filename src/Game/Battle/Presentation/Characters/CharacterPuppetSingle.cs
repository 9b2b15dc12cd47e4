/*
 * Draws one character type on its own by driving a CharacterRenderer without a battle character or
 * an effect pool. Setup must run first: it looks up the definition, builds the renderer and asks
 * for a standing pose. After that OnUpdate runs the renderer once a frame, and GetSize reads the
 * stored definition.
 */
using CharacterAssets;
using static CharacterGo;

/// <summary>Shows a type of character standing, with its name, outside battles.</summary>
public sealed class CharacterPuppetSingle : Component
{
    public SpriteDrawer? shadowrender;
    public WorldLabel? NameText;

    private CharacterRenderer? _charRender;
    private CharacterDef? _def;
    private Proto.CharacterTypeId _id;

    public CharacterDef? Def => _def;

    public void Setup(Proto.CharacterTypeId typeId)
    {
        _id = typeId;
        var asset =
            NewCharacterAssets.Instance!.GetCharacterAsset(typeId, true)
            ?? throw new ArgumentException($"There is no character {typeId}", nameof(typeId));
        _def = asset.Def;
        _charRender = new CharacterRenderer(null, typeId, "", Transform, _def.Scale, Get<SpriteDrawer>(), shadowrender, true, null);
        _charRender.SetCenterOffsetForPuppet(_def.CenterOffsetX, _def.CenterOffsetY);
        _charRender.SetShadowOffsetY(_def.ShadowOffsetY);
        _charRender.SetAngle(310);
        _charRender.ColorRemapTexture = asset.ColorRemapTexture;
        // Sprites are set up only within the renderer's Update, so this request is stored and
        // takes effect in a later OnUpdate.
        _charRender.SetPose(AnimationId.Stand, _def.AnimationTable![AnimationId.Stand], 1, true, false);
        if (NameText is not null)
            NameText.Text = _id.ToString();
    }

    /// <summary>The largest of the character's size measures.</summary>
    public float GetSize()
    {
        // The lookup is the lower bound: 0.5 with a shape of radii 0.8 and 0.4 gives 0.8.
        var size = SizeComponent.SizeLookup[_def!.Size];
        foreach (var shape in (ReadOnlySpan<ShapeDef?>)[_def.DistanceFieldStamp, _def.Shape])
        {
            if (shape is not null)
                size = MathF.Max(size, MathF.Max(shape.RadiusX, shape.RadiusY));
        }
        return size;
    }

    protected override void OnUpdate() => _charRender?.Update();
}
