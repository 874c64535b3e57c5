namespace Engine;

using System.Reflection;

/// <summary>Rights that a phone asks its owner for.</summary>
public interface IPermissions
{
    bool IsGranted(string permission);

    /// <summary>The answer, "true" or "false", goes to a method of a node, both by name.</summary>
    void Request(string permission, string node, string method);
}

/// <summary>A desktop asks for none: the answer is "true" in the next frame.</summary>
sealed class GrantedPermissions : IPermissions
{
    public bool IsGranted(string permission) => true;

    public void Request(string permission, string node, string method) =>
        Background.Post(() => Messages.Send(node, method, "true"));
}

/// <summary>Lets services that know only names answer: a method of the first shown node of that name gets a text.</summary>
public static class Messages
{
    public static void Send(string node, string method, string text)
    {
        foreach (var scene in Scenes.All)
        {
            if (scene.Find(node) is not { } found)
                continue;
            foreach (var component in found.Components)
            {
                if (ClipEvents.Find(component.GetType(), method) is not { } call)
                    continue;
                if (call.GetParameters() is [{ ParameterType: var type }] && type != typeof(string))
                    continue;
                call.Invoke(
                    component,
                    BindingFlags.DoNotWrapExceptions,
                    null,
                    call.GetParameters().Length == 0 ? null : [text],
                    null
                );
                return;
            }
        }
        Log.Once($"nobody called {node} takes the message {method}");
    }
}
