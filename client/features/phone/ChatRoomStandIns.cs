using System.Collections;
using Engine;

namespace KITRA.Chat.Room;

// Stand-in for phone: no template carries these views yet, so a chat's rows only write its record.

/// <summary>A chat room as the story player drives it.</summary>
public sealed class Room : UIBase
{
    public TalkViewController? talkVC;

    public Action? OnShop { get; set; }
    public Action? OnReturnAdv { get; set; }

    public void Init(Adv.Data.Sns snsData, bool bSceneChat) { }

    public IEnumerator Open()
    {
        yield break;
    }

    public IEnumerator Close()
    {
        yield break;
    }

    public IEnumerator WaitBack()
    {
        yield break;
    }
}

/// <summary>The bubbles of a chat.</summary>
public sealed class TalkViewController : UIBase
{
    public InputForm? inputForm;

    public Adv.Main? Main { get; set; }
    public int CurrentId => 0;
    public bool IsClick { get; set; }
    public Action? WillFullScreen { get; set; }
    public Action? DidFullScreen { get; set; }

    public bool GetSide(int charaId) => false;

    public bool IsWaitSelect() => false;

    public void SetReadedAll() { }

    public IEnumerator Restore()
    {
        yield break;
    }

    public IEnumerator StartSelect()
    {
        yield break;
    }

    public IEnumerator EndSelect(bool bImmediate)
    {
        yield break;
    }

    public IEnumerator AddMessage(
        int id,
        int charaId,
        string name,
        string message,
        bool bReaded,
        bool bRestore,
        bool bFirstMessage
    )
    {
        yield break;
    }

    public IEnumerator AddImage(
        int id,
        int charaId,
        string name,
        string image,
        int purchaseCost,
        Network.Response.ScenarioSave.List.Photo? photoData,
        bool bRestore,
        bool bFirstMessage
    )
    {
        yield break;
    }

    public IEnumerator AddMovie(
        int id,
        int charaId,
        string name,
        string moviePath,
        int purchaseCost,
        string thumbnailPath,
        Network.Response.ScenarioSave.List.Movie? movieData,
        bool bRestore,
        bool bFirstMessage
    )
    {
        yield break;
    }

    public IEnumerator AddStamp(int id, int charaId, string name, string image, bool bRestore, bool bFirstMessage)
    {
        yield break;
    }

    public IEnumerator AddStageDirection(int id, string text, bool bRestore)
    {
        yield break;
    }

    public IEnumerator AddSeparator(int id, bool bImmediate, bool bRestore)
    {
        yield break;
    }
}

/// <summary>The form with the player's replies.</summary>
public sealed class InputForm : UIBase
{
    public Action<Adv.Select.Data>? OnSelect { get; set; }

    public void SetTextSelect() { }

    public void SetStampSelect() { }

    public void AddTextItem(Adv.Select.Data selectData) { }

    public void AddStampItem(Adv.Select.Data selectData) { }
}
