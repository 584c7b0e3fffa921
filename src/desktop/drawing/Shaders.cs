using System.Globalization;
using System.Numerics;
using Wendmoor.Platform.Modelling;

namespace Wendmoor.Desktop.Drawing;

/// <summary>
/// All shader code. Light is worked out per vertex (once with and once without the sun); a fragment only
/// reads one texel of the sun map and mixes the two. That is what keeps a software renderer fast.
/// </summary>
static class Shaders
{
    /// <summary>The tallest thing that casts a shadow; the sun map stores heights as a fraction of it.</summary>
    public const float TallestShadow = 5;

    static string Text(float value) => value.ToString("0.0#####", CultureInfo.InvariantCulture);
    static string Text(Vector3 v) => $"vec3({Text(v.X)}, {Text(v.Y)}, {Text(v.Z)})";

    static readonly string Light = $$"""
        uniform mat4 viewProjection;
        uniform vec4 sunMapArea; // x, z of its corner, 1 / width, 1 / depth
        out vec3 sunny; out vec3 shady; out vec3 sunMapAt;
        void place(vec3 point, vec3 normal, vec3 colour) {
            float sun = max(dot(normal, {{Text(StillShape.ToSun)}}), 0.0);
            vec2 facing = max(-normal.zx, 0.0); // both wall sides that the camera sees stay friendly
            vec3 ambient = mix(vec3(0.60, 0.57, 0.62), vec3(0.71, 0.74, 0.84), normal.y * 0.5 + 0.5) + vec3(0.25, 0.22, 0.17) * facing.x + vec3(0.06) * facing.y;
            shady = colour * ambient;
            sunny = shady + colour * vec3(0.34, 0.30, 0.19) * sun;
            vec2 ground = point.xz - {{Text(StillShape.ToSun.X / StillShape.ToSun.Y)}} * vec2(1.0, {{Text(StillShape.ToSun.Z / StillShape.ToSun.X)}}) * point.y;
            sunMapAt = vec3((ground - sunMapArea.xy) * sunMapArea.zw, point.y);
            gl_Position = viewProjection * vec4(point, 1.0);
        }
        """;

    public static readonly string WorldVertex = """
        layout(location = 0) in vec3 position; layout(location = 1) in vec4 normal; layout(location = 2) in vec4 colour;
        out float stir;
        """ + Light + """
        void main() { stir = normal.w; place(position, normal.xyz, colour.rgb); }
        """;

    const string Shade = """
        uniform sampler2D sunMap;
        vec3 shade(vec3 sunny, vec3 shady, vec3 sunMapAt) {
            vec3 map = textureLod(sunMap, sunMapAt.xy, 0.0).rgb; // height of the shadow, soft ground shadow, ground crease
            float height = sunMapAt.z;
            float shadow = mix(map.g, clamp((map.r * 5.0 - height - 0.10) * 7.0, 0.0, 1.0), clamp((height - 0.14) * 10.0, 0.0, 1.0));
            float crease = map.b * clamp(1.0 - height * 4.0, 0.0, 1.0);
            return mix(sunny, shady, shadow) * (1.0 - crease * vec3(0.34, 0.30, 0.22));
        }

        """;

    /// <summary>What the still picture shows is never see-through: there alpha says what stirs. 1 nothing, 0.75 leaves, 0.5 water.</summary>
    public const string WorldFragment = Shade + """
        in vec3 sunny; in vec3 shady; in vec3 sunMapAt; in float stir; out vec4 pixel;
        void main() { pixel = vec4(shade(sunny, shady, sunMapAt), 1.0 - stir * 0.5); }
        """;

    /// <summary>The grain of the ground is read from a picture with one channel for each kind.</summary>
    public static readonly string FloorVertex = """
        layout(location = 0) in vec3 position; layout(location = 1) in vec4 normal; layout(location = 2) in vec4 colour;
        out vec4 grain; out vec2 spot;
        """ + Light + """
        void main() {
            int kind = int(colour.a * 5.0 + 0.5);
            grain = vec4(kind == 1, kind == 2, kind == 3, kind == 4);
            spot = position.xz / 8.0;
            place(position, normal.xyz, colour.rgb);
        }
        """;

