namespace KITRA.Notice;

/// <summary>Tells the player when there are enough fragments for a card, or for a better skill and the tokens to pay for it.</summary>
public static class CardNoticeManager
{
    /// <summary>One notice, however many cards can be made now. Tokens that go and come again are no news.</summary>
    public static void Set(EntryList<CardDataManager.CardFragmentData> fragments)
    {
        var told = SaveData.Instance.noticeMng.toldFragments;
        var isNew = false;
        foreach (var stack in fragments)
            if (stack.IsReady || !stack.IsGain)
                isNew |= InGameNoticeManager.SetTold(told, stack.fragment.item_id, stack.IsReady) && stack.IsReady;
        if (isNew)
            Notices.Raise(ToastType.CardFragment);
    }
}
