using Velmor.Engine;
using Velmor.Net;
using Velmor.Rules.World;
using Zurazar;

namespace Velmor.Model;

/// <summary>
/// An amount of soup with a name that outlives the program: whoever hears no answer and asks again, an hour or a day later, pays once.
/// </summary>
/// <param name="key">Where the name is kept until what was paid for has happened.</param>
internal sealed class LastingFee(string key, int amount)
{
    /// <summary>The player has enough, or may have paid before: the server knows.</summary>
    public bool IsAtHand => PlayerData.GetValueForID(KingSoup.Id) >= amount || StoredSettings.GetText(key).Length > 0;

    /// <summary>Null when nobody knows whether it is paid.</summary>
    public async Task<bool?> Pay()
    {
        if (StoredSettings.GetText(key).Length == 0)
        {
            StoredSettings.Set(key, Guid.NewGuid().ToString("N"));
            // A game that falls right after the payment must know its name.
            StoredSettings.Flush();
        }
        string? answer = await HttpClient.SpendItem(KingSoup.Id, amount, StoredSettings.GetText(key));
        if (!answer.IsJudged())
            return null;
        // What was refused once would be refused for ever under this name.
        if (answer.IsRefusal())
            Use();
        return !answer.IsRefusal();
    }

    /// <summary>What was paid for has happened.</summary>
    public void Use() => StoredSettings.Delete(key);
}
