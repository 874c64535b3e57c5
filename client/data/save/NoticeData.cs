namespace KITRA.Data;

/// <summary>The last notice of each kind, so that the shade can show it again.</summary>
public class InGameNoticeManager
{
    public List<InGameNoticeData> datas = [];

    /// <summary>
    /// Fragments that are enough, gachas with a free draw and events on their last day, of which the player has been told: a
    /// new start is no news.
    /// </summary>
    public List<int> toldFragments = [],
        toldFreeGachas = [],
        toldLastDays = [];

    /// <summary>Answers whether that is new.</summary>
    public static bool SetTold(List<int> told, int id, bool isTold)
    {
        if (told.Contains(id) == isTold)
            return false;
        if (isTold)
            told.Add(id);
        else
            told.Remove(id);
        SaveData.Instance.SaveSoon();
        return true;
    }

    public void Add(int type, int option, int option_N)
    {
        var data = Get(type);
        if (data == null)
        {
            data = new InGameNoticeData { noticeType = type };
            datas.Add(data);
        }
        data.optionID = option;
        data.optionNo = option_N;
        SaveData.Instance.SaveSoon(); // one answer may bring many
    }

    public InGameNoticeData? Get(int type) => datas.Find(x => x.noticeType == type);

    public class InGameNoticeData
    {
        public int noticeType,
            optionID,
            optionNo;
    }
}

/// <summary>Popups that a link opened; each shows once.</summary>
public class DeeplinkPopupData
{
    public List<int> popupedIds = [];

    public void Add(int popupId)
    {
        if (!IsViewed(popupId))
            popupedIds.Add(popupId);
    }

    public bool IsViewed(int popupId) => popupedIds.Contains(popupId);
}
