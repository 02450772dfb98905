using System.Collections;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Net;
using Velmor.Reports;
using Velmor.Server;
using Zurazar;

namespace Velmor.Startup;

/// <summary>
/// The way into the game: find the server, sign in, find or found the village, load, open the island. Whoever returns
/// from a fight comes through here as well and only loads. It ends in the next scene or in a notice with a way on.
/// </summary>
public sealed partial class LoginFlow : Component, IConnectionSigns
{
    /// <summary>Seconds without an answer until the player is told what the game is waiting for.</summary>
    private const double Calm = 1.5;

    /// <summary>Seconds without an answer until the player is told that something is wrong. The request goes on.</summary>
    private const double Patience = 7;

    static LoginFlow() => GameLoop.OnReset(() =>
    {
        instance = null;
        finishedMeta = loggedIn = resettingLogin = loadWorldMap = WasLinkRefused = false;
        s_shortTokens = 0;
        FindDetour = null;
    });

    /// <summary>The flow of the sign-in scene.</summary>
    public static LoginFlow? instance { get => field.IfExists(); private set; }

    /// <summary>The session token.</summary>
    public static string mainJwt
    {
        get => HttpClient.Session;
        set => HttpClient.Session = value;
    }

    /// <summary>The player has an account and a village in this run. Cleared, the next way through signs in again.</summary>
    public static bool loggedIn { get; set; }

    /// <summary>The flow gave up or starts over.</summary>
    public static bool resettingLogin { get; private set; }

    /// <summary>The world map opens instead of the island.</summary>
    public static bool loadWorldMap { get; set; }

    /// <summary>Names a scene that comes before home; null, or an answer of null, for none.</summary>
    public static Func<Task<string?>>? FindDetour { get; set; }

    public static bool isDev => Vars.IsDevelopmentBuild;

    /// <summary>The sign-in scene's own notice of a lost connection.</summary>
    public Node? lostConnectionObj { get; set; }

    Node? IConnectionSigns.LostConnectionPanel => lostConnectionObj;

    /// <summary>Says in <see cref="lostConnectionObj"/> what is wrong.</summary>
    public Label? lostConnectionText { get; set; }

    /// <summary>Says beside the loading bar what is going on.</summary>
    public Label? News { get; set; }

    /// <summary>Lets the player go on with the copy of damaged players.</summary>
    public Node? CopyOffer { get; set; }

    /// <summary>Lets the player begin anew where there is no sound copy either.</summary>
    public Node? AnewOffer { get; set; }

    /// <summary>Asks which of the villages on this computer to open again; answers nothing to begin anew.</summary>
    internal Func<IReadOnlyList<LostVillage>, string, Task<LostVillage?>>? AskVillage { get; init; }

    /// <summary>Goes on with the copy of the players.</summary>
    public void UseCopy()
    {
        EmbeddedServer.UseCopy();
        ReloadScene();
    }

    /// <summary>Leaves damaged players aside.</summary>
    public void BeginAnew()
    {
        EmbeddedServer.BeginAnew();
        ReloadScene();
    }

    /// <summary>Starts over from the beginning.</summary>
    public void ReloadScene()
    {
        loggedIn = false;
        resettingLogin = true;
        Log.Error("FirebaseLogin failed, loading scene again");
        ReportBug.SendLogManual("LOAD", "LoginFlow.ReloadScene");
        SceneManager.Load("LoginNew");
    }

    protected override void OnCreated()
    {
        instance = this;
        WebExceptionReseter.Signs = this;
        resettingLogin = false;
    }

    protected override void OnStarted() => Run(InitC());

    private IEnumerator InitC()
    {
        yield return EmbeddedServer.Ready();
        if (EmbeddedServer.HasFailed)
        {
            Tell("start_noServer");
            yield break;
        }
        yield return DetectServer();
        Travel().LogFailure();
    }

