in vec3 worldPosition, worldNormal;
out vec4 fragment;

uniform float opacity;
uniform vec4 tint; // colour and its share

#include "light.glsl"

void main()
{
    vec3 normal = normalize(worldNormal);
    float light = dot(normal, sunDirection) * 0.5 + 0.5;
    float facing = clamp(dot(normal, towardsCamera), 0.0, 1.0);
    vec3 c = mix(vec3(0.50, 0.60, 0.92), vec3(1.18, 1.14, 1.08), smoothstep(0.22, 0.85, light));
    c *= mix(0.80, 1.0, clamp((worldPosition.y - 2.4) * 0.5, 0.0, 1.0));
    c = mix(c, c * tint.rgb, tint.a);
    fragment = vec4(sqrt(c), smoothstep(0.0, 0.60, facing) * opacity);
}
