#version 330
#extension GL_GOOGLE_include_directive : enable
#include "surface.glsl"

// Writes only depth.
uniform float depth;
void main() {
    if (distance(place.xz, hole.xz) > hole.w)
        discard;
    gl_FragDepth = depth;
    result = vec4(0.0);
}
