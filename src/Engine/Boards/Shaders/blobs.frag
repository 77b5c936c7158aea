#version 330
#extension GL_GOOGLE_include_directive : enable
#include "surface.glsl"

void main() {
    float soft = 1.0 - smoothstep(0.42, 1.0, length(local));
    float alpha = coat.a * soft;
    result = vec4(coat.rgb * alpha, alpha);
}
