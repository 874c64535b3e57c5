namespace KITRA.SceneCardStory.Data;

using KITRA.Notice;

/// <summary>Tells the player, once for each story, that it can be opened now.</summary>
public static class CardStoryNotice
{
    static readonly Dictionary<int, NoticeData> notices = [];

    sealed class NoticeData(CardData card, int storyIndex)
    {
        public CardData cardData = card;
        public bool bNoticed;

        public bool IsFirst => storyIndex == 0;

        public bool IsAffordable(int keys) => cardData.IsAffordable(storyIndex, keys);

        /// <summary>Leaves the price aside.</summary>
        public bool IsOpenable() => IsFirst ? cardData.IsOpenable1() : cardData.NextStory == storyIndex;
    }

    public static void Reset() => notices.Clear();

    /// <summary>Stories that are already available when they first appear in the catalogue raise no notice.</summary>
    public static void SetCard(List<CardData> cards)
    {
        foreach (var card in cards)
        foreach (var (index, story) in (card.responseCard.story ?? []).Index())
        {
            if (notices.TryGetValue(story.id, out var notice))
            {
                notice.cardData = card;
                continue;
            }
            notice = new(card, index);
            notice.bNoticed = index == 0 ? card.IsOpenable1() : story.is_get != 0 || notice.IsAffordable(CardStoryData.Keys);
            notices[story.id] = notice;
        }
    }

    public static void NoticeByItem() =>
        Raise(ToastType.NewCardStory, notice =>
            !notice.IsFirst && notice.IsOpenable() && notice.IsAffordable(CardStoryData.Keys)
        );

    public static void Notice1stStory() => Raise(ToastType.AddCardStory, notice => notice.IsFirst && notice.IsOpenable());

    static void Raise(ToastType type, Func<NoticeData, bool> isDue)
    {
        var due = notices.Values.Where(notice => !notice.bNoticed && isDue(notice)).ToList();
        due.ForEach(notice => notice.bNoticed = true);
        // New first stories are marked on the shelves; among many cards the others are not found so easily.
        if (due is [var story, ..])
            Notices.Raise(type, story.IsFirst ? 0 : story.cardData.responseCard.card_id);
    }
}
