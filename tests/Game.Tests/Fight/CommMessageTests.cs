using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Records;

namespace Velmor.Tests;

public sealed class CommMessageTests
{
    private readonly CommMessage _place;
    private readonly List<string> _heard = [];

    public CommMessageTests()
    {
        // Nobody calls there, but it has to be an address.
        ServiceAddresses.GameServer = "http://127.0.0.1:1/";
        _place = new();
        foreach (var kind in Enum.GetValues<Calls>())
            _place.On(kind, payload => _heard.Add($"{kind} {payload}"));
        _place.On(Calls.UnitDie, payload => _heard.Add($"dead {int.Parse(payload)}"));
    }

    [Theory]
    [InlineData("UnitDie|7|8", "Controll_-1_x", "dead 7")]
    [InlineData("UnitDie|7", "5123", null)]
    [InlineData("unitdie|7", "Controll_-1_x", null)]
    [InlineData("UnitDie|seven", "Controll_-1_x", null)]
    [InlineData("12|{}", "5123", "NewRoomData {}")]
    [InlineData("99|{}", "5123", null)]
    [InlineData("NewRoomData", "5123", null)]
    [InlineData("ReportMessageFromVMO|5123:true", "6000", null)]
    [InlineData("ReportMessageFromVMO|5123:true", "Reports", "ReportMessageFromVMO 5123:true")]
    public void Only_whom_it_concerns_is_heard(string text, string sender, string? expected)
    {
        _place.ReceiveData(text, sender, isFromMaster: sender == "Reports");
        Assert.Equal(expected is null ? [] : [expected], _heard);
    }

    [Fact]
    public void A_bundle_arrives_whole_and_ends_at_what_cannot_be_read()
    {
        string[] parts = ["UnitDie|7", new RelayMessage(Calls.FillUserInfoData, """{"userName_00":"a|b"}""").ToString(), "Nothing|1", "UnitDie|8"];
        _place.ReceiveData(new RelayMessage(Calls.Bulk, GameJson.Write(parts)).ToString(), "Controll_0_x", isFromMaster: true);
        Assert.Equal("dead 7", _heard[0]);
        Assert.Equal("a|b", GameJson.Read<FillUserInfoClass>(_heard[1].Split(' ', 2)[1]).userName_00);
        Assert.Equal(2, _heard.Count);
    }

    [Theory]
    [InlineData("5123:ok", photonResponse.OK)]
    [InlineData("5123:true", photonResponse.TRUE)]
    [InlineData("5123:OK", photonResponse.FALSE)]
    [InlineData("5123:UNREGISTERED", photonResponse.UNREGISTERED)]
    [InlineData("5123:error:true", photonResponse.FALSE)]
    [InlineData("6000:true", null)]
    [InlineData("5123", null)]
    public void An_answer_is_one_word_for_one_player(string payload, photonResponse? expected) =>
        Assert.Equal(expected, PhotonMessageController.GetResultFromPhoton(payload, 5123));

    [Fact]
    public void Records_travel_as_the_other_side_reads_them()
    {
        Assert.Equal("""{"spawnId":3,"t":{"Item1":[1,0,2.5],"Item2":[0,90,0]}}""",
            GameJson.Write(new UnitTransfromData(3, Tuple.Create<float[], float[]>([1, 0, 2.5f], [0, 90, 0]))));
        Assert.Equal(new CastClientSpellData(6005, 1, new(1, 0, -2)),
            GameJson.Read<CastClientSpellData>("""{"spellId":6005,"playerId":1,"position":{"x":1,"y":0,"z":-2}}"""));
    }
}
