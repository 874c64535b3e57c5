namespace Engine;

/// <summary>
/// Takes the body of a successful answer piece by piece, all on one worker at a time. An answer of 400 and up never
/// gets here, and <see cref="Complete"/> only runs after the last byte.
/// </summary>
public abstract class DownloadHandler
{
    /// <summary>The next piece, at most 128 KiB. The array is reused. False gives the download up.</summary>
    public abstract bool Receive(byte[] data, int length);

    public virtual void Complete() { }

    /// <summary>Runs last in every case, also after an abort: release what is open.</summary>
    public virtual void Close() { }
}
