using System.Collections.Concurrent;

namespace Velmor.Server.Relay;

/// <summary>All rooms by name. One that a part of the server is in stays open.</summary>
public sealed class Rooms
{
    private readonly ConcurrentDictionary<string, Room> _rooms = [];

    /// <summary>Opens a room with its first member; false when there is one of that name.</summary>
    public bool Open(Room room, IRoomMember master)
    {
        room.Join(master);
        return _rooms.TryAdd(room.Name, room);
    }

    /// <summary>Null: there is no such room, or it is full.</summary>
    public Room? Join(string name, IRoomMember member) =>
        _rooms.TryGetValue(name, out var room) && room.Join(member) ? room : null;

    public void Leave(Room room, IRoomMember member)
    {
        if (!room.Leave(member))
            _rooms.TryRemove(KeyValuePair.Create(room.Name, room));
    }
}
