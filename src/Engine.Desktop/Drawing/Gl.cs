using System.Runtime.InteropServices;
using Raylib_cs;

namespace Brightoak.Engine.Desktop;

/// <summary>
/// The OpenGL calls that the renderer needs. On every platform the native raylib library exports its loader's table
/// (variables named glad_gl*), which opening a window fills: touch this class only afterwards.
/// </summary>
internal static unsafe class Gl
{
    public const int Triangles = 4, UnsignedInt = 0x1405, UnsignedByte = 0x1401, Float = 0x1406, Rgba = 0x1908, Rgba8 = 0x8058,
        ArrayBuffer = 0x8892, ElementBuffer = 0x8893, StreamDraw = 0x88E0, StaticDraw = 0x88E4, Texture2D = 0x0DE1, Texture2DArray = 0x8C1A,
        MinFilter = 0x2801, MagFilter = 0x2800, WrapS = 0x2802, WrapT = 0x2803, Linear = 0x2601, Nearest = 0x2600, ClampToEdge = 0x812F,
        Framebuffer = 0x8D40, ColorAttachment = 0x8CE0, ColorBit = 0x4000, ScissorTest = 0x0C11, BlendTest = 0x0BE2, DepthTest = 0x0B71,
        CullFace = 0x0B44, One = 1, Zero = 0, OneMinusSourceAlpha = 0x0303, OneMinusSourceColor = 0x0301, TargetColor = 0x0306, Texture0 = 0x84C0;

    private static readonly nint s_library = NativeLibrary.Load("raylib", typeof(Raylib).Assembly, null);

