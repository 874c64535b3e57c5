namespace Tests.Client;

using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;
using KITRA.Data;
using KITRA.Network.Response;
using KITRA.SceneRoot;
using Shouldly;
using Tests.Screens;
using Xunit;

/// <summary>What one player has reached must not be seen by the next.</summary>
public sealed class ForgottenTests : IDisposable
{
    /// <summary>These belong to no player.</summary>
    static readonly string[] kept =
    [
        // kept on the device
        nameof(SaveData),
        // tables of the game
        nameof(BattleStageDataManager),
        nameof(MasterQuestDataManager),
        nameof(MasterSuggestionDataManager),
        // numbers that are compared with those of the next answer
        nameof(Stores),
        "ChatDataManager.ServerVersion",
        "ChatDataManager.version",
        "PhoneDataManager.version",
        // set anew by each duel's stage
        "TeamDataManager.battleType",
        "TeamDataManager.battleTypeSource",
        "TeamDataManager.isBossAverage",
        "TeamDataManager.mainSin",
    ];

    readonly Stage stage = new();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void Every_store_is_empty_when_another_player_has_logged_in()
    {
        var stores =
            from type in typeof(SaveData).Assembly.GetTypes()
            where type.Namespace == typeof(SaveData).Namespace && !type.ContainsGenericParameters
            from field in type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
            where !field.IsLiteral && !field.Name.StartsWith("<>", StringComparison.Ordinal)
            where !kept.Contains(type.Name) && !kept.Contains(NameOf(field))
            select field;
        var marked = stores.Select(field => (Field: field, Was: Mark(field))).Where(store => store.Was != null).ToArray();

        ResetList.Run();
        new Login { id = 77 }.Cache();

        marked
            .Where(store => Content(store.Field)!.Equals(store.Was))
            .Select(store => NameOf(store.Field))
            .ShouldBeEmpty("Such a store needs a reset in client/start/ResetList.cs, or in Stores.ForgetLastPlayer.");
        stage.Faults.ShouldBeEmpty();
    }

    static string NameOf(FieldInfo field) =>
        $"{field.DeclaringType!.Name}.{field.Name.Split('<', '>')[^(field.Name[0] == '<' ? 2 : 1)]}";

    /// <summary>Puts something into the store and gives what it then holds; null for a field that holds nothing of its own.</summary>
    static object? Mark(FieldInfo field)
    {
        var value = field.GetValue(null);
        var rows = value?.GetType().GetField("entries", BindingFlags.Instance | BindingFlags.NonPublic)?.GetValue(value) ?? value;
        switch (rows)
        {
            case IList { IsFixedSize: false } list:
                list.Add(Make(list.GetType().GetGenericArguments()[0]));
                break;
            case IDictionary map:
                var types = map.GetType().GetGenericArguments();
                map[Make(types[0])!] = Make(types[1]);
                break;
            default:
                if (field.IsInitOnly || Make(field.FieldType) is not { } mark || mark.Equals(value))
                    return null;
                field.SetValue(null, mark);
                break;
        }
        return Content(field);
    }

    static object? Content(FieldInfo field) =>
        field.GetValue(null) switch
        {
            IReadOnlyCollection<object> rows => rows.Count,
            ICollection rows => rows.Count,
            var value => value ?? "nothing",
        };

    static object? Make(Type type) =>
        type == typeof(int) ? 7
        : type == typeof(float) ? 7f
        : type == typeof(bool) ? true
        : type == typeof(string) ? "mark"
        : type.IsArray || type.IsAbstract || typeof(Delegate).IsAssignableFrom(type) ? null
        : type.IsValueType ? Activator.CreateInstance(type)
        : RuntimeHelpers.GetUninitializedObject(type);
}
