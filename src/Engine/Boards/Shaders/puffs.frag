#version 330
#extension GL_GOOGLE_include_directive : enable
#include "surface.glsl"

// Soft or sharp spots that face the viewer: with a roundness of 2 they are circles, below 1 stars.
uniform float softness, roundness;
void main() {
    vec2 part = pow(abs(local) + 0.0001, vec2(roundness));
    float r = pow(part.x + part.y, 1.0 / roundness);
    if (r > 1.0)
        discard;
    float alpha = coat.a * smoothstep(1.0, 1.0 - softness, r);
    result = vec4(lampLit(coat.rgb * (1.0 - 0.12 * r)) * alpha, alpha);
}
