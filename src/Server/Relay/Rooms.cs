using System.Collections.Concurrent;

namespace Velmor.Server.Relay;

/// <summary>All rooms by name. One that a part of the server is in stays open.</summary>
public sealed class Rooms
{
    private readonly ConcurrentDictionary<string, Room> rooms = [];

    /// <summary>Opens a room with its first member.</summary>
    public Room? Open(string name, IRoomMember master, int capacity = 0)
    {
        var room = new Room(name, capacity);
        room.Join(master);
        return rooms.TryAdd(name, room) ? room : null;
    }

    /// <summary>Null: there is no such room, or it is full.</summary>
    public Room? Join(string name, IRoomMember member) =>
        rooms.TryGetValue(name, out var room) && room.Join(member) ? room : null;

    public void Leave(Room room, IRoomMember member)
    {
        if (!room.Leave(member))
            rooms.TryRemove(KeyValuePair.Create(room.Name, room));
    }
}
