namespace Brambello.Desktop.Drawing;

/// <summary>The shader that draws all quads: premultiplied colour, tone, burn, glow and the soft edge of the clip region.</summary>
internal static class QuadShader
{
    public const string Vertex = """
        #version 330
        layout(location = 0) in vec2 position;
        layout(location = 1) in vec2 uv;
        layout(location = 2) in vec4 color;
        layout(location = 3) in vec4 look;
        layout(location = 4) in vec4 inside;
        uniform vec2 halfVisible;
        out vec2 at;
        out vec4 tint;
        out vec4 edges;
        flat out float burn;
        flat out int tone;
        flat out float glow;
        void main() {
            at = uv;
            tint = vec4(color.rgb * color.a, color.a);
            edges = inside;
            burn = look.x / 255.0;
            tone = int(look.y);
            glow = look.z / 255.0;
            gl_Position = vec4(position / halfVisible, 0.0, 1.0);
        }
        """;

    public const string Fragment = """
        #version 330
        in vec2 at;
        in vec4 tint;
        in vec4 edges;
        flat in float burn;
        flat in int tone;
        flat in float glow;
        uniform sampler2D picture;
        out vec4 color;
        void main() {
            vec4 c = texture(picture, at, -0.7) * tint; // sharper than it would choose itself
            float light = dot(c.rgb, vec3(0.299, 0.587, 0.114));
            if (tone == 1) c.rgb = vec3(light);
            if (tone == 2) c.rgb = min(c.rgb * 3.0, c.aaa);
            vec3 fire = c.a * vec3(1.0, 0.4, 0.05) + light * vec3(0.0, 0.5, 0.5);
            c.rgb = mix(c.rgb, fire, burn);
            c.a *= 1.0 - glow;
            color = c * clamp(min(min(edges.x, edges.y), min(edges.z, edges.w)), 0.0, 1.0);
        }
        """;
}
