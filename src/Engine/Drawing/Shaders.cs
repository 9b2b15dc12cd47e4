/*
 * Lists the known shaders with their parameters and hands out a number for each parameter name.
 * Ids are given on first request and kept for the life of the process, so they depend on the order
 * of requests and should not be stored.
 */
namespace Brightoak.Engine;

/// <summary>The shaders that materials can ask for, by name, and the names of their parameters.</summary>
public static class Shaders
{
    /// <summary>
    /// Must stay above the id fields below: static fields are initialised in textual order, and
    /// PropertyId uses this dictionary.
    /// </summary>
    private static readonly Dictionary<string, int> s_ids = [];
    private static readonly string[] s_common = ["_Color", "_MainTex", "_Flash"];
    private static readonly Dictionary<string, string[]> s_shaders = new()
    {
        ["Sprite"] = ["_FrozenMat", "_FrozenFade", "_EnragedFade", "_RemapTex", "_WetDry"],
        ["SplitAlpha"] = ["_AlphaChannel"],
        ["Map/NormalShader"] = ["_SrcBlend", "_DstBlend", "_BlendOp"],
        ["Map/DecalShader"] = ["_SrcBlend", "_DstBlend", "_BlendOp"],
        ["ScrollParticle"] = ["_SrcBlend", "_DstBlend", "_BlendOp"],
        ["Spot"] = ["_MinMaxDist"],
        ["VertexColor"] = [],
        ["Morrowen/DebugDraw/TextShaderTransparent"] = ["_BackgroundColor", "_Alpha"],
        ["Morrowen/DebugDraw/TextShaderOpaque"] = ["_BackgroundColor"],
        ["Morrowen/DebugDraw/GraphShader"] = ["_BaseColor", "_Constants"],
    };

    internal static readonly int ColorId = PropertyId("_Color"),
        MainTexture = PropertyId("_MainTex"),
        Flash = PropertyId("_Flash"),
        FrozenFade = PropertyId("_FrozenFade"),
        EnragedFade = PropertyId("_EnragedFade"),
        RemapTexture = PropertyId("_RemapTex"),
        WetDry = PropertyId("_WetDry"),
        AlphaChannel = PropertyId("_AlphaChannel"),
        MinMaxDist = PropertyId("_MinMaxDist"),
        SourceBlend = PropertyId("_SrcBlend"),
        TargetBlend = PropertyId("_DstBlend"),
        BackgroundColor = PropertyId("_BackgroundColor"),
        Alpha = PropertyId("_Alpha"),
        BaseColor = PropertyId("_BaseColor"),
        Constants = PropertyId("_Constants");

    public static bool IsKnown(string shader) => s_shaders.ContainsKey(shader);

    /// <summary>Returns an id for a parameter's name, which is faster to look up.</summary>
    public static int PropertyId(string name)
    {
        // A Dictionary must not be read while another thread adds to it, so lookups lock too.
        lock (s_ids)
        {
            if (!s_ids.TryGetValue(name, out var id))
                s_ids[name] = id = s_ids.Count + 1;
            return id;
        }
    }

    /// <summary>
    /// The common parameters count for any shader name, even an unknown one; others need a listed
    /// shader.
    /// </summary>
    internal static bool Has(string shader, string property) =>
        Array.IndexOf(s_common, property) >= 0 || s_shaders.TryGetValue(shader, out var names) && Array.IndexOf(names, property) >= 0;
}
