/*
 * Registers a scene for each notice that can stop the game from starting, made from invented
 * faults rather than real ones. The entries give Add a function that builds a curtain, and Add
 * shows it below the wordmark. The wording comes from EmbeddedServer.TextOf, while the answers on
 * the blocked curtains do nothing when clicked.
 */
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Server;
using Velmor.Server.Storage;
using Velmor.Startup;
using Velmor.Ui;

namespace Velmor.Gallery;

/// <summary>What can bar the way into the game: "Start Copy" and so on.</summary>
internal static class StartGallery
{
    /// <summary>
    /// Goes into the faults as an example path; nothing here opens it.
    /// </summary>
    private const string File = "/home/ana/.local/share/Velmor/server/players.db";
    private static readonly StorageFault s_damage = new("", File, StorageTrouble.Damage);

    public static void Register()
    {
        Add("Copy", () =>
        {
            var text = Curtain.Text();
            // A date for the copy leads to the text that offers it, so the answers must include
            // start_useCopy. The date is fixed, which keeps the scene the same on each run.
            text.Text = EmbeddedServer.TextOf(s_damage, new DateTime(2025, 12, 24, 18, 5, 0, DateTimeKind.Local));
            return new Curtain("start_blocked", text, new Row
            {
                Pack = Align.Center,
                Children = { Curtain.Answer("start_useCopy", () => { }), Curtain.Answer("btnTryAgain", () => { }, ButtonKind.Lead) },
            });
        });
        Add("Damage", () =>
        {
            var text = Curtain.Text();
            // The same damage with no copy to return to: the answer beside trying again is to
            // start anew.
            text.Text = EmbeddedServer.TextOf(s_damage, copy: null);
            return new Curtain("start_blocked", text, new Row
            {
                Pack = Align.Center,
                Children = { Curtain.Answer("start_anew", () => { }, ButtonKind.Quiet), Curtain.Answer("btnTryAgain", () => { }, ButtonKind.Lead) },
            });
        });
        Add("Full", () => Blocked(StorageTrouble.NoRoom));
        Add("In Use", () => Blocked(StorageTrouble.InUse));
        Add("Newer", () => Blocked(StorageTrouble.Newer));
        Add("No Access", () => Blocked(StorageTrouble.NoAccess));
        Add("Key", () =>
        {
            var choice = new VillageChoice();
            // The result of Ask is dropped, since nothing here acts on the choice.
            _ = choice.Ask([new LostVillage(1, "Marmalade", 5), new LostVillage(2, "Guest1002", 1)], Vars.read_lok("start_keyHere"));
            return choice;
        });
    }

    /// <summary>
    /// For troubles that leave the player nothing to choose: trying again is the single answer.
    /// </summary>
    private static Curtain Blocked(StorageTrouble trouble)
    {
        var text = Curtain.Text();
        text.Text = EmbeddedServer.TextOf(new StorageFault("", File, trouble), copy: null);
        return new Curtain("start_blocked", text, Curtain.Answer("btnTryAgain", () => { }, ButtonKind.Lead));
    }

    /// <summary>
    /// The function runs each time the scene is built, so a curtain is never shared between two
    /// scenes.
    /// </summary>
    private static void Add(string name, Func<Curtain> build) => SceneManager.Register($"Start {name}", scene =>
    {
        Voyage.Show();
        var notice = build();
        (notice.Active, notice.Padding) = (true, Wordmark.Below);
        scene.Add(new UiRoot { Children = { new Wordmark(arrives: false), notice } });
    });
}
