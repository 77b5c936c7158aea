#version 330
#extension GL_GOOGLE_include_directive : enable
#include "surface.glsl"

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
