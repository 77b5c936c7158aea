using System.Numerics;
using Nelvora.Engine.Drawing;
using Raylib_cs;

namespace Nelvora.Engine.Boards;

/// <summary>One of the board's shaders with its settings by name.</summary>
internal sealed unsafe class BoardShader : IDisposable
{
    private readonly Shader _shader;
    private readonly Dictionary<string, int> _places = [];

    /// <summary>
    /// With isLitInCorners, the lamp's light is computed for each corner instead of each pixel, for small things. With isSwollen, the mesh is
    /// enlarged on all sides.
    /// </summary>
    public BoardShader(string file, string? defined = null, bool isLitInCorners = false, bool isSwollen = false) =>
        _shader = Raylib.LoadShaderFromMemory(
            ShaderFile.Read("board.vert", isLitInCorners ? "LIT_IN_CORNERS" : isSwollen ? "SWOLLEN" : null), ShaderFile.Read(file, defined));

    public void Use() => Rlgl.EnableShader(_shader.Id);

    public void Set(string name, float value) => Rlgl.SetUniform(At(name), &value, (int)ShaderUniformDataType.Float, 1);
    public void Set(string name, Vector2 value) => Rlgl.SetUniform(At(name), &value, (int)ShaderUniformDataType.Vec2, 1);
    public void Set(string name, Vector3 value) => Rlgl.SetUniform(At(name), &value, (int)ShaderUniformDataType.Vec3, 1);
    public void Set(string name, Vector4 value) => Rlgl.SetUniform(At(name), &value, (int)ShaderUniformDataType.Vec4, 1);
    public void Set(string name, Color value) => Set(name, new Vector3(value.R, value.G, value.B));

    public void Set(string name, Matrix4x4 value) => Rlgl.SetUniformMatrix(At(name), value);

    public void Texture(string name, int slot, uint texture)
    {
        Rlgl.ActiveTextureSlot(slot);
        Rlgl.EnableTexture(texture);
        Rlgl.SetUniform(At(name), &slot, (int)ShaderUniformDataType.Int, 1);
        Rlgl.ActiveTextureSlot(0);
    }

    public void Dispose() => Raylib.UnloadShader(_shader);

    private int At(string name) => _places.TryGetValue(name, out var place) ? place : _places[name] = Raylib.GetShaderLocation(_shader, name);
}
