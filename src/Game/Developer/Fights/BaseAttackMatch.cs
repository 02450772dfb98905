using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Scenes;
using Velmor.LaneFight;
using Velmor.Model;
using Velmor.Rules;
using Velmor.Rules.LaneFight;

namespace Velmor.Developer;

/// <summary>An attack on a base whose defenders stand where they were posted: four units, and four towers behind them.</summary>
internal sealed class BaseAttackMatch(BaseAttackMatch.Spawns spawns) : Component
{
    private const int Energy = 3, CardPrice = 1;
    private const float EnergyTime = 5;

    private static readonly Vector2[] s_posts = [new(3, 3), new(3, -3), new(5, 1.2f), new(5, -1.2f), new(8, 4), new(8, 1.5f), new(8, -1.5f), new(8, -4)];

    private bool _isPosted;

    /// <summary>A file of the same name in the developer's folder replaces the usual fighters.</summary>
    public static async Task Begin()
    {
        var spawns = Findings.Stored("BaseAttackTestSpawn.json") is { } text ? GameJson.Read<Spawns>(text) : new();
        var lines = await FightTrial.Connect();
        FightTrial.TakeEnergyTime(EnergyTime);
        LaneSession.Begin(new()
        {
            FightId = LaneFightKinds.Arena,
            IsTrial = true,
            Server = lines.Server,
            Client = lines.Client,
            Computer = lines.Computer,
            CustomEnemies = [],
            Units = spawns.player1Units,
            Spells = spawns.player1Spells,
            CardPrice = CardPrice,
            MostEnergy = Energy,
            OpponentName = "Base",
            Again = static () => Begin().LogFailure(),
            OpponentFace = Pictures.KeyOfEnemy(spawns.player2Units.FirstOrDefault()),
        });
        SceneManager.Loaded += Join;
        _ = SceneManager.LoadAsync(LaneFightScene.Name);

        void Join(Scene scene, bool isOnTop)
        {
            SceneManager.Loaded -= Join;
            scene.Add(new Node("Base") { Components = { new BaseAttackMatch(spawns) } });
        }
    }

    protected override void OnFrame()
    {
        if (SceneManager.FindComponent<LaneHost>()?.Match is not { IsCounting: true } match)
            return;
        // They learn to walk when they appear.
        foreach (var unit in match.Sides[1].Units)
            unit.HoldPosition();
        if (_isPosted)
            return;
        _isPosted = true;
        foreach (var (card, (kind, post)) in spawns.player2Units.Take(4).Concat(spawns.player2Towers.Take(4)).Zip(s_posts).Index())
        {
            match.Sides[1].Deck[card] = kind;
            match.SendEnemy(card, post);
        }
    }

    internal sealed record Spawns
    {
        public int[] player1Spells { get; init; } = [6005, 6001];
        public int[] player1Units { get; init; } = [6101, 6102, 6104, 6105, 6106, 6108, 6110, 6112];
        public int[] player2Units { get; init; } = [6101, 6102, 6104, 6110];
        public int[] player2Towers { get; init; } = [6121, 6121, 6121, 6121];
    }
}
