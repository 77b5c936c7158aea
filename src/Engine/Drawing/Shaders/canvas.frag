#version 330
in vec2 pixel;
in vec2 place;
in vec4 tint;
flat in vec4 more;
uniform sampler2D atlas;
uniform vec4 maskTurns[64];
uniform vec4 maskPlaces[64];
uniform vec4 maskShapes[64];
out vec4 result;
float inside(int mask) {
    vec2 away = pixel - maskPlaces[mask].xy;
    vec4 turn = maskTurns[mask];
    vec2 local = vec2(dot(turn.xy, away), dot(turn.zw, away));
    float radius = maskShapes[mask].x;
    vec2 corner = abs(local) - maskPlaces[mask].zw + radius;
    float distance = length(max(corner, 0.0)) + min(max(corner.x, corner.y), 0.0) - radius;
    return abs(maskShapes[mask].z - clamp(0.5 - distance * maskShapes[mask].y, 0.0, 1.0));
}
void main() {
    vec4 color = texture(atlas, place) * tint;
    if (more.z > 0.0)
        color.rgb = mix(color.rgb, color.a * vec3(0.29, 0.2, 0.55) + dot(color.rgb, vec3(0.3, 0.59, 0.11)) * vec3(0.62, 0.67, 0.45), more.z / 255.0);
    if (more.x > 0.0)
        color *= inside(int(more.x + 0.5));
    if (more.y > 0.0)
        color *= inside(int(more.y + 0.5));
    result = color;
}
