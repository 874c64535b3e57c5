namespace KITRA.Notice;

/// <summary>Tells the player when there are enough fragments for a card.</summary>
public static class CardNoticeManager
{
    /// <summary>Items of which the player has been told that they are enough.</summary>
    static readonly HashSet<int> told = [];

    /// <summary>One notice, however many cards can be made now.</summary>
    public static void Set(EntryList<CardDataManager.CardFragmentData> fragments)
    {
        var isNew = false;
        foreach (var stack in fragments)
            if (!stack.IsGain)
                told.Remove(stack.fragment.item_id);
            else if (told.Add(stack.fragment.item_id))
                isNew = true;
        if (isNew)
            Notices.Raise(ToastType.CardFragment);
    }

    public static void Reset() => told.Clear();
}
