/*
 * Checks how rooms pass words between their members and how slow or greedy listeners are held in
 * check. Plain members write what they hear into the shared list _heard as "hearer<sender:text",
 * so one comparison covers who heard what and in which order. Visitors stand on a DeafClient that
 * never finishes a send, so whatever they are sent keeps waiting until a limit of the line or of
 * Lines drops them. The room for reports is tried with ReportRoom itself as the clerk.
 */
using Microsoft.AspNetCore.SignalR;
using Velmor.Rules.Records;
using Velmor.Server.Relay;

namespace Velmor.Server.Tests;

public class RoomTests
{
    private readonly List<string> _heard = [];

    [Fact]
    public void Who_comes_late_hears_what_was_kept_and_the_master_passes_on()
    {
        var (room, anna, ben, cleo) = (new Room("fight", capacity: 2), new Member("anna", _heard), new Member("ben", _heard), new Member("cleo", _heard));
        Assert.True(room.Join(anna));
        // The room holds this for those who join later. The next line reaches nobody, as Anna is
        // alone and it isn't kept.
        room.Send(anna, RelayTarget.OthersKept, "zone 1");
        room.Send(anna, RelayTarget.Others, "gone");
        Assert.True(room.Join(ben));
        Assert.False(room.Join(cleo));
        room.Send(cleo, RelayTarget.All, "from outside");
        room.Send(ben, RelayTarget.Master, "order");
        room.Send(ben, RelayTarget.All, "all");
        // Cleo's words are missing because the full room didn't let her in. All includes the
        // sender, and Master means Anna, who came first.
        Assert.Equal(["ben<anna:zone 1", "anna<ben:order", "anna<ben:all", "ben<ben:all"], _heard);

        _heard.Clear();
        // Leave tells whether somebody is still there. Anna's kept words go with her, so Cleo
        // hears no "zone 1", and Ben is the master now.
        Assert.True(room.Leave(anna));
        Assert.True(room.Join(cleo));
        room.Send(cleo, RelayTarget.Master, "order");
        Assert.Equal(["ben<cleo:order"], _heard);
        Assert.True(room.Leave(ben));
        Assert.False(room.Leave(cleo));
    }

    [Fact]
    public void At_a_counter_nobody_hears_the_others()
    {
        var (room, clerk, anna, ben) =
            (new Room("reports", isCounter: true), new Member("clerk", _heard), new Member("anna", _heard), new Member("ben", _heard));
        foreach (var member in new[] { clerk, anna, ben })
            room.Join(member);
        // Even AllKept reaches just the clerk, who joined first; neither Ben nor Anna herself
        // hears it.
        room.Send(anna, RelayTarget.AllKept, "secret");
        Assert.Equal(["clerk<anna:secret"], _heard);
    }

    [Fact]
    public void Who_never_reads_is_dropped_before_much_waits()
    {
        var (room, deaf) = (new Room("fight"), new DeafClient());
        // Lines has no limit to speak of here, so it is the visitor's own line that gives up.
        var (anna, ben) = (new Member("anna", _heard), new Visitor(new(7, 0), deaf, new Lines(long.MaxValue), () => deaf.IsDropped = true));
        room.Join(anna);
        room.Join(ben);
        for (int i = 0; i < 10_000 && !deaf.IsDropped; i++)
            room.Send(anna, RelayTarget.Others, new string('x', 1000));
        Assert.True(deaf.IsDropped);
        // The range leaves room for a short delay of at least 50 messages but rules out an endless
        // queue.
        Assert.InRange(deaf.Waiting, 50, 1000);
    }

    [Fact]
    public void Each_member_has_his_newest_words_kept()
    {
        var (room, anna, ben, cleo) = (new Room("friends"), new Member("anna", _heard), new Member("ben", _heard), new Member("cleo", _heard));
        room.Join(anna);
        room.Join(ben);
        room.Send(anna, RelayTarget.OthersKept, "zone 1");
        for (int i = 0; i < 100; i++)
            room.Send(ben, RelayTarget.OthersKept, $"{i}{new string('x', 3000)}");
        // So much has no player to say to another.
        room.Send(ben, RelayTarget.OthersKept, new string('x', 30_000));
        _heard.Clear();
        room.Join(cleo);
        // Of Ben's hundred the last two are left, and the one that was too long pushed neither of
        // them out. Anna's older words stay, because what is kept is counted for each member by
        // himself.
        Assert.Equal(["cleo<anna:zone 1", "cleo<ben:98", "cleo<ben:99"], _heard.Select(text => text.TrimEnd('x')));
    }

