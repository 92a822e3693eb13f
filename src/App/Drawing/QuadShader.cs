/*
 * Compiles one vertex stage with one of two fragment stages, and sets their uniforms for a batch.
 * The constructor looks up the uniform locations once; Use binds the program and fills them in,
 * and quads drawn after that run through it. Colours are multiplied by alpha from the vertex stage
 * on, and the later steps keep to that.
 */
using Raylib_cs;

namespace Crownmere.App;

/// <summary>
/// The program for quads on the graphics card. A second form of it can also turn grey, brighten and fade at the clip's edges.
/// </summary>
sealed unsafe class QuadShader : IDisposable
{
    /// <summary>
    /// Colour is multiplied by the full alpha before cover scales alpha alone, so with cover 0 a
    /// quad keeps its light but ends with an alpha of 0.
    /// </summary>
    const string Vertex = """
        #version 330
        in vec2 vertexPosition; in vec2 vertexTexCoord; in vec4 vertexColor;
        uniform vec4 view;                          // from design units to the screen: xy = scale, zw = shift
        uniform float cover;                        // 1 hides what lies below, 0 only adds light
        out vec2 uv; out vec2 place; out vec4 tint;
        void main()
        {
            uv = vertexTexCoord;
            place = vertexPosition;
            tint = vec4(vertexColor.rgb * vertexColor.a, vertexColor.a * cover);
            gl_Position = vec4(vertexPosition * view.xy + view.zw, 0.0, 1.0);
        }
        """;

    const string Plain = """
        #version 330
        in vec2 uv; in vec4 tint;
        uniform sampler2D page;
        out vec4 color;
        void main() { color = texture(page, uv) * tint; }
        """;

    /// <summary>
    /// Brightening is capped at alpha, which a premultiplied colour must not exceed: at alpha 1,
    /// 0.5 becomes 0.72, while 0.9 stops at 1. The edge fade divides the distance to the nearest
    /// side by softness, so 2 units inside with softness 8 leaves a quarter.
    /// </summary>
    const string Rich = """
        #version 330
        in vec2 uv; in vec2 place; in vec4 tint;
        uniform sampler2D page;
        uniform vec2 mood;                          // x = grey, y = bright
        uniform vec4 clip;
        uniform float softness;
        out vec4 color;
        void main()
        {
            vec4 c = texture(page, uv) * tint;
            c.rgb = mix(c.rgb, vec3(dot(c.rgb, vec3(0.27, 0.54, 0.12))), mood.x);
            c.rgb = mix(c.rgb, min(c.rgb * 1.3 + 0.07 * c.a, vec3(c.a)), mood.y);
            vec2 inside = min(place - clip.xy, clip.zw - place) / softness;
            color = c * clamp(min(inside.x, inside.y), 0.0, 1.0);
        }
        """;

    readonly uint m_id;
    readonly int m_view, m_cover, m_mood, m_clip, m_softness;

    public QuadShader(bool rich)
    {
        using AnsiBuffer vertex = new(Vertex), fragment = new(rich ? Rich : Plain);
        m_id = Rlgl.LoadShaderCode(vertex.AsPointer(), fragment.AsPointer());
        (m_view, m_cover, m_mood, m_clip, m_softness) = (Find("view"), Find("cover"), Find("mood"), Find("clip"), Find("softness"));
    }

    public void Use(Vector4 view, Batch batch)
    {
        // Uniforms go to the bound program, so this must come before the first Set.
        Rlgl.EnableShader(m_id);
        Set(m_view, view, ShaderUniformDataType.Vec4);
        Set(m_cover, batch.Blend == Blend.Add ? 0f : 1f, ShaderUniformDataType.Float);
        // The plain form has no such uniform, so its location is -1 and the rest is skipped.
        if (m_mood < 0) return;
        Set(m_mood, new Vector2(batch.Blend == Blend.Grey ? 1 : 0, batch.Blend == Blend.Bright ? 1 : 0), ShaderUniformDataType.Vec2);
        Set(m_clip, batch.Clip, ShaderUniformDataType.Vec4);
        // Keeps the shader from dividing by zero; a softness of 0 gives a practically hard edge.
        Set(m_softness, Math.Max(batch.Softness, .001f), ShaderUniformDataType.Float);
    }

    public void Dispose() => Rlgl.UnloadShaderProgram(m_id);

    static void Set<T>(int place, T value, ShaderUniformDataType type) where T : unmanaged => Rlgl.SetUniform(place, &value, (int)type, 1);

    int Find(string name)
    {
        using var text = new AnsiBuffer(name);
        return Rlgl.GetLocationUniform(m_id, text.AsPointer());
    }
}
