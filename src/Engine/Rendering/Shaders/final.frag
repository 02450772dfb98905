in vec2 place;
in float dark;
out vec4 fragment;

uniform sampler2D picture;

void main()
{
    fragment = vec4(mix(texture(picture, place).rgb, vec3(0.086, 0.055, 0.227), dark), 1.0);
}
