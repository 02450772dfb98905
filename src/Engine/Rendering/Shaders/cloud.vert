// Clouds cover much and are soft: their colour is worked out for the corners, only their fading edge for each pixel.
in vec3 position;
in vec3 normal;
out vec3 colour;
out float facing;

uniform mat4 viewProjection, world;
uniform vec3 sunDirection, towardsCamera;
uniform vec4 tint; // colour and its share

void main()
{
    vec4 at = world * vec4(position, 1.0);
    vec3 outwards = normalize(mat3(world) * normal);
    float light = dot(outwards, sunDirection) * 0.5 + 0.5;
    vec3 c = mix(vec3(0.50, 0.60, 0.92), vec3(1.18, 1.14, 1.08), smoothstep(0.22, 0.85, light));
    c *= mix(0.80, 1.0, clamp((at.y - 2.4) * 0.5, 0.0, 1.0));
    colour = sqrt(mix(c, c * tint.rgb, tint.a));
    facing = dot(outwards, towardsCamera);
    gl_Position = viewProjection * at;
}
