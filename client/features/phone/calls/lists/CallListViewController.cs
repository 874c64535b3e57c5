namespace KITRA.Phone;

using KITRA.Common;
using VemraUtil.Animation;
using Call = KITRA.Network.Response.Phone.List.Phone;

/// <summary>All calls of one person.</summary>
public sealed class CallListViewController : UIBase
{
    public required AnimationInOut anmInOut;
    public required CallListItem rowTemplate;
    public required ScrollView scrollRect;
    public required Text textNone;

    readonly List<CallListItem> items = [];
    int charaId;

    public Action<Call>? OnSelect { get; set; }
    public int ItemCount => items.Count;
    public int UnlockCount => items.Count(item => item.IsUnlock);

    public void Init(int charaId)
    {
        this.charaId = charaId;
        Init();
    }

    /// <summary>Builds the list again for the same person.</summary>
    public void Init()
    {
        items.ForEach(item => item.Node.Destroy());
        items.Clear();
        foreach (var call in PhoneDataManager.Phone?.list?.FirstOrDefault(caller => caller.id == charaId)?.phone ?? [])
            if (call is not { is_get: 0, is_clear: 0, is_lock: 0 } || Collections.IsObtainable(call.id))
                AddItem(call);
        textNone.Node.Active = items.Count == 0;
    }

    /// <summary>After a call, which may have been heard for the first time.</summary>
    public void UpdateTitles()
    {
        var calls = PhoneDataManager.Phone?.list?.FirstOrDefault(caller => caller.id == charaId)?.phone ?? [];
        foreach (var item in items)
            item.ShowHeard(calls.FirstOrDefault(call => call.id == item.CallId) is { is_clear: not 0 });
    }

    void AddItem(Call call)
    {
        if (Instantiate(rowTemplate, scrollRect.Content) is not { } item)
            return;
        item.Node.Name = $"Listed{items.Count + 1}";
        ListEntrance.Show(item.Node, items.Count);
        item.Init(call, () => OnSelect?.Invoke(call));
        items.Add(item);
    }
}

/// <summary>One call of a person's list.</summary>
public sealed class CallListItem : UIBase
{
    static readonly Color Unheard = new(248 / 255f, 134 / 255f, 1, 1);

    public required Button button;
    public required Node goUnlock,
        goLock;
    public required Text textTitle;

    Color heard;

    public bool IsUnlock { get; private set; }
    public int CallId { get; private set; }

    public void Init(Call phoneData, Action onSelect)
    {
        CallId = phoneData.id;
        IsUnlock = phoneData.is_get != 0;
        heard = textTitle.Color;
        SetText(textTitle, ResponseCache.MetaGetData?.GetPhoneByCollectionId(phoneData.id)?.title);
        goUnlock.Active = IsUnlock;
        goLock.Active = !IsUnlock;
        ShowHeard(phoneData.is_clear != 0);
        SetButtonListener(button, () =>
        {
            SePlayer.PlaySE(SeId.Select, false);
            onSelect();
        });
    }

    public void ShowHeard(bool isHeard)
    {
        textTitle.Color = IsUnlock && !isHeard ? Unheard : heard;
        textTitle.Alpha = IsUnlock ? 1 : .6f;
    }
}
