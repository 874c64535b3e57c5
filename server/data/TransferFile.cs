namespace GameServer;

using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using Microsoft.Data.Sqlite;

/// <summary>Why a transfer file brings no account.</summary>
public enum TransferTrouble
{
    /// <summary>It is no transfer file at all.</summary>
    Foreign,
    Damaged,

    /// <summary>The code or the password is not the file's.</summary>
    Locked,
    FromNewerGame,
}

public sealed class TransferException(TransferTrouble trouble) : Exception($"the transfer file is {trouble}")
{
    public TransferTrouble Trouble => trouble;
}

/// <summary>The account that a transfer file holds, unpacked beside the present one. <see cref="Backups.Replace"/> puts it in place.</summary>
/// <param name="File">Where it lies.</param>
/// <param name="FirstLogin">When it was made.</param>
/// <param name="LastLogin">When it was played last.</param>
/// <param name="Purchases">What the store of the other computer had still to deliver; null in files of earlier versions.</param>
public sealed record ArrivedAccount(string File, DateTimeOffset FirstLogin, DateTimeOffset LastLogin, string? Purchases);

/// <summary>
/// A player's whole account in one file, for another computer. Only its code and password open it:
/// a mark, salt, nonce and tag, the enciphered accounts, and a digest of all that, which tells damage from a wrong password.
/// </summary>
public static class TransferFile
{
    public const string Extension = ".kitra";
    const string Family = "KITRA transfer ",
        Mark = Family + "1\n";
    const string Arrived = "arrived.db";
    const int SaltLength = 16,
        NonceLength = 12,
        TagLength = 16;

    /// <summary>Passwords are short, so trying one costs a third of a second.</summary>
    const int Rounds = 600_000;

    /// <summary>Far above any account; a file made to fill the memory ends here.</summary>
    const int LargestAccount = 256 << 20;

    public static string NameOf(string code) => $"KITRA {code}{Extension}";

    /// <summary>Unpacks the account into the data folder. Nothing else changes there.</summary>
    /// <exception cref="TransferException">The file does not hold an account that this game can open.</exception>
    /// <exception cref="StorageException">The data folder does not take the account.</exception>
    public static ArrivedAccount Open(string path, string code, string password, string dataFolder)
    {
        var arrived = Unpack(Unseal(File.ReadAllBytes(path), code, password), dataFolder);
        try
        {
            using var database = Database.OpenFile(arrived);
            // What runs by itself inside a database is none of ours.
            if (database.One<int>("SELECT count(*) FROM sqlite_master WHERE type IN ('trigger', 'view')") > 0)
                throw new TransferException(TransferTrouble.Foreign);
            if (!Schema.Knows(database))
                throw new TransferException(TransferTrouble.FromNewerGame);
            Backups.Verify(database);
            DateTimeOffset Time(string column) =>
                new(database.One<long>($"SELECT {column} FROM player WHERE {Accounts.IsReal}"), TimeSpan.Zero);
            var purchases = database.One<string>("SELECT value FROM fact WHERE name = 'purchases'");
            return new(arrived, Time("created"), Time("last_login"), purchases);
        }
        catch (Exception failure) when (failure is SqliteException or StorageException)
        {
            throw new TransferException(TransferTrouble.Damaged);
        }
    }

    static string Unpack(byte[] accounts, string dataFolder)
    {
        var arrived = Path.Combine(dataFolder, Arrived);
        try
        {
            Directory.CreateDirectory(dataFolder);
            File.WriteAllBytes(arrived, accounts);
            return arrived;
        }
        catch (Exception failure) when (StorageException.From(failure, dataFolder) is { } trouble)
        {
            // A part of it would take what room is left.
            File.Delete(arrived);
            throw trouble;
        }
    }

