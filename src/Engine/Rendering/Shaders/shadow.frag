// Multiplied with what lies below: the shadow of moving things.
out vec4 fragment;

void main()
{
    fragment = vec4(0.66, 0.66, 0.80, 1.0);
}
