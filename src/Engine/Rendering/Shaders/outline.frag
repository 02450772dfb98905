in vec3 vertexColour;
out vec4 fragment;

void main()
{
    fragment = vec4(sqrt(vertexColour * 0.12 + vec3(0.012, 0.006, 0.016)), 1.0);
}