    /// <summary>Whether nothing is missing, as in a download that broke off. Its code and password may still be others.</summary>
    public static bool IsWhole(string path)
    {
        try
        {
            return IsWhole(File.ReadAllBytes(path));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    static bool IsWhole(ReadOnlySpan<byte> file) =>
        file.Length > SHA256.HashSizeInBytes
        && SHA256.HashData(file[..^SHA256.HashSizeInBytes]).AsSpan().SequenceEqual(file[^SHA256.HashSizeInBytes..]);

    /// <summary>Whoever closed the game before choosing it has left it unenciphered.</summary>
    internal static void ForgetArrived(string dataFolder) => File.Delete(Path.Combine(dataFolder, Arrived));

    /// <summary>What such a file holds: the account of one player, without the devices that may sign in to it.</summary>
    internal static byte[] Make(Database accounts, int player, string code, string password, string purchases, string dataFolder)
    {
        var copy = Path.Combine(dataFolder, "leaving.db");
        File.Delete(copy);
        accounts.CopyTo(copy);
        try
        {
            using (var database = Database.OpenCopy(copy))
            {
                foreach (var other in Accounts.RealPlayers(database).Where(id => id != player))
                    Accounts.Delete(database, other);
                database.Run("DELETE FROM device");
                database.Run("DELETE FROM reply");
                database.Run("UPDATE player SET session = NULL");
                database.Run("INSERT OR REPLACE INTO fact VALUES ('purchases', $1)", purchases);
                database.Run("VACUUM");
            }
            return Seal(File.ReadAllBytes(copy), code, password);
        }
        finally
        {
            File.Delete(copy);
        }
    }

    internal static byte[] Seal(byte[] accounts, string code, string password)
    {
        using var packed = new MemoryStream();
        using (var zip = new BrotliStream(packed, CompressionLevel.Optimal, leaveOpen: true))
            zip.Write(accounts);
        var salt = RandomNumberGenerator.GetBytes(SaltLength);
        var nonce = RandomNumberGenerator.GetBytes(NonceLength);
        var tag = new byte[TagLength];
        var secret = new byte[packed.Length];
        using (var cipher = new AesGcm(Key(password, salt), TagLength))
            cipher.Encrypt(nonce, packed.ToArray(), secret, tag, Encoding.UTF8.GetBytes(code));
        byte[] content = [.. Encoding.ASCII.GetBytes(Mark), .. salt, .. nonce, .. tag, .. secret];
        return [.. content, .. SHA256.HashData(content)];
    }

    internal static byte[] Unseal(byte[] file, string code, string password)
    {
        var head = Encoding.ASCII.GetString(file.AsSpan(0, Math.Min(file.Length, Mark.Length)));
        if (!head.StartsWith(Family, StringComparison.Ordinal))
            throw new TransferException(TransferTrouble.Foreign);
        if (head != Mark && head.Length == Mark.Length)
            throw new TransferException(TransferTrouble.FromNewerGame);
        var end = file.Length - SHA256.HashSizeInBytes;
        var rest = Mark.Length + SaltLength + NonceLength + TagLength;
        if (end < rest || !IsWhole(file.AsSpan()))
            throw new TransferException(TransferTrouble.Damaged);

        var salt = file.AsSpan(Mark.Length, SaltLength);
        var nonce = file.AsSpan(Mark.Length + SaltLength, NonceLength);
        var tag = file.AsSpan(rest - TagLength, TagLength);
        var packed = new byte[end - rest];
        try
        {
            using var cipher = new AesGcm(Key(password, salt), TagLength);
            cipher.Decrypt(nonce, file.AsSpan(rest, packed.Length), tag, packed, Encoding.UTF8.GetBytes(code));
        }
        catch (AuthenticationTagMismatchException)
        {
            throw new TransferException(TransferTrouble.Locked);
        }
        return Inflate(packed);
    }

    static byte[] Inflate(byte[] packed)
    {
        using var zip = new BrotliStream(new MemoryStream(packed), CompressionMode.Decompress);
        using var accounts = new MemoryStream();
        var piece = new byte[1 << 16];
        while (zip.Read(piece) is > 0 and var count)
        {
            accounts.Write(piece, 0, count);
            if (accounts.Length > LargestAccount)
                throw new TransferException(TransferTrouble.Foreign);
        }
        return accounts.ToArray();
    }

    static byte[] Key(string password, ReadOnlySpan<byte> salt) =>
        Rfc2898DeriveBytes.Pbkdf2(Encoding.UTF8.GetBytes(password), salt, Rounds, HashAlgorithmName.SHA512, 32);
}
