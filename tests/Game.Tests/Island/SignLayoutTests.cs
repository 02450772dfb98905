/*
 * Checks that the layout of signs keeps them apart when crowded, and that countdown texts keep all
 * their hours, minutes and seconds.
 */
using SkiaSharp;
using Velmor.Island;

namespace Velmor.Tests.Island;

public sealed class SignLayoutTests
{
    [Fact]
    public void However_close_buildings_stand_their_signs_never_cover_each_other()
    {
        // A fixed seed makes the 40 rounds the same on each run, so a failure can be repeated.
        var random = new Random(5);
        for (int round = 0; round < 40; round++)
        {
            var wanted = Enumerable.Range(0, 60)
                .Select(_ => SKRect.Create(random.Next(900), random.Next(500), random.Next(40, 130), random.Next(22, 60))).ToArray();
            // Signs 0 to 25 are passed false and the other 34 true. A null move means that a sign
            // is not shown, and at least 26 of the 60 have to remain.
            var moves = SignLayout.Arrange(wanted, [.. wanted.Select((_, i) => i > 25)]);
            var places = wanted.Zip(moves).Where(sign => sign.Second is not null).Select(sign =>
            {
                var place = sign.First;
                place.Offset(sign.Second!.Value);
                return place;
            }).ToArray();
            Assert.Equal(SKPoint.Empty, moves[0]);
            Assert.True(places.Length > 25, $"only {places.Length} signs show");
            for (int i = 0; i < places.Length; i++)
                Assert.DoesNotContain(places.Skip(i + 1), other => other.IntersectsWith(places[i]));
        }
    }

    /// <summary>
    /// Below a minute the two forms differ, 59 s against 00:59 min. From 60 on they agree, and
    /// 129600 stays 36 hours instead of turning into days.
    /// </summary>
    [Theory]
    [InlineData(0, "00 s", "00:00 min")]
    [InlineData(59, "59 s", "00:59 min")]
    [InlineData(60, "01:00 min", "01:00 min")]
    [InlineData(3599, "59:59 min", "59:59 min")]
    [InlineData(3600, "01:00:00 h", "01:00:00 h")]
    [InlineData(129600, "36:00:00 h", "36:00:00 h")]
    public void A_countdown_shows_all_of_its_time(int seconds, string text, string besideFigures) =>
        Assert.Equal((text, besideFigures), (Countdown.Text(seconds), Countdown.Long(seconds)));
}
