uniform vec3 deepColour, middleColour, shallowColour;
uniform float foamAmount;
uniform mat4 toShadow;

vec3 seaColour(vec2 place)
{
    vec2 uv = (place - groundArea.xy) / groundArea.z;
    vec2 beyond = max(abs(uv - 0.5) - 0.5, 0.0);
    float shore = texture(heights, uv).z + length(beyond) * groundArea.z;

    vec3 broad = texture(noise, place * 0.045 + vec2(time * 0.010, -time * 0.007)).rgb;
    vec2 wobble = broad.rb - 0.5;
    vec3 fine = texture(noise, place * vec2(0.11, 0.15) + wobble * 0.10 + vec2(-time * 0.012, time * 0.009)).rgb;

    float depth = shore + wobble.x * 0.9;
    vec3 c = mix(shallowColour, middleColour, smoothstep(0.2, 2.6, depth));
    c = mix(c, deepColour, smoothstep(2.2, 7.5, depth + broad.r * 2.0 - 1.0));

    float caustics = smoothstep(0.66, 1.0, fine.g);
    caustics *= caustics * smoothstep(0.30, 0.62, broad.r);
    c += vec3(0.15, 0.27, 0.25) * caustics * mix(1.0, 0.16, smoothstep(0.5, 5.0, shore));
    c *= 0.93 + 0.16 * broad.r;

    vec3 shadowPlace = (toShadow * vec4(place.x, 0.0, place.y, 1.0)).xyz * 0.5 + 0.5;
    shadowPlace.z -= 0.001;
    float sun = texture(shadowMap, shadowPlace);
    c *= mix(vec3(0.50, 0.60, 0.74), vec3(1.0), sun);

    // Thin broken bands roll to the shore, where lace and an edge of foam end them.
    float wave = fract(shore * 1.15 + time * 0.16 + wobble.x);
    float band = smoothstep(0.70, 0.90, wave) * (1.0 - smoothstep(0.92, 1.0, wave));
    band *= smoothstep(3.4, 0.9, shore) * smoothstep(0.38, 0.60, fine.r + 0.22 * (1.0 - shore * 0.3));
    float edge = 1.0 - smoothstep(0.10, 0.27, shore + wobble.y * 0.35 + 0.07 * sin(time * 0.9 + place.x * 0.6));
    float lace = smoothstep(0.45, 0.85, fine.g) * (1.0 - smoothstep(0.3, 1.1, shore));
    float foam = clamp(edge + (band * 0.75 + lace * 0.40) * foamAmount, 0.0, 1.0);
    c = mix(c, vec3(0.93, 1.0, 0.99) * mix(0.72, 1.0, sun), foam * 0.92);

    float sparkle = smoothstep(0.93, 1.0, texture(noise, place * 0.33 + vec2(time * 0.02, time * 0.013)).b);
    return sqrt(c + sparkle * smoothstep(0.55, 0.8, broad.r) * 0.5 * sun);
}
