using System.Collections;
using System.Numerics;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.Model;
using Velmor.Rules.Fight;

namespace Velmor.Gallery;

/// <summary>Lessons with a pupil who reads and obeys, for pictures: "Lesson First fight", "Lesson Pirates" and so on.</summary>
public static class LessonGallery
{
    public static void Register()
    {
        foreach (var (title, begin) in FightLessons.All)
            Register($"Lesson {title}", begin);
    }

    private static void Register(string name, Action begin) => SceneManager.Register(name, scene =>
    {
        FightGallery.UseOwnContent();
        PlayerData.PlayerName = "Marmalade";
        PlayerData.AvatarId = 3501;
        scene.Add(new Node("Lesson") { Components = { new Opener(begin) } });
    });

    private sealed class Opener(Action begin) : Component
    {
        protected override void OnStarted()
        {
            SceneManager.Keep(new Node("Pupil") { Components = { new Pupil() } });
            begin();
        }
    }

    /// <summary>Thinks for a while before each text and each card.</summary>
    private sealed class Pupil : Component
    {
        protected override void OnStarted() => Run(Learn());

        private static IEnumerator Learn()
        {
            while (true)
            {
                yield return Wait.RealSeconds(5);
                if (PreFightCanvas.instance.defaultPanel.FindChild("Close") is Button { ActiveInTree: true } ready)
                    ready.Click();
                if (Ph_SinglePlayerMatchController.instance?.Battle is not { Ending: null } battle)
                    continue;
                if (UiRoot.OfOrder(GeneralSpeech.LayerOrder).Children.OfType<GeneralSpeech>().LastOrDefault(speech => speech.Clicked is not null) is { } speech)
                {
                    speech.Click();
                    speech.Click();
                    continue;
                }
                if (battle.Side(0).Spell is { } spell && battle.Units.ToArray().LastOrDefault(unit => unit.Side == 0 == spell.friend) is { } target)
                    battle.CastSpell(0, target.Ground);
                for (int slot = 0; slot < Deck.HandSize; slot++)
                    battle.PlayCard(0, slot, new Vector2(-5, slot - 1));
            }
        }
    }
}
