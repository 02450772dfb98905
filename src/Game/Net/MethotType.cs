namespace Zurazar;

public enum MethotType
{
    GET,
    POST,
    DELETE,
    PUT,
}
