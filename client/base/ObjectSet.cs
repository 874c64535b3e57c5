/// <summary>A component whose fields its template sets ("object set" as in <see cref="ObjectSetAttribute"/>); it holds no set of objects.</summary>
public abstract class ObjectSetBase : Component;

/// <summary>Tells where a field's object lies below its component. Templates bind it by "as"; nothing reads this while the game runs.</summary>
[AttributeUsage(AttributeTargets.Field)]
public class ObjectSetAttribute(string[] paths) : Attribute
{
    public ObjectSetAttribute(string path)
        : this([path]) { }

    public string Path => paths[0];
}

/// <summary>The same for the template that a field names.</summary>
public sealed class PrefabSetAttribute(string[] paths) : ObjectSetAttribute(paths)
{
    public PrefabSetAttribute(string path)
        : this([path]) { }
}
