in vec3 worldPosition, worldNormal, vertexColour, shadowPlace;
in float glow;
flat in uint surface;
out vec4 fragment;

uniform float opacity;

#include "model.glsl"

void main()
{
    vec3 own = vertexColour;
#ifndef SKINNED
    if (surface == 1u)
    {
        vec3 painted = texture(groundPainting, (worldPosition.xz - groundArea.xy) / groundArea.z).rgb;
        own *= painted * painted;
    }
#endif
    fragment = vec4(shownColour(own, worldPosition, normalize(worldNormal), shadowPlace, glow), opacity);
}
