// The sea as it was worked out before, for fewer pixels.
uniform sampler2D picture;
uniform vec4 part; // where the canvas begins in the picture, and how far a pixel reaches in it
out vec4 fragment;

void main()
{
    fragment = vec4(texture(picture, part.xy + gl_FragCoord.xy * part.zw).rgb, 1.0);
}
