namespace Velmor.Model;

/// <summary>Remembers for one reader whether a record of the server has come since it last looked.</summary>
public sealed class RecordWatch
{
    private int _seen = PlayerData.RecordsApplied;

    public bool HasNews
    {
        get => PlayerData.RecordsApplied != _seen;
        set => _seen = value ? -1 : PlayerData.RecordsApplied;
    }
}
