in vec2 place;
out vec4 fragment;

uniform sampler2D picture;

void main()
{
    float dark = smoothstep(0.55, 1.30, length((place - 0.5) * vec2(1.84, 1.74))) * 0.32;
    fragment = vec4(mix(texture(picture, place).rgb, vec3(0.086, 0.055, 0.227), dark), 1.0);
}