    public const string FloorFragment = Shade + """
        in vec3 sunny; in vec3 shady; in vec3 sunMapAt; in vec4 grain; in vec2 spot; out vec4 pixel; uniform sampler2D grains;
        void main() {
            float change = dot(texture(grains, spot) - 0.5, grain);
            pixel = vec4(min(shade(sunny, shady, sunMapAt) * (1.0 + change * vec3(0.62, 0.54, 0.50)), 1.0), 1.0);
        }
        """;

    /// <summary>Clouds and wind at a point of the view plane, in world units; smooth enough to be worked out at few points. <see cref="Weather.HasCloud"/> knows the same clouds.</summary>
    const string Sky = """
        uniform vec4 weather; // how far two waves of clouds and two of wind have come
        float cloudAt(vec2 at) {
            float cloud = sin(dot(at, vec2(0.29, 0.17)) - weather.x) + sin(dot(at, vec2(0.13, -0.39)) - weather.y) + 0.6 * sin(dot(at, vec2(0.55, 0.43)) - 2.0 * weather.x);
            return 0.27 * smoothstep(0.9, 1.9, cloud);
        }

        """ + Shadow;

    /// <summary>Clouds darken meadows and streets. On the white floors of the halls they would look like dirt.</summary>
    const string Shadow = """
        vec3 under(float cloud, vec3 colour) { return colour * (1.0 - cloud * (1.08 - colour.b) * vec3(1.0, 0.88, 0.62)); }

        """;

    /// <summary>What moves is small and made of many small triangles: there even the shadow can be read per vertex.</summary>
    public static readonly string MovingVertex = Shade + """
        layout(location = 0) in vec3 position; layout(location = 1) in vec4 normal; layout(location = 2) in vec4 colour;
        uniform float swell; uniform float opacity; out vec4 mark;
        """ + Light.Replace("out vec3", "vec3") + """
        void main() {
            place(position + normal.xyz * swell, normal.xyz, colour.rgb);
            mark = vec4(shade(sunny, shady, sunMapAt), opacity);
        }
        """;

    public const string CellsVertex = """
        layout(location = 0) in vec3 position; uniform vec2 size;
        void main() { gl_Position = vec4(position.xz / size * 2.0 - 1.0, 0.0, 1.0); }
        """;

    public const string EmptyFragment = "out vec4 pixel; void main() { pixel = vec4(0.0); }";

    /// <summary>Lays four samples over a pixel; one reading lies between all of them.</summary>
    public const string CoverFragment = """
        out vec4 pixel; uniform sampler2D colours; uniform sampler2D depths; uniform vec2 size; uniform vec2 slice;
        void main() {
            pixel = texture(colours, gl_FragCoord.xy / size);
            if (pixel.a == 0.0) discard;
            ivec2 at = ivec2(gl_FragCoord.xy) * 2;
            gl_FragDepth = (min(texelFetch(depths, at, 0).r, texelFetch(depths, at + 1, 0).r) - slice.x) * slice.y;
        }
        """;

    /// <summary>Flat see-through marks: blob shadows, outlines, the chosen tile.</summary>
    public const string MarkVertex = """
        layout(location = 0) in vec3 position; layout(location = 2) in vec4 colour;
        uniform mat4 viewProjection; out vec4 mark;
        void main() { mark = colour; gl_Position = viewProjection * vec4(position, 1.0); }
        """;

    public const string MarkFragment = "in vec4 mark; out vec4 pixel; void main() { pixel = mark; }";

    // ---- particles

    /// <summary>The normal's place holds the corner of the square and the number of the shape.</summary>
    public const string ParticleVertex = """
        layout(location = 0) in vec3 position; layout(location = 1) in vec4 normal; layout(location = 2) in vec4 colour;
        uniform mat4 viewProjection; out vec2 at; out vec4 tone; flat out int kind;
        void main() {
            at = normal.xy; tone = colour; kind = int(normal.z * 127.0 + 0.5);
            gl_Position = viewProjection * vec4(position, 1.0);
        }
        """;

