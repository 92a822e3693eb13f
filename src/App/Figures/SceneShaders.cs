namespace Crownmere.App;

/// <summary>The programs that draw scenes, one for each layer.</summary>
static class SceneShaders
{
    /// <summary>Every corner of a mesh hangs on one bone, which takes it to its place in the scene.</summary>
    const string Bones = """
        layout(location = 0) in vec3 vertexAt; layout(location = 1) in vec3 vertexNormal; layout(location = 2) in vec3 vertexLine;
        layout(location = 3) in vec2 vertexPaint; layout(location = 4) in vec4 vertexSurface;
        uniform mat4 bones[29]; uniform mat4 seen;

        """;

    /// <summary>
    /// A figure between 1 (solid) and 0 (gone) falls to dust, so it needs no sorting. Solid ones have programs without this: where
    /// no dot can go missing, what lies hidden is never painted.
    /// </summary>
    const string Fade = """
        uniform float fade;
        void fallApart()
        {
            uvec2 at = uvec2(gl_FragCoord.xy);
            uint grain = (at.x * 2654435769u ^ at.y * 2246822519u) * 3266489917u;
            grain = (grain ^ grain >> 15) * 668265263u;
            if (fade < (float(grain >> 24) + 0.5) / 256.0) discard;
        }

        """;

    const string Solid = "void fallApart() { }\n";

    const string Haze = """
        uniform vec3 light; uniform vec3 eye;
        uniform vec4 haze;                          // colour of the distance; a = strength
        uniform vec3 hazeFrom;                      // starts and is full at these distances; beyond the last one there is only sky
        vec3 distant(vec3 c, vec3 place)
        {
            float far = distance(eye, place);
            return mix(c, haze.rgb, max(haze.a * smoothstep(hazeFrom.x, hazeFrom.y, far), smoothstep(hazeFrom.y, hazeFrom.z, far)));
        }

        """;

    /// <summary>How dark the figures make the ground.</summary>
    const string Shaded = """
        uniform sampler2D moving;
        float shadow(vec2 uv)
        {
            const vec2 step = vec2(0.0007, 0.0007);                                         // soft edges: two looks
            return (texture(moving, uv + step).r + texture(moving, uv - step).r) * 0.5
                * clamp((1.0 - max(abs(uv.x - 0.5), abs(uv.y - 0.5)) * 2.0) * 8.0, 0.0, 1.0);
        }

        """;

    /// <summary>The corners of two triangles that make a square, without any buffer.</summary>
    const string Corner = """
        vec2 corner() { return vec2((0x32 >> gl_VertexID) & 1, (0x2C >> gl_VertexID) & 1); }

        """;

    public static ShaderProgram Body(bool isSolid) => new(Bones + """
        uniform vec2 mood;                          // where the face lies: x = shift, y = end of the faces
        out vec2 paint; out vec3 normal; out vec3 place; out vec3 surface;
        void main()
        {
            mat4 bone = bones[int(vertexSurface.w)];
            paint = vertexPaint + vec2(vertexPaint.y < mood.y ? mood.x : 0.0, 0.0);
            normal = vertexNormal * mat3(bone);
            place = (vec4(vertexAt, 1.0) * bone).xyz;
            surface = vertexSurface.xyz / 255.0;
            gl_Position = vec4(place, 1.0) * seen;
        }
        """, Haze + (isSolid ? Solid : Fade) + """
        in vec2 paint; in vec3 normal; in vec3 place; in vec3 surface;      // surface: open to the light, shine, own light
        uniform sampler2D skin; uniform vec2 mood; uniform vec4 tint;
        uniform vec4 flash;                         // colour laid over the figure, less over its face; a = strength
        uniform vec4 rim;                           // light from behind; a = strength
        out vec4 color;
        void main()
        {
            fallApart();
            bool face = paint.y < mood.y;
            vec3 base = texture(skin, paint, face ? 0.0 : -8.0).rgb;                        // small faces blend, colour ramps never do
            base *= mix(vec3(1.0), tint.rgb, face ? tint.a : 1.0);
            vec3 n = normalize(normal), v = normalize(eye - place);
            float sun = dot(n, light) + (face ? 0.45 : 0.0);                // faces never fall into shadow
            float lit = smoothstep(-0.12, 0.22, sun);
            vec3 shade = mix(vec3(0.50, 0.45, 0.72), vec3(0.72, 0.66, 0.86), n.y * 0.5 + 0.5);
            vec3 c = base * mix(shade, vec3(1.06, 1.02, 0.95), lit);
            c += base * 0.16 * smoothstep(0.55, 0.85, sun);
            c *= mix(vec3(0.42, 0.34, 0.52), vec3(1.0), surface.x);

            vec3 mirror = reflect(-v, n);                                   // metal: a painted horizon, then a hard glint
            c *= mix(1.0, mix(0.66, 1.06, smoothstep(-0.15, 0.3, mirror.y)), surface.y);
            c += vec3(1.0, 0.95, 0.82) * surface.y * 0.75 * smoothstep(0.86, 0.93, dot(mirror, light));

            float edge = smoothstep(0.58, 0.78, 1.0 - max(dot(n, v), 0.0));
            c += rim.rgb * rim.a * edge * smoothstep(-0.2, 0.5, n.y) * (0.35 + 0.65 * lit);
            c = mix(c, base * 1.25 + 0.18 * edge, surface.z);
            color = vec4(mix(distant(c, place), flash.rgb, flash.a * (face ? 0.3 : 1.0)), 1.0);
        }
        """);

