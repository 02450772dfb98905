// One piece of the kept scenery. The corners are places in the camera's view plane.
in vec2 corner;
uniform vec4 piece;   // left, bottom, width, height in the view plane
uniform vec4 source;  // the same within the picture, 0 to 1
uniform vec4 view;    // centre and half size of what the camera sees
out vec2 plane, uv;

void main()
{
    plane = piece.xy + corner * piece.zw;
    uv = source.xy + corner * source.zw;
    gl_Position = vec4((plane - view.xy) / view.zw, 0.0, 1.0);
}
