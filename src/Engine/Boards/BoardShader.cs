using System.Numerics;
using Raylib_cs;

namespace Nelvora.Engine.Boards;

/// <summary>One of the board's shaders with its settings by name.</summary>
internal sealed unsafe class BoardShader : IDisposable
{
    private readonly Shader _shader;
    private readonly Dictionary<string, int> _places = [];

    /// <summary>
    /// What is small has its lamplight worked out in its corners, once for many pixels; what is swollen looks out behind itself on all sides.
    /// </summary>
    public BoardShader(string fragment, bool isLitInCorners = false, bool isSwollen = false) =>
        _shader = Raylib.LoadShaderFromMemory(
            Vertex.Replace("LIT", isLitInCorners ? "lampLit" : "").Replace("SEEN", isSwollen ? Swollen : "place"), Shared + fragment);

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

    private const string Lamplight = """
        uniform vec4 lamp;
        uniform vec4 lampWay;
        uniform vec3 lampColor;
        uniform vec3 surroundings;
        vec3 lampLit(vec3 c) {
            vec3 way = place - lamp.xyz;
            float inside = clamp((dot(way, lampWay.xyz) * inversesqrt(dot(way, way)) - lamp.w) * lampWay.w, 0.0, 1.0);
            return c * (surroundings + lampColor * (inside * inside * (3.0 - 2.0 * inside)));
        }

        """;

    /// <summary>
    /// The place of an outline's corner. The outline is equally wide from near and far, and in front of the ground, which would hide its lower half.
    /// </summary>
    private const string Swollen = "place + facing * distance(eye, place) * swelling + (eye - place) * 0.006";

    private const string Vertex = """
        #version 330
        layout(location = 0) in vec3 position;
        layout(location = 1) in vec3 normal;
        layout(location = 2) in vec4 color;
        layout(location = 3) in vec4 rowX;
        layout(location = 4) in vec4 rowY;
        layout(location = 5) in vec4 rowZ;
        layout(location = 6) in vec4 tint;
        uniform mat4 viewProjection;
        uniform vec3 eye;
        uniform float swelling;
        out vec3 place;
        out vec3 facing;
        out vec4 paint;
        out vec2 local;
        flat out vec4 coat;

        """ + Lamplight + """
        void main() {
            vec4 p = vec4(position, 1.0);
            place = vec3(dot(rowX, p), dot(rowY, p), dot(rowZ, p));
            facing = normalize(vec3(dot(rowX.xyz, normal), dot(rowY.xyz, normal), dot(rowZ.xyz, normal)));
            local = position.xz;
            bool tinted = color.a > 0.5;
            paint = vec4(LIT(tinted ? color.rgb * tint.rgb : color.rgb), (color.a - (tinted ? 0.51 : 0.0)) / 0.47);
            coat = tint;
            gl_Position = vec4(SEEN, 1.0) * viewProjection;
        }
        """;

    private const string Shared = """
        #version 330
        #extension GL_ARB_texture_gather : enable
        #ifndef GL_ARB_texture_gather
        vec4 textureGather(sampler2D source, vec2 at) {
            ivec2 low = ivec2(at * vec2(textureSize(source, 0)) - 0.5);
            return vec4(texelFetch(source, low + ivec2(0, 1), 0).r, texelFetch(source, low + ivec2(1, 1), 0).r,
                texelFetch(source, low + ivec2(1, 0), 0).r, texelFetch(source, low, 0).r);
        }
        #endif
        in vec3 place;
        in vec3 facing;
        in vec4 paint;
        in vec2 local;
        flat in vec4 coat;
        uniform vec3 eye;
        uniform vec3 toLight;
        uniform vec4 hole;
        uniform mat4 toShadows;
        uniform sampler2D shadows;
        uniform float texels;
        uniform vec3 holeDeep;
        out vec4 result;

        """ + Lamplight + """
        // The map's outermost texels are empty: whatever lies beyond is lit.
        float lit(float bias) {
            vec3 at = (vec4(place, 1.0) * toShadows).xyz;
            vec4 isLit = step(vec4(min(at.z - bias, 1.0)), textureGather(shadows, at.xy));
            vec2 share = fract(at.xy * vec2(texels, texels * 2.0) - 0.5);
            vec2 column = mix(isLit.wx, isLit.zy, share.x);
            return mix(column.x, column.y, share.y);
        }
        // Near enough, and three times as fast.
        float wave(float way) {
            float turn = fract(way * 0.15915494 + 0.5) * 2.0 - 1.0;
            float bow = 4.0 * turn * (1.0 - abs(turn));
            return bow * (0.775 + 0.225 * abs(bow));
        }

        """;

