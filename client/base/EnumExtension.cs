namespace VemraUtil
{
    /// <summary>The name of an enum member outside the program, as in messages to the server.</summary>
    [AttributeUsage(AttributeTargets.Field)]
    public sealed class AliasNameAttribute(string aliasName) : Attribute
    {
        public string AliasName { get; } = aliasName;
    }
}

public static class EnumExtension
{
    public static T ThrowIf<T>(this T value, Func<T, bool> predicate, Exception exception) =>
        predicate(value) ? throw exception : value;

    public static string ToAliasName(this Enum value) =>
        value
            .GetType()
            .GetField(value.ToString())
            ?.GetCustomAttributes(typeof(VemraUtil.AliasNameAttribute), false)
            .FirstOrDefault()
            is VemraUtil.AliasNameAttribute alias
            ? alias.AliasName
            : throw new ArgumentException("AliasNameAttribtue属性が設定されていません");
}
