in vec2 corner;
out vec2 fromMiddle;

void main()
{
    fromMiddle = corner * 2.0 - 1.0;
    gl_Position = vec4(fromMiddle, 0.0, 1.0);
}
