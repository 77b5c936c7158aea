// The including file declares "place".
uniform vec4 lamp;
uniform vec4 lampWay;
uniform vec3 lampColor;
uniform vec3 surroundings;
vec3 lampLit(vec3 c) {
vec3 way = place - lamp.xyz;
float inside = clamp((dot(way, lampWay.xyz) * inversesqrt(dot(way, way)) - lamp.w) * lampWay.w, 0.0, 1.0);
return c * (surroundings + lampColor * (inside * inside * (3.0 - 2.0 * inside)));
}
