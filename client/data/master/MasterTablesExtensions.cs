namespace KITRA.Data;

using KITRA.Network.Api;
using KITRA.Network.Response;
using Hub = KITRA.Util.Ad.Event.Manager;

static class MasterTablesExtensions
{
    extension(MasterTables tables)
    {
        /// <summary>Merges every table that the newer answer brought. A failure leaves the tables after it as they were.</summary>
        public void Merge(MasterTables newer)
        {
            foreach (var ((_, table), (_, next)) in tables.Tables.Zip(newer.Tables))
            {
                if (next.meta_hash.hash is { Length: > 0 })
                    Merge(table, next);
                table.Cache();
            }
        }
    }

    static void Merge(MasterTable table, MasterTable newer)
    {
        try
        {
            table.Merge(newer);
        }
        catch (InvalidDataException)
        {
            Hub.CrashlyticsLog(Json.Write(table));
            Hub.CrashlyticsLog(Json.Write(newer));
            throw;
        }
    }
}
