/*
 * Holds the GLSL text of a vertex and a fragment stage that serve several kinds of drawing, chosen
 * by a number in the vertex or in a uniform. The vertex stage places the point and passes the
 * material on; the fragment stage samples a page and recolours it. Inputs 0 to 5 must match the
 * attribute list in StreamBuffer.
 */
namespace Brightoak.Engine.Desktop;

/// <summary>The only shader. All material parameters come with the vertices; colours are premultiplied by alpha.</summary>
internal static class ShaderSource
{
    /// <summary>
    /// Page and kind are the sum of attribute and uniform, and the tint is their product, so the
    /// side that isn't used must hold 0 or white. With axes (2, 0, 0, 2) and origin (10, 20), the
    /// point (3, 4) lands on pixel (16, 28). A view scale of 2/800 with offset -1 then takes pixels
    /// 0..800 to -1..1.
    /// </summary>
    public const string Vertex = """
        #version 330
        layout(location = 0) in vec2 at;
        layout(location = 1) in vec2 uv;
        layout(location = 2) in vec4 tint;
        layout(location = 3) in vec4 flash;
        layout(location = 4) in vec4 mode;   // page (the sampler clamps it to the layers), kind, two settings of 0..255
        layout(location = 5) in vec4 states; // frozen, enraged, ghostly, row of the ramp / 255
        uniform vec4 view;                   // pixels to the area: scale, offset
        uniform vec4 axes;                   // a mesh's units to pixels
        uniform vec2 origin;
        uniform vec4 texels;                 // a mesh's texture to its page: scale, offset
        uniform vec4 meshTint;
        uniform vec2 meshMode;               // page, kind
        out vec3 texel;
        out vec4 colour, over, strength;
        flat out vec3 kind;
        void main() {
            vec2 pixel = vec2(dot(axes.xy, at), dot(axes.zw, at)) + origin;
            gl_Position = vec4(pixel * view.xy + view.zw, 0.0, 1.0);
            texel = vec3(uv * texels.xy + texels.zw, mode.x + meshMode.x);
            colour = tint * meshTint;
            over = flash;
            strength = states;
            kind = vec3(mode.y + meshMode.y, mode.zw / 255.0);
        }
        """;

    /// <summary>
    /// Kinds 2, 4 and higher go to special, which skips the states; the others pass through changed
    /// only if a kind, flash or state asks for it. Light is divided by alpha to undo the
    /// premultiplication. Ramp row 0 means none; row 3 arrives as 3/255 and gives 3.5/256, the
    /// middle of its row. For kind 4, settings 102 and 153 become 0.4 and 0.6, so an alpha of 0.5
    /// gives half the colour. Kind 3 returns alpha 0, which adds light under premultiplied
    /// blending.
    /// </summary>
    public const string Fragment = """
        #version 330
        uniform sampler2DArray pages;
        uniform sampler2D ramps;
        in vec3 texel;
        in vec4 colour, over, strength;
        flat in vec3 kind;
        out vec4 result;

        vec3 spectrum(float hue) { return clamp(abs(fract(hue + vec3(0.0, 2.0, 1.0) / 3.0) * 6.0 - 3.0) - 1.0, 0.0, 1.0); }

        vec4 changed(vec4 c) {
            float light = dot(c.rgb, vec3(0.30, 0.59, 0.11));
            if (strength.w > 0.0) {
                vec2 place = vec2(light / max(c.a, 0.004) * 0.996 + 0.002, (strength.w * 255.0 + 0.5) / 256.0);
                c.rgb = textureLod(ramps, place, 0.0).rgb * c.a;
                light = dot(c.rgb, vec3(0.30, 0.59, 0.11));
            }
            int k = int(kind.x + 0.5);
            if (k == 1) c.rgb = vec3(light);
            c.rgb = mix(c.rgb, vec3(0.5, 0.8, 1.0) * (0.3 * c.a + 0.85 * light), strength.x * 0.5);
            c.rgb = mix(c.rgb, vec3(1.0, 0.3, 0.2) * (0.25 * c.a + light), strength.y * 0.55);
            c = mix(c, vec4(vec3(0.7, 0.9, 1.0) * (0.35 * c.a + 0.65 * light), c.a) * 0.6, strength.z);
            // A partial flash spares dark outlines, without which a character that is hit would vanish on bright ground.
            float lit = mix(smoothstep(0.15, 0.45, light / max(c.a, 0.004)), 1.0, pow(over.a, 4.0));
            c.rgb = mix(c.rgb, over.rgb * c.a, over.a * lit);
            return c;
        }

        vec4 special(int k, vec4 c) {
            if (k == 2) {
                float value = max(c.r, max(c.g, c.b));
                vec3 pure = mix(vec3(1.0), spectrum(colour.r), colour.g);
                return vec4(pure * value * colour.b, c.a) * colour.a;
            }
            if (k == 4) return colour * clamp((c.a - kind.y) / max(kind.z - kind.y, 0.004), 0.0, 1.0);
            if (k == 5) return mix(vec4(over.rgb * over.a, over.a), colour, c.a) * kind.y;
            float height = 1.0 - texel.y;
            float shade = height < c.r ? 1.0 : height < c.r + c.g ? 0.5 : 0.15;
            if (kind.z > 0.0 && fract(height / kind.z) < fwidth(height / kind.z)) shade = max(shade, 0.3);
            if (kind.y > 0.0 && abs(height - kind.y) < fwidth(height)) shade = 1.0;
            return colour * shade;
        }

        void main() {
            vec4 c = texture(pages, texel, -0.5); // halved copies serve from half the size downwards
            int k = int(kind.x + 0.5);
            if (k == 2 || k > 3) {
                result = special(k, c);
                return;
            }
            if (k > 0 || over.a > 0.0 || strength != vec4(0.0)) c = changed(c);
            result = c * colour;
            if (k == 3) result = vec4(max(result.rgb * 2.0 - result.a, 0.0), 0.0);
        }
        """;
}