    /// <summary>Each shape is a distance to its edge, below 0 inside; shine and rims are laid over it.</summary>
    public const string ParticleFragment = """
        in vec2 at; in vec4 tone; flat in int kind; out vec4 pixel;
        float star(vec2 p) {
            float turn = atan(p.x, p.y), part = 1.2566371;
            turn = abs(mod(turn + part * 0.5, part) - part * 0.5);
            vec2 q = length(p) * vec2(sin(turn), cos(turn));
            vec2 tip = vec2(0.0, 0.95), dent = 0.48 * vec2(sin(part * 0.5), cos(part * 0.5));
            vec2 side = dent - tip;
            return dot(q - tip, normalize(vec2(-side.y, side.x)));
        }
        float heart(vec2 p) {
            p = vec2(abs(p.x), p.y + 0.80) / 1.55;
            if (p.x + p.y > 1.0) return (length(p - vec2(0.25, 0.75)) - 0.35355) * 1.55;
            vec2 low = p - vec2(0.0, 1.0), edge = p - 0.5 * max(p.x + p.y, 0.0);
            return sqrt(min(dot(low, low), dot(edge, edge))) * sign(p.x - p.y) * 1.55;
        }
        float cross_(vec2 p) {
            p = abs(p); p = p.y > p.x ? p.yx : p;
            vec2 q = p - vec2(0.85, 0.30);
            return max(q.x, q.y);
        }
        void main() {
            float round = length(at) - 0.92;
            // A petal is where two discs overlap.
            float edge = kind == 1 ? star(at) : kind == 2 ? heart(at) : kind == 3 ? cross_(at) : kind == 6 ? length(vec2(abs(at.x) + 0.55, at.y)) - 1.08 : round;
            float soft = max(fwidth(edge), 0.001);
            float cover = clamp(0.5 - edge / soft, 0.0, 1.0);
            vec3 colour = tone.rgb;
            if (kind == 4) {
                colour *= round > -0.22 ? 1.0 : 0.86;
                colour += 0.30 * clamp(1.0 - abs(at.x + at.y * 0.6 - 0.1) * 5.0, 0.0, 1.0);
            } else if (kind == 5) {
                float rim = smoothstep(-0.45, 0.0, round), shine = clamp(1.5 - length(at - vec2(-0.35, 0.40)) * 7.0, 0.0, 1.0);
                cover *= max(0.16 + 0.70 * rim, shine);
                colour = mix(colour, vec3(1.0), max(shine, 0.25 * rim));
            } else if (kind == 7) cover = smoothstep(0.0, 0.9, -round);
            else colour += 0.16 * clamp(at.y - at.x * 0.4, 0.0, 1.0);
            pixel = vec4(min(colour, 1.0), tone.a * cover);
        }
        """;

    // ---- the still picture

    const string Stirred = Shadow + """
        noperspective in float cloud; noperspective in vec2 wind; out vec4 pixel;
        uniform sampler2D colours; uniform vec2 corner; uniform vec2 sheetSize; uniform float scale;
        vec2 wrap(vec2 from) { return from - sheetSize * floor(from / sheetSize); }
        vec4 read(vec2 from) { return texture(colours, wrap(from) / sheetSize); }

        """;

    /// <summary>A net of squares over the screen. Light and wind change so slowly across it that they are worked out at its corners.</summary>
    public const string SquaresVertex = Sky + """
        layout(location = 0) in vec3 position;
        uniform vec4 onScreen; uniform vec4 onPlane; // the first corner and the size of a square
        uniform float pixelsPerUnit;
        noperspective out float cloud; noperspective out vec2 wind;
        void main() {
            vec2 at = onPlane.xy + position.xz * onPlane.zw;
            cloud = cloudAt(at);
            float gust = 0.6 + 0.4 * sin(dot(at, vec2(0.21, 0.09)) - weather.z);
            wind = vec2(0.055, 0.018) * gust * sin(vec2(0.9, 1.3) * at.x + vec2(0.7, -0.5) * at.y - weather.w) * pixelsPerUnit;
            gl_Position = vec4(onScreen.xy + position.xz * onScreen.zw, 0.0, 1.0);
        }
        """;

