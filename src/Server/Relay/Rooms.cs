using System.Collections.Concurrent;

namespace Velmor.Server.Relay;

/// <summary>All rooms by name. One that a part of the server is in stays open.</summary>
public sealed class Rooms
{
    private readonly ConcurrentDictionary<string, Room> _rooms = [];
    private readonly Lock _gate = new();

    /// <summary>Opens a room with its first member; false when there is one of that name.</summary>
    public bool Open(Room room, IRoomMember master)
    {
        room.Join(master);
        return _rooms.TryAdd(room.Name, room);
    }

    /// <summary>Null: there is no such room, or it is full.</summary>
    public Room? Join(string name, IRoomMember member) =>
        _rooms.TryGetValue(name, out var room) && room.Join(member) ? room : null;

    /// <summary>Joins a room for two, which whoever comes first opens. Null: it is full.</summary>
    public Room? Meet(string name, IRoomMember member)
    {
        lock (_gate)
        {
            var room = _rooms.GetOrAdd(name, static name => new Room(name, capacity: 2));
            return room.Join(member) ? room : null;
        }
    }

    /// <summary>Who came first of two who wait for each other; null unless both are there.</summary>
    public string? FirstOf(string one, string other) =>
        _rooms.Values.FirstOrDefault(room => room.IsForTwo && room.Has(one) && room.Has(other))?.Master?.Nickname;

    /// <summary>Nobody comes in any more, whoever is still there.</summary>
    public void Close(Room room) => _rooms.TryRemove(KeyValuePair.Create(room.Name, room));

    public void Leave(Room room, IRoomMember member)
    {
        // Nobody may come into a room that is just being closed.
        lock (_gate)
        {
            if (!room.Leave(member))
                Close(room);
        }
    }
}
