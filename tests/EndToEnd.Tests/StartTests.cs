/*
 * Plays the start of the game against a server and checks that the player arrives on the island or
 * is told what stands in the way. The constructor boots the game, and Boot puts a fresh Meddler on
 * the line to the server: tests give it answers, a version or flags, and read from Passed which
 * routes were asked. They then step GameLoop until a text or a scene appears; ReachIsland does
 * that for the scene "Base". The data folder outlives a Boot within one test, so a second start
 * finds what the first one stored.
 */
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Authentication;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;
using Velmor.Engine.Storage;
using Velmor.Engine.Tests.Ui;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules.Records;
using Velmor.Startup;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>From the first frame to the island, with whatever can come in between.</summary>
public sealed class StartTests : GameWithServer
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("velmor-player");
    /// <summary>
    /// Read once before the first Boot, which writes it back to ServiceAddresses.GameServer. Tests
    /// that point the game elsewhere use it to return to the real server.
    /// </summary>
    private readonly string _address;
    /// <summary>
    /// Boot replaces it, so Passed and Answers reach back only to the latest Boot. Tests must
    /// change it after booting, not before.
    /// </summary>
    private Meddler _line = new();

    public StartTests()
    {
        // Must come before Boot, which would otherwise set a null server address.
        _address = HttpClient.Hostname;
        Boot();
    }

    [Fact]
    public void A_new_player_reaches_the_island_and_comes_back_to_the_same_one()
    {
        UiTest.Click("Skip");
        ReachIsland();
        // Kept for comparison: after the restart and after the lost session the same pair must
        // come back, not a second guest with a village of his own.
        var (player, village) = (PlayerData.PlayerID, PlayerData.PlayerBaseID);
        Assert.NotEqual(0, village);
        Assert.Equal($"Guest{player}", PlayerData.PlayerName);
        Assert.Single(_line.Passed, route => route.EndsWith("villages/create"));
        Assert.True(GameLoop.StepUntil(() => Island.BuildingsController.BuildingControlerLoadedVillage));

        // The program starts again, and this player watches the intro to its end.
        Boot();
        ReachIsland();
        Assert.Equal((player, village), (PlayerData.PlayerID, PlayerData.PlayerBaseID));
        Assert.DoesNotContain(_line.Passed, route => route.EndsWith("villages/create"));

        // Back from a fight: nobody signs in again, and the definitions are known.
        int before = _line.Passed.Length;
        // The island is still the current scene when the load is asked for. The step lets the
        // change happen first, as ReachIsland could otherwise be content with the scene being
        // left.
        SceneManager.Load("LoginNew");
        GameLoop.Step();
        ReachIsland();
        // Only routes from index "before" onwards count, as the sign-in of this same Boot stands
        // earlier in the list.
        Assert.Contains("/api/bulk2", _line.Passed[before..]);
        Assert.DoesNotContain(_line.Passed[before..],
            static route => route.Contains("login") || route.Contains("meta/") || route.Contains("/villages") || route.Contains("public/slots"));

        // The server knows the session no longer.
        LoginFlow.mainJwt = new string('x', 40);
        SceneManager.Load("LoginNew");
        GameLoop.Step();
        ReachIsland();
        Assert.Equal((player, village), (PlayerData.PlayerID, PlayerData.PlayerBaseID));
    }

    /// <summary>
    /// Each row names part of a route, what is answered there instead, and the key of the text the
    /// player must see. In these rows null ends in "start_noServer" and unreadable or incomplete
    /// content in "start_badAnswer", while AnswerMark.Fault gives "txtServerStumbles".
    /// </summary>
    [Theory]
    [InlineData("public/status", null, "start_noServer")]
    [InlineData("public/status", "<html>", "start_badAnswer")]
    [InlineData("login/firebase", """{"id":7,"jwt":"1234567890123456789"}""", "start_refused")]
    [InlineData("login/firebase", "error", "start_refused")]
    [InlineData("login/firebase", AnswerMark.Fault, "txtServerStumbles")]
    [InlineData("api/villages", "error", "start_refused")]
    [InlineData("api/villages", AnswerMark.Fault, "txtServerStumbles")]
    [InlineData("api/villages", "<html>", "start_badAnswer")]
    [InlineData("villages/create", "{}", "start_badAnswer")]
    [InlineData("meta/all", null, "start_noServer")]
    [InlineData("public/slots", "[", "start_badAnswer")]
    [InlineData("api/bulk2", null, "start_noServer")]
    [InlineData("api/bulk2", "{}", "start_badAnswer")]
    public void What_goes_wrong_is_told_and_the_next_try_leads_to_the_one_village(string route, string? answer, string text)
    {
        _line.Answers.Add(route, answer);
        SceneManager.Load("LoginNew");
        Assert.True(GameLoop.StepUntil(() => UiTest.Has(Vars.read_lok(text))));
        Assert.NotEqual("Base", SceneManager.Current?.Name);

        // With the answers gone, Retry meets the real server. The Meddler stays the same, so the
        // last check counts over both tries: even where the first failed after the founding, as
        // with "api/bulk2", villages/create may appear only once.
        _line.Answers.Clear();
        UiTest.Click("Retry");
        ReachIsland();
        Assert.Single(_line.Passed, sent => sent.EndsWith("villages/create"));
    }

    [Fact]
    public void A_server_that_fails_at_one_question_is_given_time_and_called_so()
    {
        // This answer is never taken back, so the game keeps running into the same failure for the
        // whole wait.
        _line.Answers.Add("pvp/rank", AnswerMark.Fault);
        int signIns = 0;
        // Subscribed before the load so that the first sign-in counts too, and removed afterwards
        // because the event is static and would go on calling into this test.
        SceneManager.Loaded += Count;
        SceneManager.Load("LoginNew");
        Assert.True(GameLoop.StepUntil(() => UiTest.Has(Vars.read_lok("txtServerStumbles"))));
        UiTest.Wait(60);
        SceneManager.Loaded -= Count;
        // The first load makes 1, so 2 means that the game came back by itself at least once. More
        // than 8 in this time would mean that it hammers a struggling server instead of giving it
        // time.
        Assert.InRange(signIns, 2, 8);

        void Count(Scene scene, bool isAlone) => signIns += scene.Name == "LoginNew" ? 1 : 0;
    }

    [Fact]
    public void A_session_that_ends_on_the_island_leads_through_sign_in_back_to_it()
    {
        SceneManager.Load("LoginNew");
        ReachIsland();
        int village = PlayerData.PlayerBaseID;
        // A token the server never issued, so the next call from the island is turned down as if
        // the session had ended.
        LoginFlow.mainJwt = new string('x', 40);
        PlayerData.SyncEntitesWithServerData("test").LogFailure();
        Assert.True(GameLoop.StepUntil(() => UiTest.Has(Vars.read_lok("txtLostConnection"))));
        // The sign-in scene has to be seen first. "Base" is still current while the message shows,
        // and ReachIsland alone would prove nothing.
        Assert.True(GameLoop.StepUntil(() => SceneManager.Current?.Name == "LoginNew"));
        ReachIsland();
        Assert.Equal(village, PlayerData.PlayerBaseID);
    }

    [Fact]
    public void Any_key_skips_the_intro()
    {
        // No click on "Skip" here: the constructor has left the game in its intro, and the key
        // press alone must end it.
        WorldInput.Send(new InputEvent(InputKind.KeyDown, Key: Key.Space));
        UiTest.Wait(0.5);
        Assert.True(IntroVideo.videoDone);
    }

    [Fact]
    public void A_server_that_comes_back_is_found_without_a_click()
    {
        StopServer();
        SceneManager.Load("LoginNew");
        Assert.True(GameLoop.StepUntil(() => UiTest.Has(Vars.read_lok("start_noServer"))));
        // The first request has given up, and the next one calls.
        Assert.True(GameLoop.StepUntil(() => WebExceptionReseter.dcCount > 0 && HttpClient.CallsCounter > 0));
        // The message must stay while the next request is under way, or it would flicker with each
        // new try.
        Assert.True(UiTest.Has(Vars.read_lok("start_noServer")));
        StartServer();
        ReachIsland();
    }

    [Fact]
    public void After_a_lost_connection_the_island_returns_within_five_seconds_of_the_server()
    {
        SceneManager.Load("LoginNew");
        ReachIsland();
        // Waits until the village is loaded and no call is open, so that the GetUser below is the
        // call that meets the stopped server.
        Assert.True(GameLoop.StepUntil(() => Island.BuildingsController.BuildingControlerLoadedVillage && HttpClient.CallsCounter == 0));
        StopServer();
        HttpClient.GetUser().LogFailure();
        Assert.True(GameLoop.StepUntil(() => UiTest.Has(Vars.read_lok("txtOffline"))));
        Assert.True(GameLoop.StepUntil(() => UiTest.Has(Vars.read_lok("txtLostConnection"))));

        StartServer();
        // Taken right after the server is up again. The limit is measured on the real clock, not
        // by counting frames.
        double back = Time.RealNow;
        Assert.True(GameLoop.StepUntil(() => SceneManager.Current?.Name == "LoginNew", frame: 0.001));
        Assert.InRange(Time.RealNow - back, 0, 5);
        ReachIsland();
        // Gives a late message time to show up before both texts are required to be gone.
        UiTest.Wait(3);
        Assert.False(UiTest.Has(Vars.read_lok("txtOffline")) || UiTest.Has(Vars.read_lok("txtLostConnection")));
    }

    [Fact]
    public void A_server_that_wants_a_newer_game_is_heard_on_the_island_too()
    {
        SceneManager.Load("LoginNew");
        ReachIsland();
        // Changed only after the island is reached, so the sign-in has passed and an ordinary call
        // must bring the news.
        _line.Version = "1.3.0";
        HttpClient.GetUser().LogFailure();
        Assert.True(GameLoop.StepUntil(() => UiTest.Has(Vars.read_lok("start_update"))));
    }

    [Fact]
    public void Founding_a_village_keeps_the_links_of_who_set_the_game_up()
    {
        string[] links = ["privacy_link", "terms_link", "store_link"];
        // Stored before the sign-in that founds the village, since that is the moment at which
        // settings could be cleared.
        foreach (string link in links)
            StoredSettings.Set(link, "https://here.example/" + link);
        SceneManager.Load("LoginNew");
        ReachIsland();
        Assert.All(links, link => Assert.Equal("https://here.example/" + link, StoredSettings.GetText(link)));
    }

    /// <param name="proxy">What it calls the server; null where none stands in between.</param>
    [Theory]
    [InlineData(null)]
    [InlineData("nginx/1.22.1")]
    public void A_game_that_is_too_old_is_told_so_and_does_not_sign_in(string? proxy)
    {
        _line.Version = "1.3.0";
        _line.Proxy = proxy;
        SceneManager.Load("LoginNew");
        Assert.True(GameLoop.StepUntil(() => UiTest.Has(Vars.read_lok("start_update"))));
        // A login sent in spite of the message would need a moment to appear in Passed; without
        // the wait the check below could pass too early.
        UiTest.Wait(3);
        Assert.DoesNotContain(_line.Passed, route => route.Contains("login"));
    }

    [Fact]
    public void A_server_that_is_too_old_is_called_so()
    {
        _line.IsOld = true;
        SceneManager.Load("LoginNew");
        Assert.True(GameLoop.StepUntil(() => UiTest.Has(Vars.read_lok("start_oldServer"))));
        // Nobody presses Retry: the game has to ask again by itself and go on once the answer
        // suits it.
        _line.IsOld = false;
        ReachIsland();
    }

    [Fact]
    public void A_server_that_cannot_prove_who_it_is_is_called_so()
    {
        // Port 0 lets the system choose a free one. LocalEndpoint tells the real number only after
        // Start, so the address is built below that. Disposing the listener at the end of the test
        // also breaks the accept loop of ShowOwnCertificate.
        using var door = new TcpListener(IPAddress.Loopback, 0);
        door.Start();
        _ = Task.Run(() => ShowOwnCertificate(door));
        ServiceAddresses.GameServer = $"https://{door.LocalEndpoint}/";
        SceneManager.Load("LoginNew");
        Assert.True(GameLoop.StepUntil(() => UiTest.Has(Vars.read_lok("start_distrusted"))));
        ServiceAddresses.GameServer = _address;
        UiTest.Click("Retry");
        ReachIsland();
    }

    [Fact]
    public void A_server_that_speaks_http_where_its_address_says_https_is_called_so()
    {
        // Same host and port, only the scheme differs, so the TLS handshake meets a server that
        // answers in plain HTTP. The text has to name the scheme that would work.
        ServiceAddresses.GameServer = _address.Replace("http:", "https:");
        SceneManager.Load("LoginNew");
        Assert.True(GameLoop.StepUntil(() => UiTest.Has(string.Format(Vars.read_lok("start_otherScheme"), "http"))));
        ServiceAddresses.GameServer = _address;
        UiTest.Click("Retry");
        ReachIsland();
    }

    [Fact]
    public void No_secret_gets_into_settings_or_log()
    {
        var written = new System.Text.StringBuilder();
        void Keep(LogLevel level, string text) => written.AppendLine(text);
        Log.Written += Keep;
        SceneManager.Load("LoginNew");
        ReachIsland();
        Log.Written -= Keep;
        // Brings pending settings to disk, as the file is read directly in the next line.
        StoredSettings.Flush();
        written.Append(File.ReadAllText(Path.Combine(_folder.FullName, "settings.json")));

        // Makes sure that there were secrets to leak at all; with empty ones the comparison below
        // would say little. That one holds when Mask finds nothing to replace in log and settings
        // together.
        Assert.All([LoginFlow.mainJwt, FirebaseLogin.firebaseToken, PlayerData.GetUserCode()], secret => Assert.True(secret.Length > 20));
        Assert.Equal(written.ToString(), ProtectedStorage.Mask(written.ToString()));
    }

    [Fact]
    public void A_new_game_leaves_the_old_village_and_keeps_language_and_sound()
    {
        SceneManager.Load("LoginNew");
        ReachIsland();
        int village = PlayerData.PlayerBaseID;
        StoredSettings.Set(Vars.prefValueMusic, 0);
        StoredSettings.Set("something of the village", 1);
        StoredSettings.Set(Vars.MailOwner, PlayerData.PlayerID);
        // Fills MarketNew.Stall, which lives in memory and not in the settings, so that the new
        // game has something of the old village to forget.
        var stall = MarketNew.ReadStall();
        Assert.True(GameLoop.StepUntil(() => stall.IsCompleted));
        Assert.NotNull(MarketNew.Stall);

        LoginFlow.StartNewGame();
        GameLoop.Step();
        ReachIsland();
        Assert.NotEqual(village, PlayerData.PlayerBaseID);
        Assert.Null(MarketNew.Stall);
        // PlayerID is read anew here: the mail must belong to whoever plays now, not to the value
        // stored above.
        Assert.Equal(PlayerData.PlayerID, StoredSettings.GetInt(Vars.MailOwner));
        // The three zeros have different reasons. The wish to reset is used up, the village's own
        // entry of 1 is gone, and the music is still at the stored 0: had it been lost, the
        // default of 1 would come back.
        Assert.Equal((0, 0, 0), (StoredSettings.GetInt(Vars.IWantToResetPref),
            StoredSettings.GetInt("something of the village"), StoredSettings.GetInt(Vars.prefValueMusic, 1)));
    }

    [Fact]
    public void A_link_that_the_server_refuses_is_told_and_offered_again()
    {
        SceneManager.Load("LoginNew");
        ReachIsland();
        int player = PlayerData.PlayerID;
        // The refusal comes first, so the second round shows that a failed link leaves the same
        // guest able to link later. Expected are 0 and then 1 for GetSignedIn, with the player
        // unchanged both times.
        foreach (bool isRefused in new[] { true, false })
        {
            _line.Answers.Clear();
            if (isRefused)
                _line.Answers.Add("login/google", "error");
            Ui.UIController.uic!.LinkAccount().LogFailure();
            GameLoop.Step();
            ReachIsland();
            Assert.Equal((player, isRefused ? 0 : 1), (PlayerData.PlayerID, PlayerData.GetSignedIn()));
            if (isRefused)
                Assert.True(GameLoop.StepUntil(static () =>
                    UiTest.Texts.Any(static text => text.StartsWith(Vars.read_lok("txtNotLinked"), StringComparison.Ordinal))));
        }
    }

    [Fact]
    public void A_linked_account_brings_the_island_to_another_device()
    {
        Link();
        // It is no wish any more: that would be given up where the account is out of reach for once.
        Assert.Equal(0, StoredSettings.GetInt(Vars.doConnectOtherAccount));
        var (player, village) = (PlayerData.PlayerID, PlayerData.PlayerBaseID);
        // What the platform calls the player is not for everybody here.
        Assert.Equal($"Guest{player}", PlayerData.PlayerName);
        Assert.False(Wait(HttpClient.UserUpdateName("Mia")).IsRefusal());
        const int Face = 3505;
        Wait(Ui.UIController.uic!.ChangeAvatarImg(Face));
        // Raised at the server, behind the game's back, so that the second device meets a higher
        // level than its own guest had. That must not be taken for a level just gained and
        // celebrated.
        AtServer(static turn => turn.Player.Level += 3);

        GameLoop.Reset();
        // With its files gone the folder is that of a device which has never seen the game; the
        // next Boot begins as a new guest.
        foreach (var file in _folder.GetFiles())
            file.Delete();
        Boot();
        Link();
        Assert.Equal((player, village, "Mia"), (PlayerData.PlayerID, PlayerData.PlayerBaseID, PlayerData.PlayerName));
        // The guest who sat here before had another face, and has not grown.
        UiTest.Wait(3);
        Assert.Equal((Face, false), (PlayerData.AvatarId, UiTest.Shown.OfType<Ui.Celebration>().Any()));

        // From now on this device remembers what happens on that island.
        StoredSettings.Set("something of the village", 1);
        // This time the files stay. Signing in to the island already known here must not clear its
        // settings, so the entry of 1 has to survive.
        Boot();
        PlatformAccount.Current = new KnownAccount();
        SceneManager.Load("LoginNew");
        ReachIsland();
        Assert.Equal((player, 1), (PlayerData.PlayerID, StoredSettings.GetInt("something of the village")));

        static void Link()
        {
            SceneManager.Load("LoginNew");
            ReachIsland();
            // Waits for the guest's own face, so that there is one for the linked player's face to
            // replace.
            Assert.True(GameLoop.StepUntil(static () => PlayerData.AvatarId != 0));
            PlatformAccount.Current = new KnownAccount();
            Ui.UIController.uic!.LinkAccount().LogFailure();
            GameLoop.Step();
            ReachIsland();
            // What the island still asked for in the guest's name has disturbed nobody.
            Assert.Equal(0, WebExceptionReseter.dcCount);
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        // Goes last, after the base class has cleaned up. It has to be recursive, as deleting a
        // folder that still holds files would throw.
        _folder.Delete(recursive: true);
    }

    /// <summary>Starts the program anew with what it has stored.</summary>
    private void Boot()
    {
        // The order matters: the old run ends first, then folder, address and Meddler are set, and
        // only then do Prepare and the "Start" scene run, which may already use them. Stored files
        // are left alone, and the caller still has to get past the intro.
        GameLoop.Reset();
        DataFolder.Open(_folder.FullName);
        ServiceAddresses.GameServer = _address;
        HttpClient.AnswerWith(_line = new Meddler());
        GameStart.Prepare();
        SceneManager.Load("Start");
        GameLoop.Step();
        GameLoop.Step();
    }

    private static void ReachIsland() => Assert.True(GameLoop.StepUntil(() => SceneManager.Current?.Name == "Base"));

    /// <summary>To whoever comes; nobody else has signed it.</summary>
    private static async Task ShowOwnCertificate(TcpListener door)
    {
        using var key = RSA.Create(2048);
        // Valid from yesterday until tomorrow, so the dates give no cause for refusal and only the
        // missing trusted signer does.
        using var made = new CertificateRequest("CN=localhost", key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1)
            .CreateSelfSigned(DateTimeOffset.UtcNow.AddDays(-1), DateTimeOffset.UtcNow.AddDays(1));
        // Windows shows none whose key was never stored.
        using var certificate = X509CertificateLoader.LoadPkcs12(made.Export(X509ContentType.Pfx), null);
        while (true)
        {
            using var guest = await door.AcceptTcpClientAsync();
            using var line = new SslStream(guest.GetStream());
            try
            {
                await line.AuthenticateAsServerAsync(certificate);
                // The handshake can be complete on this side before the guest has judged the
                // certificate. Reading keeps the line open until he speaks or leaves; his leaving
                // ends in an EndOfStreamException, which is an IOException and is caught below.
                await line.ReadAtLeastAsync(new byte[1], 1);
            }
            catch (Exception error) when (error is IOException or AuthenticationException)
            {
                // He leaves at the sight of it.
            }
        }
    }

    /// <summary>
    /// Gives the same proof from every instance, which is what makes two devices look like one
    /// account to the server. It has to be set again after a Boot, before the game asks for it.
    /// </summary>
    private sealed class KnownAccount : IPlatformAccount
    {
        public Task<PlatformProof?> Authenticate() => Task.FromResult<PlatformProof?>(new("Ana", "the same everywhere"));
    }
}
