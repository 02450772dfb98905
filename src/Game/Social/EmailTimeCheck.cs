using System.Text.Json;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Records;
using Velmor.Startup;
using Zurazar;

namespace Velmor.Social;

/// <summary>Looks for mail now and then, and more often for whoever calls the player.</summary>
public sealed class EmailTimeCheck : Component
{
    private const double FirstCheck = 5, SecondsBetweenCalls = 5;

    private readonly OneAtATime _listening = new();

    public double checkEmailTimerDuration { get; init; } = 60;

    protected override void OnStarted()
    {
        InvokeLater("Read", static () => MailStore.Fetch().LogFailure(), FirstCheck, repeatEvery: checkEmailTimerDuration);
        InvokeLater("Listen", () => _listening.Do(Listen).LogFailure(), FirstCheck, repeatEvery: SecondsBetweenCalls);
    }

    private static async Task Listen()
    {
        double asked = Time.RealNow;
        string? answer = await HttpClient.GetUserCalls();
        if (answer.IsRefusal())
            return;
        try
        {
            var calls = GameJson.Read<Dictionary<string, string>[]>(answer).ToDictionary(static call => long.Parse(call[InvitesData.CallId]));
            foreach (var (_, call) in calls.Where(static call => Receipts.IsNew(call.Key)))
            {
                FirebaseLogin.TakeMessage(call);
                OpenChallenges.Hear(InvitesData.Of(call).friend_id);
            }
            OpenChallenges.HaveHeardUntil(asked);
            if (calls.Count > 0)
                await HttpClient.ConfirmReceived(calls.Keys);
        }
        catch (JsonException error)
        {
            Log.Error(error, "calls");
        }
    }
}
