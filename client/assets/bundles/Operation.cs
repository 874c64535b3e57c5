namespace AssetBundles;

/// <summary>A load or download to wait for; afterwards it tells what went wrong and gives the asset.</summary>
public abstract class Operation : IEnumerator
{
    protected WWW? www;

    public virtual object? Current => null;

    public virtual void Reset() { }

    public virtual AssetBundleError Error => www?.Error ?? AssetBundleError.None;

    /// <summary>Takes one step; false once it has ended.</summary>
    public abstract bool MoveNext();

    /// <summary>Null until it is loaded, and for an asset of another type.</summary>
    public virtual T? GetAsset<T>()
        where T : class => null;
}

/// <summary>Ends at once with an error.</summary>
public sealed class LoadOperationError(AssetBundleError error = AssetBundleError.UnknownError) : Operation
{
    public override AssetBundleError Error => error;

    public override bool MoveNext() => false;
}

/// <summary>Waits until a bundle is in the cache.</summary>
public sealed class DownloadOperation : Operation
{
    internal DownloadOperation(WWW www) => this.www = www;

    public override bool MoveNext() => !www!.isDone || Manager.IsExistQueue(www);
}

/// <summary>Waits for the manifest and installs it. A worker reads it: it is long, and the title moves meanwhile.</summary>
public sealed class LoadManifestOperation : Operation
{
    BackgroundWork<AssetBundleManifest?>? reading;
    AssetBundleError error;

    internal LoadManifestOperation(WWW www) => this.www = www;

    public override AssetBundleError Error => error;

    public override bool MoveNext()
    {
        if (www == null)
            return false;
        if (www.MoveNext())
            return true;
        error = www.Error;
        if (error == AssetBundleError.None)
        {
            var bytes = www.bytes!;
            reading ??= Background.Run(() => AssetBundleManifest.Load(bytes));
            if (!reading.IsFinished)
                return true;
            Manager.SetManifest(reading.Result);
            // The title asks again instead of going on without content.
            if (!Manager.IsExistManifest())
                error = AssetBundleError.LoadFailed;
        }
        www.Dispose();
        www = null;
        return false;
    }
}

/// <summary>Waits until a bundle and all that it needs are loaded, then for one asset of it. A picture in memory is there at once.</summary>
public sealed class LoadAssetOperation : Operation
{
    readonly string[] needs;
    readonly WWW?[] transfers;
    readonly string assetbundleName,
        assetName,
        tag;
    readonly Type? type;
    Package? bundle;
    BackgroundWork<object?>? request;
    Texture? ready;
    bool hasEnded;

    internal LoadAssetOperation(string assetbundleName, string[] dependencies, string assetName, Type? type, string tag)
    {
        this.assetbundleName = assetbundleName;
        this.assetName = assetName;
        this.type = type;
        this.tag = tag;
        needs = [.. dependencies, assetbundleName];
        transfers = [.. needs.Select(name => Manager.Queue(name, tag))];
    }

    public override T? GetAsset<T>()
        where T : class => hasEnded ? (ready ?? request?.Result) as T : null;

    public override bool MoveNext()
    {
        if (!hasEnded)
            hasEnded = !Step();
        return !hasEnded;
    }

    bool Step()
    {
        if (request != null)
        {
            if (!request.IsFinished)
                return true;
            // Another screen may have released the bundle under the load.
            if (request.Result != null || bundle!.IsOpen)
                return false;
            request = null;
        }
        var waits = false;
        for (var i = 0; i < needs.Length; i++)
        {
            if (Manager.IsLoaded(needs[i]))
                continue;
            waits = true;
            if (transfers[i] is { isDone: true, Error: not AssetBundleError.None } failed)
            {
                www = failed;
                return false;
            }
            // Released since, or fetched by somebody who only wanted the file.
            if (transfers[i] is null or { isDone: true })
                transfers[i] = Manager.Queue(needs[i], tag);
        }
        if (waits)
            return true;
        if (assetName == "")
            return false;
        bundle = Manager.GetLoadedAssetbundle(assetbundleName)!;
        ready = bundle.FindReady(assetName, type);
        if (ready != null)
            return false;
        request = bundle.LoadAssetAsync(assetName, type);
        return true;
    }
}
