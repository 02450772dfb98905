using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Gallery;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Startup;
using Velmor.Ui;

namespace Velmor.EndToEnd.Tests;

public sealed class VillageWindowTests : GameWithServer
{
    /// <summary>Scenes that show a place instead of a window.</summary>
    private static readonly string[] s_places = ["Sign", "Harbour", "Pirates", "Defence"];

    [Theory]
    [InlineData("eng", true)]
    [InlineData("srb", false)]
    [InlineData("hrv", false)]
    public void Every_window_of_the_village_opens_in_the_chosen_language(string language, bool isMirrored)
    {
        var errors = new List<string>();
        void Note(LogLevel level, string text)
        {
            if (level == LogLevel.Error)
                errors.Add(text);
        }
        // Work would end here while it goes on at the server, whose clock stands still.
        Time.Clock = ServerClock;
        Localization.Choose(language);
        Localization.ReadXml();
        UiDirection.IsRightToLeft = isMirrored;
        SignIn();
        GameScenes.Register();
        Log.Written += Note;
        try
        {
            foreach (string scene in VillageGallery.Names)
            {
                SceneManager.Load(scene);
                Assert.True(GameLoop.StepUntil(() => SceneManager.Current?.Name == scene && !VillageGallery.IsOpening), scene);
                Assert.True(Modals.Count > 0 || s_places.Any(scene.Contains), $"{scene} shows no window");
                Assert.True(errors.Count == 0, $"{scene}: {string.Join(", ", errors)}");
            }
            Assert.Equal((language, isMirrored), (Vars.jezik[Vars.language], UiDirection.IsRightToLeft));

            // The last of them still shows; whatever the player can hold or build is explained from there.
            foreach (int thing in (int[])[.. Vars.MetaBuildingD.Keys, .. Vars.MetaTechD.Keys,
                .. Vars.MetaItemsAllD.Values.Where(IsMet).Select(item => item.id)])
            {
                Ways.Explain(thing);
                GameLoop.Step();
                Assert.True(errors.Count == 0, $"{thing}: {string.Join(", ", errors)}");
                Assert.True(Modals.Top is ThingPanel or AreaInfoPanel, $"{thing} is not explained");
                if (Modals.Top is AreaInfoPanel area)
                    area.Close();
            }
        }
        finally
        {
            Log.Written -= Note;
        }
    }

    /// <summary>Most tokens only mark a deed and show nowhere; the statues are some that do.</summary>
    private static bool IsMet(ItemObject item) => EntityKinds.Of(item.id) != ItemTypeE.TOKEN || item.price > 0;
}
