namespace Velmor.Rules.Records;

/// <summary>A message in a room: its kind, a bar, and what it carries.</summary>
public readonly record struct RelayMessage(Calls Kind, string Payload)
{
    private const char Bar = '|';

    /// <summary>The one remote call that carries all messages.</summary>
    public const string Call = "ReceiveData";

    /// <summary>Members whose nickname contains this run a fight; no player can take such a name.</summary>
    public const string AuthorityName = "Controll";

    /// <summary>Only who runs the fight may say this.</summary>
    public bool IsFromAuthority => Kind is Calls.SentMsg or Calls.StartTimeCounting or (>= Calls.CreateUnit and <= Calls.EndMatchData)
        or (>= Calls.UnitDie and <= Calls.UnitHealed) or (>= Calls.UnitMoveTarget and <= Calls.FillUserInfoData)
        or Calls.FoWLastZoneChanged or Calls.CastSpell or (>= Calls.SetEffect and <= Calls.BaseHit) or Calls.Bulk or Calls.UpdateUnitTransform;

    /// <summary>Reads a message whose kind stands there by name or by number; null when it is none.</summary>
    public static RelayMessage? Parse(string text)
    {
        string[] pieces = text.Split(Bar);
        return pieces.Length > 1 && Enum.TryParse(pieces[0], out Calls kind) && Enum.IsDefined(kind) ? new(kind, pieces[1]) : null;
    }

    /// <summary>A bar in a JSON text is written in its other form: a second one would end the message.</summary>
    public override string ToString() =>
        $"{Kind}{Bar}{(Payload is ['{' or '[', ..] ? Payload.Replace("|", "\\u007c", StringComparison.Ordinal) : Payload)}";
}
