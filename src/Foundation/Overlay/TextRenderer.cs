/*
 * Builds text meshes from a font texture and the materials to draw them with. GenerateMesh counts
 * the geometry, has GenerateMeshAdditive fill buffers that later calls reuse, and passes the used
 * part to the mesh. Text and accent colours live in the vertices, the background in both vertices
 * and material, so a changed styling can call for a new mesh as well as UpdateMaterial. The
 * DrawTextQuick methods use a throwaway mesh and the renderer's own material.
 */
namespace Morrowen.DebugDraw;

/// <summary>Turns texts into meshes of a bitmap font, with a frame around each line.</summary>
public sealed partial class TextRenderer : SubDrawerBase
{
    public const int HPad = 4;
    public const int VPad = 4;
    public const int MaxVertices = 65536;
    public const int MaxIndices = 65536;
    public const string ShaderNameTransparent = "Morrowen/DebugDraw/TextShaderTransparent";
    public const string ShaderNameOpaque = "Morrowen/DebugDraw/TextShaderOpaque";

    private const int InvalidGlyphReplacementIndex = 1;
    private const int LastGlyph = 127;

    private static readonly TextStyling s_defaultStyling = new();

    private readonly Texture _fontTex;
    private readonly Vec2i _glyphSize;
    private readonly Material _immediateModeMaterial;
    private TextStyling? _immediateModeTextStyling;
    private Vec3[] _vertices = [];
    private int[] _triangles = [];
    private Vec2[] _uv = [];
    private Color32[] _colors = [];

    public TextRenderer(FontParameters? font, int nativeFontSizeMultiple)
    {
        _fontTex = font?.FontTex ?? throw new ArgumentException("No texture supplied");
        _glyphSize = font.GlyphSize;
        // With cells 8 high and a multiple of 2, the size is 16 and NativeLineHeight is 24.
        NativeFontSize = nativeFontSizeMultiple * _glyphSize.y;
        // CreateMaterial reads _fontTex, so that has to be set before.
        _immediateModeMaterial = CreateMaterial(null);
    }

    public int NativeFontSize { get; }
    public int NativeLineHeight => NativeFontSize + 2 * VPad;

    /// <summary>Fills a mesh with a text whose upper left corner is (x, y). A text that is too long leaves the mesh as it is.</summary>
    public void GenerateMesh(ReadOnlyString text, TextStyling? styling, int x, int y, int z, Mesh mesh)
    {
        var (glyphs, lines) = CountGlyphs(text);
        // One quad for each glyph and four for each line's frame, at 4 vertices and 6 indices a
        // quad.
        var vertexCount = 4 * glyphs + 16 * lines;
        var indexCount = 6 * glyphs + 24 * lines;
        // With 1.5 indices to a vertex the index limit is met first: a single line can hold 10918
        // glyphs, which take 65532 indices.
        if (vertexCount >= MaxVertices || indexCount >= MaxIndices)
        {
            EngineLog.Write(LogLevel.Warning, "[DebugDraw] Too much geometry required for debug text");
            return;
        }
        // The fixed ratio of indices to vertices means that room for the vertices implies room for
        // the indices.
        if (_vertices.Length < vertexCount)
        {
            _vertices = new Vec3[vertexCount];
            _uv = new Vec2[vertexCount];
            _colors = new Color32[vertexCount];
            _triangles = new int[indexCount];
        }

        GenerateMeshAdditive(text, styling, _vertices, _uv, _colors, 0, _triangles, 0, x, y, z);
        // Old triangles could point past the vertices of a shorter text.
        mesh.Clear();
        // The buffers only grow, so data of an earlier, longer text may follow after the count.
        mesh.SetVertices(_vertices.AsSpan(0, vertexCount));
        mesh.SetTriangles(_triangles.AsSpan(0, indexCount));
        mesh.SetUv(_uv.AsSpan(0, vertexCount));
        mesh.SetColors(_colors.AsSpan(0, vertexCount));
        mesh.Name = "Morrowen Debug Bitmap Text";
    }

