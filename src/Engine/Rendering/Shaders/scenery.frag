// Puts kept scenery on the screen with its depth and the shadows of clouds. What it leaves open stays transparent.
in vec2 uv;
in float clouds;
out vec4 fragment;

uniform sampler2D keptColour, keptDepth;

void main()
{
    vec4 land = texture(keptColour, uv);
    // Smoothed edges take the depth of what lies behind them, so that it shines through.
    gl_FragDepth = land.a < 0.996 ? 1.0 : texture(keptDepth, uv).r;
    fragment = vec4(land.rgb * clouds, land.a);
}
