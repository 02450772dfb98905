using System.Text.Json;
using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Rules.Records;
using Velmor.Server.Domain;

namespace Velmor.Server.Tests;

public class PrizeTests
{
    private const int Experience = 3003, Rubies = 3002, Gold = 3001, Chest = 3601, Spin = 3319, Film = 11;

    private readonly Random _fate = new(7);
    private readonly Dictionary<int, int> _due = [];
    private TestServer _server = null!;
    private Client _player = null!;

    [Fact]
    public async Task Whatever_dies_in_the_middle_each_prize_is_paid_exactly_once()
    {
        _server = await Start();
        var before = Holdings(await _player.Bulk());
        for (int i = 0; i < 1000; i++)
        {
            _server.Clock.Advance(TimeSpan.FromMinutes(_fate.Next(180)));
            switch (_fate.Next(5))
            {
                case 0:
                    using (var prize = JsonDocument.Parse(await Ask(HttpMethod.Get, "api/user/prize?login=false") ?? "{}"))
                    {
                        if (prize.RootElement.GetProperty("login_prize_id").GetInt32() > 0)
                            Count(prize.RootElement.GetProperty("prize"));
                    }
                    break;
                case 1 when await Ask(HttpMethod.Post, "api/user/chest", new { action = "open", id = 1, value = Chest }) is { } chest:
                    using (var gift = JsonDocument.Parse(chest))
                        Count(gift.RootElement);
                    Count(Chest, -1);
                    break;
                case 2 when await Ask(HttpMethod.Post, "api/user/shop/take", new { id = Film }) is not null:
                    Count(Rubies, 3);
                    break;
                case 3:
                    await Turn();
                    break;
                case 4:
                    // The game starts anew and fetches what its last run left.
                    await Fetch();
                    break;
            }
        }
        await Fetch();
        await Fetch();

        var after = Holdings(await _player.Bulk());
        Assert.True(_due[Gold] > 0 && _due[Rubies] > 0 && _due[101] > 0 && _due[6101] > 0 && _due.ContainsKey(Chest));
        Assert.All(_due.Where(due => due.Key != Spin),
            due => Assert.Equal((due.Key, before.GetValueOrDefault(due.Key) + due.Value), (due.Key, after.GetValueOrDefault(due.Key))));
        await _server.DisposeAsync();
    }

    [Fact]
    public void The_wheel_turns_for_spins_alone_and_begins_with_the_same_prize_for_all()
    {
        var village = new TestVillage();
        Item[][] slices = GameJson.Read<Gifts>(File.ReadAllText(Path.Combine(TestServer.SmallGame, "gifts.json"))).Wheel;
        Assert.Throws<Refusal>(() => Wheel.Spin(village.At(0), slices));
        Assert.Throws<Refusal>(() => Shop.BuyToken(village.At(0), Spin, 1));
        Wheel.Visit(village.At(0));
        Wheel.Visit(village.At(Wheel.FreeSpinSeconds - 1));
        Assert.Equal((0, 1), Wheel.Spin(village.At(0), slices));
        Assert.Equal((101, 3), Assert.Single(Wheel.Unclaimed(village.At(0)).Select(won => (won.id, won.amount))));
        Assert.Throws<Refusal>(() => Wheel.Spin(village.At(0), slices));
        Wheel.Visit(village.At(Wheel.FreeSpinSeconds));
        Wheel.Spin(village.At(Wheel.FreeSpinSeconds), slices);
    }

    /// <summary>A turn of the wheel, in which the game may be closed before the wheel rests.</summary>
    private async Task Turn()
    {
        var wheel = GameJson.Read<WheelState>(await Ask(HttpMethod.Post, "api/user/wheel/visit", new { }) ?? "");
        if (await Ask(HttpMethod.Post, "api/user/wheel/spin", new { }) is not { } drawn)
            return;
        var draw = GameJson.Read<WheelDraw>(drawn);
        var prize = wheel.slices[draw.slice][draw.place];
        Count(prize.id, prize.amount);
        if (_fate.Next(3) > 0)
            await Redeem(prize);
    }

    private async Task Fetch()
    {
        foreach (var won in GameJson.Read<WheelState>((await _player.Get("api/user/wheel")).Text).won)
            await Redeem(won);
    }

    private async Task Redeem(Item won) =>
        Assert.NotNull(await Ask(HttpMethod.Post, "api/village/insert_reward", new { village_id = _player.Village, won.id, won.amount }));

    /// <summary>Asks until an answer arrives; the server may fall over and come back in between.</summary>
    private async Task<string?> Ask(HttpMethod verb, string route, object? body = null)
    {
        string id = Guid.NewGuid().ToString(), text = body is null ? "" : JsonSerializer.Serialize(body);
        var answer = await _player.Send(verb, route, body is null ? null : text, id);
        while (_fate.Next(3) == 0)
        {
            if (_fate.Next(20) == 0)
            {
                await _server.Stop();
                _server = await Start(_server);
            }
            Assert.Equal(answer, await _player.Send(verb, route, body is null ? null : text, id));
        }
        return answer.Status == 200 ? answer.Text : null;
    }

    private async Task<TestServer> Start(TestServer? former = null)
    {
        var server = await TestServer.Start(former?.Folder, former?.Clock, options => options with { PaysOnTrust = false });
        _player = await server.SignIn("device");
        return server;
    }

    private void Count(JsonElement gift)
    {
        Count(Experience, gift.GetProperty("xp").GetInt32());
        if (gift.TryGetProperty("rubies", out var rubies))
            Count(Rubies, rubies.GetInt32());
        foreach (var item in gift.GetProperty("items").EnumerateArray())
            Count(item.GetProperty("id").GetInt32(), item.GetProperty("amount").GetInt32());
    }

    private void Count(int id, int amount) => _due[id] = _due.GetValueOrDefault(id) + amount;

    private static Dictionary<int, int> Holdings(Bulk bulk) =>
        new(bulk.storage.SelectMany(store => store.data.Values).Select(item => KeyValuePair.Create(item.id, item.amount)))
        {
            [Experience] = bulk.user.xp,
            [Rubies] = bulk.user.rubies,
        };
}
