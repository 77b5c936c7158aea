#version 330
#extension GL_GOOGLE_include_directive : enable
#include "surface.glsl"
// Patterns follow the world, so that neighbouring pieces fit however they are turned. Only belts follow their piece.
// Each pattern gets a shader of its own, in which PAINTED names it: without a graphics card, all patterns in one shader would be worked out for each pixel.
#ifndef PAINTED
#define PAINTED(c) c
#endif

uniform float check;
uniform float time;
uniform float calm;
float cover = 1.0;
vec3 checks(vec3 c, vec3 dark) {
vec2 field = floor(place.xz / check);
return mod(field.x + field.y, 2.0) < 0.5 ? c * dark : c;
}
// Broad soft folds of one colour.
vec3 brushed(vec3 c) {
float stroke = wave(place.x * 0.5 + place.z * 0.9 + 1.2 * wave(place.x * 0.33 - place.z * 0.15));
return c * mix(vec3(1.0), vec3(0.83, 0.86, 0.90) + 0.10 * c, smoothstep(-0.5, 0.9, stroke));
}
// One small mark somewhere in each square of that size: the way from it, and its luck.
vec3 mark(float size) {
vec2 square = floor(place.xz / size);
vec2 dice = fract(square * vec2(0.1031, 0.1147));
dice += dot(dice, dice.yx + 33.33);
float luck = fract((dice.x + dice.y) * dice.x);
return vec3(place.xz - (square + 0.25 + 0.5 * vec2(luck, fract(luck * 57.0))) * size, luck);
}
// How far from a mark the blades reach that way: they spread upwards.
float tuft(vec3 m, float side, float reach) { return m.y < -0.07 ? 0.0 : reach * (1.0 - 4.0 * min(abs(side), abs(abs(side) - 0.62))); }
// Broad calm reflections.
vec3 glossy(vec3 c, float way, float strength) {
float streak = fract(way);
return streak < 0.22 || (streak > 0.27 && streak < 0.31) ? mix(c, vec3(1.0), strength) : c;
}
vec3 grass(vec3 c) {
c = checks(c, vec3(0.925, 0.962, 0.932));
// Low banks: blades hang over the edge of each, and shade lies below.
float sway = wave(place.x * 0.31), blade = abs(fract(place.x * 1.3 + 0.5 * sway) - 0.5);
float bank = fract((place.z + 1.5 * sway + 0.9 * wave(place.x * 0.17 + 0.11 * place.z)) * 0.115 + 0.055 * blade);
c *= bank > 0.955 ? vec3(0.84, 0.92, 0.86) : bank < 0.03 ? vec3(1.10, 1.05, 1.02) : mix(vec3(1.045, 1.02, 1.01), vec3(0.965, 0.985, 0.97), bank);
vec3 m = mark(2.7);
float r = length(m.xy), side = m.x / r, square = side * side;
if (m.z > 0.80) {
// The cosine of five times the angle.
float petals = 0.23 + 0.07 * side * (square * (16.0 * square - 20.0) + 5.0);
return r < 0.09 ? vec3(1.0, 0.84, 0.36) : r < petals ? vec3(0.95, 0.99, 0.86) : length(m.xy + vec2(-0.05, 0.09)) < petals ? c * vec3(0.82, 0.90, 0.82) : c;
}
return r < tuft(m, side, 0.50 + 0.35 * m.z) ? c * (m.x < 0.03 ? vec3(1.12, 1.08, 1.02) : vec3(0.80, 0.90, 0.80)) : r < 0.30 && m.y < 0.0 ? c * vec3(0.90, 0.95, 0.90) : c;
}
vec3 sand(vec3 c) {
// Dunes that the wind has drawn, lit from one side.
float dune = wave(place.z * 1.25 + 1.5 * wave(place.x * 0.37));
c = checks(c, vec3(0.980, 0.968, 0.945)) * (dune > 0.95 ? vec3(1.03, 1.035, 1.05) : dune > 0.72 ? vec3(0.952, 0.940, 0.915) : dune > 0.15 ? vec3(0.978, 0.972, 0.960) : vec3(1.0));
vec3 m = mark(2.3);
return dot(m.xy, m.xy) > 0.006 + 0.010 * m.z ? c : m.y > 0.02 ? c * vec3(1.03, 1.03, 1.05) : c * vec3(0.86, 0.84, 0.82);
}
vec3 stone(vec3 c) {
vec2 at = place.xz / (check * vec2(0.6666667, 0.5));
at.x += mod(floor(at.y), 2.0) * 0.5;
vec2 part = fract(at) - 0.5, stone = floor(at);
float luck = fract((stone.x * 0.37 + stone.y * 0.71) * 3.17);
// From its edge, whose corners are round.
vec2 over = max(abs(part) * vec2(1.9124, 1.4343) - vec2(0.68, 0.44), 0.0);
float edge = dot(over, over), toSun = part.y - 0.7 * part.x;
// Some are of another stone, and a few have a flower in them.
c *= luck > 0.76 ? vec3(1.035, 0.955, 0.965) : luck < 0.2 ? vec3(0.945, 0.985, 1.02) : vec3(1.0);
if (luck > 0.91) {
vec2 petal = abs(part * vec2(1.9124, 1.4343)) - 0.17;
c *= dot(petal, petal) < 0.030 && petal.x + petal.y > -0.21 ? vec3(1.07, 1.09, 1.06) : vec3(1.0);
}
return c * (edge > 0.0576 ? vec3(0.80, 0.78, 0.86) : 0.925 + 0.085 * luck + (edge < 0.021 || abs(toSun) < 0.12 ? vec3(0.0) : toSun > 0.0 ? vec3(0.11, 0.12, 0.05) : vec3(-0.09, -0.10, -0.07)));
}
vec3 mud(vec3 c) {
float wet = wave(place.x * 1.9 + wave(place.z * 1.3)) + wave(place.z * 2.1 + wave(place.x * 1.7));
return wet > 1.05 ? c * 1.16 : wet < -0.9 ? c * 0.86 : c;
}
vec3 ice(vec3 c) {
c = glossy(c, (place.x + place.z) * 0.115 + 0.05 * wave(place.x * 0.9), 0.24);
// Where skates have run.
float run = abs(place.z * 0.8 - place.x * 0.3 + 1.6 * wave(place.x * 0.35 + 0.2 * place.z));
float skate = abs(fract(run * 0.21) - 0.5);
return skate < 0.011 ? mix(c, vec3(1.0), 0.55) : skate < 0.021 ? c * vec3(0.90, 0.94, 0.97) : c;
}
vec3 caution(vec3 c) { return fract((place.x + place.z) * 0.55) < 0.5 ? vec3(1.0, 0.97, 0.94) : c; }
vec3 snow(vec3 c) {
// Drifts, each with a shade below its crest.
float drift = wave(place.z * 0.95 + 1.3 * wave(place.x * 0.42));
c = checks(c, vec3(0.900, 0.945, 0.990)) * (drift > 0.80 ? vec3(0.865, 0.922, 0.985) : drift > 0.35 ? vec3(0.935, 0.965, 0.995) : vec3(1.0));
vec3 m = mark(1.9);
vec2 ray = abs(m.xy);
return m.z > 0.55 && ray.x + ray.y + 4.0 * min(ray.x, ray.y) < 0.24 ? vec3(1.0) : c;
}
vec3 tufts(vec3 c) {
vec3 m = mark(2.0);
float r = length(m.xy);
return r < tuft(m, m.x / r, 0.46 + 0.3 * m.z) ? c * (m.x < 0.03 ? vec3(1.09, 1.06, 1.02) : vec3(0.82, 0.90, 0.82)) : c;
}
vec3 dabs(vec3 c) {
vec3 m = mark(2.4);
vec2 way = m.z < 0.35 ? vec2(0.8, 0.6) : m.z < 0.7 ? vec2(-0.6, 0.8) : vec2(0.96, -0.28);
vec2 away = vec2(max(abs(dot(m.xy, way)) - 0.24, 0.0), dot(m.xy, vec2(-way.y, way.x)));
float far = dot(away, away);
return far > 0.024 ? c : far > 0.011 ? (m.y < 0.05 ? c * vec3(0.90, 0.87, 0.90) : c) : mix(c, vec3(1.0), c.r < 0.8 ? 0.15 : 0.28);
}
vec3 stars(vec3 c) {
vec3 m = mark(2.3);
vec2 ray = abs(m.xy) / (0.6 + 1.2 * m.z);
return ray.x + ray.y + 4.0 * min(ray.x, ray.y) > 0.21 ? c : c.g > 0.91 ? c * vec3(0.86, 0.92, 0.98) : mix(c, vec3(1.0), 0.2);
}
vec3 ripples(vec3 c) {
// Light that the waves gather into a net.
vec2 bent = place.xz + 0.55 * vec2(wave(place.z * 0.9 + time * 0.6), wave(place.x * 0.8 + 1.57 - time * 0.5));
float net = abs(wave(bent.x * 0.85 + 0.6 * bent.y) + wave(bent.y * 0.95 - 0.2 * bent.x + 1.57));
return net < 0.13 ? mix(c, vec3(1.0), (net < 0.06 ? 0.40 : 0.15) * c.b) : c;
}
// Bubbles rise, swell and burst into a ring.
vec3 soup(vec3 c) {
vec3 m = mark(3.6);
float age = fract(time * 0.2 + m.z * 7.0), size = (0.34 + 0.40 * m.z) * min(age * 2.0, 1.0), far = length(m.xy);
if (age > 0.85)
return abs(far - size * (0.3 + 0.8 * age)) < 0.05 ? mix(c, vec3(1.0), 3.0 * (1.0 - age)) : c;
vec2 glint = m.xy - vec2(-0.38, 0.42) * size;
// It bulges, and its shade lies on the near side.
if (far > size)
return length(m.xy - vec2(0.08, -0.20) * size) < size ? c * vec3(0.80, 0.84, 0.86) : c;
return far > size - 0.07 || dot(glint, glint) < 0.05 * size * size ? mix(c, vec3(1.0), 0.55) : c * (0.98 + 0.13 * dot(m.xy, vec2(-0.35, 0.94)) / size);
}
// Where sledges have run, two runners each.
vec3 tracks(vec3 c) {
float way = place.x * 0.92 - place.z * 0.38 + 0.8 * wave(place.z * 0.32 + 0.25 * place.x);
float away = abs(abs(fract(way / 5.2) - 0.5) * 5.2 - 0.62);
return away < 0.10 ? c * vec3(0.80, 0.87, 0.95) : away < 0.19 ? mix(c, vec3(1.0), 0.6) : wave(way * 0.62 + place.z * 0.7) > 0.35 ? c * vec3(0.955, 0.975, 0.995) : c;
}
// Stitch by stitch, with a star of lighter wool in every sixteen.
vec3 knit(vec3 c) {
const float stitch = 0.3585;
vec2 at = vec2(place.x, place.z) / stitch;
at.y += abs(fract(at.x) - 0.5) * 0.9;
vec2 part = fract(at), far = abs(mod(floor(at), 16.0) - 8.0);
float low = min(far.x, far.y), high = max(far.x, far.y);
bool isLight = high < 6.0 && (low < 0.5 || high - low < 0.5 || (high > 3.5 && high < 4.5 && low < 2.5)) || far.x + far.y > 14.5;
c = isLight ? mix(c, vec3(1.0, 0.97, 0.92), 0.16) : c;
return part.y < 0.17 || abs(part.x - 0.5) > 0.45 ? c * vec3(0.90, 0.87, 0.90) : c;
}
// Foam tiles in two tones that hold each other by a knob on each side.
vec3 tiles(vec3 c) {
vec2 at = place.xz / check, field = floor(at), part = abs(fract(at) - 0.5);
bool isDark = mod(field.x + field.y, 2.0) < 0.5;
float knob = length(isDark ? vec2(part.x, part.y - 0.43) : vec2(part.x - 0.43, part.y)) - 0.095;
c = isDark == knob > 0.0 ? c * vec3(0.92, 0.96, 0.965) : c;
bool isSeam = abs(knob) < 0.011 || (max(part.x, part.y) > 0.489 && min(part.x, part.y) > 0.065);
return isSeam ? mix(c, vec3(1.0), 0.28) : c;
}
// Woven in one colour: petals within a lattice.
vec3 damask(vec3 c) {
float a = wave(place.x * 1.0952 + 1.5708) , b = wave(place.z * 1.0952 + 1.5708), sum = a + b;
return abs(sum) < 0.10 ? mix(c, vec3(1.0, 0.85, 0.6), 0.20) : sum > 1.25 || (sum < -1.0 && abs(a - b) > 0.14) ? c * vec3(0.89, 0.84, 0.88) : c;
}
vec3 asphalt(vec3 c) {
vec3 m = mark(0.8);
return dot(m.xy, m.xy) > 0.004 + 0.005 * m.z ? c : m.z < 0.5 ? c * 0.89 : mix(c, vec3(1.0), 0.16);
}
// Glossy paint with large pale dots.
vec3 enamel(vec3 c) {
c = glossy(c, (place.x - place.z * 0.45) * 0.062, 0.05);
vec2 at = place.xz / check;
at.x += mod(floor(at.y), 2.0) * 0.5;
vec2 spot = (fract(at) - 0.5) * check;
float far = dot(spot, spot);
return far > 0.52 ? c : mix(c, vec3(1.0), far > 0.385 ? 0.11 : 0.06);
}
// A bar of chocolate: what faces the light is lighter, what turns away darker.
vec3 bars(vec3 c) {
vec2 part = fract(place.xz / (check * 0.5));
if (length(vec2(max(abs(part.x - 0.29) - 0.08, 0.0), part.y - 0.76)) < 0.045)
return mix(c, vec3(1.0, 0.93, 0.86), 0.42);
return part.y > 0.90 || part.x < 0.07 ? mix(c, vec3(1.0), 0.17) : part.y < 0.11 || part.x > 0.93 ? c * 0.84 : c;
}
// As broad as a cell of the board, with a fine white hem.
vec3 ribbons(vec3 c) {
float along = (place.x + place.z) / (2.0 * check), band = abs(fract(along) - 0.5);
if (abs(band - 0.25) < 0.018)
return abs(band - 0.25) < 0.009 ? mix(c, vec3(1.0), 0.75) : c * vec3(0.975, 0.87, 0.91);
c = band < 0.25 ? c * vec3(0.995, 0.925, 0.950) : c;
// Drops of icing along the middle of each ribbon.
vec2 drop = vec2(fract(along * 2.0 + 0.5) - 0.5, (fract((place.x - place.z) / (2.0 * check)) - 0.5) * 2.0) * check;
float far = dot(drop, drop);
return far > 0.38 ? c : far > 0.26 ? (drop.x < 0.1 ? c * vec3(0.97, 0.88, 0.92) : c) : mix(c, vec3(1.0), 0.34);
}
// Clouds of stars, far away.
vec3 sky(vec3 c) {
float cloud = wave(place.z * 0.21 + 1.1 * wave(place.x * 0.13)) + 0.7 * wave(place.x * 0.24 - place.z * 0.11);
c = mix(c, c * vec3(0.89, 0.87, 0.95), smoothstep(-1.3, 1.3, cloud));
vec3 m = mark(2.4);
vec2 ray = abs(m.xy) / ((0.3 + 1.9 * m.z * m.z * m.z) * (0.8 + 0.25 * wave(time * (0.8 + m.z) + m.z * 40.0)));
float near = ray.x + ray.y + 5.0 * min(ray.x, ray.y);
return near > 0.42 ? c : mix(c, vec3(0.96, 0.90, 1.0), near < 0.24 ? 0.5 : 0.2);
}
// White at the land, then shallows that end in waves, with a line of foam on the way. How white the corners are tells how near the land is.
vec3 surf(vec3 c) {
float away = 1.0 - clamp((c.r - 0.25) / 0.70, 0.0, 1.0);
float swell = wave(place.x * 0.62 + 1.3 * wave(place.z * 0.45) + time * 0.5) + wave(place.z * 0.71 - 0.4 * place.x - time * 0.4);
float ripple = wave(place.x * 2.1 + place.z * 1.7 + 0.8 * swell);
float edge = 0.76 + 0.09 * swell, line = abs(away - edge + 0.22 - 0.03 * ripple);
cover = 1.0 - smoothstep(edge - 0.05, edge + 0.04, away);
c = mix(vec3(0.42, 0.88, 0.93), vec3(0.22, 0.78, 0.90), away);
c = mix(c, vec3(0.90, 0.99, 0.98), 0.75 * (1.0 - smoothstep(0.012, 0.030, line)) * smoothstep(-0.4, 0.5, ripple + 0.5 * swell));
return mix(vec3(0.95, 1.0, 0.985), c, smoothstep(0.0, 0.02, away - 0.115 - 0.025 * ripple - 0.015 * swell));
}
// From afar a flower or a sweet that is only painted would be taken for one to swallow.
vec3 ornament(vec3 c) {
cover = 1.0 - 0.6 * calm;
// Like chalk: a pink heart that shines through on green would be grey.
return mix(c, vec3(1.0), calm);
}
// Each arrow has a shade behind it, and half-way to the next one there is a rib.
vec3 running(vec3 c, float arrow) {
return arrow < 0.30 ? mix(c, vec3(1.0), 0.38) : arrow < 0.37 ? c * vec3(0.86, 0.88, 0.94) : abs(arrow - 0.69) < 0.03 ? c * 0.93 : c;
}
vec3 belt(vec3 c) {
// Four arrows fit a cell, so that they run on in the next one.
return running(c, fract(local.y * 2.0 / check + abs(local.x) * 0.42 - coat.a));
}
vec3 bend(vec3 c) {
// Three arrows fit the quarter of a turn about the mesh's own middle, as far apart as elsewhere.
return running(c, fract(atan(local.y, abs(local.x)) * 1.9098593 + abs(length(local) - check) * 0.42 - coat.a));
}

void main() {
    vec3 c = facing.y > 0.9 ? mix(PAINTED(paint.rgb), paint.rgb, 0.45 * calm) : paint.rgb;
    // On dark ground one sees only a deep shadow, and without one things would float.
    float least = clamp(1.9 * (paint.r + paint.g) - 1.5, -0.6, 0.42);
    float light = facing.y > 0.5 ? mix(least, 1.0, lit(0.0016)) : 0.55 + 0.45 * max(dot(facing, toLight), 0.0);
    // The sun shines from the far left of whatever is seen, more in some places than in others. Away from it colours are deeper, not grey.
    float away = dot(place.xz - eye.xz, vec2(-1.2, 0.7)) / eye.y;
    float sun = clamp(1.6 * abs(fract(place.x * 0.038 - place.z * 0.016) - 0.5) - 0.26 + away, 0.0, 1.0);
    c *= mix(0.82 + 0.13 * c, vec3(1.055, 1.045, 1.010), sun);
    c = mix(c, vec3(0.50 + 0.50 * dot(c, vec3(0.30, 0.59, 0.11))), 0.1 * calm);
    result = vec4(lampLit(c * mix(vec3(0.60, 0.55, 0.62), vec3(1.0), light)), 1.0) * cover;
}