    /// <summary>The mesh once more, grown by a few pixels. Drawn without its front faces, only a rim of it shows.</summary>
    public static ShaderProgram Line(bool isSolid) => new(Bones + """
        uniform vec3 line;                          // x = width in pixels, yz = size of the picture
        out vec2 paint;
        void main()
        {
            mat4 bone = bones[int(vertexSurface.w)];
            paint = vertexPaint;
            gl_Position = vec4((vec4(vertexAt, 1.0) * bone).xyz, 1.0) * seen;
            vec2 way = (vec4(vertexLine * mat3(bone), 0.0) * seen).xy * line.yz;
            gl_Position.z += 0.0005 * gl_Position.w;                        // never before the surface that it surrounds
            gl_Position.xy += way / max(length(way), 0.0001) * line.x * 2.0 / line.yz * gl_Position.w;
        }
        """, (isSolid ? Solid : Fade) + """
        in vec2 paint; uniform sampler2D skin; uniform vec4 flash; out vec4 color;
        void main()
        {
            fallApart();
            color = vec4(mix(textureLod(skin, paint, 0.0).rgb * 0.22 + vec3(0.05, 0.02, 0.09), flash.rgb, flash.a * 0.7), 1.0);
        }
        """);

    /// <summary>Presses figures flat onto the ground, away from the light.</summary>
    public static ShaderProgram Shadow() => new(Bones + """
        uniform vec3 light; uniform float reach;    // half the width of the painted floor
        void main()
        {
            vec3 at = (vec4(vertexAt, 1.0) * bones[int(vertexSurface.w)]).xyz;
            gl_Position = vec4((at.xz - light.xz * max(at.y, 0.0) / light.y) / reach, 0.0, 1.0);
        }
        """, """
        uniform float fade; out vec4 color;
        void main() { color = vec4(fade); }
        """);

    /// <summary>A part of the ground. Shadows of figures cost a third of it, so most of it is drawn without.</summary>
    public static ShaderProgram Ground(bool isShaded) => new(Corner + """
        uniform mat4 seen; uniform vec4 part;       // left, near, right, far
        uniform float lower;                        // lies so much behind what was drawn before, and leaves that as it is
        out vec3 place;
        void main()
        {
            place = vec3(mix(part.xy, part.zw, corner()), 0.0).xzy;
            gl_Position = vec4(place, 1.0) * seen;
            gl_Position.z += lower * gl_Position.w;
        }
        """, Haze + (isShaded ? Shaded : "float shadow(vec2 uv) { return 0.0; }\n") + """
        in vec3 place; uniform float reach; uniform sampler2D floor; out vec4 color;
        void main()
        {
            vec2 uv = place.xz / reach * 0.5 + 0.5;
            vec4 c = texture(floor, uv);
            c.rgb *= mix(vec3(1.06, 1.02, 0.95), vec3(0.46, 0.40, 0.66), max(shadow(uv), c.a) * 0.85);
            color = vec4(distant(c.rgb, place), 1.0);
        }
        """);

    /// <summary>
    /// All of a floor that never changes: it turns into grass and darkens towards its ends, and alpha holds the shadows of scenery.
    /// </summary>
    public static ShaderProgram Floor() => new(WholePicture, """
        in vec2 uv; uniform vec4 grass; uniform sampler2D painted; uniform sampler2D still; out vec4 color;
        void main()
        {
            vec2 at = uv * 2.0 - 1.0;
            float beyond = smoothstep(0.86, 0.99, max(abs(at.x), abs(at.y)));
            vec3 c = mix(texture(painted, uv).rgb, grass.rgb, beyond) * mix(1.0, 0.62, smoothstep(0.55, 1.0, length(at)));
            color = vec4(c, texture(still, uv).r * (1.0 - beyond));
        }
        """);

