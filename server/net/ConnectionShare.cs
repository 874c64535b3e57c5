namespace GameServer;

using System.Net;
using Microsoft.AspNetCore.Connections;

/// <summary>
/// Gives each network address only so many connections at a time. Once half of all are taken, one may hold no more than a
/// tenth of what is free, so that a few greedy machines cannot shut out newcomers.
/// </summary>
/// <param name="most">For one address.</param>
/// <param name="total">For all of them.</param>
/// <param name="proxy">Brings the calls of many players, so it may take what it needs.</param>
sealed class ConnectionShare(int most, int total, IPAddress? proxy)
{
    readonly Dictionary<IPAddress, int> open = [];
    int count;

    /// <summary>For Kestrel: drops what is too much before anything is read from it.</summary>
    public ConnectionDelegate Guard(ConnectionDelegate next) =>
        async connection =>
        {
            if (connection.RemoteEndPoint is not IPEndPoint { Address: var address })
                await next(connection);
            else if (Enter(address))
                try
                {
                    await next(connection);
                }
                finally
                {
                    Leave(address);
                }
            else
                connection.Abort();
        };

    int Share
    {
        get
        {
            var free = total - count;
            return free > total / 2 ? most : Math.Min(most, (free + 9) / 10);
        }
    }

    public bool Enter(IPAddress address)
    {
        lock (open)
        {
            var own = open.GetValueOrDefault(address);
            if (own >= Share && !address.Equals(proxy))
                return false;
            open[address] = own + 1;
            count++;
            return true;
        }
    }

    void Leave(IPAddress address)
    {
        lock (open)
        {
            count--;
            if (--open[address] == 0)
                open.Remove(address);
        }
    }
}
