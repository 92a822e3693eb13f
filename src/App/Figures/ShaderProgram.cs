using Raylib_cs;

namespace Crownmere.App;

/// <summary>A program on the graphics card whose settings are found by name once and then kept.</summary>
sealed unsafe class ShaderProgram
{
    readonly uint m_id;
    readonly Dictionary<string, int> m_places = [];

    public ShaderProgram(string vertex, string fragment)
    {
        using AnsiBuffer vertexText = new("#version 330\n" + vertex), fragmentText = new("#version 330\n" + fragment);
        m_id = Rlgl.LoadShaderCode(vertexText.AsPointer(), fragmentText.AsPointer());
    }

    public void Use() => Rlgl.EnableShader(m_id);

    // The program must be in use for all of these.

    public void Set(string name, float value) => Send(name, &value, ShaderUniformDataType.Float);

    public void Set(string name, Vector2 value) => Send(name, &value, ShaderUniformDataType.Vec2);

    public void Set(string name, Vector3 value) => Send(name, &value, ShaderUniformDataType.Vec3);

    public void Set(string name, Vector4 value) => Send(name, &value, ShaderUniformDataType.Vec4);

    public void Set(string name, SKColor value) =>
        Set(name, new Vector4(value.Red, value.Green, value.Blue, value.Alpha) / 255);

    /// <summary>Programs multiply with these from the left (vector * matrix), as System.Numerics does.</summary>
    public void Set(string name, ReadOnlySpan<Matrix4x4> values)
    {
        fixed (Matrix4x4* data = values) Rlgl.SetUniformMatrices(Place(name), data, values.Length);
    }

    /// <summary>Shows a texture to the program.</summary>
    public void Set(string name, int slot, uint texture)
    {
        Send(name, &slot, ShaderUniformDataType.Int);
        Rlgl.ActiveTextureSlot(slot);
        Rlgl.EnableTexture(texture);
        Rlgl.ActiveTextureSlot(0);
    }

    void Send(string name, void* value, ShaderUniformDataType type) => Rlgl.SetUniform(Place(name), value, (int)type, 1);

    int Place(string name)
    {
        if (m_places.TryGetValue(name, out var place)) return place;
        using var text = new AnsiBuffer(name);
        return m_places[name] = Rlgl.GetLocationUniform(m_id, text.AsPointer());
    }
}
