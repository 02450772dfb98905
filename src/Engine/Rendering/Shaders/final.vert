in vec2 corner;
out vec2 place;
out float dark;

void main()
{
    vec2 fromMiddle = corner * 2.0 - 1.0;
    place = corner;
    // So soft that the corners of a grid tell enough of it.
    dark = smoothstep(0.55, 1.30, length(fromMiddle * vec2(0.92, 0.87))) * 0.32;
    gl_Position = vec4(fromMiddle, 0.0, 1.0);
}
