using Velmor.Rules.Entities;
using Velmor.Rules.Village;

namespace Velmor.Server.Domain;

/// <summary>Shortening work that runs: with speed-up items, or to its end with rubies.</summary>
public static class Hurry
{
    public static Building WithItem(Turn turn, int location, int item)
    {
        var building = turn.BuildingAt(location);
        int minutes = SpeedUps.MinutesOf(item);
        if (minutes == 0)
            throw new Refusal($"{item} speeds nothing up");
        if (building.Status != BuildingStatus.Upgrading && !building.Jobs.Exists(job => job.End > turn.Now))
        {
            // What he meant may have come to its end on the way. Then he keeps the hourglass.
            return turn.Asked < turn.Now ? building : throw new Refusal("nothing to speed up");
        }

        turn.Take(item, 1);
        if (building.Status == BuildingStatus.Upgrading)
            building.Time = Earlier(turn, building.Time, minutes * 60);
        else
            Shift(turn, building, minutes * 60);
        return building;
    }

    public static Building WithRubies(Turn turn, int location)
    {
        var building = turn.BuildingAt(location);
        switch (building.Status)
        {
            case BuildingStatus.Upgrading:
                Pay(turn, building.Time, TimedWork.OfLevel(turn.Definition(building), building.Level));
                building.Time = turn.Now;
                Construction.Complete(turn, building);
                break;
            case BuildingStatus.Researching:
                Pay(turn, building.Jobs[0].End, TimedWork.OfResearch(turn.Skilled(building.Id), turn.Content.Techs[building.Jobs[0].Id]));
                Research.Complete(turn, building);
                break;
            // What he meant may be ready by now. The next piece is not his to pay.
            case BuildingStatus.Producing when building.Jobs.Exists(job => job.End > turn.Asked && job.End <= turn.Now):
                break;
            case BuildingStatus.Producing when building.Jobs.Find(job => job.End > turn.Now) is { } running:
                Pay(turn, running.End, TimedWork.OfPiece(turn.Skilled(building.Id), turn.Item(running.Id)));
                Shift(turn, building, running.End - turn.Now);
                break;
            // A level or a research may have come to its end on the way, too.
            case not BuildingStatus.Producing when turn.Asked < turn.Now:
                break;
            default:
                throw new Refusal("nothing to finish");
        }
        return building;
    }

    private static void Pay(Turn turn, int end, TimedWork work) => turn.Take(EntityIds.Rubies, work.RubiesToFinish(end - turn.Now));

    private static void Shift(Turn turn, Building building, int seconds) =>
        building.Jobs = [.. building.Jobs.Select(job => job.End <= turn.Now ? job : job with { End = Earlier(turn, job.End, seconds) })];

    private static int Earlier(Turn turn, int end, int seconds) => Math.Max(turn.Now, end - seconds);
}
