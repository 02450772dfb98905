using Velmor.Model;
using Velmor.Rules.World;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Leads to the world map for an attack, unless the soup for it is lacking.</summary>
internal sealed class AttackRoutine : GuideRoutine
{
    public override IEnumerable<GuideStep> Steps() => PlayerData.GetValueForID(KingSoup.Id) < KingSoup.ToAttack
        ? [new() { Refusal = Refusal.NoSoup(KingSoup.ToAttack) }]
        : new PlaceRoutine(GuideNames.WorldMap) { Quest = Quest, IsAsked = IsAsked }.Steps();
}
