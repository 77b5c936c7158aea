#version 330
// For most quads. Without a graphics card, every mask that a shader supports costs time for each pixel.
in vec2 place;
in vec4 tint;
uniform sampler2D atlas;
out vec4 result;
void main() { result = texture(atlas, place) * tint; }
