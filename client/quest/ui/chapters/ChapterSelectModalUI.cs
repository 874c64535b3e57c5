namespace KITRA.SceneQuest.UI;

using global::Common.Modal;
using KITRA.SceneQuest.Coma;
using KITRA.SceneQuest.ModalControl;
using MapType = KITRA.Network.Response.MasterQuest.MapType;

/// <summary>The list of the quest's chapters, with a page for the main maps and one for the secret maps.</summary>
public sealed class ChapterSelectModalUI : UIBase
{
    /// <summary>The gap between two rows.</summary>
    const float ChapterButtonSpace = 16;

    public required Canvas canvas;
    public required ModalBlur blur;
    public required ModalControl modalControl;
    public required Button black_BaseButton;
    public required Button closeButton;
    public required Text modalName;
    public string chapterButtonPrefab = "";
    public required ScrollView normalScrollRect;
    public required ScrollView secretScrollRect;
    public required Node tabButtonGroup;

    // Each is shown on the page that it is named after, and leads to the other.
    public required Button tab_NormalButton;
    public required Button tab_SecretButton;

    readonly Dictionary<MapType, List<ChapterButtonUI>> chapterButtons = [];

    /// <summary>A map of the quest whose chapters are listed.</summary>
    MapId listed;

    public void Initialize()
    {
        canvas.SetCanvasCamera();
        var shown = ComaDataManager.Map;
        // From an event with a single map the list leads back to the main story.
        listed = shown.IsMain || QuestClearDataManager.GetChapterMaxNum(shown.QuestCode) > 1 ? shown : MapId.First;
        var quest = QuestClearDataManager.GetQuest(listed.QuestCode);
        CreateButtons(listed.Normal, quest?.chapterMaxNum_Normal ?? 0);
        CreateButtons(listed.Secret, quest?.chapterMaxNum_Secret ?? 0);
        SetButtonListener(black_BaseButton, OnClose);
        SetButtonListener(closeButton, OnClose);
        SetButtonListener(tab_NormalButton, () => OnTab(MapType.SECRET));
        SetButtonListener(tab_SecretButton, () => OnTab(MapType.NORMAL));
        tabButtonGroup.Active = shown.IsMain && MapId.First.IsCleared;
        // The button that opens this list has promised the next scene.
        ShowPage(MapChoice.GoesOnElsewhere(shown) ? MapType.NORMAL : listed.Type);
    }

    public IEnumerator In()
    {
        QuestSoundSystem.PlaySE(SeId.ShowPopup);
        yield return modalControl.In();
    }

    public IEnumerator Out()
    {
        using var leaving = new Hold(Off.Taps);
        QuestSoundSystem.PlaySE(SeId.ShowPopup);
        blur.Close();
        yield return modalControl.Finish();
    }

    protected override void OnEnable() => BackButtonManager.SetBackAction(OnClose);

    ScrollView PageOf(MapType type) => (type == MapType.SECRET ? secretScrollRect : normalScrollRect)!;

    void CreateButtons(MapId side, int count)
    {
        var rows = new List<ChapterButtonUI>();
        chapterButtons[side.Type] = rows;
        for (var chapter = 1; chapter <= count; chapter++)
            if (Templates.Load<ChapterButtonUI>(chapterButtonPrefab, PageOf(side.Type).Content) is { } row)
            {
                row.Initialize(side with { Chapter = chapter });
                rows.Add(row);
            }
    }

    void OnTab(MapType type)
    {
        QuestSoundSystem.PlaySE(SeId.Select);
        ShowPage(type);
    }

    void ShowPage(MapType type)
    {
        var isSecret = type == MapType.SECRET;
        normalScrollRect.Node.Active = !isSecret;
        tab_NormalButton.Node.Active = !isSecret;
        secretScrollRect.Node.Active = isSecret;
        tab_SecretButton.Node.Active = isSecret;
        var title =
            isSecret ? "QUEST_CHAPTER_SELECT_MODAL_TITLE_SECRET"
            : listed.IsMain ? "QUEST_CHAPTER_SELECT_MODAL_TITLE_NORMAL"
            : "QUEST_CHAPTER_SELECT_MODAL_TITLE_EVENT";
        modalName.Value = LocalizeManager.Get(title);
        var marked = chapterButtons[type].FindIndex(static row => row.IsMarked) + 1;
        AutoScroll(marked > 0 ? marked : LastOpen(type), type);
        foreach (var (order, row) in chapterButtons[type].Index())
            row.Rise(order);
    }

    int LastOpen(MapType type) => Math.Max(1, chapterButtons[type].Count(static row => row.IsOpen));

    /// <summary>Brings a chapter's row as near to the top as the list's length allows.</summary>
    void AutoScroll(int chapter, MapType mapType)
    {
        var page = PageOf(mapType);
        if (page.Content is not { } content || chapterButtons[mapType] is not [var row, ..])
            return;
        page.StopMovement();
        var offset = (row.Node.Height + ChapterButtonSpace) * (chapter - 1);
        var end = Math.Max(0, content.Height - page.Viewport.Height);
        content.AnchoredPosition = content.AnchoredPosition with { Y = Math.Min(offset, end) };
    }

    void OnClose()
    {
        QuestSoundSystem.PlaySE(SeId.Cancel);
        QuestSystem.IsPermitLoadMainSequence = true;
    }
}
