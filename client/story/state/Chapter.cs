using Engine;

namespace KITRA.Adv.Data;

/// <summary>The state of the stage in one play: all that is needed to build it again.</summary>
public sealed class Chapter
{
    public Parameter parameter = new();
    public Character character = new();
    public Bg bg = new();
    public Sns sns = new();
    public List<ItemWindow> itemWindows = [];
    public Phone phone = new();
    public Sound sound = new();

    public void Copy(Chapter source)
    {
        var copy = Json.Read<Chapter>(Json.Write(source));
        parameter = copy.parameter;
        character = copy.character;
        bg = copy.bg;
        sns = copy.sns;
        itemWindows = copy.itemWindows;
        phone = copy.phone;
        sound = copy.sound;
        // The JSON leaves out dictionaries and colours.
        sound.loopSes = new(source.sound.loopSes);
        foreach (var (own, other) in character.All.Zip(source.character.All))
            own.color = other.color;
    }
}

/// <summary>The background that the script last set.</summary>
public sealed class Bg
{
    public string currentBgId = "";
}

/// <summary>An item window as the script asked for it.</summary>
public sealed class ItemWindow
{
    public string image = "";
    public WindowStillSize size;
    public WindowStillDepth depth;
    public WindowStillPos pos;
}

/// <summary>The music and the looping sounds that the script has started.</summary>
public sealed class Sound
{
    public string currentBgm = "";
    public bool bBgmLoop;
    public Dictionary<string, bool> loopSes = [];
}

/// <summary>The call in progress.</summary>
public sealed class Phone
{
    public bool bVisible;
    public int charaNo;
    public string name = "";
    public KITRA.Phone.PhoneType phoneType;
}
