using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;

namespace Velmor.Fight.Scenery;

/// <summary>Thirty figures that fight for show, to judge looks and speed: nobody wins and nothing is counted.</summary>
public static class FightSketch
{
    private const int Soldier = 6101, Guard = 6110, Archer = 6102, Boar = 6103, Mage = 6126, Bomber = 6121;

    // Where those on the left stand; the right side mirrors it.
    private static readonly (int Unit, float X, float Z)[] army =
    [
        (Soldier, -0.9f, 3.5f), (Guard, -2.9f, 2.6f), (Soldier, -3.0f, 4.3f), (Archer, -5.0f, 2.4f), (Archer, -5.9f, 4.1f), (Bomber, -7.6f, 3.0f),
        (Boar, -1.1f, -3.3f), (Soldier, -3.1f, -2.5f), (Guard, -3.2f, -4.4f), (Mage, -5.4f, -3.5f), (Archer, -7.0f, -2.3f), (Bomber, -7.6f, -4.6f),
        (Soldier, -8.9f, 0.9f), (Mage, -9.2f, 2.6f), (Soldier, -9.4f, -0.8f),
    ];

    public static void Build(Scene scene)
    {
        scene.Add(FightField.Create());
        scene.Add(new Node("Camera") { Position = new(0, 0, 0.15f), Components = { new Camera { Pitch = 45, Height = 15.6f } } });
        foreach (int side in Fittings.Sides)
        {
            var look = side < 0 ? Look.Default : Look.Enemy;
            foreach (var (unit, x, z) in army)
            {
                var node = ModelCatalogue.Get(unit, look).CreateNode("Unit");
                var place = new Vector2(-side * x, z + (side > 0 ? 0.15f : 0));
                node.Position = new(place.X, FightField.HeightAt(place), place.Y);
                node.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, -side * MathF.PI / 2 * Facing.Share);
                node.Scale = new(ModelCatalogue.SizeOf(unit) * 1.28f);
                node.Get<ModelView>()!.Outlined = true;
                bool walks = MathF.Abs(x) > 8;
                node.Add(new Sparring { Start = x * 1.3f + z, Walks = walks });
                scene.Add(node);
            }
        }
        scene.Add(new Node("Firestorm") { Position = new(7.4f, FightField.GroundHeight, 3.3f), Components = { new Firestorm() } });
    }

    /// <summary>Strikes, rests and strikes again, or walks on the spot.</summary>
    private sealed class Sparring : Component
    {
        private const float Round = 1.6f;

        private float lastStrike;

        public float Start { get; init; }

        public bool Walks { get; init; }

        protected override void OnFrame()
        {
            float time = (float)Time.Now + Start + 20, strike = Walks ? 0 : time % Round / 0.55f;
            if (strike > 1)
                strike = 0;
            Get<ModelView>()!.Motion = new Motion(time, time * 7, Walks ? 1 : 0, strike);
            if (strike > 0.5f && lastStrike <= 0.5f && MathF.Abs(Node.Position.X) < 4)
                Node.Parent!.AddChild(Effects.Hit(Node.Position + new Vector3(-MathF.Sign(Node.Position.X) * 0.9f, 1.2f, 0.3f)));
            lastStrike = strike;
        }
    }

    private sealed class Firestorm : Component
    {
        protected override void OnStarted() => InvokeLater("Explode", () => Node.Parent!.AddChild(Effects.Explosion(Node.Position, 1.25f)), 0.6, repeatEvery: 3);
    }
}
