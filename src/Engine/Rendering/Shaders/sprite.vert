in vec3 position;
in vec2 texturePlace;
in vec4 colour;
uniform mat4 viewProjection;
out vec2 uv;
out vec4 tint;

void main()
{
    uv = texturePlace;
    tint = colour;
    gl_Position = viewProjection * vec4(position, 1.0);
}
