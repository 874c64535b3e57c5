namespace Engine;

using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

/// <summary>Calls methods that clips name.</summary>
static class ClipEvents
{
    static readonly ConcurrentDictionary<(Type, string), MethodInfo?> methods = new();

    /// <summary>A method with no argument or one number or text; private ones and those of base classes count.</summary>
    public static MethodInfo? Find(Type type, string name) => methods.GetOrAdd((type, name), static key =>
        {
            for (var type = key.Item1; type != null && type != typeof(Component); type = type.BaseType)
                foreach (
                    var method in type.GetMethods(
                        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly
                    )
                )
                    if (
                        method.Name == key.Item2
                        && method.GetParameters() is var parameters
                        && (parameters.Length == 0 || (parameters.Length == 1 && IsSimple(parameters[0].ParameterType)))
                    )
                        return method;
            return null;
        });

    static bool IsSimple(Type type) => type.IsPrimitive || type.IsEnum || type == typeof(string);

    public static void Call(Component owner, ClipEvent passed)
    {
        var components = owner.Node.Components;
        for (var i = 0; i < components.Count; i++)
        {
            var component = components[i];
            if (Find(component.GetType(), passed.Method) is not { } method)
                continue;
            object?[]? arguments = null;
            if (method.GetParameters() is [var parameter])
                arguments = [passed.Value == null ? null : Argument(parameter.ParameterType, passed)];
            if (method.Invoke(component, BindingFlags.DoNotWrapExceptions, null, arguments, null) is IEnumerator steps)
                component.StartRoutine(steps);
            return;
        }
        Log.Once(
            $"{(passed.Place.File != null ? passed.Place.ToString() : "clip")}: {owner.Node.Name} has no method {passed.Method}"
        );
    }

    static object? Argument(Type type, ClipEvent passed)
    {
        if (type == typeof(string))
            return passed.Value;
        if ((Values.Parse(type, passed.Value!) as Constant)?.Value is { } value)
            return value;
        Log.Once($"{passed.Place}: {passed.Method} cannot take \"{passed.Value}\"");
        return null;
    }
}
