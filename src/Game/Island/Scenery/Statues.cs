using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Rules.Entities;

namespace Velmor.Island.Scenery;

/// <summary>The chocolate statues that the player has bought, each at its place by the shore.</summary>
public sealed class Statues : Component
{
    private const double Interval = 1;
    private const float Size = 1.7f;

    private static readonly (int Token, Vector2 Place)[] s_places =
        [(TokenIds.TokenStatue1, new(-12, 10.7f)), (TokenIds.TokenStatue2, new(-9.3f, 11.7f)), (TokenIds.TokenStatue3, new(16.3f, 6.2f)),
        (TokenIds.TokenStatue4, new(-16.6f, 6)), (TokenIds.TokenStatue5, new(-14.4f, 9))];

    private readonly HashSet<int> _standing = [];

    protected override void OnStarted() => InvokeLater("Look", UpdateStatues, 0, repeatEvery: Interval);

    public void UpdateStatues()
    {
        foreach (var (token, place) in s_places)
        {
            if (PlayerData.GetValueForID(token) <= 0 || !_standing.Add(token))
                continue;
            var statue = ModelCatalogue.Get(token).CreateNode($"Statue {token}");
            statue.Position = new(place.X, IslandMap.HeightAt(place), place.Y);
            statue.Scale = new(Size);
            Node.AddChild(statue);
        }
    }
}