    public const string Items = """
        void main() {
            vec3 n = normalize(facing);
            vec3 v = normalize(eye - place);
            float toSun = dot(n, toLight), toEye = dot(n, v), h = toSun * 0.5 + 0.5;
            float light = smoothstep(0.40, 0.56, h) * 0.62 + smoothstep(0.70, 0.88, h) * 0.38;
            if (place.y > 0.0)
                light = min(light, mix(0.12, 1.0, lit(0.0012 + 0.002 * (1.0 - h))));
            // In a blue shade, what is yellow would look grey.
            float bright = min(paint.r, paint.g), yellow = clamp(2.5 * bright - 1.25, 0.0, 1.0) * clamp(4.0 * (bright - paint.b), 0.0, 1.0);
            vec3 shade = mix(vec3(0.56, 0.58, 0.80), vec3(0.82, 0.72, 0.62), yellow);
            vec3 c = paint.rgb * mix(shade, vec3(1.07, 1.02, 0.94), light);
            c += paint.rgb * vec3(1.0, 0.94, 0.82) * 0.30 * smoothstep(0.62, 0.80, 1.0 - max(toEye, 0.0)) * (0.35 + 0.65 * light);
            // A dark edge lets each thing stand off its neighbours.
            c *= 1.0 - 0.3 * smoothstep(0.78, 0.90, 1.0 - max(toEye, 0.0));
            // Where it would mirror the sun.
            float mirrored = (toSun + toEye) * inversesqrt(2.0 + 2.0 * dot(toLight, v));
            c += vec3(paint.a) * smoothstep(0.978, 0.986, mirrored) * (0.3 + 0.7 * light);
            c *= mix(vec3(0.80, 0.86, 0.80), vec3(1.0), clamp(place.y / 0.45, 0.0, 1.0));
            if (place.y < 0.0)
                c *= mix(vec3(1.0), holeDeep + 0.12, clamp(-place.y / (0.9 * hole.w), 0.0, 1.0));
            result = vec4(c, 1.0);
        }
        """;

    /// <summary>
    /// The hole's rim cuts off what reaches over it at the sides and towards the viewer. As it tumbles, a flat side would mirror the
    /// sun as a whole and be white for a moment.
    /// </summary>
    public static readonly string Falling = Items.Replace("void main() {", """
        uniform float growth;
        void main() {
            vec2 seen = eye.xz + (place.xz - eye.xz) * eye.y / (eye.y - place.y) - hole.xz;
            float way = max(length(seen), 0.001);
            if (way > hole.w * (1.0 + coat.a + 2.0 * max(seen.y / way + 0.2, 0.0)))
                discard;
            // What tips in slides under the rim's near half, which stays whole.
            if (coat.a < 99.0 && way > hole.w * (0.945 + 2.0 * max(seen.y / way, 0.0)) && way < hole.w * (1.16 + growth))
                discard;
        """).Replace("vec3(paint.a)", "vec3(paint.a * smoothstep(0.03, 0.07, length(fwidth(n))))");

    /// <summary>What a drawing's inner lines follow: the paint, and how near it is.</summary>
    public const string Sketch = """
        uniform float middle;
        uniform float depth;
        void main() { result = vec4(paint.rgb, 0.55 - 0.9 * clamp((distance(eye, place) - middle) / depth, -0.5, 0.5)); }
        """;

    /// <summary>Makes things look drawn, with clear steps of light and a line around each part.</summary>
    public const string Drawn = """
        uniform sampler2D sketch;
        // A line runs behind whatever stands out, and on the darker side of a strong change of paint.
        float line() {
            const vec4 weights = vec4(0.3, 0.59, 0.11, 0.0);
            vec2 at = gl_FragCoord.xy / vec2(textureSize(sketch, 0));
            vec4 own = texture(sketch, at);
            float depth = 0.0, bright = 0.0;
            for (int i = 0; i < 4; i++) {
                vec2 way = 0.025 * vec2(cos(0.7854 * float(i)), sin(0.7854 * float(i)));
                vec4 a = texture(sketch, at + way), b = texture(sketch, at - way);
                if (a.a > 0.0 && b.a > 0.0) {
                    vec4 more = a + b - 2.0 * own;
                    depth = max(depth, more.a);
                    bright = max(bright, dot(more, weights));
                }
            }
            return max(smoothstep(0.032, 0.055, depth), smoothstep(0.34, 0.44, bright));
        }
        void main() {
            vec3 n = normalize(facing), v = normalize(eye - place), c = paint.rgb;
            float toSun = dot(n, toLight);
            vec3 rich = c * sqrt(c), ink = rich * vec3(0.68, 0.5, 0.56);
            c = mix(c, c * mix(c, vec3(1.0), 0.6), 0.5 * smoothstep(0.6, -0.2, toSun));
            c = mix(c, vec3(1.0, 1.0, 0.94), 0.24 * smoothstep(0.55, 1.0, toSun));
            c = mix(rich * vec3(0.88, 0.80, 0.94), c, smoothstep(-0.16, -0.08, toSun));
            float mirrored = (toSun + dot(n, v)) * inversesqrt(2.0 + 2.0 * dot(toLight, v));
            // A flat side would shine as a whole.
            float bent = smoothstep(0.001, 0.003, length(fwidth(n)));
            c = mix(c, vec3(1.0), 0.9 * bent * step(0.05, paint.a) * smoothstep(0.978, 0.986, mirrored));
            result = vec4(mix(c, ink, line()), 1.0);
        }
        """;

