using System.Numerics;
using Raylib_cs;

namespace Wendmoor.Desktop.Drawing;

/// <summary>A compiled shader, which remembers the locations of its uniforms.</summary>
sealed unsafe class ShaderProgram(string vertexCode, string fragmentCode) : IDisposable
{
    readonly Shader shader = Compile("#version 330\n" + vertexCode, "#version 330\n" + fragmentCode);
    readonly Dictionary<string, int> locations = [];

    /// <summary>Compiles a shader, and logs an error if that fails.</summary>
    internal static Shader Compile(string vertexCode, string fragmentCode)
    {
        var compiled = Raylib.LoadShaderFromMemory(vertexCode, fragmentCode);
        // If a shader can't be compiled, its id is 0. If it can't be linked, raylib returns its default shader, which doesn't show anything here.
        if (compiled.Id == 0 || compiled.Id == Rlgl.GetShaderIdDefault()) Log.Error("A shader can't be compiled, so everything that it draws is missing");
        return compiled;
    }

    public void Use() => Rlgl.EnableShader(shader.Id);

    /// <summary>
    /// Sets a matrix. System.Numerics multiplies row vectors and raylib column vectors, so every matrix is transposed here and nowhere else.
    /// </summary>
    public void Set(string name, Matrix4x4 value) => Rlgl.SetUniformMatrix(GetLocation(name), Matrix4x4.Transpose(value));

    public void Set(string name, Vector4 value) => Rlgl.SetUniform(GetLocation(name), &value, (int)ShaderUniformDataType.Vec4, 1);
    public void Set(string name, Vector2 value) => Rlgl.SetUniform(GetLocation(name), &value, (int)ShaderUniformDataType.Vec2, 1);
    public void Set(string name, float value) => Rlgl.SetUniform(GetLocation(name), &value, (int)ShaderUniformDataType.Float, 1);

    /// <summary>Binds a texture to a slot directly, because raylib only does this for what it draws itself.</summary>
    public void Set(string name, int slot, uint texture)
    {
        Rlgl.ActiveTextureSlot(slot);
        Rlgl.EnableTexture(texture);
        Rlgl.SetUniform(GetLocation(name), &slot, (int)ShaderUniformDataType.Int, 1);
        Rlgl.ActiveTextureSlot(0);
    }

    int GetLocation(string name)
    {
        if (!locations.TryGetValue(name, out var location))
            locations[name] = location = Raylib.GetShaderLocation(shader, name);
        return location;
    }

    public void Dispose() => Raylib.UnloadShader(shader);
}
