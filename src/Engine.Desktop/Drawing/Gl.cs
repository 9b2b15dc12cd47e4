namespace Brightoak.Engine.Desktop;

/// <summary>The OpenGL calls that the renderer needs. <see cref="Load"/> fills them once a context exists.</summary>
internal static unsafe class Gl
{
    public const int Triangles = 4,
        Vendor = 0x1F00,
        RendererName = 0x1F01,
        Version = 0x1F02,
        DedicatedVideoMemoryNvx = 0x9047,
        TextureFreeMemoryAti = 0x87FC,
        UnsignedInt = 0x1405,
        UnsignedByte = 0x1401,
        Float = 0x1406,
        Rgba = 0x1908,
        Rgba8 = 0x8058,
        ArrayBuffer = 0x8892,
        ElementBuffer = 0x8893,
        StreamDraw = 0x88E0,
        StaticDraw = 0x88E4,
        Texture2D = 0x0DE1,
        Texture2DArray = 0x8C1A,
        MinFilter = 0x2801,
        MagFilter = 0x2800,
        WrapS = 0x2802,
        WrapT = 0x2803,
        Linear = 0x2601,
        Nearest = 0x2600,
        LinearOfNearestLevel = 0x2701,
        MaxLevel = 0x813D,
        ClampToEdge = 0x812F,
        Framebuffer = 0x8D40,
        ColorAttachment = 0x8CE0,
        ColorBit = 0x4000,
        ScissorTest = 0x0C11,
        BlendTest = 0x0BE2,
        DepthTest = 0x0B71,
        CullFace = 0x0B44,
        One = 1,
        OneMinusSourceAlpha = 0x0303,
        OneMinusSourceColor = 0x0301,
        TargetColor = 0x0306,
        Texture0 = 0x84C0,
        VertexShader = 0x8B31,
        FragmentShader = 0x8B30,
        LinkStatus = 0x8B82;

    public static delegate* unmanaged<int, byte*> GetString;
    public static delegate* unmanaged<int, int*, void> GetIntegerv;
    public static delegate* unmanaged<int, int, int, void*, void> DrawElements;
    public static delegate* unmanaged<int, nint, void*, int, void> BufferData;
    public static delegate* unmanaged<int, uint*, void> GenBuffers;
    public static delegate* unmanaged<int, uint*, void> DeleteBuffers;
    public static delegate* unmanaged<int, uint, void> BindBuffer;
    public static delegate* unmanaged<int, uint*, void> GenVertexArrays;
    public static delegate* unmanaged<int, uint*, void> DeleteVertexArrays;
    public static delegate* unmanaged<uint, void> BindVertexArray;
    public static delegate* unmanaged<uint, void> EnableAttribute;
    public static delegate* unmanaged<uint, int, int, byte, int, void*, void> Attribute;
    public static delegate* unmanaged<uint, void> UseProgram;
    public static delegate* unmanaged<int, int, void> Uniform1i;
    public static delegate* unmanaged<int, float, float, void> Uniform2f;
    public static delegate* unmanaged<int, float, float, float, float, void> Uniform4f;
    public static delegate* unmanaged<int, void> ActiveTexture;
    public static delegate* unmanaged<int, uint, void> BindTexture;
    public static delegate* unmanaged<int, uint*, void> GenTextures;
    public static delegate* unmanaged<int, uint*, void> DeleteTextures;
    public static delegate* unmanaged<int, int, int, void> TexParameter;
    public static delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void> TexImage2D;
    public static delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void> TexSubImage2D;
    public static delegate* unmanaged<int, int, int, int, int, int, int, int, int, void*, void> TexImage3D;
    public static delegate* unmanaged<int, int, int, int, int, int, int, int, int, int, void*, void> TexSubImage3D;
    public static delegate* unmanaged<int, uint*, void> GenFramebuffers;
    public static delegate* unmanaged<int, uint*, void> DeleteFramebuffers;
    public static delegate* unmanaged<int, uint, void> BindFramebuffer;
    public static delegate* unmanaged<int, int, uint, int, int, void> FramebufferLayer;
    public static delegate* unmanaged<int, int, int, int, int, int, void*, void> ReadPixels;
    public static delegate* unmanaged<int, int, int, int, void> Viewport;
    public static delegate* unmanaged<int, int, int, int, void> Scissor;
    public static delegate* unmanaged<int, void> Enable;
    public static delegate* unmanaged<int, void> Disable;
    public static delegate* unmanaged<int, int, void> BlendFunc;
    public static delegate* unmanaged<float, float, float, float, void> ClearColor;
    public static delegate* unmanaged<int, void> Clear;
    public static delegate* unmanaged<void> Finish;
    public static delegate* unmanaged<int, uint> CreateShader;
    public static delegate* unmanaged<uint, int, byte**, int*, void> ShaderSource;
    public static delegate* unmanaged<uint, void> CompileShader;
    public static delegate* unmanaged<uint, int, int*, byte*, void> GetShaderInfoLog;
    public static delegate* unmanaged<uint, void> DeleteShader;
    public static delegate* unmanaged<uint> CreateProgram;
    public static delegate* unmanaged<uint, uint, void> AttachShader;
    public static delegate* unmanaged<uint, void> LinkProgram;
    public static delegate* unmanaged<uint, int, int*, void> GetProgramiv;
    public static delegate* unmanaged<uint, byte*, int> GetUniformLocation;
    public static delegate* unmanaged<uint, void> DeleteProgram;

