using System.Numerics;
using Silk.NET.OpenGL;
using Color = Brambello.Engine.Drawing.Color;

namespace Brambello.Desktop.Drawing;

/// <summary>A shader whose values are set by name, while it is in use. Matrices multiply from the right, as they do in C#.</summary>
internal sealed unsafe class ShaderProgram : IDisposable
{
    private readonly Dictionary<string, int> places = [];
    private readonly GL gl;
    private readonly uint program;

    public ShaderProgram(GL gl, string vertexSource, string fragmentSource)
    {
        this.gl = gl;
        program = gl.CreateProgram();
        Attach(ShaderType.VertexShader, vertexSource);
        Attach(ShaderType.FragmentShader, fragmentSource);
        gl.LinkProgram(program);
        if (gl.GetProgram(program, ProgramPropertyARB.LinkStatus) == 0)
            throw Refusal(gl.GetProgramInfoLog(program));
    }

    public void Use() => gl.UseProgram(program);

    public void Set(string name, int value) => gl.Uniform1(Place(name), value);
    public void Set(string name, Vector2 value) => gl.Uniform2(Place(name), value.X, value.Y);
    public void Set(string name, Vector4 value) => gl.Uniform4(Place(name), value.X, value.Y, value.Z, value.W);
    public void Set(string name, Color value) => gl.Uniform4(Place(name), value.R, value.G, value.B, value.A);
    public void Set(string name, Matrix4x4 value) => gl.UniformMatrix4(Place(name), count: 1, transpose: true, &value.M11);

    public void Dispose() => gl.DeleteProgram(program);

    private static IOException Refusal(string reason) => new($"The graphics card refuses a shader: {reason}");

    private void Attach(ShaderType type, string source)
    {
        uint shader = gl.CreateShader(type);
        gl.ShaderSource(shader, source);
        gl.CompileShader(shader);
        if (gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0)
            throw Refusal(gl.GetShaderInfoLog(shader));

        gl.AttachShader(program, shader);

        // It lives on for as long as the program does.
        gl.DeleteShader(shader);
    }

    private int Place(string name) => places.TryGetValue(name, out int place) ? place : places[name] = gl.GetUniformLocation(program, name);
}
