using System.Net;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Routing;
using Velmor.Rules.Records;
using Velmor.Server.Domain;
using Velmor.Server.Storage;

namespace Velmor.Server.Rest;

/// <summary>
/// Trades a proof of identity for a session token. A device proves itself with a secret of its own; a platform account
/// is linked to the account that is signed in already, or brings back the one that it was linked to before.
/// </summary>
public static class SignInRoutes
{
    private const int LongestCode = 4096;

    /// <summary>New accounts in an hour from one address.</summary>
    private const int MostNewcomers = 500;

    public static void Map(IEndpointRouteBuilder app, Players players, TimeProvider clock)
    {
        var newcomers = new HourlyShare<IPAddress>(MostNewcomers, clock);
        Map("login/firebase", Identity.Device);
        Map("login/firebase/identity", Identity.Device);
        Map("login/anonymous", Identity.Device);
        Map("login/google", "google");
        Map("login/apple_jwt", "apple");
        Map("login/facebook", "facebook");

        void Map(string route, string provider) => app.MapPost(route, async context =>
        {
            using var json = await context.Request.ReadJson();
            Answer answer;
            try
            {
                var body = new Body(json?.RootElement ?? default);
                var address = Doorkeeper.HouseOf(context.Connection.RemoteIpAddress);
                answer = Answer.Json(Describe(await SignIn(players, provider, body, () => newcomers.Take(address))));
            }
            catch (Refusal)
            {
                answer = Answer.Refused;
            }
            await context.Response.Send(answer);
        });
    }

    private static async Task<SignedIn> SignIn(Players players, string provider, Body body, Func<bool> mayJoin)
    {
        string code = body.Text("code");
        if (code.Length is 0 or > LongestCode)
            throw new Refusal("a sign-in without a code");
        int? current = body.Has("JWT") ? await players.Find(body.Text("JWT")) : null;
        return await players.SignIn(provider, code, current, mayJoin);
    }

    private static SignInAnswer Describe(SignedIn account) => new()
    {
        id = account.Id,
        uuid = account.Uuid,
        username = account.Name,
        jwt = account.Token,
        friend_id = account.FriendCode,
        providers = [.. account.Identities.Select(identity => new SignInProvider
        {
            provider = identity.Provider,
            sub = identity.Subject,
            name = account.Name,
        })],
    };
}
