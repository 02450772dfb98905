namespace Velmor.Rules.Records;

/// <summary>How the report room answered.</summary>
public enum photonResponse
{
    TRUE,
    FALSE,
    UNREGISTERED,
    OK,
}
