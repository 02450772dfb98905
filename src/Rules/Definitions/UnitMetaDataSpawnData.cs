namespace Velmor.Rules.Definitions;

/// <summary>How a spawner works. A unit is one when <see cref="numberofunits"/> is not 0.</summary>
public sealed class UnitMetaDataSpawnData
{
    public float spawnx { get; set; }
    public float spawnz { get; set; }
    public bool randomspawn { get; set; }

    /// <summary>Units in one cycle.</summary>
    public int numberofunits { get; set; }
    [NotAuthored] public float timebetweenunits { get; set; }
    public int spawnunitid { get; set; }
    public float timefill { get; set; }
    public float timeempty { get; set; }
    public float timewait { get; set; }

    internal UnitMetaDataSpawnData Copy() => (UnitMetaDataSpawnData)MemberwiseClone();
}
