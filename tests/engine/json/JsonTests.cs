namespace Tests.EngineTests;

using System.Text.Json;
using System.Text.Json.Serialization;
using Engine;
using Shouldly;
using Xunit;

public class JsonTests
{
    enum Kind
    {
        None,
        Big = 7,
    }

    class Header
    {
        public int player_id;
        public string session_id = "";
    }

    class Inner
    {
        public int id;
        public string? name;
        public List<int>? list;
    }

    class Body : Header, IJsonOnSerializing, IJsonOnDeserialized
    {
        public string? text;
        public long big;
        public float ratio;
        public Kind kind;
        public bool flag;
        public List<Inner>? list;
        public Inner[]? array;
        public Inner? inner;
        public Dictionary<string, int> map = new() { ["a"] = 1 };

        [JsonInclude]
        private int kept = 3;
        private int hidden = 4;
        public int Sum => kept + hidden;
        public static int shared = 5;

        [JsonIgnore]
        public string log = "";
        public List<string?> texts = ["x", null];

        public void OnSerializing() => log += "w";

        public void OnDeserialized() => log += "r";
    }

    [Fact]
    public void Writes_fields_in_order_base_first_and_no_null()
    {
        var body = new Body
        {
            player_id = 1,
            big = 1L << 60,
            ratio = 0.1f,
            kind = Kind.Big,
            list = [new Inner { id = 2, name = "あ\"<" }],
        };
        Json.Write(body)
            .ShouldBe(
                """{"player_id":1,"session_id":"","text":"","big":1152921504606846976,"ratio":0.1,"kind":7,"flag":false"""
                    + ""","list":[{"id":2,"name":"あ\"<","list":[]}],"array":[],"inner":{"id":0,"name":"","list":[]},"kept":3,"texts":["x",""]}"""
            );
        body.log.ShouldBe("w");
    }

    class Dated
    {
        public DateTime date;
    }

    [Fact]
    public void A_date_is_refused_rather_than_lost()
    {
        Should.Throw<NotSupportedException>(() => Json.Write(new Dated()));
        Should.Throw<NotSupportedException>(() => Json.Read<Dated>("""{"date":"2027-01-01"}"""));
    }

    [Fact]
    public void Absent_keys_keep_what_the_constructor_made()
    {
        var body = Json.Read<Body>(
            """{"unknown":[1,{"a":2}],"Text":"wrong case","kept":9,"array":[],"session_id":null,"log":"no"}"""
        );
        (body.text, body.list, body.session_id, body.Sum, body.log).ShouldBe((null, null, "", 13, "r"));
        body.array.ShouldBeEmpty();
    }

    [Fact]
    public void Reading_into_a_live_record_changes_all_or_nothing()
    {
        var body = new Body { text = "old", big = 5 };
        Should.Throw<JsonException>(() => Json.ReadInto("""{"text":"new","big":"x"}""", body));
        body.text.ShouldBe("old");
        Json.ReadInto("""{"text":"new","inner":{"id":3}}""", body);
        (body.text, body.big, body.inner!.id).ShouldBe(("new", 5L, 3));
    }

    [
        Theory,
        InlineData(""),
        InlineData("null"),
        InlineData("""{"big":1"""),
        InlineData("""{"player_id":99999999999}"""),
        InlineData("[]")
    ]
    public void A_damaged_text_throws(string text) => Should.Throw<JsonException>(() => Json.Read<Body>(text));

    [Fact]
    public void Many_threads_may_read_a_type_for_the_first_time_at_once() =>
        Parallel.For(0, 64, i => Json.Read<Inner>(Json.Write(new Inner { id = i })).id.ShouldBe(i));

    [Fact]
    public void A_map_travels_as_two_lists()
    {
        Json.Utility.DictionaryToList(new Dictionary<string, int> { ["a"] = 1, ["b"] = 2 }, out var keys, out var values);
        Json.Utility.ListToDictionary([.. keys, "c"], values).ShouldBe(new Dictionary<string, int> { ["a"] = 1, ["b"] = 2 });
    }
}