    /// <summary>Looks up the entry points of the current context.</summary>
    public static void Load(Func<string, nint> getProcAddress)
    {
        void* Entry(string name) => (void*)getProcAddress("gl" + name);

        GetString = (delegate* unmanaged<int, byte*>)Entry("GetString");
        GetIntegerv = (delegate* unmanaged<int, int*, void>)Entry("GetIntegerv");
        DrawElements = (delegate* unmanaged<int, int, int, void*, void>)Entry("DrawElements");
        BufferData = (delegate* unmanaged<int, nint, void*, int, void>)Entry("BufferData");
        GenBuffers = (delegate* unmanaged<int, uint*, void>)Entry("GenBuffers");
        DeleteBuffers = (delegate* unmanaged<int, uint*, void>)Entry("DeleteBuffers");
        BindBuffer = (delegate* unmanaged<int, uint, void>)Entry("BindBuffer");
        GenVertexArrays = (delegate* unmanaged<int, uint*, void>)Entry("GenVertexArrays");
        DeleteVertexArrays = (delegate* unmanaged<int, uint*, void>)Entry("DeleteVertexArrays");
        BindVertexArray = (delegate* unmanaged<uint, void>)Entry("BindVertexArray");
        EnableAttribute = (delegate* unmanaged<uint, void>)Entry("EnableVertexAttribArray");
        Attribute = (delegate* unmanaged<uint, int, int, byte, int, void*, void>)Entry("VertexAttribPointer");
        UseProgram = (delegate* unmanaged<uint, void>)Entry("UseProgram");
        Uniform1i = (delegate* unmanaged<int, int, void>)Entry("Uniform1i");
        Uniform2f = (delegate* unmanaged<int, float, float, void>)Entry("Uniform2f");
        Uniform4f = (delegate* unmanaged<int, float, float, float, float, void>)Entry("Uniform4f");
        ActiveTexture = (delegate* unmanaged<int, void>)Entry("ActiveTexture");
        BindTexture = (delegate* unmanaged<int, uint, void>)Entry("BindTexture");
        GenTextures = (delegate* unmanaged<int, uint*, void>)Entry("GenTextures");
        DeleteTextures = (delegate* unmanaged<int, uint*, void>)Entry("DeleteTextures");
        TexParameter = (delegate* unmanaged<int, int, int, void>)Entry("TexParameteri");
        TexImage2D = (delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void>)Entry("TexImage2D");
        TexSubImage2D = (delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void>)Entry("TexSubImage2D");
        TexImage3D = (delegate* unmanaged<int, int, int, int, int, int, int, int, int, void*, void>)Entry("TexImage3D");
        TexSubImage3D = (delegate* unmanaged<int, int, int, int, int, int, int, int, int, int, void*, void>)Entry("TexSubImage3D");
        GenFramebuffers = (delegate* unmanaged<int, uint*, void>)Entry("GenFramebuffers");
        DeleteFramebuffers = (delegate* unmanaged<int, uint*, void>)Entry("DeleteFramebuffers");
        BindFramebuffer = (delegate* unmanaged<int, uint, void>)Entry("BindFramebuffer");
        FramebufferLayer = (delegate* unmanaged<int, int, uint, int, int, void>)Entry("FramebufferTextureLayer");
        ReadPixels = (delegate* unmanaged<int, int, int, int, int, int, void*, void>)Entry("ReadPixels");
        Viewport = (delegate* unmanaged<int, int, int, int, void>)Entry("Viewport");
        Scissor = (delegate* unmanaged<int, int, int, int, void>)Entry("Scissor");
        Enable = (delegate* unmanaged<int, void>)Entry("Enable");
        Disable = (delegate* unmanaged<int, void>)Entry("Disable");
        BlendFunc = (delegate* unmanaged<int, int, void>)Entry("BlendFunc");
        ClearColor = (delegate* unmanaged<float, float, float, float, void>)Entry("ClearColor");
        Clear = (delegate* unmanaged<int, void>)Entry("Clear");
        Finish = (delegate* unmanaged<void>)Entry("Finish");
        CreateShader = (delegate* unmanaged<int, uint>)Entry("CreateShader");
        ShaderSource = (delegate* unmanaged<uint, int, byte**, int*, void>)Entry("ShaderSource");
        CompileShader = (delegate* unmanaged<uint, void>)Entry("CompileShader");
        GetShaderInfoLog = (delegate* unmanaged<uint, int, int*, byte*, void>)Entry("GetShaderInfoLog");
        DeleteShader = (delegate* unmanaged<uint, void>)Entry("DeleteShader");
        CreateProgram = (delegate* unmanaged<uint>)Entry("CreateProgram");
        AttachShader = (delegate* unmanaged<uint, uint, void>)Entry("AttachShader");
        LinkProgram = (delegate* unmanaged<uint, void>)Entry("LinkProgram");
        GetProgramiv = (delegate* unmanaged<uint, int, int*, void>)Entry("GetProgramiv");
        GetUniformLocation = (delegate* unmanaged<uint, byte*, int>)Entry("GetUniformLocation");
        DeleteProgram = (delegate* unmanaged<uint, void>)Entry("DeleteProgram");
    }
}