    public static ShaderProgram Effects() => new("""
        layout(location = 0) in vec3 vertexAt; layout(location = 1) in vec2 vertexShape; layout(location = 2) in vec4 vertexColor;
        uniform mat4 seen; out vec2 uv; out vec4 tint;
        void main() { uv = vertexShape; tint = vertexColor; gl_Position = vec4(vertexAt, 1.0) * seen; }
        """, """
        in vec2 uv; in vec4 tint; uniform sampler2D shapes; out vec4 color;
        void main()
        {
            vec4 t = texture(shapes, uv);                                    // r = hot, g = solid, a = shape
            color = vec4((tint.rgb * (t.a - t.r) + t.r) * tint.a, t.g * tint.a);
        }
        """);

    /// <summary>Light that was painted smaller, at its place between the figures.</summary>
    public static ShaderProgram Backlight() => new(WholePicture, """
        in vec2 uv; uniform sampler2D picture; out vec4 color;
        void main() { color = texture(picture, uv); }
        """);

    /// <summary>Night over everything that is drawn so far.</summary>
    public static ShaderProgram Dim() => new(WholePicture, """
        uniform float dim; out vec4 color;
        void main() { color = vec4(vec3(0.10, 0.05, 0.18) * dim, dim); }
        """);

    /// <summary>Puts a finished picture in its place.</summary>
    public static ShaderProgram Show() => new(Placed, """
        in vec2 uv; uniform sampler2D picture; uniform float alpha; out vec4 color;
        void main() { color = texture(picture, uv) * alpha; }
        """);

    /// <summary>
    /// Puts the finished picture of a battlefield in its place: sunlight from the upper left, dark corners, so that the middle draws the
    /// eye.
    /// </summary>
    public static ShaderProgram ShowGraded() => new(Placed, """
        in vec2 uv; uniform sampler2D picture; uniform float alpha; out vec4 color;
        void main()
        {
            vec2 at = vec2(uv.x, 1.0 - uv.y) * vec2(0.95, 1.68);
            float corner = 0.62 * clamp((distance(at, vec2(0.475, 0.79)) - 0.55) / 0.45, 0.0, 1.0);
            float far = distance(at, vec2(0.05, -0.05)) / 1.1;
            vec3 sun = far < 0.5 ? mix(vec3(0.41, 0.34, 0.19), vec3(0.115, 0.065, 0.02), far * 2.0)
                : mix(vec3(0.115, 0.065, 0.02), vec3(0.0), min(far * 2.0 - 1.0, 1.0));
            vec3 graded = min(texture(picture, uv).rgb * (1.0 - corner) + vec3(0.17, 0.11, 0.24) * corner + sun, vec3(1.0));
            color = vec4(graded, 1.0) * alpha;
        }
        """);

    /// <summary>One step of a soft picture, along one axis.</summary>
    public static ShaderProgram Blur() => new(WholePicture, """
        in vec2 uv; uniform sampler2D picture; uniform vec2 way; uniform vec4 tint; out vec4 color;
        void main()
        {
            vec4 sum = texture(picture, uv) * 0.227;
            sum += (texture(picture, uv + way * 1.38) + texture(picture, uv - way * 1.38)) * 0.316;
            sum += (texture(picture, uv + way * 3.23) + texture(picture, uv - way * 3.23)) * 0.07;
            color = vec4(sum.rgb * tint.rgb, 1.0);
        }
        """);

    const string Placed = Corner + """
        uniform vec4 box;                           // left, bottom, right, top on the screen, from -1 to 1
        out vec2 uv;
        void main()
        {
            uv = corner();
            gl_Position = vec4(mix(box.xy, box.zw, uv), 0.0, 1.0);
        }
        """;

    /// <summary>One triangle that covers everything, or all that is farther away than its depth.</summary>
    const string WholePicture = """
        uniform float depth; out vec2 uv;
        void main()
        {
            uv = vec2(gl_VertexID == 1 ? 2.0 : 0.0, gl_VertexID == 2 ? 2.0 : 0.0);
            gl_Position = vec4(uv * 2.0 - 1.0, depth, 1.0);
        }
        """;
}
