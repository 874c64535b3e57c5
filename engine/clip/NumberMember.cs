namespace Engine;

using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Emit;

/// <summary>Reads and writes a number, whole number or flag of a component without boxing.</summary>
sealed class NumberMember
{
    static readonly ConcurrentDictionary<(Type, string), NumberMember?> all = new();

    public Func<object, float> Read { get; }
    public Action<object, float> Write { get; }

    /// <summary>What a track names: "Class.field", or ".field" of whatever class has one.</summary>
    public static NumberMember? Named(Type type, string path)
    {
        var cut = path.LastIndexOf('.');
        return cut == 0 || ComponentTypes.IsCalled(type.FullName!, path.AsSpan(0, cut)) ? Find(type, path[(cut + 1)..]) : null;
    }

    /// <summary>By field or property; a property stands before its field, so that the component notices.</summary>
    static NumberMember? Find(Type type, string name) => all.GetOrAdd((type, name), static key =>
        {
            var field = FieldNames.Find(key.Item1, key.Item2);
            var property =
                field != null
                    ? Member.PropertyOf(key.Item1, field)
                    : key.Item1.GetProperty(
                        char.ToUpperInvariant(key.Item2[0]) + key.Item2[1..],
                        BindingFlags.Instance | BindingFlags.Public
                    );
            if (property is { CanRead: true, CanWrite: true } && IsNumber(property.PropertyType))
                return new(key.Item1, property, null, property.PropertyType);
            return field != null && IsNumber(field.FieldType) ? new(key.Item1, null, field, field.FieldType) : null;
        });

    static bool IsNumber(Type type) =>
        type == typeof(float) || type == typeof(int) || type == typeof(bool) || type == typeof(double);

    NumberMember(Type owner, PropertyInfo? property, FieldInfo? field, Type type)
    {
        var read = new DynamicMethod("read", typeof(float), [typeof(object)], owner, true);
        var il = read.GetILGenerator();
        il.Emit(OpCodes.Ldarg_0);
        if (property != null)
            il.Emit(OpCodes.Callvirt, property.GetMethod!);
        else
            il.Emit(OpCodes.Ldfld, field!);
        il.Emit(OpCodes.Conv_R4);
        il.Emit(OpCodes.Ret);
        Read = read.CreateDelegate<Func<object, float>>();

        var write = new DynamicMethod("write", null, [typeof(object), typeof(float)], owner, true);
        il = write.GetILGenerator();
        il.Emit(OpCodes.Ldarg_0);
        il.Emit(OpCodes.Ldarg_1);
        if (type == typeof(int))
            il.Emit(OpCodes.Conv_I4);
        else if (type == typeof(double))
            il.Emit(OpCodes.Conv_R8);
        else if (type == typeof(bool))
        {
            il.Emit(OpCodes.Ldc_R4, .5f);
            il.Emit(OpCodes.Cgt);
        }
        if (property != null)
            il.Emit(OpCodes.Callvirt, property.SetMethod!);
        else
            il.Emit(OpCodes.Stfld, field!);
        il.Emit(OpCodes.Ret);
        Write = write.CreateDelegate<Action<object, float>>();
    }
}
