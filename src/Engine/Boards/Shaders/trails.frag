#version 330
#extension GL_GOOGLE_include_directive : enable
#include "surface.glsl"

// A trail keeps its transparency where others keep their gloss.
void main() { result = vec4(paint.rgb * paint.a, paint.a); }
