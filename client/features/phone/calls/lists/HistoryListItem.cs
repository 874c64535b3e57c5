namespace KITRA.Phone;

using History = KITRA.Network.Response.Phone.HistoryList;

/// <summary>One call of the history.</summary>
public sealed class HistoryListItem : PersonRow
{
    public required Node goBadge,
        goLamp,
        transTutorialMask;
    public required Text textPhoneTitle;
    public Color colorUnread,
        colorCharaNameOrig;

    int collectionId;

    public Action<HistoryListItem>? OnSelect { get; set; }
    public int CharaNo { get; private set; }
    public string ScenarioCode { get; private set; } = "";
    public bool IsHeard => History is { is_clear: not 0 };

    // Looked up each time, as every answer replaces the stored rows.
    History? History => PhoneDataManager.Phone?.history_list?.FirstOrDefault(row => row.id == collectionId);

    public void Init(History history)
    {
        collectionId = history.id;
        if (ResponseCache.MetaGetData?.GetPhoneByCollectionId(history.id) is not { } phone)
            return;
        ScenarioCode = HistoryViewController.GetScenarioCodeByCollectionId(history.id);
        textPhoneTitle.Value = phone.title;
        if (ResponseCache.GetMasterCharacterFromId(phone.character_id) is not { } person)
            return;
        CharaNo = person.no;
        Show(person, () => OnSelect?.Invoke(this));
    }

    /// <param name="isNext">It is the first call not yet heard, whose receiver is lit.</param>
    public void UpdateBadge(bool isNext)
    {
        goBadge.Active = History is { status: (int)CallStatus.New };
        goLamp.Active = isNext;
        textCharaName.Color = IsHeard ? colorCharaNameOrig : colorUnread;
        look.SetLit(!IsHeard);
    }
}
