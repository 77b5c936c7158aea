#extension GL_ARB_texture_gather : enable
#ifndef GL_ARB_texture_gather
vec4 textureGather(sampler2D source, vec2 at) {
    ivec2 low = ivec2(at * vec2(textureSize(source, 0)) - 0.5);
    return vec4(texelFetch(source, low + ivec2(0, 1), 0).r, texelFetch(source, low + ivec2(1, 1), 0).r,
        texelFetch(source, low + ivec2(1, 0), 0).r, texelFetch(source, low, 0).r);
}
#endif
in vec3 place;
in vec3 facing;
in vec4 paint;
in vec2 local;
flat in vec4 coat;
uniform vec3 eye;
uniform vec3 toLight;
uniform vec4 hole;
uniform mat4 toShadows;
uniform sampler2D shadows;
uniform float texels;
uniform vec3 holeDeep;
out vec4 result;
#include "lamplight.glsl"

// The map's outermost texels are empty: whatever lies beyond is lit.
float lit(float bias) {
    vec3 at = (vec4(place, 1.0) * toShadows).xyz;
    vec4 isLit = step(vec4(min(at.z - bias, 1.0)), textureGather(shadows, at.xy));
    vec2 share = fract(at.xy * vec2(texels, texels * 2.0) - 0.5);
    vec2 column = mix(isLit.wx, isLit.zy, share.x);
    return mix(column.x, column.y, share.y);
}
// Near enough, and three times as fast.
float wave(float way) {
    float turn = fract(way * 0.15915494 + 0.5) * 2.0 - 1.0;
    float bow = 4.0 * turn * (1.0 - abs(turn));
    return bow * (0.775 + 0.225 * abs(bow));
}
