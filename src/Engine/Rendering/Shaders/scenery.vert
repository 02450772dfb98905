// One piece of the kept scenery. The corners are places in the camera's view plane.
in vec2 corner;
uniform vec4 piece;   // left, bottom, width, height in the view plane
uniform vec4 source;  // the same within the picture, 0 to 1
uniform vec4 view;    // centre and half size of what the camera sees
uniform vec3 planeRight, planeUp;
uniform mat4 viewProjection;
out vec2 uv;
out float clouds;
#ifdef SEA
uniform vec4 seaView; // centre and half size of what the picture of the sea shows
out vec3 seaPlace;    // within that picture, and its distance from the camera
#endif

#include "light.glsl"

void main()
{
    vec2 plane = piece.xy + corner * piece.zw;
    uv = source.xy + corner * source.zw;
    // Shadows of clouds are so soft that the corners of a grid tell enough of them, as they lie on the ground.
    vec3 ground = planeRight * plane.x + planeUp * plane.y;
    ground -= towardsCamera * (ground.y / max(towardsCamera.y, 0.1));
    clouds = mix(0.90, 1.0, (cloudLight(ground.xz) - 0.80) * 3.85);
#ifdef SEA
    seaPlace = vec3((plane - seaView.xy) / seaView.zw, (viewProjection * vec4(ground, 1.0)).z) * 0.5 + 0.5;
#endif
    gl_Position = vec4((plane - view.xy) / view.zw, 0.0, 1.0);
}
