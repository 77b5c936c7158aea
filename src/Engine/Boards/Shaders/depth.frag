#version 330
#extension GL_GOOGLE_include_directive : enable
#include "surface.glsl"

void main() { result = vec4(1.0); }
