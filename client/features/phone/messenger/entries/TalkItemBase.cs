namespace KITRA.Chat.Room;

/// <summary>An entry of a chat; by itself, the line between two chats.</summary>
public class TalkItemBase : UIBase
{
    /// <summary>All that it shows; hidden while it is far out of view.</summary>
    public required Node goBody;

    public int Id { get; private set; }

    public void Init(int id) => Id = id;

    public virtual void SetReaded(int charaId) { }
}

/// <summary>"Read" beside an entry, in a group with the number of readers.</summary>
public sealed class ReadMark : UIBase
{
    public required Text textReadNum;

    public void SetNum(int count)
    {
        textReadNum.Node.Active = count > 0;
        textReadNum.Value = $"{count:#,0}";
    }
}
