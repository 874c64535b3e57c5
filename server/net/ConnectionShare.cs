namespace GameServer;

using System.Net;
using Microsoft.AspNetCore.Connections;

/// <summary>Gives each network address only so many connections at a time, so that one machine cannot take them all.</summary>
sealed class ConnectionShare(int most)
{
    readonly Dictionary<IPAddress, int> open = [];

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

    bool Enter(IPAddress address)
    {
        lock (open)
        {
            var count = open.GetValueOrDefault(address);
            if (count < most)
                open[address] = count + 1;
            return count < most;
        }
    }

    void Leave(IPAddress address)
    {
        lock (open)
            if (--open[address] == 0)
                open.Remove(address);
    }
}
