/*
 * Builds an OpenGL program from two sources in its constructor, which throws if linking fails, so
 * a finished instance holds a linked program. A stage that fails to compile is not caught by
 * itself: it makes the link fail, and the logs of both stages then go into the exception's
 * message.
 */
using System.Text;

namespace Brightoak.Engine.Desktop;

/// <summary>A linked vertex and fragment shader.</summary>
internal sealed unsafe class ShaderProgram : IDisposable
{
    private const int MaxLogLength = 2048;

    public ShaderProgram(string vertexSource, string fragmentSource)
    {
        Id = Gl.CreateProgram();
        var log = Attach(Gl.VertexShader, vertexSource) + Attach(Gl.FragmentShader, fragmentSource);
        Gl.LinkProgram(Id);
        int isLinked;
        Gl.GetProgramiv(Id, Gl.LinkStatus, &isLinked);
        if (isLinked == 0)
            throw new InvalidOperationException($"The graphics driver refuses the game's shader; OpenGL 3.3 is needed. {log}");
    }

    public uint Id { get; }

    public int UniformLocation(string name)
    {
        // GL reads the name up to a zero byte, which GetBytes doesn't add.
        fixed (byte* text = Encoding.UTF8.GetBytes(name + '\0'))
            return Gl.GetUniformLocation(Id, text);
    }

    public void Dispose() => Gl.DeleteProgram(Id);

    /// <summary>Compiles and attaches one stage, and returns the compiler's log.</summary>
    private string Attach(int stage, string source)
    {
        var shader = Gl.CreateShader(stage);
        fixed (byte* text = Encoding.UTF8.GetBytes(source + '\0'))
            Gl.ShaderSource(shader, 1, &text, null);
        Gl.CompileShader(shader);
        var log = stackalloc byte[MaxLogLength];
        int length;
        Gl.GetShaderInfoLog(shader, MaxLogLength, &length, log);
        Gl.AttachShader(Id, shader);
        // GL only marks an attached shader for deletion; it lives on until Dispose deletes the
        // program.
        Gl.DeleteShader(shader);
        return Encoding.UTF8.GetString(log, length);
    }
}
