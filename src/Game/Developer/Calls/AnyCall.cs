using System.Globalization;
using System.Reflection;
using Velmor.Model;
using Velmor.Net;
using Zurazar;

namespace Velmor.Developer;

/// <summary>Every question that the game can ask its server, with whatever values.</summary>
internal static class AnyCall
{
    private static readonly Type[] s_askable = [typeof(int), typeof(string), typeof(bool), typeof(float), typeof(string[])];

    /// <summary>Calls that go on while the game does.</summary>
    public static IReadOnlyList<MethodInfo> Routes { get; } =
        [.. typeof(HttpClient).GetMethods(BindingFlags.Public | BindingFlags.Static | BindingFlags.DeclaredOnly)
            .Where(static method => method.ReturnType == typeof(Task<string>)
                && Array.TrueForAll(method.GetParameters(), static value => s_askable.Contains(value.ParameterType)))
            .OrderBy(static method => method.Name, StringComparer.Ordinal)];

    /// <summary>Calls that somebody waits for.</summary>
    public static IReadOnlyList<Type> Blocking { get; } =
        [.. typeof(HttpClient).Assembly.GetTypes()
            .Where(static type => type.BaseType is { IsGenericType: true } parent && parent.GetGenericTypeDefinition() == typeof(BlockingCall<>))
            .OrderBy(static type => type.Name, StringComparer.Ordinal)];

    public static void OpenRoutes() => new ChoicePanel("Routes", Routes.Select(static method => (method.Name, (Action)(() => Ask(method))))).Open();

    public static void OpenBlocking() => new ChoicePanel("Blocking calls", Blocking.Select(static type => (type.Name, (Action)(() => Ask(type))))).Open();

    private static void Ask(MethodInfo method)
    {
        var values = method.GetParameters();
        DeveloperForm.AskText(method.Name, texts =>
        {
            object?[] given = [.. values.Zip(texts, static (value, text) => Read(value.ParameterType, text))];
            Findings.Show(method.Name, Run(method, given)).LogFailure();
        }, [.. values.Select(static value => (value.Name!, FirstText(value)))]);
    }

    private static string FirstText(ParameterInfo value) => value.HasDefaultValue ? Write(value.DefaultValue)
        : !value.ParameterType.IsValueType ? ""
        : Write(Activator.CreateInstance(value.ParameterType));

    private static async Task<string?> Run(MethodInfo method, object?[] values) => Tell(method.Name, await (Task<string?>)method.Invoke(null, values)!);

    /// <summary>The answer to a sign-in holds a key to an account, which is shown to nobody.</summary>
    private static string? Tell(string call, string? answer) =>
        !call.StartsWith("Login", StringComparison.Ordinal) && call != nameof(HttpClient.FirebaseIdentity) ? answer
        : answer.IsRefusal() ? "refused"
        : "answered";

    private static void Ask(Type type)
    {
        object call = Activator.CreateInstance(type)!;
        var send = type.GetMethod("Send")!;
        object request = Activator.CreateInstance(send.GetParameters()[0].ParameterType)!;
        PropertyInfo[] fields = [.. request.GetType().GetProperties().Where(static field => s_askable.Contains(field.PropertyType))];
        DeveloperForm.AskText(type.Name, texts =>
        {
            foreach (var (field, text) in fields.Zip(texts))
                field.SetValue(request, Read(field.PropertyType, text));
            Findings.Show(type.Name, Task.Run<string?>(() =>
            {
                object[] values = [request, ""];
                return (bool)send.Invoke(call, values)! ? Tell(type.Name, (string)values[1]) : null;
            })).LogFailure();
        }, [.. fields.Select(field => (field.Name, Write(field.GetValue(request))))]);
    }

    private static string Write(object? value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";

    private static object Read(Type type, string text) => type == typeof(string) ? text
        : type == typeof(string[]) ? text.Split(',')
        : Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
}
