using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Server;
using Velmor.Startup;
using Velmor.Ui;

namespace Velmor.Gallery;

/// <summary>What can bar the way into the game: "Start Copy" and so on.</summary>
internal static class StartGallery
{
    private const string File = "/home/ana/.local/share/Velmor/server/players.db";

    public static void Register()
    {
        Add("Copy", () =>
        {
            var text = Curtain.Text();
            text.Text = Vars.read_lok("start_copy").Replace("{0}", $"<size=14>{File} is damaged: file is not a database</size>").Replace("{1}", "24.12. 18:05");
            return new Curtain("start_blocked", text, new Row
            {
                Pack = Align.Center,
                Children = { Curtain.Answer("start_useCopy", () => { }), Curtain.Answer("btnTryAgain", () => { }, ButtonKind.Lead) },
            });
        });
        Add("Damage", () =>
        {
            var text = Curtain.Text();
            text.Text = Vars.read_lok("start_noCopy").Replace("{0}", $"<size=14>{File} is damaged: file is not a database</size>");
            return new Curtain("start_blocked", text, new Row
            {
                Pack = Align.Center,
                Children = { Curtain.Answer("start_anew", () => { }, ButtonKind.Quiet), Curtain.Answer("btnTryAgain", () => { }, ButtonKind.Lead) },
            });
        });
        Add("Full", () =>
        {
            var text = Curtain.Text();
            text.Text = Vars.read_lok("start_noRoom").Replace("{0}", $"<size=14>There is no room left on the disk for {File}.</size>");
            return new Curtain("start_blocked", text, Curtain.Answer("btnTryAgain", () => { }, ButtonKind.Lead));
        });
        Add("Key", () =>
        {
            var choice = new VillageChoice();
            _ = choice.Ask([new LostVillage(1, "Marmalade", 5), new LostVillage(2, "Guest1002", 1)], Vars.read_lok("start_keyHere"));
            return choice;
        });
    }

    private static void Add(string name, Func<Curtain> build) => SceneManager.Register($"Start {name}", scene =>
    {
        Voyage.Show();
        var notice = build();
        (notice.Active, notice.Padding) = (true, Wordmark.Below);
        scene.Add(new UiRoot { Children = { new Wordmark(arrives: false), notice } });
    });
}
