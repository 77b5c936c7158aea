#version 330
#extension GL_GOOGLE_include_directive : enable
#include "surface.glsl"

uniform vec4 line;
void main() { result = vec4(line.rgb * line.a, line.a); }
