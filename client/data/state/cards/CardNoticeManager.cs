namespace KITRA.Notice;

/// <summary>Tells the player when there are enough fragments for a card.</summary>
public static class CardNoticeManager
{
    /// <summary>One notice, however many cards can be made now.</summary>
    public static void Set(EntryList<CardDataManager.CardFragmentData> fragments)
    {
        var told = SaveData.Instance.noticeMng.toldFragments;
        var isNew = false;
        foreach (var stack in fragments)
            isNew |= InGameNoticeManager.SetTold(told, stack.fragment.item_id, stack.IsGain) && stack.IsGain;
        if (isNew)
            Notices.Raise(ToastType.CardFragment);
    }
}
