#version 330
#extension GL_GOOGLE_include_directive : enable
#include "surface.glsl"

// What a drawing's inner lines follow: the paint, and how near it is.
uniform float middle;
uniform float depth;
void main() { result = vec4(paint.rgb, 0.55 - 0.9 * clamp((distance(eye, place) - middle) / depth, -0.5, 0.5)); }
