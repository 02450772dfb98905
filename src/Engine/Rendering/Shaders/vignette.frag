in vec2 fromMiddle;
out vec4 fragment;

void main()
{
    float away = length(fromMiddle * vec2(0.92, 0.87));
    fragment = vec4(0.086, 0.055, 0.227, smoothstep(0.55, 1.30, away) * 0.50);
}
