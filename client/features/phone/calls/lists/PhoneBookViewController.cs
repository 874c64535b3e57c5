namespace KITRA.Phone;

using KITRA.Network.Response;

/// <summary>Everybody who has calls, under the first letters of their English names.</summary>
public sealed class PhoneBookViewController : UIBase
{
    public required PhoneBookListItemHeading headingTemplate;
    public required PhoneBookListItemChara charaTemplate;
    public required ScrollView scrollRect;

    public Action<int>? OnSelect { get; set; }

    public void AddItems()
    {
        var callers = PhoneDataManager.Phone?.list ?? [];
        var people = CharacterManager
            .All.Select(bond => bond.MasterCharacter)
            .OfType<MasterCharacter.List>()
            .Where(person =>
                person.english_title != "" && callers.Any(caller => caller.id == person.character_id && caller.phone.Length > 0)
            )
            .OrderBy(person => person.english_title, StringComparer.CurrentCulture);
        foreach (var letter in people.GroupBy(person => person.english_title[..1]))
        {
            AddAlphabet(letter.Key);
            foreach (var person in letter)
                AddChara(person);
        }
    }

    void AddAlphabet(string text) => Add(headingTemplate)?.Set(text);

    void AddChara(MasterCharacter.List person) => Add(charaTemplate)?.Init(person, charaId => OnSelect?.Invoke(charaId));

    T? Add<T>(T? template)
        where T : Component
    {
        var row = Instantiate(template, scrollRect.Content);
        SetActive(row, true);
        return row;
    }
}

/// <summary>A letter of the phone book.</summary>
public sealed class PhoneBookListItemHeading : UIBase
{
    public required Text text;

    public void Set(string str) => text.Value = str;
}

/// <summary>A person in the phone book.</summary>
public sealed class PhoneBookListItemChara : PersonRow
{
    public required Text textOwnName;

    public void Init(MasterCharacter.List person, Action<int> onSelect)
    {
        Node.Name = $"Person{person.no}";
        Show(person, () => onSelect(person.character_id));
        textCharaName.Value = person.english_title;
        textOwnName.Value = person.title == person.english_title ? "" : person.title;
    }
}
