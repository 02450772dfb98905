in vec3 worldPosition, worldNormal;
out vec4 fragment;

uniform float opacity;

#include "light.glsl"

void main()
{
    vec3 normal = normalize(worldNormal);
    float light = dot(normal, sunDirection) * 0.5 + 0.5;
    float facing = clamp(dot(normal, towardsCamera), 0.0, 1.0);
    vec3 c = mix(vec3(0.60, 0.66, 0.90), vec3(1.06, 1.03, 1.0), smoothstep(0.10, 0.80, light));
    c *= mix(0.82, 1.0, clamp((worldPosition.y - 2.0) * 0.35, 0.0, 1.0));
    fragment = vec4(sqrt(c * 0.95), smoothstep(0.0, 0.65, facing) * opacity);
}