    public static readonly delegate* unmanaged<int, int, int, void*, void> DrawElements = (delegate* unmanaged<int, int, int, void*, void>)Entry("DrawElements");
    public static readonly delegate* unmanaged<int, nint, void*, int, void> BufferData = (delegate* unmanaged<int, nint, void*, int, void>)Entry("BufferData");
    public static readonly delegate* unmanaged<int, uint*, void> GenBuffers = (delegate* unmanaged<int, uint*, void>)Entry("GenBuffers");
    public static readonly delegate* unmanaged<int, uint*, void> DeleteBuffers = (delegate* unmanaged<int, uint*, void>)Entry("DeleteBuffers");
    public static readonly delegate* unmanaged<int, uint, void> BindBuffer = (delegate* unmanaged<int, uint, void>)Entry("BindBuffer");
    public static readonly delegate* unmanaged<int, uint*, void> GenVertexArrays = (delegate* unmanaged<int, uint*, void>)Entry("GenVertexArrays");
    public static readonly delegate* unmanaged<int, uint*, void> DeleteVertexArrays = (delegate* unmanaged<int, uint*, void>)Entry("DeleteVertexArrays");
    public static readonly delegate* unmanaged<uint, void> BindVertexArray = (delegate* unmanaged<uint, void>)Entry("BindVertexArray");
    public static readonly delegate* unmanaged<uint, void> EnableAttribute = (delegate* unmanaged<uint, void>)Entry("EnableVertexAttribArray");
    public static readonly delegate* unmanaged<uint, int, int, byte, int, void*, void> Attribute = (delegate* unmanaged<uint, int, int, byte, int, void*, void>)Entry("VertexAttribPointer");
    public static readonly delegate* unmanaged<uint, void> UseProgram = (delegate* unmanaged<uint, void>)Entry("UseProgram");
    public static readonly delegate* unmanaged<int, int, void> Uniform1i = (delegate* unmanaged<int, int, void>)Entry("Uniform1i");
    public static readonly delegate* unmanaged<int, float, float, void> Uniform2f = (delegate* unmanaged<int, float, float, void>)Entry("Uniform2f");
    public static readonly delegate* unmanaged<int, float, float, float, float, void> Uniform4f = (delegate* unmanaged<int, float, float, float, float, void>)Entry("Uniform4f");
    public static readonly delegate* unmanaged<int, void> ActiveTexture = (delegate* unmanaged<int, void>)Entry("ActiveTexture");
    public static readonly delegate* unmanaged<int, uint, void> BindTexture = (delegate* unmanaged<int, uint, void>)Entry("BindTexture");
    public static readonly delegate* unmanaged<int, uint*, void> GenTextures = (delegate* unmanaged<int, uint*, void>)Entry("GenTextures");
    public static readonly delegate* unmanaged<int, uint*, void> DeleteTextures = (delegate* unmanaged<int, uint*, void>)Entry("DeleteTextures");
    public static readonly delegate* unmanaged<int, int, int, void> TexParameter = (delegate* unmanaged<int, int, int, void>)Entry("TexParameteri");
    public static readonly delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void> TexImage2D =
        (delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void>)Entry("TexImage2D");
    public static readonly delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void> TexSubImage2D =
        (delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void>)Entry("TexSubImage2D");
    public static readonly delegate* unmanaged<int, int, int, int, int, int, int, int, int, void*, void> TexImage3D =
        (delegate* unmanaged<int, int, int, int, int, int, int, int, int, void*, void>)Entry("TexImage3D");
    public static readonly delegate* unmanaged<int, int, int, int, int, int, int, int, int, int, void*, void> TexSubImage3D =
        (delegate* unmanaged<int, int, int, int, int, int, int, int, int, int, void*, void>)Entry("TexSubImage3D");
    public static readonly delegate* unmanaged<int, int, int, int, int, int, int, int, int, void> CopyTexSubImage3D =
        (delegate* unmanaged<int, int, int, int, int, int, int, int, int, void>)Entry("CopyTexSubImage3D");
    public static readonly delegate* unmanaged<int, uint*, void> GenFramebuffers = (delegate* unmanaged<int, uint*, void>)Entry("GenFramebuffers");
    public static readonly delegate* unmanaged<int, uint*, void> DeleteFramebuffers = (delegate* unmanaged<int, uint*, void>)Entry("DeleteFramebuffers");
    public static readonly delegate* unmanaged<int, uint, void> BindFramebuffer = (delegate* unmanaged<int, uint, void>)Entry("BindFramebuffer");
    public static readonly delegate* unmanaged<int, int, uint, int, int, void> FramebufferLayer = (delegate* unmanaged<int, int, uint, int, int, void>)Entry("FramebufferTextureLayer");
    public static readonly delegate* unmanaged<int, int, int, int, int, int, void*, void> ReadPixels = (delegate* unmanaged<int, int, int, int, int, int, void*, void>)Entry("ReadPixels");
    public static readonly delegate* unmanaged<int, int, int, int, void> Viewport = (delegate* unmanaged<int, int, int, int, void>)Entry("Viewport");
    public static readonly delegate* unmanaged<int, int, int, int, void> Scissor = (delegate* unmanaged<int, int, int, int, void>)Entry("Scissor");
    public static readonly delegate* unmanaged<int, void> Enable = (delegate* unmanaged<int, void>)Entry("Enable");
    public static readonly delegate* unmanaged<int, void> Disable = (delegate* unmanaged<int, void>)Entry("Disable");
    public static readonly delegate* unmanaged<int, int, void> BlendFunc = (delegate* unmanaged<int, int, void>)Entry("BlendFunc");
    public static readonly delegate* unmanaged<float, float, float, float, void> ClearColor = (delegate* unmanaged<float, float, float, float, void>)Entry("ClearColor");
    public static readonly delegate* unmanaged<int, void> Clear = (delegate* unmanaged<int, void>)Entry("Clear");
    public static readonly delegate* unmanaged<void> Finish = (delegate* unmanaged<void>)Entry("Finish");
    public static readonly delegate* unmanaged<int> GetError = (delegate* unmanaged<int>)Entry("GetError");

    private static void* Entry(string name) => *(void**)NativeLibrary.GetExport(s_library, "glad_gl" + name);
}
