using System.Net;

namespace Velmor.Server.Tests;

public sealed class DoorkeeperTests
{
    [Theory]
    [InlineData("10.0.0.1", "10.0.0.1", false)]
    [InlineData("10.0.0.1", "::ffff:10.0.0.1", false)]
    [InlineData("10.0.0.1", "10.0.0.2", true)]
    [InlineData("2001:db8:1:2::1", "2001:db8:1:2:ffff::1", false)]
    [InlineData("2001:db8:1:2::1", "2001:db8:1:3::1", true)]
    public void One_house_has_room_for_so_many(string inside, string comes, bool mayEnter)
    {
        var door = new Doorkeeper(1);
        Assert.True(door.Enter(IPAddress.Parse(inside)));
        Assert.Equal(mayEnter, door.Enter(IPAddress.Parse(comes)));
        door.Leave(IPAddress.Parse(inside));
        Assert.True(door.Enter(IPAddress.Parse(inside)));
    }
}
