/*
 * Sets up scenes in which two mirrored armies spar on a real field. Register names the scenes, and
 * Build fills one with field, camera and figures when it is opened. Each figure then runs by
 * itself: Sparring works out its pose from the clock, and Firestorm repeats an explosion. Nothing
 * links attacker and victim, so hits are only effects placed in front of whoever strikes.
 */
using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Rules.Fight.Arenas;

namespace Velmor.Fight.Scenery;

/// <summary>Thirty figures that fight for show, to judge looks and speed: nobody wins and nothing is counted.</summary>
public static class FightSketch
{
    // Where those on the left stand; the right side mirrors it.
    private static readonly (int Unit, float X, float Z)[] s_army =
    [
        (6101, -1.1f, -3.6f), (6110, -3.1f, -2.6f), (6101, -3.2f, -4.4f), (6102, -5.2f, -2.4f), (6106, -6.1f, -4.2f), (6121, -7.8f, -3.0f),
        (6103, -1.3f, 3.3f), (6124, -3.3f, 2.5f), (6114, -3.6f, 4.4f), (6126, -5.6f, 3.5f), (6105, -7.2f, 2.3f), (6109, -7.8f, 4.6f),
        (6104, -9.1f, -0.9f), (6128, -9.4f, -2.6f), (6122, -9.6f, 0.8f),
    ];

    public static void Register()
    {
        // The bare name opens the first arena, so the list must not be empty.
        SceneManager.Register("FightSketch", scene => Build(scene, ArenaNames.All[0]));
        foreach (string arena in ArenaNames.All)
            SceneManager.Register($"FightSketch {arena}", scene => Build(scene, arena));
    }

    private static void Build(Scene scene, string arena)
    {
        var field = FightField.Load(arena);
        scene.Add(field.Create());
        scene.Add(new Node("Camera")
        {
            Position = new(0, 0, 0.15f),
            Components = { new Camera { Pitch = 45, Height = 16.6f, Background = field.Background } },
        });
        foreach (int side in Fittings.Sides)
        {
            var look = side < 0 ? Look.Default : Look.Enemy;
            foreach (var (unit, x, z) in s_army)
            {
                var node = ModelCatalogue.Get(unit, look).CreateNode("Unit");
                // The left side is -1 and keeps x as listed, while the right side flips it: -1.1
                // stays or becomes 1.1. The shift of 0.15 keeps opponents from standing in exactly
                // one line.
                node.Position = field.ToScene(new(-side * x, z + (side > 0 ? 0.15f : 0)));
                node.Heading = -side * 90 * Facing.Share;
                node.Scale = new(ModelCatalogue.SizeOf(unit) * 1.15f);
                node.Get<ModelView>()!.Outlined = true;
                // Start comes from the listed x, so mirrored figures move in step while neighbours
                // differ. Walks holds for the three at the back of each side, beyond 8.
                node.Add(new Sparring { Start = x * 1.3f + z, Walks = MathF.Abs(x) > 8 });
                scene.Add(node);
            }
        }
        scene.Add(new Node("Firestorm") { Position = field.ToScene(new(7.4f, -3.3f)), Components = { new Firestorm() } });
    }

    /// <summary>Strikes, rests and strikes again, or walks on the spot.</summary>
    private sealed class Sparring : Component
    {
        private const float Round = 1.6f;

        private float _lastStrike;

        public float Start { get; init; }

        public bool Walks { get; init; }

        protected override void OnFrame()
        {
            // The lowest Start is -14.82, so adding 20 keeps the time positive; % would otherwise
            // give negative strikes. A strike runs from 0 to 1 in 0.55 seconds, and the rest of
            // the 1.6 counts as pause.
            float time = (float)Time.Now + Start + 20, strike = Walks ? 0 : time % Round / 0.55f;
            if (strike > 1)
                strike = 0;
            Get<ModelView>()!.Motion = new Motion(time, time * 7, Walks ? 1 : 0, strike);
            // Comparing with the last frame gives one hit per strike, at the moment it passes its
            // half. Only figures within 4 of the middle show it, 0.9 further towards the centre.
            if (strike > 0.5f && _lastStrike <= 0.5f && MathF.Abs(Node.Position.X) < 4)
                Node.Parent!.AddChild(Effects.Hit(Node.Position + new Vector3(-MathF.Sign(Node.Position.X) * 0.9f, 1.2f, 0.3f)));
            _lastStrike = strike;
        }
    }

    private sealed class Firestorm : Component
    {
        /// <summary>
        /// The first explosion comes after 0.6 seconds, then one every 3. It is added to the
        /// parent, since Node.Position is measured there.
        /// </summary>
        protected override void OnStarted() =>
            InvokeLater("Explode", () => Node.Parent!.AddChild(Effects.Explosion(Node.Position, 1.25f)), 0.6, repeatEvery: 3);
    }
}
