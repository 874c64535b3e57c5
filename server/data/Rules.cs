namespace GameServer;

using System.Text.Json;

/// <summary>
/// What only the server knows and a designer tunes: settings, drops, login bonuses, trees… One JSON file a subject, in
/// the folder "server" beside the master tables, or beside the house's own tables when a set brings none.
/// </summary>
sealed class Rules(string tablesFolder, string houseFolder)
{
    readonly Once<string> read = new();

    static readonly JsonSerializerOptions json = new(Wire.Json)
    {
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        PropertyNameCaseInsensitive = false,
    };

    public T Get<T>(string name)
        where T : class => read.Get(name, () =>
        {
            var file = Path.Combine(tablesFolder, "server", name + ".json");
            if (!File.Exists(file))
                file = Path.Combine(houseFolder, "server", name + ".json");
            return JsonSerializer.Deserialize<T>(File.ReadAllBytes(file), json)
                ?? throw new InvalidDataException($"{file} is empty");
        });

    public List<SettingRow> Settings => Get<List<SettingRow>>("setting");

    public int Setting(ServerSettingType id) => Settings.Find(setting => setting.id == (int)id)?.value ?? 0;

    public sealed class SettingRow
    {
        public int id;
        public string about = "";
        public int value;
        public string text_value = "";

        /// <summary>In place of the text, for one that players read.</summary>
        public Words? words;
        public string datetime_value = "";
    }
}