    public void FillMesh(ReadOnlyString text, TextStyling? styling, int x, int y, int z, Mesh mesh) =>
        GenerateMesh(text, styling, x, y, z, mesh);

    /// <summary>A code without a cell gives the replacement cell if that is asked for, and otherwise an empty rectangle.</summary>
    public Rect GetGlyphUv(int code, bool replaceInvalid) =>
        code is >= 1 and <= LastGlyph ? CalcGlyphUv(code)
        : replaceInvalid ? CalcGlyphUv(InvalidGlyphReplacementIndex)
        : default;

    public Material CreateMaterial(TextStyling? styling)
    {
        var style = styling ?? s_defaultStyling;
        // The opaque shader is chosen only if the overall alpha and all three colours are fully
        // opaque.
        var isTransparent = style.Alpha < 1 || style.BackgroundColor.a != 255 || style.TextColor.a != 255 || style.AccentColor.a != 255;
        var material = new Material(isTransparent ? ShaderNameTransparent : ShaderNameOpaque) { MainTexture = _fontTex };
        UpdateMaterial(style, material);
        return material;
    }

    /// <summary>
    /// Leaves the material's shader as it is: a styling that turns transparent needs a new material
    /// from CreateMaterial.
    /// </summary>
    public static void UpdateMaterial(TextStyling? styling, Material material)
    {
        styling ??= s_defaultStyling;
        material.Set("_BackgroundColor", styling.BackgroundColor);
        if (material.HasProperty("_Alpha"))
            material.Set("_Alpha", styling.Alpha);
    }

    public void SetImmediateModeSettings(TextStyling? styling)
    {
        // Holds the reference, so later changes to the styling reach the next mesh, but the
        // material only through another call.
        _immediateModeTextStyling = styling;
        UpdateMaterial(styling, _immediateModeMaterial);
    }

    /// <summary>Draws at once; works only inside the camera's <see cref="Camera.AfterRender"/>.</summary>
    public void DrawTextQuickWorld(ReadOnlyString text, Camera camera, Vec3 position)
    {
        var mesh = new Mesh();
        GenerateMesh(text, _immediateModeTextStyling, 0, 0, 0, mesh);
        // The mesh is built at the origin, so position becomes the upper left corner of the text.
        camera.DrawMesh(mesh, Matrix4.Translate(position), _immediateModeMaterial);
        Destroy(mesh);
    }

    /// <summary>The same at a point of the camera's viewport, from 0 to 1.</summary>
    public void DrawTextQuickViewport(ReadOnlyString text, Camera camera, float x, float y)
    {
        // For a viewport that starts at 0.5 and is 0.5 wide, on a screen of 1920 pixels, x = 0.5
        // gives 1440. The depth lies just beyond the near plane.
        var pixel = new Vec3(
            (camera.Viewport.x + x * camera.Viewport.width) * Screen.Width,
            (camera.Viewport.y + y * camera.Viewport.height) * Screen.Height,
            camera.Near + 0.001f
        );
        DrawTextQuickWorld(text, camera, camera.ScreenToWorld(pixel));
    }

    /// <summary>
    /// The font texture is left to its owner.
    /// </summary>
    protected override void DisposeInternal(bool disposing) => Release(_immediateModeMaterial, disposing, "Material not destroyed");

    private Rect CalcGlyphUv(int code)
    {
        float width = _fontTex.Width;
        float height = _fontTex.Height;
        // In 96 x 64 pixels with cells of 6 x 8, 'A' (65) is in row 4, column 1. Rows count from
        // the top but texture coordinates from the bottom, so its y is (64 - 40) / 64 = 0.375.
        var (row, column) = Math.DivRem(code, _fontTex.Width / _glyphSize.x);
        return new Rect(
            column * _glyphSize.x / width,
            (height - _glyphSize.y * (row + 1)) / height,
            _glyphSize.x / width,
            _glyphSize.y / height
        );
    }
}
