in vec2 fromMiddle;
out vec4 fragment;

uniform sampler2D picture;

void main()
{
    vec3 c = texture(picture, fromMiddle * 0.5 + 0.5).rgb;
    float away = length(fromMiddle * vec2(0.92, 0.87));
    fragment = vec4(mix(c, vec3(0.086, 0.055, 0.227), smoothstep(0.55, 1.30, away) * 0.32), 1.0);
}
