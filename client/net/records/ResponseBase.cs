namespace KITRA.Network.Response;

/// <summary>A part of an answer. One that feeds a store hands itself over in <see cref="Cache"/>.</summary>
public abstract class ResponseBase
{
    public virtual void Cache() { }
}
