namespace Brambello.Desktop.Drawing;

/// <summary>
/// The shaders for models. Their textures bring their own shading, so light only adds a little to it; it is worked out
/// for each vertex, which is enough on round things and leaves little to do for each pixel.
/// </summary>
internal static class ModelShaders
{
    public const string Vertex = """
        #version 330
        layout(location = 0) in vec3 position;
        layout(location = 1) in vec3 normal;
        layout(location = 2) in vec2 uv;
        layout(location = 3) in vec4 color;
        uniform mat4 toWorld, toClip, toShadow;
        uniform vec4 eye, rays, sun, ambient, haze, hazeRange, tint, gloss;
        out vec4 at; // on the texture, and on the shadow map
        out vec4 times;
        out vec3 plus;
        void main() {
            vec4 place = vec4(position, 1.0) * toWorld;
            vec3 n = normalize((vec4(normal, 0.0) * toWorld).xyz), toEye = eye.xyz - place.xyz;
            float far = smoothstep(hazeRange.x, hazeRange.y, length(toEye));
            float lit = 0.5 - 0.5 * dot(n, rays.xyz);
            float shine = pow(max(dot(n, normalize(normalize(toEye) - rays.xyz)), 0.0), 14.0);
            vec3 light = (ambient.rgb * 1.4 + sun.rgb * 0.38 * lit) * tint.rgb * (1.0 - far);
            at = vec4(uv, (place * toShadow).xy * 0.5 + 0.5);
            times = vec4(light * (1.0 - color.a), 1.0) * tint.a;
            plus = (light * color.rgb * color.a + sun.rgb * shine * gloss.x + haze.rgb * far) * tint.a;
            gl_Position = place * toClip;
        }
        """;

    public const string Toy = """
        #version 330
        in vec4 at;
        in vec4 times;
        in vec3 plus;
        uniform sampler2D picture;
        out vec4 color;
        void main() { color = texture(picture, at.xy) * times + vec4(plus, 0.0); }
        """;

    public const string Ground = """
        #version 330
        in vec4 at;
        in vec4 times;
        in vec3 plus;
        uniform sampler2D picture, shadows;
        uniform vec4 shade;
        out vec4 color;
        void main() {
            vec4 c = texture(picture, at.xy, -0.5);
            color = c * times + vec4(plus * c.a, 0.0);
            color.rgb *= 1.0 - shade.rgb * textureLod(shadows, at.zw, 0.0).r;
        }
        """;

    public const string ShadowVertex = """
        #version 330
        layout(location = 0) in vec3 position;
        uniform mat4 toShadow;
        void main() { gl_Position = vec4((vec4(position, 1.0) * toShadow).xy, 0.0, 1.0); }
        """;

    public const string Shadow = """
        #version 330
        uniform vec4 tint;
        out vec4 color;
        void main() { color = vec4(tint.a); }
        """;

    /// <summary>One triangle that covers the whole target.</summary>
    public const string WholeTargetVertex = """
        #version 330
        out vec2 at;
        void main() {
            at = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
            gl_Position = vec4(at * 2.0 - 1.0, 0.0, 1.0);
        }
        """;

    /// <summary>Also clears the rim, which is what all ground outside of the shadow map reads.</summary>
    public const string Blur = """
        #version 330
        in vec2 at;
        uniform sampler2D picture;
        out vec4 color;
        void main() {
            vec2 apart = 1.2 / vec2(textureSize(picture, 0));
            float sum = 0.0;
            for (int i = 0; i < 9; i++) sum += textureLod(picture, at + vec2(i % 3 - 1, i / 3 - 1) * apart, 0.0).r;
            vec2 rim = min(at, 1.0 - at);
            color = vec4(vec3(sum / 9.0 * smoothstep(0.005, 0.05, min(rim.x, rim.y))), 1.0);
        }
        """;
}
