// Brings a place of a picture back as it was, with its depth.
out vec4 fragment;

uniform sampler2D picture, depth;

void main()
{
    ivec2 pixel = ivec2(gl_FragCoord.xy);
    fragment = texelFetch(picture, pixel, 0);
    gl_FragDepth = texelFetch(depth, pixel, 0).r;
}
