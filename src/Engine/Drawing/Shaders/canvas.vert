#version 330
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 color;
layout(location = 3) in vec4 extra;
uniform vec2 screen;
out vec2 pixel;
out vec2 place;
out vec4 tint;
flat out vec4 more;
void main() {
    pixel = position;
    place = uv;
    tint = color;
    more = extra;
    gl_Position = vec4(position / screen * 2.0 - 1.0, 0.0, 1.0);
}
