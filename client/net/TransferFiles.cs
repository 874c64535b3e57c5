namespace KITRA.App;

using GameServer;

/// <summary>The files that carry an account between computers whose games have servers of their own.</summary>
static class TransferFiles
{
    /// <summary>On a shared server the transfer code is enough.</summary>
    public static bool AreNeeded => LocalServer.Running != null;

    /// <summary>Where the file of this code is written.</summary>
    public static string PathOf(string code) => Path.Combine(UserFolders.Documents, TransferFile.NameOf(code));

    /// <summary>Writes it anew, on a worker.</summary>
    public static BackgroundWork Write(int player, string code, string password)
    {
        var server = LocalServer.Running!;
        var purchases = (Platform.Store as PanelStore)?.OpenPurchases ?? "[]";
        return Background.Run(() => Files.Write(PathOf(code), server.MakeTransferFile(player, code, password, purchases)));
    }

    /// <summary>Hands this computer's store what the other one had still to deliver; false if it cannot keep that.</summary>
    public static bool TakePurchases(ArrivedAccount account) =>
        account.Purchases == null || Platform.Store is not PanelStore store || store.TakeOver(account.Purchases);

    /// <summary>
    /// Looks where such files lie for the newest whole one that bears the code; a browser may have added to its name.
    /// A cut one counts only if there is no other. The result is null if there is none at all.
    /// </summary>
    public static BackgroundWork<string?> Find(string code)
    {
        string[] folders = [.. UserFolders.All];
        return Background.Run(() => NewestOf(folders, code));
    }

    internal static string? NewestOf(IEnumerable<string> folders, string code) =>
        // Compared here: as a search pattern, a mistyped code could leave the folder.
        folders
            .Where(Directory.Exists)
            .SelectMany(folder => Directory.EnumerateFiles(folder, "*" + TransferFile.Extension))
            .Where(file => Path.GetFileName(file).Contains(code, StringComparison.OrdinalIgnoreCase))
            .OrderByDescending(TransferFile.IsWhole)
            .ThenByDescending(File.GetLastWriteTimeUtc)
            .FirstOrDefault();
}
