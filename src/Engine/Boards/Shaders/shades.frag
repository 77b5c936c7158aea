#version 330
#extension GL_GOOGLE_include_directive : enable
#include "surface.glsl"

// Darkens what lies below as strongly as it is red, and lights it up as strongly as it is green.
void main() {
    float dark = 0.42 * paint.r * paint.r, light = 0.5 * paint.g * paint.g;
    result = vec4(vec3(0.20, 0.10, 0.30) * dark + vec3(1.0, 0.97, 0.88) * light, dark + light);
}
