using System.Globalization;
using Velmor.Rules.Fight.Duels;
using Velmor.Server.Relay;

namespace Velmor.Server.Duels;

/// <summary>A player's place in a fight. It stays his while he is away for a moment.</summary>
internal sealed class Contender(int player)
{
    /// <summary>Nobody who plays by hand has as many wishes at once.</summary>
    private const int MostWishes = 50;

    private int _wishes;

    public int Player => player;

    public string Nickname { get; } = player.ToString(CultureInfo.InvariantCulture);

    public string Name { get; set; } = "";

    public int Avatar { get; set; }

    public int Points { get; set; }

    /// <summary>Null while he is away.</summary>
    public IRoomMember? Line { get; set; }

    /// <summary>When his line broke; null if it never did, or he is here again.</summary>
    public DateTimeOffset? GoneSince { get; set; }

    /// <summary>What he fights with; null until he has seen the field.</summary>
    public Duelist? Deck { get; set; }

    /// <summary>He has come back and knows nothing of what happened meanwhile.</summary>
    public bool NeedsAll { get; set; }

    /// <summary>He has been told that his opponent is away.</summary>
    public bool IsAlone { get; set; }

    /// <summary>He saw the last blow, even if he has gone before it was saved.</summary>
    public bool FoughtToEnd { get; set; }

    /// <summary>When he heard how it ended: he was there, or has come back. Null for somebody who does not know.</summary>
    public DateTimeOffset? ToldEndAt { get; set; }

    /// <summary>The end is written to him.</summary>
    public bool HasLetter { get; set; }

    /// <summary>What the fight has brought him, once that is counted.</summary>
    public string? Gains { get; set; }

    public void Tell(Room room, IRoomMember host, string? text)
    {
        if (text is not null)
            Line?.Receive(room, host, text, null);
    }

    /// <returns>False for somebody who says more than anybody could mean.</returns>
    public bool MayWish() => Interlocked.Increment(ref _wishes) <= MostWishes;

    public void ForgetWishes() => Interlocked.Exchange(ref _wishes, 0);
}
