in vec3 worldPosition, worldNormal;
out vec4 fragment;

uniform float opacity;

#include "light.glsl"

void main()
{
    vec3 normal = normalize(worldNormal);
    float light = dot(normal, sunDirection) * 0.5 + 0.5;
    float facing = clamp(dot(normal, towardsCamera), 0.0, 1.0);
    vec3 c = mix(vec3(0.56, 0.62, 0.86), vec3(1.10, 1.06, 1.0), smoothstep(0.20, 0.86, light));
    c = c * mix(0.86, 1.0, clamp(worldPosition.y * 0.25, 0.0, 1.0)) + 0.10 * (1.0 - facing) * (1.0 - facing);
    fragment = vec4(sqrt(c * 0.93), smoothstep(0.02, 0.42, facing) * opacity);
}
