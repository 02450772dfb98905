// Corners that are in their places already. They are lit here: figures are small and made of many triangles, each of which
// costs a processor a whole block of pixels.
in vec3 position;
in vec4 normal; // and the glow
in vec4 colour; // and what is left in the picture's opacity
out vec4 shown;

uniform mat4 viewProjection, toShadow;
#include "model.glsl"

void main()
{
    vec3 shadowPlace = (toShadow * vec4(position, 1.0)).xyz * 0.5 + 0.5;
    shown = vec4(shownColour(colour.rgb * colour.rgb, position, normalize(normal.xyz), shadowPlace, normal.w), colour.a);
    gl_Position = viewProjection * vec4(position, 1.0);
}
