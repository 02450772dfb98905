using Velmor.Rules.Records;

namespace Velmor.Server.Relay;

/// <summary>Passes messages between its members, in the order in which they came. The first member is its master.</summary>
/// <param name="capacity">0 for any number of members.</param>
/// <param name="isCounter">Everybody speaks to the master alone.</param>
/// <param name="guests">Nicknames of those who may join the master; null for everybody.</param>
public sealed class Room(string name, int capacity = 0, bool isCounter = false, IReadOnlyCollection<string>? guests = null)
{
    /// <summary>Characters of one message from player to player, and of all that are kept for each member. What they have to say is far shorter.</summary>
    private const int LongestMessage = 1 << 12, MostKept = 1 << 13;

    private readonly Lock _gate = new();
    private readonly List<IRoomMember> _members = [];
    private readonly List<(IRoomMember Sender, string Text, string? Id)> _kept = [];

    public string Name => name;

    public bool IsForTwo => capacity == 2;

    public IRoomMember? Master { get; private set; }

    public bool Has(string nickname)
    {
        lock (_gate)
            return _members.Exists(member => member.Nickname == nickname);
    }

    /// <summary>False: the room is full.</summary>
    public bool Join(IRoomMember member)
    {
        lock (_gate)
        {
            if (_members.Contains(member))
                return true;
            if (Master is not null && guests?.Contains(member.Nickname) == false)
                return false;
            if (capacity > 0 && _members.Count >= capacity)
                return false;
            _members.Add(member);
            Master ??= member;
            foreach (var (sender, text, id) in _kept)
                member.Receive(this, sender, text, id);
            Master.Joined(member);
            return true;
        }
    }

    /// <returns>Whether somebody is still there.</returns>
    public bool Leave(IRoomMember member)
    {
        lock (_gate)
        {
            if (!_members.Remove(member))
                return _members.Count > 0;
            _kept.RemoveAll(message => message.Sender == member);
            if (Master == member)
                Master = _members.FirstOrDefault();
            Master?.Left(member);
            return _members.Count > 0;
        }
    }

    public void Send(IRoomMember sender, RelayTarget target, string text, string? id = null)
    {
        lock (_gate)
        {
            if (!_members.Contains(sender) || !isCounter && text.Length > LongestMessage)
                return;
            if (isCounter)
                target = RelayTarget.Master;
            if (target is RelayTarget.AllKept or RelayTarget.OthersKept)
                Keep(sender, text, id);
            foreach (var member in _members)
            {
                bool isMeant = target switch
                {
                    RelayTarget.Master => member == Master,
                    RelayTarget.Others or RelayTarget.OthersKept => member != sender,
                    _ => true,
                };
                if (isMeant)
                    member.Receive(this, sender, text, id);
            }
        }
    }

    /// <summary>The sender's oldest messages make room.</summary>
    private void Keep(IRoomMember sender, string text, string? id)
    {
        _kept.Add((sender, text, id));
        int total = 0;
        for (int i = _kept.Count - 1; i >= 0; i--)
        {
            if (_kept[i].Sender != sender)
                continue;
            // Every message costs something, even an empty one.
            total += _kept[i].Text.Length + (_kept[i].Id?.Length ?? 0) + 100;
            if (total > MostKept)
                _kept.RemoveAt(i);
        }
    }
}
