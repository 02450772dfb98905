using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Rules.Entities;

namespace Velmor.Island.Scenery;

/// <summary>The chocolate statues that the player has bought, each at its place by the shore, clear of the palms and of the airship.</summary>
public sealed class Statues : Component
{
    private const double Interval = 1;
    private const float Size = 1.7f;

    /// <summary>A pedestal reaches this far below the feet of its statue.</summary>
    private const float Pedestal = 0.28f * Size;

    private static readonly (int Token, Vector2 Place)[] s_places =
        [(TokenIds.TokenStatue1, new(-17.3f, 0)), (TokenIds.TokenStatue2, new(-8.7f, 11.6f)), (TokenIds.TokenStatue3, new(16.3f, 6.2f)),
        (TokenIds.TokenStatue4, new(-16.1f, 6.4f)), (TokenIds.TokenStatue5, new(-14.4f, 9))];

    private readonly HashSet<int> _standing = [];

    protected override void OnStarted() => InvokeLater("Look", UpdateStatues, 0, repeatEvery: Interval);

    public void UpdateStatues()
    {
        foreach (var (token, place) in s_places)
        {
            if (PlayerData.GetValueForID(token) <= 0 || !_standing.Add(token))
                continue;
            var statue = ModelCatalogue.Get(token).CreateNode($"Statue {token}");
            statue.Position = new(place.X, IslandMap.HeightAt(place) + Pedestal, place.Y);
            statue.Scale = new(Size);
            Node.AddChild(statue);
        }
    }
}
