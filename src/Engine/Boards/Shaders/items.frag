#version 330
#extension GL_GOOGLE_include_directive : enable
#include "surface.glsl"

#ifdef FALLING
uniform float growth;
#endif

void main() {
#ifdef FALLING
    // The hole's rim cuts off what reaches over it at the sides and towards the viewer.
    vec2 seen = eye.xz + (place.xz - eye.xz) * eye.y / (eye.y - place.y) - hole.xz;
    float way = max(length(seen), 0.001);
    if (way > hole.w * (1.0 + coat.a + 2.0 * max(seen.y / way + 0.2, 0.0)))
        discard;
    // What tips in slides under the rim's near half, which stays whole.
    if (coat.a < 99.0 && way > hole.w * (0.945 + 2.0 * max(seen.y / way, 0.0)) && way < hole.w * (1.16 + growth))
        discard;
#endif
    vec3 n = normalize(facing);
    vec3 v = normalize(eye - place);
    float toSun = dot(n, toLight), toEye = dot(n, v), h = toSun * 0.5 + 0.5;
    float light = smoothstep(0.40, 0.56, h) * 0.62 + smoothstep(0.70, 0.88, h) * 0.38;
    if (place.y > 0.0)
        light = min(light, mix(0.12, 1.0, lit(0.0012 + 0.002 * (1.0 - h))));
    // In a blue shade, what is yellow would look grey.
    float bright = min(paint.r, paint.g), yellow = clamp(2.5 * bright - 1.25, 0.0, 1.0) * clamp(4.0 * (bright - paint.b), 0.0, 1.0);
    vec3 shade = mix(vec3(0.56, 0.58, 0.80), vec3(0.82, 0.72, 0.62), yellow);
    vec3 c = paint.rgb * mix(shade, vec3(1.07, 1.02, 0.94), light);
    c += paint.rgb * vec3(1.0, 0.94, 0.82) * 0.30 * smoothstep(0.62, 0.80, 1.0 - max(toEye, 0.0)) * (0.35 + 0.65 * light);
    // A dark edge lets each thing stand off its neighbours.
    c *= 1.0 - 0.3 * smoothstep(0.78, 0.90, 1.0 - max(toEye, 0.0));
    // Where it would mirror the sun.
    float mirrored = (toSun + toEye) * inversesqrt(2.0 + 2.0 * dot(toLight, v));
    float gloss = paint.a;
#ifdef FALLING
    // As a thing tumbles, a flat side would mirror the sun as a whole and be white for a moment.
    gloss *= smoothstep(0.03, 0.07, length(fwidth(n)));
#endif
    c += vec3(gloss) * smoothstep(0.978, 0.986, mirrored) * (0.3 + 0.7 * light);
    c *= mix(vec3(0.80, 0.86, 0.80), vec3(1.0), clamp(place.y / 0.45, 0.0, 1.0));
    if (place.y < 0.0)
        c *= mix(vec3(1.0), holeDeep + 0.12, clamp(-place.y / (0.9 * hole.w), 0.0, 1.0));
    result = vec4(c, 1.0);
}
