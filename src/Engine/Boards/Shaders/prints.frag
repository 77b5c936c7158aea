#version 330
#extension GL_GOOGLE_include_directive : enable
#include "surface.glsl"

// What lies below is multiplied by this colour, and half of it added: so it can become darker or lighter.
void main() { result = vec4(paint.rgb, 0.5); }
