namespace Engine;

using System.Reflection;

/// <summary>Changes fields of running components through their properties, so that they notice.</summary>
static class Member
{
    /// <summary>The property that stands before a field: Alpha for alpha.</summary>
    public static PropertyInfo? PropertyOf(Type type, FieldInfo field)
    {
        var name = field.Name.TrimStart('_');
        var property = type.GetProperty(char.ToUpperInvariant(name[0]) + name[1..], BindingFlags.Instance | BindingFlags.Public);
        return property is { CanWrite: true } && property.PropertyType == field.FieldType ? property : null;
    }

    public static void Set(Component component, FieldInfo field, object? value)
    {
        if (PropertyOf(component.GetType(), field) is { } property)
            property.SetValue(component, value);
        else
        {
            field.SetValue(component, value);
            component.Node.MarkLayout(around: true);
        }
    }
}