    /// <summary>Whoever is kept from the way by a server that is away only has to wait: it is begun again until it leads home.</summary>
    private async Task Travel()
    {
        for (int failures = 0; !await TryTravel() && (HttpClient.IsAway || ++failures < MostAttempts);)
        {
            await Time.RealDelay(AttemptPause);
            if (!this.Exists() || resettingLogin)
                return;
        }
    }

    /// <returns>False: it may be worth another try.</returns>
    private async Task<bool> TryTravel()
    {
        bool wasLoggedIn = loggedIn;
        try
        {
            if (!loggedIn)
                await SignIn();
            if (loggedIn)
                await LoadGame();
            return true;
        }
        catch (OperationCanceledException)
        {
            // Another scene has taken over.
            return true;
        }
        catch (SignInFailure failure)
        {
            Log.Error(failure);
            Tell(failure.TextKey);
            return !HttpClient.IsAway || EmbeddedServer.Fault is not null;
        }
        catch (Exception error)
        {
            Log.Error(error);
            // The session may have ended meanwhile: whoever returns signs in again before he is told anything.
            if (wasLoggedIn)
                ReloadScene();
            else
                Tell(HttpClient.IsAway ? "start_noServer" : "start_badAnswer");
            return wasLoggedIn;
        }
    }

    private async Task SignIn()
    {
        ReportBug.SendLogManual("LOGIN", "");
        Show(Step.Server);
        await FirstCallToServerAsync();
        if (Vars.wrongVersion)
            return;
        Show(Step.Identity);
        await FindLostVillage();
        await LoginWithFirebase();
        if (PlayerData.GetSignedIn() == 1)
            await LoginWithGooglePlay();
        await RegisterPushToken();
        Show(Step.Village);
        if (StoredSettings.GetInt(Vars.IWantToResetPref) == 1)
            await NewGame();
        else
            await GetVillage();
    }

    /// <summary>Waits for an answer; tells the player when it is late, and takes that back when it comes.</summary>
    /// <exception cref="SignInFailure">There is no answer and none will come.</exception>
    /// <exception cref="OperationCanceledException">This scene has gone meanwhile.</exception>
    private async Task<string> Answer(Task<string?> call)
    {
        string tip = News?.Text ?? "";
        if (await Task.WhenAny(call, Time.RealDelay(Calm)) != call)
            Say(Vars.read_lok("start_calling"));
        bool isLate = await Task.WhenAny(call, Time.RealDelay(Patience - Calm)) != call;
        if (isLate && this.Exists())
            Tell("start_noServer");
        string? answer = await call;
        if (!this.Exists() || resettingLogin)
            throw new OperationCanceledException();
        Say(tip);
        if (answer is not null && lostConnectionObj.Exists())
            lostConnectionObj.Active = false;
        if (answer.IsRefusal() && EmbeddedServer.Fault is not null)
            throw new SignInFailure("start_noServer");
        return answer ?? throw new SignInFailure("start_noServer");
    }

    private void Say(string news)
    {
        if (News.Exists())
            News.Text = news;
    }

    /// <param name="textKey">What to tell, unless the game's own server knows better.</param>
    private void Tell(string textKey)
    {
        if (textKey == "start_noServer")
        {
            textKey = HttpClient.SpokenInstead is not null ? "start_otherScheme"
                : HttpClient.IsOutdated ? "start_oldServer"
                : HttpClient.IsReportedAway ? "start_serverRests"
                : HttpClient.IsDistrusted ? "start_distrusted"
                : textKey;
        }
        if (lostConnectionText.Exists())
            lostConnectionText.Text = EmbeddedServer.FaultText ?? string.Format(Vars.read_lok(textKey), HttpClient.SpokenInstead);
        if (CopyOffer.Exists())
            CopyOffer.Active = EmbeddedServer.CopyTime is not null;
        if (AnewOffer.Exists())
            AnewOffer.Active = EmbeddedServer.IsDamaged && EmbeddedServer.CopyTime is null;
        if (lostConnectionObj.Exists())
            lostConnectionObj.Active = true;
    }
}
