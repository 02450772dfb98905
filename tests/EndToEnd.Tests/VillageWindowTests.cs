using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Gallery;
using Velmor.Model;
using Velmor.Startup;

namespace Velmor.EndToEnd.Tests;

public sealed class VillageWindowTests : GameWithServer
{
    [Fact]
    public void Every_window_of_the_village_opens_in_the_chosen_language()
    {
        var errors = new List<string>();
        void Note(LogLevel level, string text)
        {
            if (level == LogLevel.Error)
                errors.Add(text);
        }
        Localization.Choose("hrv");
        Localization.ReadXml();
        SignIn();
        VillageGallery.Register();
        Log.Written += Note;
        try
        {
            foreach (string scene in VillageGallery.Names)
            {
                SceneManager.Load(scene);
                Assert.True(GameLoop.StepUntil(() => SceneManager.Current?.Name == scene && !VillageGallery.IsOpening), scene);
                Assert.True(Modals.Count == 1, $"{scene} shows {Modals.Count} windows");
                Assert.Empty(errors);
            }
            Assert.Equal("hrv", Vars.jezik[Vars.language]);
        }
        finally
        {
            Log.Written -= Note;
        }
    }
}
