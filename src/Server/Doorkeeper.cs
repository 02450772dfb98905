using System.Net;

namespace Velmor.Server;

/// <summary>Counts what each address has of something, and lets none have too much: a limit on connections. Behind a proxy, many players share one.</summary>
internal sealed class Doorkeeper(int most)
{
    private readonly Dictionary<IPAddress, int> _inside = [];

    /// <returns>False: there is no room for more from there.</returns>
    public bool Enter(IPAddress? address)
    {
        lock (_inside)
        {
            int count = _inside.GetValueOrDefault(HouseOf(address));
            if (count >= most)
                return false;
            _inside[HouseOf(address)] = count + 1;
            return true;
        }
    }

    public void Leave(IPAddress? address)
    {
        lock (_inside)
        {
            var house = HouseOf(address);
            if (--_inside[house] == 0)
                _inside.Remove(house);
        }
    }

    /// <summary>One connection to the internet has a whole net of the long addresses.</summary>
    public static IPAddress HouseOf(IPAddress? address)
    {
        if (address is null || address.IsIPv4MappedToIPv6)
            return address?.MapToIPv4() ?? IPAddress.None;
        byte[] bytes = address.GetAddressBytes();
        return bytes.Length == 4 ? address : new([.. bytes.AsSpan(0, 8), .. new byte[8]]);
    }
}
