using Velmor.Engine;

namespace Velmor.Analytics;

/// <summary>Where all that ends which other games send to somebody: a line in the log, which stays on this machine.</summary>
internal static class EventSink
{
    /// <param name="service">Whom it would be meant for.</param>
    public static void Take(string service, string name, IEnumerable<KeyValuePair<string, object>>? values = null) =>
        Log.Info(ProtectedStorage.Mask(
            $"event for {service}: {name} {string.Join(", ", (values ?? []).Select(static value => $"{value.Key}={value.Value}"))}").TrimEnd());
}
