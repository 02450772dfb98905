namespace Velmor.Rules.Records;

/// <summary>Who in the room gets a message. What is kept also reaches those who join later.</summary>
public enum RelayTarget
{
    All,
    Others,
    Master,
    AllKept,
    OthersKept,
}
