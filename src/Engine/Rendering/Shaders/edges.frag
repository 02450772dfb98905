// Each moving thing has a number in the opacity; those below the half are outlined.
out vec4 fragment;

uniform sampler2D picture;

const float still = 0.994; // What stands still has an opacity of 1, or a rounded one.

void main()
{
    ivec2 pixel = ivec2(gl_FragCoord.xy);
    vec4 own = texelFetch(picture, pixel, 0);
    own.a = min(own.a, still);
    float different = 0.0, lowest = own.a;
    vec3 around = own.rgb * 4.0;
#define LOOK(x, y, weight) { vec4 c = texelFetchOffset(picture, pixel, 0, ivec2(x, y)); c.a = min(c.a, still); around += c.rgb * weight; different += abs(c.a - own.a) > 0.002 ? weight : 0.0; lowest = min(lowest, c.a); }
    LOOK(-1, 0, 2.0) LOOK(1, 0, 2.0) LOOK(0, -1, 2.0) LOOK(0, 1, 2.0)
    LOOK(-1, -1, 1.0) LOOK(1, -1, 1.0) LOOK(-1, 1, 1.0) LOOK(1, 1, 1.0)
    around /= 16.0;
    vec3 c = mix(own.rgb, around, min(different * 0.25, 1.0));
    if (lowest < 0.497)
        c = mix(c, around * 0.30 + vec3(0.04, 0.02, 0.05), min(different * 0.19, 0.9));
    fragment = vec4(c, 1.0);
}
