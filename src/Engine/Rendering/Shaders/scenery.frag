// Puts kept scenery on the screen with its depth and the shadows of clouds. What it leaves open is filled with the sea, if
// there is one: so each pixel is worked out once. Else it stays transparent.
in vec2 uv;
in float clouds;
#ifdef SEA
in vec3 seaPlace;
#endif
out vec4 fragment;

uniform sampler2D keptColour, keptDepth, sea;

void main()
{
    vec4 land = texture(keptColour, uv);
    vec4 shown = vec4(land.rgb * clouds, land.a);
    float behind = 1.0;
#ifdef SEA
    shown = vec4(shown.rgb + texture(sea, seaPlace.xy).rgb * (1.0 - land.a), 1.0);
    behind = seaPlace.z;
#endif
    // Smoothed edges take the depth of what lies behind them, so that it shines through.
    gl_FragDepth = land.a < 0.996 ? behind : texture(keptDepth, uv).r;
    fragment = shown;
}