    public const string Outlines = """
        uniform vec4 line;
        void main() { result = vec4(line.rgb * line.a, line.a); }
        """;

    /// <summary>
    /// Patterns follow the world, so that neighbouring pieces fit however they are turned; only belts follow their piece.
    /// One shader for each: a processor that draws works out every pattern that a shader knows, for each pixel.
    /// </summary>
    public static string Floor(GroundPattern pattern) => FloorPatterns + $"vec3 painted(vec3 c) {{ return {pattern switch
    {
        GroundPattern.Grass => "grass(c)",
        GroundPattern.Sand => "sand(c)",
        GroundPattern.Stone => "stone(c)",
        GroundPattern.Mud => "mud(c)",
        GroundPattern.Ice => "ice(c)",
        GroundPattern.Belt => "belt(c)",
        GroundPattern.Caution => "fract((place.x + place.z) * 0.55) < 0.5 ? vec3(1.0, 0.97, 0.94) : c",
        GroundPattern.Snow => "snow(c)",
        GroundPattern.BeltBend => "bend(c)",
        GroundPattern.Tufts => "tufts(brushed(c))",
        GroundPattern.Dabs => "dabs(brushed(c))",
        GroundPattern.Stars => "stars(brushed(c))",
        GroundPattern.Ripples => "ripples(c)",
        GroundPattern.Soup => "soup(ripples(c))",
        GroundPattern.Tracks => "tracks(c)",
        GroundPattern.Knit => "knit(c)",
        GroundPattern.Tiles => "tiles(c)",
        GroundPattern.Damask => "damask(c)",
        GroundPattern.Sky => "sky(c)",
        GroundPattern.Bars => "bars(c)",
        GroundPattern.Ribbons => "ribbons(c)",
        GroundPattern.Surf => "surf(c)",
        GroundPattern.Enamel => "enamel(c)",
        GroundPattern.Asphalt => "asphalt(brushed(c))",
        GroundPattern.Ornament => "ornament(c)",
        GroundPattern.Plain or GroundPattern.Shade => "c",
    }}; }}\n" + FloorLight;

    private const string FloorPatterns = """
        uniform float check;
        uniform float time;
        uniform float calm;
        float cover = 1.0;
        vec3 checks(vec3 c, vec3 dark) {
            vec2 field = floor(place.xz / check);
            return mod(field.x + field.y, 2.0) < 0.5 ? c * dark : c;
        }
        // Broad soft folds of one colour.
        vec3 brushed(vec3 c) {
            float stroke = wave(place.x * 0.5 + place.z * 0.9 + 1.2 * wave(place.x * 0.33 - place.z * 0.15));
            return c * mix(vec3(1.0), vec3(0.83, 0.86, 0.90) + 0.10 * c, smoothstep(-0.5, 0.9, stroke));
        }
        // One small mark somewhere in each square of that size: the way from it, and its luck.
        vec3 mark(float size) {
            vec2 square = floor(place.xz / size);
            vec2 dice = fract(square * vec2(0.1031, 0.1147));
            dice += dot(dice, dice.yx + 33.33);
            float luck = fract((dice.x + dice.y) * dice.x);
            return vec3(place.xz - (square + 0.25 + 0.5 * vec2(luck, fract(luck * 57.0))) * size, luck);
        }
        // How far from a mark the blades reach that way: they spread upwards.
        float tuft(vec3 m, float side, float reach) { return m.y < -0.07 ? 0.0 : reach * (1.0 - 4.0 * min(abs(side), abs(abs(side) - 0.62))); }
        // Broad calm reflections.
        vec3 glossy(vec3 c, float way, float strength) {
            float streak = fract(way);
            return streak < 0.22 || (streak > 0.27 && streak < 0.31) ? mix(c, vec3(1.0), strength) : c;
        }
        vec3 grass(vec3 c) {
            c = checks(c, vec3(0.925, 0.962, 0.932));
            // Low banks: blades hang over the edge of each, and shade lies below.
            float sway = wave(place.x * 0.31), blade = abs(fract(place.x * 1.3 + 0.5 * sway) - 0.5);
            float bank = fract((place.z + 1.5 * sway + 0.9 * wave(place.x * 0.17 + 0.11 * place.z)) * 0.115 + 0.055 * blade);
            c *= bank > 0.955 ? vec3(0.84, 0.92, 0.86) : bank < 0.03 ? vec3(1.10, 1.05, 1.02) : mix(vec3(1.045, 1.02, 1.01), vec3(0.965, 0.985, 0.97), bank);
            vec3 m = mark(2.7);
            float r = length(m.xy), side = m.x / r, square = side * side;
            if (m.z > 0.80) {
                // The cosine of five times the angle.
                float petals = 0.23 + 0.07 * side * (square * (16.0 * square - 20.0) + 5.0);
                return r < 0.09 ? vec3(1.0, 0.84, 0.36) : r < petals ? vec3(0.95, 0.99, 0.86) : length(m.xy + vec2(-0.05, 0.09)) < petals ? c * vec3(0.82, 0.90, 0.82) : c;
            }
            return r < tuft(m, side, 0.50 + 0.35 * m.z) ? c * (m.x < 0.03 ? vec3(1.12, 1.08, 1.02) : vec3(0.80, 0.90, 0.80)) : r < 0.30 && m.y < 0.0 ? c * vec3(0.90, 0.95, 0.90) : c;
        }
        vec3 sand(vec3 c) {
            // Dunes that the wind has drawn, lit from one side.
            float dune = wave(place.z * 1.25 + 1.5 * wave(place.x * 0.37));
            c = checks(c, vec3(0.980, 0.968, 0.945)) * (dune > 0.95 ? vec3(1.03, 1.035, 1.05) : dune > 0.72 ? vec3(0.952, 0.940, 0.915) : dune > 0.15 ? vec3(0.978, 0.972, 0.960) : vec3(1.0));
            vec3 m = mark(2.3);
            return dot(m.xy, m.xy) > 0.006 + 0.010 * m.z ? c : m.y > 0.02 ? c * vec3(1.03, 1.03, 1.05) : c * vec3(0.86, 0.84, 0.82);
        }
        vec3 stone(vec3 c) {
            vec2 at = place.xz / (check * vec2(0.6666667, 0.5));
            at.x += mod(floor(at.y), 2.0) * 0.5;
            vec2 part = fract(at) - 0.5, stone = floor(at);
            float luck = fract((stone.x * 0.37 + stone.y * 0.71) * 3.17);
            // From its edge, whose corners are round.
            vec2 over = max(abs(part) * vec2(1.9124, 1.4343) - vec2(0.68, 0.44), 0.0);
            float edge = dot(over, over), toSun = part.y - 0.7 * part.x;
            // Some are of another stone, and a few have a flower in them.
            c *= luck > 0.76 ? vec3(1.035, 0.955, 0.965) : luck < 0.2 ? vec3(0.945, 0.985, 1.02) : vec3(1.0);
            if (luck > 0.91) {
                vec2 petal = abs(part * vec2(1.9124, 1.4343)) - 0.17;
                c *= dot(petal, petal) < 0.030 && petal.x + petal.y > -0.21 ? vec3(1.07, 1.09, 1.06) : vec3(1.0);
            }
            return c * (edge > 0.0576 ? vec3(0.80, 0.78, 0.86) : 0.925 + 0.085 * luck + (edge < 0.021 || abs(toSun) < 0.12 ? vec3(0.0) : toSun > 0.0 ? vec3(0.11, 0.12, 0.05) : vec3(-0.09, -0.10, -0.07)));
        }
        vec3 mud(vec3 c) {
            float wet = wave(place.x * 1.9 + wave(place.z * 1.3)) + wave(place.z * 2.1 + wave(place.x * 1.7));
            return wet > 1.05 ? c * 1.16 : wet < -0.9 ? c * 0.86 : c;
        }
        vec3 ice(vec3 c) {
            c = glossy(c, (place.x + place.z) * 0.115 + 0.05 * wave(place.x * 0.9), 0.24);
            // Where skates have run.
            float run = abs(place.z * 0.8 - place.x * 0.3 + 1.6 * wave(place.x * 0.35 + 0.2 * place.z));
            float skate = abs(fract(run * 0.21) - 0.5);
            return skate < 0.011 ? mix(c, vec3(1.0), 0.55) : skate < 0.021 ? c * vec3(0.90, 0.94, 0.97) : c;
        }
        vec3 snow(vec3 c) {
            // Drifts, each with a shade below its crest.
            float drift = wave(place.z * 0.95 + 1.3 * wave(place.x * 0.42));
            c = checks(c, vec3(0.900, 0.945, 0.990)) * (drift > 0.80 ? vec3(0.865, 0.922, 0.985) : drift > 0.35 ? vec3(0.935, 0.965, 0.995) : vec3(1.0));
            vec3 m = mark(1.9);
            vec2 ray = abs(m.xy);
            return m.z > 0.55 && ray.x + ray.y + 4.0 * min(ray.x, ray.y) < 0.24 ? vec3(1.0) : c;
        }
        vec3 tufts(vec3 c) {
            vec3 m = mark(2.0);
            float r = length(m.xy);
            return r < tuft(m, m.x / r, 0.46 + 0.3 * m.z) ? c * (m.x < 0.03 ? vec3(1.09, 1.06, 1.02) : vec3(0.82, 0.90, 0.82)) : c;
        }
        vec3 dabs(vec3 c) {
            vec3 m = mark(2.4);
            vec2 way = m.z < 0.35 ? vec2(0.8, 0.6) : m.z < 0.7 ? vec2(-0.6, 0.8) : vec2(0.96, -0.28);
            vec2 away = vec2(max(abs(dot(m.xy, way)) - 0.24, 0.0), dot(m.xy, vec2(-way.y, way.x)));
            float far = dot(away, away);
            return far > 0.024 ? c : far > 0.011 ? (m.y < 0.05 ? c * vec3(0.90, 0.87, 0.90) : c) : mix(c, vec3(1.0), c.r < 0.8 ? 0.15 : 0.28);
        }
        vec3 stars(vec3 c) {
            vec3 m = mark(2.3);
            vec2 ray = abs(m.xy) / (0.6 + 1.2 * m.z);
            return ray.x + ray.y + 4.0 * min(ray.x, ray.y) > 0.21 ? c : c.g > 0.91 ? c * vec3(0.86, 0.92, 0.98) : mix(c, vec3(1.0), 0.2);
        }
        vec3 ripples(vec3 c) {
            // Light that the waves gather into a net.
            vec2 bent = place.xz + 0.55 * vec2(wave(place.z * 0.9 + time * 0.6), wave(place.x * 0.8 + 1.57 - time * 0.5));
            float net = abs(wave(bent.x * 0.85 + 0.6 * bent.y) + wave(bent.y * 0.95 - 0.2 * bent.x + 1.57));
            return net < 0.13 ? mix(c, vec3(1.0), (net < 0.06 ? 0.40 : 0.15) * c.b) : c;
        }
        // Bubbles rise, swell and burst into a ring.
        vec3 soup(vec3 c) {
            vec3 m = mark(3.6);
            float age = fract(time * 0.2 + m.z * 7.0), size = (0.34 + 0.40 * m.z) * min(age * 2.0, 1.0), far = length(m.xy);
            if (age > 0.85)
                return abs(far - size * (0.3 + 0.8 * age)) < 0.05 ? mix(c, vec3(1.0), 3.0 * (1.0 - age)) : c;
            vec2 glint = m.xy - vec2(-0.38, 0.42) * size;
            // It bulges, and its shade lies on the near side.
            if (far > size)
                return length(m.xy - vec2(0.08, -0.20) * size) < size ? c * vec3(0.80, 0.84, 0.86) : c;
            return far > size - 0.07 || dot(glint, glint) < 0.05 * size * size ? mix(c, vec3(1.0), 0.55) : c * (0.98 + 0.13 * dot(m.xy, vec2(-0.35, 0.94)) / size);
        }
        // Where sledges have run, two runners each.
        vec3 tracks(vec3 c) {
            float way = place.x * 0.92 - place.z * 0.38 + 0.8 * wave(place.z * 0.32 + 0.25 * place.x);
            float away = abs(abs(fract(way / 5.2) - 0.5) * 5.2 - 0.62);
            return away < 0.10 ? c * vec3(0.80, 0.87, 0.95) : away < 0.19 ? mix(c, vec3(1.0), 0.6) : wave(way * 0.62 + place.z * 0.7) > 0.35 ? c * vec3(0.955, 0.975, 0.995) : c;
        }
        // Stitch by stitch, with a star of lighter wool in every sixteen.
        vec3 knit(vec3 c) {
            const float stitch = 0.3585;
            vec2 at = vec2(place.x, place.z) / stitch;
            at.y += abs(fract(at.x) - 0.5) * 0.9;
            vec2 part = fract(at), far = abs(mod(floor(at), 16.0) - 8.0);
            float low = min(far.x, far.y), high = max(far.x, far.y);
            bool isLight = high < 6.0 && (low < 0.5 || high - low < 0.5 || (high > 3.5 && high < 4.5 && low < 2.5)) || far.x + far.y > 14.5;
            c = isLight ? mix(c, vec3(1.0, 0.97, 0.92), 0.16) : c;
            return part.y < 0.17 || abs(part.x - 0.5) > 0.45 ? c * vec3(0.90, 0.87, 0.90) : c;
        }
        // Foam tiles in two tones that hold each other by a knob on each side.
        vec3 tiles(vec3 c) {
            vec2 at = place.xz / check, field = floor(at), part = abs(fract(at) - 0.5);
            bool isDark = mod(field.x + field.y, 2.0) < 0.5;
            float knob = length(isDark ? vec2(part.x, part.y - 0.43) : vec2(part.x - 0.43, part.y)) - 0.095;
            c = isDark == knob > 0.0 ? c * vec3(0.92, 0.96, 0.965) : c;
            bool isSeam = abs(knob) < 0.011 || (max(part.x, part.y) > 0.489 && min(part.x, part.y) > 0.065);
            return isSeam ? mix(c, vec3(1.0), 0.28) : c;
        }
        // Woven in one colour: petals within a lattice.
        vec3 damask(vec3 c) {
            float a = wave(place.x * 1.0952 + 1.5708) , b = wave(place.z * 1.0952 + 1.5708), sum = a + b;
            return abs(sum) < 0.10 ? mix(c, vec3(1.0, 0.85, 0.6), 0.20) : sum > 1.25 || (sum < -1.0 && abs(a - b) > 0.14) ? c * vec3(0.89, 0.84, 0.88) : c;
        }
        vec3 asphalt(vec3 c) {
            vec3 m = mark(0.8);
            return dot(m.xy, m.xy) > 0.004 + 0.005 * m.z ? c : m.z < 0.5 ? c * 0.89 : mix(c, vec3(1.0), 0.16);
        }
        // Glossy paint with large pale dots.
        vec3 enamel(vec3 c) {
            c = glossy(c, (place.x - place.z * 0.45) * 0.062, 0.05);
            vec2 at = place.xz / check;
            at.x += mod(floor(at.y), 2.0) * 0.5;
            vec2 spot = (fract(at) - 0.5) * check;
            float far = dot(spot, spot);
            return far > 0.52 ? c : mix(c, vec3(1.0), far > 0.385 ? 0.11 : 0.06);
        }
        // A bar of chocolate: what faces the light is lighter, what turns away darker.
        vec3 bars(vec3 c) {
            vec2 part = fract(place.xz / (check * 0.5));
            if (length(vec2(max(abs(part.x - 0.29) - 0.08, 0.0), part.y - 0.76)) < 0.045)
                return mix(c, vec3(1.0, 0.93, 0.86), 0.42);
            return part.y > 0.90 || part.x < 0.07 ? mix(c, vec3(1.0), 0.17) : part.y < 0.11 || part.x > 0.93 ? c * 0.84 : c;
        }
        // As broad as a cell of the board, with a fine white hem.
        vec3 ribbons(vec3 c) {
            float along = (place.x + place.z) / (2.0 * check), band = abs(fract(along) - 0.5);
            if (abs(band - 0.25) < 0.018)
                return abs(band - 0.25) < 0.009 ? mix(c, vec3(1.0), 0.75) : c * vec3(0.975, 0.87, 0.91);
            c = band < 0.25 ? c * vec3(0.995, 0.925, 0.950) : c;
            // Drops of icing along the middle of each ribbon.
            vec2 drop = vec2(fract(along * 2.0 + 0.5) - 0.5, (fract((place.x - place.z) / (2.0 * check)) - 0.5) * 2.0) * check;
            float far = dot(drop, drop);
            return far > 0.38 ? c : far > 0.26 ? (drop.x < 0.1 ? c * vec3(0.97, 0.88, 0.92) : c) : mix(c, vec3(1.0), 0.34);
        }
        // Clouds of stars, far away.
        vec3 sky(vec3 c) {
            float cloud = wave(place.z * 0.21 + 1.1 * wave(place.x * 0.13)) + 0.7 * wave(place.x * 0.24 - place.z * 0.11);
            c = mix(c, c * vec3(0.89, 0.87, 0.95), smoothstep(-1.3, 1.3, cloud));
            vec3 m = mark(2.4);
            vec2 ray = abs(m.xy) / ((0.3 + 1.9 * m.z * m.z * m.z) * (0.8 + 0.25 * wave(time * (0.8 + m.z) + m.z * 40.0)));
            float near = ray.x + ray.y + 5.0 * min(ray.x, ray.y);
            return near > 0.42 ? c : mix(c, vec3(0.96, 0.90, 1.0), near < 0.24 ? 0.5 : 0.2);
        }
        // White at the land, then shallows that end in waves, with a line of foam on the way. How white the corners are tells how near the land is.
        vec3 surf(vec3 c) {
            float away = 1.0 - clamp((c.r - 0.25) / 0.70, 0.0, 1.0);
            float swell = wave(place.x * 0.62 + 1.3 * wave(place.z * 0.45) + time * 0.5) + wave(place.z * 0.71 - 0.4 * place.x - time * 0.4);
            float ripple = wave(place.x * 2.1 + place.z * 1.7 + 0.8 * swell);
            float edge = 0.76 + 0.09 * swell, line = abs(away - edge + 0.22 - 0.03 * ripple);
            cover = 1.0 - smoothstep(edge - 0.05, edge + 0.04, away);
            c = mix(vec3(0.42, 0.88, 0.93), vec3(0.22, 0.78, 0.90), away);
            c = mix(c, vec3(0.90, 0.99, 0.98), 0.75 * (1.0 - smoothstep(0.012, 0.030, line)) * smoothstep(-0.4, 0.5, ripple + 0.5 * swell));
            return mix(vec3(0.95, 1.0, 0.985), c, smoothstep(0.0, 0.02, away - 0.115 - 0.025 * ripple - 0.015 * swell));
        }
        // From afar a flower or a sweet that is only painted would be taken for one to swallow.
        vec3 ornament(vec3 c) {
            cover = 1.0 - 0.6 * calm;
            // Like chalk: a pink heart that shines through on green would be grey.
            return mix(c, vec3(1.0), calm);
        }
        // Each arrow has a shade behind it, and half-way to the next one there is a rib.
        vec3 running(vec3 c, float arrow) {
            return arrow < 0.30 ? mix(c, vec3(1.0), 0.38) : arrow < 0.37 ? c * vec3(0.86, 0.88, 0.94) : abs(arrow - 0.69) < 0.03 ? c * 0.93 : c;
        }
        vec3 belt(vec3 c) {
            // Four arrows fit a cell, so that they run on in the next one.
            return running(c, fract(local.y * 2.0 / check + abs(local.x) * 0.42 - coat.a));
        }
        vec3 bend(vec3 c) {
            // Three arrows fit the quarter of a turn about the mesh's own middle, as far apart as elsewhere.
            return running(c, fract(atan(local.y, abs(local.x)) * 1.9098593 + abs(length(local) - check) * 0.42 - coat.a));
        }

        """;

    private const string FloorLight = """
        void main() {
            vec3 c = facing.y > 0.9 ? mix(painted(paint.rgb), paint.rgb, 0.45 * calm) : paint.rgb;
            // On dark ground one sees only a deep shadow, and without one things would float.
            float least = clamp(1.9 * (paint.r + paint.g) - 1.5, -0.6, 0.42);
            float light = facing.y > 0.5 ? mix(least, 1.0, lit(0.0016)) : 0.55 + 0.45 * max(dot(facing, toLight), 0.0);
            // The sun shines from the far left of whatever is seen, more in some places than in others. Away from it colours are deeper, not grey.
            float away = dot(place.xz - eye.xz, vec2(-1.2, 0.7)) / eye.y;
            float sun = clamp(1.6 * abs(fract(place.x * 0.038 - place.z * 0.016) - 0.5) - 0.26 + away, 0.0, 1.0);
            c *= mix(0.82 + 0.13 * c, vec3(1.055, 1.045, 1.010), sun);
            c = mix(c, vec3(0.50 + 0.50 * dot(c, vec3(0.30, 0.59, 0.11))), 0.1 * calm);
            result = vec4(lampLit(c * mix(vec3(0.60, 0.55, 0.62), vec3(1.0), light)), 1.0) * cover;
        }
        """;

    /// <summary>Darkens what lies below as strongly as it is red, and lights it up as strongly as it is green.</summary>
    public const string Shades = """
        void main() {
            float dark = 0.42 * paint.r * paint.r, light = 0.5 * paint.g * paint.g;
            result = vec4(vec3(0.20, 0.10, 0.30) * dark + vec3(1.0, 0.97, 0.88) * light, dark + light);
        }
        """;

    /// <summary>What lies below is multiplied by this colour, and half of it added: so it can become darker or lighter.</summary>
    public const string Prints = """
        void main() { result = vec4(paint.rgb, 0.5); }
        """;

    /// <summary>Leaves nothing but how near it is.</summary>
    public const string Opening = """
        uniform float depth;
        void main() {
            if (distance(place.xz, hole.xz) > hole.w)
                discard;
            gl_FragDepth = depth;
            result = vec4(0.0);
        }
        """;

    public const string Hole = """
        uniform vec3 holeTop;
        void main() {
            // One smooth fall into the dark; the sun shines on the far left of the wall, the most right below the edge.
            float deep = max(-place.y / hole.w, 0.0);
            float glow = 0.86 + 0.34 * dot((place.xz - hole.xz) / hole.w, vec2(-0.45, 0.89));
            vec3 c = mix(holeDeep * 0.7, holeTop, max(1.0 - deep / 2.5, 0.0));
            result = vec4(c * glow * (1.0 + 0.5 * exp(-2.5 * deep)), 1.0);
        }
        """;

    public const string Rim = """
        uniform float gauge;
        uniform float growth;
        uniform vec2 glow;
        uniform float heat;
        uniform float strength;
        uniform float filling;
        const vec3 ember = vec3(1.0, 0.36, 0.16);
        void main() {
            vec2 away = place.xz - hole.xz;
            float turn = atan(away.x, away.y) / 6.2831853;
            turn = turn < 0.0 ? turn + 1.0 : turn;
            vec3 c = turn < gauge ? vec3(1.0, 0.824, 0.227) : vec3(0.97, 0.97, 1.0);
            c = mix(c, ember, 0.85 * heat);
            float way = length(away) / hole.w;
            float shade = 0.92 + 0.08 * smoothstep(0.95, 1.1, way);
            float soft = 0.7 * fwidth(way);
            // A dark line on both sides keeps it apart from ground of its own colour.
            float middle = 1.0525 + 0.5 * growth, off = abs(way - middle) - middle + 0.975;
            c = mix(c * shade, holeDeep, smoothstep(-soft, soft, off));
            result = vec4(c, 1.0) * (1.0 - smoothstep(0.03 - soft, 0.03 + soft, off)) * strength;
            result += vec4(holeDeep, 1.0) * (filling * step(way, 1.0) * (1.0 - result.a));
            // Light before it, where the hole is led.
            float ahead = max(dot(away, glow) / length(away), 0.0), fading = max(1.0 - (way - 1.1 - growth) / 0.5, 0.0);
            result += vec4(1.0, 0.97, 0.82, 1.0) * (0.75 * step(1.05, way) * pow(ahead, 7.0) * fading * fading * strength * (1.0 - result.a));
            result += vec4(ember, 1.0) * (0.6 * step(1.05, way) * heat * fading * fading * strength * (1.0 - result.a));
        }
        """;

    public const string Water = """
        uniform vec3 water;
        uniform vec3 waterLight;
        uniform float time;
        const float quarter = 1.5707963;
        float ripple(vec2 p) {
            vec2 bent = p + 0.5 * vec2(wave(p.y * 0.9 + time * 0.5), wave(p.x * 0.8 - time * 0.4 + quarter));
            return abs(wave(bent.x * 0.75 + wave(bent.y * 0.6)) + wave(bent.y * 0.8 + wave(bent.x * 0.5) + quarter));
        }
        void main() {
            float line = smoothstep(0.10, 0.03, ripple(place.xz));
            vec3 c = mix(water, waterLight, 0.30 + 0.35 * wave(place.z * 0.11 + 0.6 * wave(place.x * 0.16)) + 0.55 * line);
            result = vec4(lampLit(c * mix(0.80, 1.0, lit(0.002))), 1.0);
        }
        """;

    public const string Blobs = """
        void main() {
            float soft = 1.0 - smoothstep(0.42, 1.0, length(local));
            float alpha = coat.a * soft;
            result = vec4(coat.rgb * alpha, alpha);
        }
        """;

    /// <summary>Soft or sharp spots that face the viewer: with a roundness of 2 they are circles, below 1 stars.</summary>
    public const string Puffs = """
        uniform float softness, roundness;
        void main() {
            vec2 part = pow(abs(local) + 0.0001, vec2(roundness));
            float r = pow(part.x + part.y, 1.0 / roundness);
            if (r > 1.0)
                discard;
            float alpha = coat.a * smoothstep(1.0, 1.0 - softness, r);
            result = vec4(lampLit(coat.rgb * (1.0 - 0.12 * r)) * alpha, alpha);
        }
        """;

    /// <summary>A trail keeps its transparency where others keep their gloss.</summary>
    public const string Trails = """
        void main() { result = vec4(paint.rgb * paint.a, paint.a); }
        """;

    public const string Depth = """
        void main() { result = vec4(1.0); }
        """;
}
