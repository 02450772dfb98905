// The colour that a place of a model shows.
uniform vec4 tint; // colour and its share

#include "light.glsl"

vec3 shownColour(vec3 own, vec3 place, vec3 normal, vec3 shadowPlace, float glow)
{
    float open = openness(place);
    float facing = dot(normal, sunDirection);
    float sun = clamp(facing * 0.92 + 0.08, 0.0, 1.0);
#ifdef CLOUDS
    sun *= cloudLight(place.xz);
#endif
#ifdef QUICK
    // Small things: one look at the shadow map is enough.
    sun *= texture(shadowMap, shadowPlace - vec3(0.0, 0.0, 0.003));
#else
    sun *= sunlight(shadowPlace, 0.0012 + 0.0018 * (1.0 - clamp(facing, 0.0, 1.0)));
#endif
    vec3 sky = mix(bounceColour, skyColour, normal.y * 0.5 + 0.5) * open;
    float rim = pow(1.0 - clamp(dot(normal, towardsCamera), 0.0, 1.0), 3.0) * (0.35 + 0.65 * clamp(normal.y + 0.3, 0.0, 1.0));
    vec3 lit = own * (sunColour * sun * mix(0.75, 1.0, open) + sky) + rimColour * rim * (0.25 + own) * 0.55 * open;
    lit += own * glow;
    return grade(mix(lit, tint.rgb, tint.a));
}
