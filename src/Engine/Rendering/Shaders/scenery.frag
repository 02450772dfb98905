// Puts kept scenery on the screen with its depth and drifts cloud shadows over it. What it leaves open stays transparent.
in vec2 plane, uv;
out vec4 fragment;

uniform sampler2D keptColour, keptDepth;
uniform vec3 planeRight, planeUp;
uniform float depthRange;

#include "light.glsl"

void main()
{
    vec4 land = texture(keptColour, uv);
    float depth = texture(keptDepth, uv).r;
    vec3 place = planeRight * plane.x + planeUp * plane.y + towardsCamera * (1.0 - 2.0 * depth) * depthRange;
    land.rgb *= mix(0.90, 1.0, (cloudLight(place.xz) - 0.80) * 3.85);
    // Smoothed edges take the depth of what lies behind them, so that it shines through.
    gl_FragDepth = land.a < 0.996 ? 1.0 : depth;
    fragment = land;
}
