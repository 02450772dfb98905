using Velmor.Rules.Village;

namespace Velmor.Server.Domain;

/// <summary>
/// No work ends later than its own duration from now. A clock that ran ahead and was set right would otherwise hold up
/// the village for as long as it was wrong.
/// </summary>
public static class Punctuality
{
    /// <returns>Whether anything had to be set right.</returns>
    public static bool Restore(Turn turn)
    {
        var player = turn.Player;
        bool any = Pirates.Restore(turn) | Sorties.Restore(turn) | Post.Restore(turn);
        foreach (var building in player.Buildings.Values)
        {
            int longest = building.Status == BuildingStatus.Upgrading ? (int)turn.Definition(building).level_time.At(building.Level) : 0;
            if (building.Status is BuildingStatus.Upgrading or BuildingStatus.Working)
                building.Time = Latest(building.Time, longest);
            if (building.Status is BuildingStatus.Researching or BuildingStatus.Producing)
                Restore(building);
        }
        foreach (var ship in player.Ships.Values)
            ship.Arrival = Latest(ship.Arrival, ShipRules.TripSeconds);
        foreach (var (type, ship) in player.TradeShips)
            ship.Until = Latest(ship.Until, TradeShips.SecondsOf(type, ship));
        player.NextBalloon = Latest(player.NextBalloon, Gifts.BalloonSeconds);
        player.FilmEnd = Latest(player.FilmEnd, 0);
        player.NextNeighbour = Latest(player.NextNeighbour, Neighbourhood.SecondsBetweenVisits);
        foreach (var times in (Dictionary<int, int>[])[player.Asked, player.Partings])
        {
            foreach (int other in times.Keys.ToArray())
                times[other] = Latest(times[other], 0);
        }
        player.NextSpin = Latest(player.NextSpin, Wheel.FreeSpinSeconds);
        foreach (int film in player.NextFilms.Keys.ToArray())
            player.NextFilms[film] = Latest(player.NextFilms[film], turn.Content.ShopOffers.GetValueOrDefault(film)?.pause ?? 0);
        player.Stall.Listings = [.. player.Stall.Listings.Select(listing => listing with { Since = Latest(listing.Since, 0) })];
        return any;

        int Latest(int time, int duration)
        {
            int latest = turn.Now + duration;
            any |= time > latest;
            return Math.Min(time, latest);
        }

        void Restore(Building building)
        {
            // Ordered pieces follow one another.
            int wait = 0;
            for (int i = 0; i < building.Jobs.Count; i++)
            {
                var job = building.Jobs[i];
                if (job.End > turn.Now)
                    building.Jobs[i] = job with { End = Latest(job.End, wait += Duration(turn, building, job)) };
            }
        }
    }

    /// <summary>The longest that a job may take: it can have begun before a talent shortened its kind.</summary>
    private static int Duration(Turn turn, Building building, Job job) => building.Status == BuildingStatus.Researching
        ? (int)(turn.Content.Techs.GetValueOrDefault(job.Id)?.level_time.ElementAtOrDefault(BuildingRules.ResearchLevel) ?? 0)
        : turn.Content.Items.GetValueOrDefault(job.Id)?.build_time ?? 0;
}
