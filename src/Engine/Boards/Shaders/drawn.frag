#version 330
#extension GL_GOOGLE_include_directive : enable
#include "surface.glsl"

// Makes things look drawn, with clear steps of light and a line around each part.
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
