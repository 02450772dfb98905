// Places the corners of every mesh. SKINNED figures have bones; HULL grows them for the dark outline;
// FLAT presses them onto the ground along the sunlight, as their shadow; LIT works out their light.
in vec3 position;
in vec3 normal;
in vec3 outline;
in vec4 colour;
in uvec4 traits; // bone, sway, glow, surface

uniform mat4 viewProjection, toShadow;
#ifdef LIT
uniform float opacity;
out vec4 shown;
#include "model.glsl"
#else
uniform float time;
out vec3 worldPosition, worldNormal, vertexColour, shadowPlace;
out float glow;
flat out uint surface;
#endif
#ifdef SKINNED
uniform mat4 bones[12]; // each from the model to the world
#else
uniform mat4 world;
#endif
#ifdef HULL
uniform float outlineWidth;
#endif
#ifdef FLAT
uniform vec3 sunDirection;
uniform float shadowHeight;
#endif

void main()
{
    vec3 local = position;
#ifdef SKINNED
    mat4 place = bones[traits.x];
#else
    mat4 place = world;
#endif
#ifdef HULL
    local += outline * outlineWidth;
#endif
    vec4 at = place * vec4(local, 1.0);
    float sway = float(traits.y) / 16.0;
    at.x += sin(time * 1.7 + at.x * 0.7 + at.z * 0.9) * sway * 0.06;
    at.z += cos(time * 1.3 + at.x * 0.5) * sway * 0.03;
#ifdef FLAT
    at.xyz -= sunDirection * (max(at.y - shadowHeight, 0.0) / sunDirection.y);
    at.y = shadowHeight + 0.03;
#endif
    vec3 facing = normalize(mat3(place) * normal), own = colour.rgb * colour.rgb, inShadowMap = (toShadow * at).xyz * 0.5 + 0.5;
    float shine = float(traits.z) / 100.0;
#ifdef LIT
    shown = vec4(shownColour(own, at.xyz, facing, inShadowMap, shine), opacity);
#else
    worldPosition = at.xyz;
    worldNormal = facing;
    vertexColour = own;
    shadowPlace = inShadowMap;
    glow = shine;
    surface = traits.w;
#endif
    gl_Position = viewProjection * at;
}
