/*
 * Keeps the player's progress as a tree of quests, chapters and maps, finds chapters by number and
 * derives totals from the tree. SetAllQuestMaxNum and AllQuestCalcAllGetStar each walk down from
 * list and store their results in the nodes, so both must be called after list is filled and again
 * when it changes. Until then the totals stay 0.
 */
namespace KITRA.Network.Response;

/// <summary>How far the player is in every quest.</summary>
public partial class Quest : ResponseBase
{
    public int last_normal_part_id;
    public List[]? list;

    public int lastPlayChapterNum_Main { get; set; }
    public int lastPlayModeType_Main { get; set; }

    public bool IsNullOrEmpty() => list is not { Length: > 0 };

    public void SetAllQuestMaxNum()
    {
        foreach (var quest in list ?? [])
            quest.SetChapterMaxNum();
    }

    public void AllQuestCalcAllGetStar()
    {
        foreach (var quest in list ?? [])
            quest.AllChapterCalcAllGetStar();
    }

    /// <summary>
    /// Goes by list order: if two quests hold the same chapter number, the first wins here and in
    /// GetQuestIdFromChapterNo, so the two agree.
    /// </summary>
    public List.Chapter? GetChapterByChapterNo(int no) =>
        list?.Select(x => x.GetChapterByChapterNo(no)).FirstOrDefault(x => x != null);

    /// <summary>
    /// 0 means that no quest has the chapter, or that list is null.
    /// </summary>
    public int GetQuestIdFromChapterNo(int no) => list?.FirstOrDefault(x => x.GetChapterByChapterNo(no) != null)?.id ?? 0;

    public partial class List
    {
        public int id,
            hunt_boost_rate;
        public Chapter[] chapter = [];

        public int chapterMaxNum_Normal { get; private set; }
        public int chapterMaxNum_Secret { get; private set; }

        public bool IsNullOrEmpty() => chapter.Length == 0;

        public Chapter? GetChapterByChapterNo(int no) => chapter.FirstOrDefault(x => x.no == no);

        /// <summary>
        /// Counts chapters rather than finding the highest number: chapters 1, 2 and 3 with a
        /// normal map each and a secret one only in 2 give 3 and 1. Without chapters it returns
        /// early and earlier counts stay.
        /// </summary>
        public void SetChapterMaxNum()
        {
            if (IsNullOrEmpty())
                return;
            chapterMaxNum_Normal = chapter.Count(x => x.mode.Any(m => m.mode_type == (int)MapType.Normal));
            chapterMaxNum_Secret = chapter.Count(x => x.mode.Any(m => m.mode_type == (int)MapType.Secret));
        }

        public void AllChapterCalcAllGetStar()
        {
            foreach (var one in chapter)
                one.AllModeCalcAllGetStar();
        }

        public partial class Chapter
        {
            public int id,
                no;
            public Mode[] mode = [];

            public bool IsNullOrEmpty() => mode.Length == 0;

            public Mode? Get(int mode_type) => mode.FirstOrDefault(x => x.mode_type == mode_type);

            public void AllModeCalcAllGetStar()
            {
                foreach (var map in mode)
                    map.CalcAllGetStar();
            }

            public void AllChapterCalcAllGetStar() => AllModeCalcAllGetStar();
        }
    }
}
