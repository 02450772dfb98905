in vec2 corner;
uniform vec4 place; // left, bottom, right, top in pixels
uniform vec3 size;

void main()
{
    gl_Position = vec4(mix(place.xy, place.zw, corner) / size.xy * 2.0 - 1.0, 0.0, 1.0);
}
