// Puts kept scenery on the screen with its depth, drifts cloud shadows over it and fills the rest with the living sea.
in vec2 plane, uv;
out vec4 fragment;

uniform sampler2D keptColour, keptDepth;
uniform vec3 planeRight, planeUp;
uniform float depthRange;
uniform vec3 background;

#include "light.glsl"
#ifdef SEA
#include "sea.glsl"
#endif

void main()
{
    vec4 land = texture(keptColour, uv);
    float depth = texture(keptDepth, uv).r;
    vec3 place = planeRight * plane.x + planeUp * plane.y;
    gl_FragDepth = depth;
    if (land.a > 0.004)
    {
        vec3 onLand = place + towardsCamera * (1.0 - 2.0 * depth) * depthRange;
        land.rgb *= mix(0.90, 1.0, (cloudLight(onLand.xz) - 0.80) * 3.85);
    }
    if (land.a < 0.996)
    {
#ifdef SEA
        vec3 onSea = place - towardsCamera * (place.y / towardsCamera.y);
        land.rgb += seaColour(onSea.xz) * (1.0 - land.a);
#else
        land.rgb += background * (1.0 - land.a);
#endif
    }
    fragment = vec4(land.rgb, 1.0);
}
