using Velmor.Art;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Market;

/// <summary>Somebody whose ship calls at the harbour. The server says when.</summary>
internal abstract class Merchant(Character character)
{
    private readonly string _texts = character.ToString().ToLowerInvariant();

    public Character Character => character;

    public string Name => Speaker.Of(character).Name;

    /// <summary>He knows the way here.</summary>
    public abstract bool IsKnown { get; }

    public abstract bool IsHere { get; }

    /// <summary>When he leaves or, while he is away, when he comes.</summary>
    public abstract int Time { get; }

    public int SecondsLeft => Math.Max(0, Time - GameTime.GetEpochSeconds());

    /// <summary>How long that is.</summary>
    public virtual string Clock => Countdown.Long(SecondsLeft);

    /// <summary>The same on his sign.</summary>
    public virtual string TimeLeft => Clock;

    /// <summary>Seconds for which he has to stay on, so that whoever finds him here is told. Most are found without a word.</summary>
    public virtual int LongVisit => int.MaxValue;

    /// <summary>Hears from the server where he is by now, and with what.</summary>
    public abstract Task Ask();

    public abstract Panel CreatePanel(UIController hub);

    /// <summary>One of the things that he says when he opens his sacks.</summary>
    public string Offer => Vars.read_lok($"{_texts}_offer_{Random.Shared.Next(1, 4)}");

    /// <summary>What he says when somebody has traded with him.</summary>
    public string Deal => Vars.read_lok($"{_texts}_deal_{Random.Shared.Next(1, 3)}");
}
