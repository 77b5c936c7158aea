#version 330
#extension GL_GOOGLE_include_directive : enable
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec4 color;
layout(location = 3) in vec4 rowX;
layout(location = 4) in vec4 rowY;
layout(location = 5) in vec4 rowZ;
layout(location = 6) in vec4 tint;
uniform mat4 viewProjection;
uniform vec3 eye;
uniform float swelling;
out vec3 place;
out vec3 facing;
out vec4 paint;
out vec2 local;
flat out vec4 coat;
#include "lamplight.glsl"

void main() {
    vec4 p = vec4(position, 1.0);
    place = vec3(dot(rowX, p), dot(rowY, p), dot(rowZ, p));
    facing = normalize(vec3(dot(rowX.xyz, normal), dot(rowY.xyz, normal), dot(rowZ.xyz, normal)));
    local = position.xz;
    bool tinted = color.a > 0.5;
    vec3 c = tinted ? color.rgb * tint.rgb : color.rgb;
#ifdef LIT_IN_CORNERS
    c = lampLit(c);
#endif
    paint = vec4(c, (color.a - (tinted ? 0.51 : 0.0)) / 0.47);
    coat = tint;
#ifdef SWOLLEN
    // An outline is equally wide from near and far, and in front of the ground, which would hide its lower half.
    vec3 seen = place + facing * distance(eye, place) * swelling + (eye - place) * 0.006;
#else
    vec3 seen = place;
#endif
    gl_Position = vec4(seen, 1.0) * viewProjection;
}
