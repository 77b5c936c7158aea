#version 330
#extension GL_GOOGLE_include_directive : enable
#include "surface.glsl"

uniform vec3 holeTop;
void main() {
    // One smooth fall into the dark; the sun shines on the far left of the wall, the most right below the edge.
    float deep = max(-place.y / hole.w, 0.0);
    float glow = 0.86 + 0.34 * dot((place.xz - hole.xz) / hole.w, vec2(-0.45, 0.89));
    vec3 c = mix(holeDeep * 0.7, holeTop, max(1.0 - deep / 2.5, 0.0));
    result = vec4(c * glow * (1.0 + 0.5 * exp(-2.5 * deep)), 1.0);
}
