namespace Pack.Tables;

partial class Book
{
    sealed class Person
    {
        public int id,
            type,
            student_no;
        public string name = "",
            reads = "normal";
        public int[] birthday = [];
        public Words? temper,
            likes,
            dislikes,
            about;
    }

    List<Person> people = [];
    const int Students = People.Students;

    Words NameOf(int person) => design.Name("cast/" + people[person - 1].name);

    int PersonOf(string name) => people.Find(person => person.name == name)?.id ?? throw design.Unknown("person", name);

    /// <summary>The number of a temper.</summary>
    int TemperOf(string name) =>
        Array.IndexOf(temperNames, name) is > 0 and var temper ? temper : throw design.Unknown("temper", name);

    static readonly string[] temperNames = ["", "pride", "greed", "envy", "wrath", "lust", "gluttony", "sloth"];

    void AddPeople()
    {
        people = design.Read<List<Person>>("people");
        foreach (var person in people)
            if (People.Names.ElementAtOrDefault(person.id - 1) != person.name)
                throw design.Unknown($"person {person.id} in tools/pack/people/People.cs called", person.name);
        // Stage troupes stand in the place of a voice: the voices are the game's own.
        Words Troupe(string name) => design.Name(name == "tuvrik" ? "terms/fogbell" : "terms/lamplight");
        Add(
            "character",
            people.Select(person => new
            {
                character_id = person.id,
                no = person.id,
                person.type,
                title = NameOf(person.id),
                short_title = NameOf(person.id),
                english_title = NameOf(person.id).en,
                japanese_title = NameOf(person.id).ja,
                race = person.temper,
                lake = person.likes,
                hate = person.dislikes,
                birth_month = person.birthday[0],
                birth_day = person.birthday[1],
                person.student_no,
                catch_phrase = design.Text("cast/" + person.name),
                introduction = person.about,
                cv = Troupe(person.name),
            })
        );
        // Everybody asks for visits after duels and, with openings in turn, at home; one of them at the end of the opening road.
        Add(
            "suggestion",
            people
                .Take(Students)
                .SelectMany(person =>
                    Visit.Openings.Select(visit => new
                    {
                        suggestion_id = person.id * 10 + visit.Id,
                        character_id = person.id,
                        suggestion_code = person.id * 10 + visit.Id,
                        scene_type = visit.Scene,
                        timing_id = 1,
                        situation_type = visit.Situation,
                    })
                )
                .Append(
                    new
                    {
                        suggestion_id = 1,
                        character_id = 1,
                        suggestion_code = 1,
                        scene_type = 3,
                        timing_id = 1,
                        situation_type = 3,
                    }
                )
        );
        Beside(
            "suggestion",
            "timing",
            new List<object>
            {
                new
                {
                    timing_id = 1,
                    start = "",
                    end = "",
                },
            }
        );
    }
}
