namespace KITRA.Network.Response;

/// <summary>A part of an answer, as the server writes it and the client reads it. Only its fields travel.</summary>
public abstract class ResponseBase
{
    static readonly OrderedDictionary<Type, Action<ResponseBase>> stores = [];

    /// <summary>Names what keeps the records of this type. Of an answer's records, those named first are stored first.</summary>
    public static void StoreIn<T>(Action<T> store)
        where T : ResponseBase => stores[typeof(T)] = record => store((T)record);

    internal static int PlaceOf(Type record) => stores.IndexOf(record);

    /// <summary>Hands the record to its store; one without a store is read by the caller alone.</summary>
    public void Cache()
    {
        if (stores.TryGetValue(GetType(), out var store))
            store(this);
    }
}
