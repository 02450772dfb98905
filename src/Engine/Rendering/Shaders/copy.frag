out vec4 fragment;

uniform sampler2D picture;

void main()
{
    fragment = texelFetch(picture, ivec2(gl_FragCoord.xy), 0);
}
