namespace Velmor.Rules.Records;

/// <summary>Who fights: 00 is the left side, 01 the right one.</summary>
public sealed class FillUserInfoClass
{
    public int avatar_00 { get; set; }
    public int avatar_01 { get; set; }
    public int medalPoints_00 { get; set; }
    public int medalPoints_01 { get; set; }
    public string userName_00 { get; set; } = "";
    public string userName_01 { get; set; } = "";
}