    /// <summary>The still picture under a cloud.</summary>
    public const string CloudedFragment = Shadow + """
        noperspective in float cloud; out vec4 pixel; uniform sampler2D colours; uniform vec2 corner; uniform vec2 sheetSize;
        void main() {
            vec2 from = gl_FragCoord.xy + corner;
            ivec2 texel = ivec2(from - sheetSize * step(sheetSize, from));
            pixel = vec4(under(cloud, texelFetch(colours, texel, 0).rgb), 1.0);
        }
        """;

    /// <summary>The same, depth included, while the view is nearer or farther than the picture was painted for.</summary>
    public const string StretchFragment = Shadow + """
        noperspective in float cloud; out vec4 pixel; uniform sampler2D colours; uniform sampler2D depths; uniform vec2 corner; uniform vec2 sheetSize; uniform float scale;
        void main() {
            vec2 from = gl_FragCoord.xy * scale + corner;
            from -= sheetSize * step(sheetSize, from);
            pixel = vec4(under(cloud, texture(colours, from / sheetSize).rgb), 1.0);
            gl_FragDepth = texelFetch(depths, ivec2(from), 0).r;
        }
        """;

    /// <summary>
    /// The same where leaves are near: they are read from beside their place, and what they leave free shows what lies next to it.
    /// Everything else stays where it is.
    /// </summary>
    public const string LeavesFragment = Stirred + """
        void main() {
            vec2 from = gl_FragCoord.xy * scale + corner;
            vec4 here = read(from), there = read(from - wind);
            bool sways = min(here.a, there.a) < 0.95;
            pixel = vec4(under(cloud, sways ? there.rgb : here.rgb), 1.0);
        }
        """;

    /// <summary>The same where water is near. Ripples run over it, flattened as the view flattens the ground.</summary>
    public const string WaterFragment = Stirred + """
        uniform vec4 weather; uniform vec2 origin; uniform float pixelsPerUnit;
        void main() {
            vec2 from = gl_FragCoord.xy * scale + corner;
            vec4 here = read(from), there = read(from - wind);
            bool sways = min(here.a, there.a) < 0.95 && here.a > 0.6;
            vec3 colour = sways ? there.rgb : here.rgb;
            if (here.a < 0.6) {
                vec2 at = (gl_FragCoord.xy * scale + origin) / pixelsPerUnit * vec2(1.0, 1.5);
                float wave = sin(at.x * 3.1 + 1.3 * sin(at.y * 2.3 + weather.w) + weather.w) * sin(at.y * 6.2 + 1.1 * sin(at.x * 1.7 - weather.w) - 2.0 * weather.w);
                colour += vec3(0.20, 0.17, 0.12) * smoothstep(0.70, 0.86, wave) - vec3(0.05, 0.03, 0.0) * smoothstep(0.3, 0.9, -wave);
            }
            pixel = vec4(under(cloud, min(colour, 1.0)), 1.0);
        }
        """;

    /// <summary>Sixteen samples to one pixel: four readings, each between four texels.</summary>
    public const string ShrinkFragment = """
        in vec2 at; out vec4 pixel; uniform sampler2D colours; uniform sampler2D depths;
        void main() {
            vec2 step = 1.0 / vec2(textureSize(colours, 0));
            pixel = (texture(colours, at - step) + texture(colours, at + step)
                + texture(colours, at + vec2(step.x, -step.y)) + texture(colours, at + vec2(-step.x, step.y))) / 4.0;
            gl_FragDepth = texture(depths, at + step * 0.5).r;
        }
        """;

    // ---- icons

    public const string IconFragment = """
        in vec3 sunny; in vec3 shady; in vec3 sunMapAt; out vec4 pixel;
        void main() { pixel = vec4(min(sunny, 1.0), 1.0); }
        """;

