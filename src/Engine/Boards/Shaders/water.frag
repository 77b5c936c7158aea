#version 330
#extension GL_GOOGLE_include_directive : enable
#include "surface.glsl"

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
