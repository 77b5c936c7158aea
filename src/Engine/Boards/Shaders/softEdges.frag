#version 330
// Where the light changes strongly across a pixel, the pixel takes some from its neighbours along the edge.
in vec2 fragTexCoord;
uniform sampler2D texture0;
uniform vec2 last;
out vec4 result;
vec2 size = vec2(textureSize(texture0, 0)), place = fragTexCoord * size;
vec3 at(vec2 pixel) { return texture(texture0, clamp(pixel, vec2(0.5), last + 0.5) / size).rgb; }
float light(vec3 color) { return dot(color, vec3(0.299, 0.587, 0.114)); }
float lightAt(ivec2 pixel) { return light(texelFetch(texture0, min(pixel, ivec2(last)), 0).rgb); }
void main() {
    ivec2 here = ivec2(place);
#ifdef STRETCHED
    // A coarser picture isn't blurred by its enlargement: from one of its pixels to the next it passes quickly.
    vec3 middle = at(floor(place - 0.5) + 0.5 + clamp((fract(place - 0.5) - 0.5) * 1.8 + 0.5, 0.0, 1.0));
#else
    vec3 middle = texelFetch(texture0, here, 0).rgb;
#endif
    float a = lightAt(here + ivec2(-1, 1)), b = lightAt(here + ivec2(1, 1)), c = lightAt(here - ivec2(1, 1)), d = lightAt(here + ivec2(1, -1)), m = light(middle);
    float darkest = min(m, min(min(a, b), min(c, d))), brightest = max(m, max(max(a, b), max(c, d)));
    result = vec4(middle, 1.0);
    if (brightest - darkest < max(0.06, brightest * 0.125))
        return;
    vec2 way = vec2(c + d - a - b, a + c - b - d);
    float least = max((a + b + c + d) * 0.03125, 0.0078125);
    way = clamp(way / (min(abs(way.x), abs(way.y)) + least), -8.0, 8.0);
    vec3 along = 0.5 * (at(place - way * 0.25) + at(place + way * 0.25));
    float found = light(along);
    // An edge changes at most by half. A larger change means a dot, which would become a cross.
    if (abs(found - m) > 0.6 * (brightest - darkest))
        result.rgb = mix(middle, along, 0.2);
    else
        result.rgb = found < darkest || found > brightest ? 0.5 * (along + middle) : along;
}
