in vec3 colour;
in float facing;
out vec4 fragment;

uniform float opacity;

void main()
{
    fragment = vec4(colour, smoothstep(0.0, 0.60, facing) * opacity);
}
