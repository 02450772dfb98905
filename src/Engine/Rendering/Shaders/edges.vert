in vec2 corner; // in pixels
uniform vec3 size;

void main()
{
    gl_Position = vec4(corner / size.xy * 2.0 - 1.0, 0.0, 1.0);
}