    /// <summary>
    /// Shrinks an icon four times and draws an outline around it, so that it reads on any background. Empty texels are all zero,
    /// so colours come out multiplied with their alpha, as the interface wants them.
    /// </summary>
    public const string IconShrinkFragment = """
        in vec2 at; out vec4 pixel; uniform sampler2D colours; uniform vec4 outline; uniform float thickness;
        void main() {
            vec4 sum = vec4(0.0);
            for (int x = 0; x < 4; x++) for (int y = 0; y < 4; y++)
                sum += texelFetch(colours, ivec2(gl_FragCoord.xy) * 4 + ivec2(x, y), 0);
            sum /= 16.0;
            float around = sum.a;
            if (outline.a > 0.0) for (int i = 0; i < 24; i++) {
                float angle = float(i) * 0.2618;
                around = max(around, texture(colours, at + thickness * vec2(cos(angle), sin(angle))).a);
            }
            float rim = around * outline.a * (1.0 - sum.a);
            pixel = vec4(sum.rgb + outline.rgb * rim, sum.a + rim);
        }
        """;

    /// <summary>Turns a finished icon the way the interface reads its sheet, top row first, and halves it as often as a mipmap wants.</summary>
    public const string IconCopyFragment = """
        in vec2 at; out vec4 pixel; uniform sampler2D colours; uniform vec2 corner; uniform float factor; uniform float rows;
        void main() {
            ivec2 cell = ivec2(gl_FragCoord.xy - corner);
            int n = int(factor);
            ivec2 from = ivec2(cell.x, int(rows) - 1 - cell.y) * n;
            vec4 sum = vec4(0.0);
            for (int x = 0; x < n; x++) for (int y = 0; y < n; y++) sum += texelFetch(colours, from + ivec2(x, y), 0);
            pixel = sum / (factor * factor);
        }
        """;

    // ---- the sun map

    /// <summary>Slides every point along a sunray down to the ground (or straight down with slant 0) and keeps the highest.</summary>
    public const string CasterVertex = """
        layout(location = 0) in vec3 position;
        uniform vec4 sunMapArea; uniform vec2 slant; out float height;
        void main() {
            vec2 at = (position.xz - slant * position.y - sunMapArea.xy) * sunMapArea.zw;
            height = position.y / 5.0;
            gl_Position = vec4(at * 2.0 - 1.0, 1.0 - 2.0 * height, 1.0);
        }
        """;

    public const string CasterFragment = "in float height; out vec4 pixel; void main() { pixel = vec4(height); }";

    public const string WholeTargetVertex = """
        layout(location = 0) in vec3 position; out vec2 at;
        void main() { at = position.xz; gl_Position = vec4(at * 2.0 - 1.0, 0.0, 1.0); }
        """;

    /// <summary>First half of the blur: from the two height pictures to (height, shadow, crease).</summary>
    public const string BlurAcross = """
        in vec2 at; out vec4 pixel; uniform sampler2D slanted; uniform sampler2D upright; uniform float texel;
        void main() {
            vec2 sum = vec2(0.0); float weights = 0.0;
            for (int i = -4; i <= 4; i++) {
                float weight = 1.0 - abs(float(i)) / 5.0;
                sum.x += weight * clamp(texture(slanted, at + vec2(texel * 0.8 * float(i), 0.0)).r * 50.0 - 1.4, 0.0, 1.0);
                sum.y += weight * clamp(texture(upright, at + vec2(texel * 2.2 * float(i), 0.0)).r * 8.0, 0.0, 1.0);
                weights += weight;
            }
            pixel = vec4(texture(slanted, at).r, sum / weights, 1.0);
        }
        """;

    public const string BlurAlong = """
        in vec2 at; out vec4 pixel; uniform sampler2D across; uniform float texel;
        void main() {
            vec2 sum = vec2(0.0); float weights = 0.0;
            for (int i = -4; i <= 4; i++) {
                float weight = 1.0 - abs(float(i)) / 5.0;
                sum.x += weight * texture(across, at + vec2(0.0, texel * 0.8 * float(i))).g;
                sum.y += weight * texture(across, at + vec2(0.0, texel * 2.2 * float(i))).b;
                weights += weight;
            }
            pixel = vec4(texture(across, at).r, sum / weights, 1.0);
        }
        """;
}
