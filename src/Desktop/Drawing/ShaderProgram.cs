using System.Numerics;
using System.Text;
using Raylib_cs;
using Color = Brambello.Engine.Drawing.Color;

namespace Brambello.Desktop.Drawing;

/// <summary>A shader whose values are set by name, while it is in use. Matrices multiply from the right, as they do in C#.</summary>
internal sealed unsafe class ShaderProgram : IDisposable
{
    private readonly Dictionary<string, int> places = [];
    private readonly uint program;

    public ShaderProgram(string vertexSource, string fragmentSource)
    {
        fixed (byte* vertex = Text(vertexSource), fragment = Text(fragmentSource)) program = Rlgl.LoadShaderCode((sbyte*)vertex, (sbyte*)fragment);
    }

    public void Use() => Rlgl.EnableShader(program);

    public void Set(string name, int value) => Rlgl.SetUniform(Place(name), &value, (int)ShaderUniformDataType.Int, 1);
    public void Set(string name, Vector4 value) => Rlgl.SetUniform(Place(name), &value, (int)ShaderUniformDataType.Vec4, 1);
    public void Set(string name, Color value) => Set(name, new Vector4(value.R, value.G, value.B, value.A));
    public void Set(string name, in Matrix4x4 value) => Rlgl.SetUniformMatrix(Place(name), value);

    public void Dispose() => Rlgl.UnloadShaderProgram(program);

    private int Place(string name)
    {
        if (places.TryGetValue(name, out int place)) return place;
        fixed (byte* text = Text(name)) return places[name] = Rlgl.GetLocationUniform(program, (sbyte*)text);
    }

    private static byte[] Text(string text) => Encoding.UTF8.GetBytes(text + "\0");
}