    [Fact]
    public void Who_opens_line_after_line_loses_the_oldest_and_all_of_a_session_that_ends()
    {
        var lines = new Lines(long.MaxValue);
        List<int> dropped = [];
        Visitor[] visitors =
            [.. Enumerable.Range(0, 8).Select(number => new Visitor(new(7, number % 3), new DeafClient(), lines, () => dropped.Add(number)))];
        foreach (var visitor in visitors[..5])
            lines.Add(visitor);
        lines.Remove(visitors[1]);
        foreach (var visitor in visitors[5..])
            lines.Add(visitor);
        // A player has at most five lines. Without number 1, number 5 is the fifth, so 6 drops 0
        // and 7 drops 2, the oldest each time.
        Assert.Equal([0, 2], dropped);
        // Of session 0, the numbers 3 and 6 are still open and get dropped; 0 is gone already and
        // isn't dropped twice. Player 8 has no line, so ending his session does nothing.
        lines.End(new(7, 0));
        lines.End(new(8, 1));
        Assert.Equal([0, 2, 3, 6], dropped);
    }

    /// <summary>Eve has five lines on which more waits together than on the one of Anna, who has lost her way for a moment.</summary>
    [Fact]
    public void Where_too_much_waits_on_all_lines_whoever_lets_most_wait_loses_his()
    {
        const int Anna = 7, Eve = 8;
        var lines = new Lines(49_000);
        List<int> dropped = [];
        var room = new Room("fight");
        Visitor[] visitors = [.. new[] { Anna, Eve, Eve, Eve, Eve, Eve }.Select((player, number) =>
            new Visitor(new(player, 0), new DeafClient(), lines, () => dropped.Add(number)))];
        foreach (var visitor in visitors)
            lines.Add(visitor);
        // Anna's line now holds five messages, more than any single one of Eve's, which get four
        // each. Eve has twenty in all, so the sum per player has to decide.
        for (int i = 0; i < 5; i++)
            visitors[0].Receive(room, visitors[0], new string('x', 900), null);
        for (int i = 0; i < 20; i++)
            visitors[1 + i % 5].Receive(room, visitors[0], new string('x', 900), null);
        Assert.Equal([1], dropped);
    }

    [Fact]
    public async Task Whoever_crowds_the_counter_keeps_nobody_else_from_it()
    {
        // What cannot be read is refused before anybody is looked for.
        var clerk = new ReportRoom(players: null!, TimeProvider.System, static error => Assert.Fail(error.ToString()));
        var room = new Room("reports", isCounter: true);
        var lines = new Lines(long.MaxValue);
        var (crowd, other) = (new Visitor(new(7, 0), new DeafClient(), lines, () => { }), new Visitor(new(8, 0), new DeafClient(), lines, () => { }));
        string report = new RelayMessage(Calls.SentMsg, "?").ToString();
        for (int i = 0; i < 1000; i++)
            clerk.Receive(room, crowd, report, null);
        clerk.Receive(room, other, report, null);
        // The thousand reports of the crowd are still being worked on when the other one is done,
        // so each visitor has a queue of his own.
        await other.Report;
        Assert.False(crowd.Report.IsCompleted);
        await crowd.Report;
    }

    private sealed class DeafClient : IClientProxy
    {
        public bool IsDropped { get; set; }
        public int Waiting { get; private set; }

        public Task SendCoreAsync(string method, object?[] args, CancellationToken cancellationToken = default)
        {
            Waiting++;
            // This task is never completed, so to the sender the message waits forever.
            return new TaskCompletionSource().Task;
        }
    }

    private sealed class Member(string name, List<string> heard) : IRoomMember
    {
        public string Nickname => name;

        public void Receive(Room room, IRoomMember sender, string text, string? id) => heard.Add($"{name}<{sender.Nickname}:{text}");
    }
}
