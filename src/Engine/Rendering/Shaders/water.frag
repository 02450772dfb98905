// The sea as it was worked out before, for fewer pixels.
uniform sampler2D picture;
uniform vec4 area; // left, bottom, width and height on the canvas
out vec4 fragment;

void main()
{
    fragment = vec4(texture(picture, (gl_FragCoord.xy - area.xy) / area.zw).rgb, 1.0);
}
