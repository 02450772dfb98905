// What all lit things share. Colours are linear until grade().
uniform vec3 sunDirection, sunColour, skyColour, bounceColour, rimColour, towardsCamera;
uniform float time;
uniform sampler2DShadow shadowMap;
uniform sampler2D noise, heights, groundPainting;
uniform vec3 groundArea; // left, back, size

float sunlight(vec3 place, float bias)
{
    const float texel = 1.0 / 2048.0;
    place.z -= bias;
    return texture(shadowMap, place) * 0.28
        + texture(shadowMap, place + vec3(1.3, 0.5, 0.0) * texel) * 0.18
        + texture(shadowMap, place + vec3(-0.5, 1.3, 0.0) * texel) * 0.18
        + texture(shadowMap, place + vec3(-1.3, -0.5, 0.0) * texel) * 0.18
        + texture(shadowMap, place + vec3(0.5, -1.3, 0.0) * texel) * 0.18;
}

// Shadows of clouds that drift over the land.
float cloudLight(vec2 place)
{
    float cloud = texture(noise, place * 0.018 + vec2(time * 0.006, time * 0.003)).r;
    return mix(0.80, 1.06, smoothstep(0.35, 0.62, cloud));
}

// How open a place is to the sky: less beside walls and under eaves.
float openness(vec3 place)
{
    vec2 around = texture(heights, (place.xz - groundArea.xy) / groundArea.z).xy;
    return 1.0 - clamp((around.x - place.y) * 0.38, 0.0, 0.42) - clamp((around.y - place.y) * 0.16, 0.0, 0.25);
}

// Soft shoulder, a little more colour, then from linear light to the screen.
vec3 grade(vec3 c)
{
    c = c * 1.02 / (1.0 + c * 0.16);
    c = max(vec3(0.0), mix(vec3(dot(c, vec3(0.25, 0.62, 0.13))), c, 1.06));
    c = sqrt(c);
    return mix(c, c * c * (3.0 - 2.0 * c), 0.30);
}
