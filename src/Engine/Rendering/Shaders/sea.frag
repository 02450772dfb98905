in vec3 worldPosition;
out vec4 fragment;

#include "light.glsl"
#include "sea.glsl"

void main()
{
    fragment = vec4(seaColour(worldPosition.xz), 1.0);
}
