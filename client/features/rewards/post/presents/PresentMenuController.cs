namespace KITRA.ScenePost.UI;

using KITRA.Common;
using PresentData = KITRA.Data.PresentDataManager.PresentData;

/// <summary>The presents tab: a present gets its row when it first comes into view.</summary>
public sealed partial class PresentMenuController : UIBase
{
    const float RowPitch = 104,
        GapClosingSeconds = .24f;

    public required PresentBar presentBarPrefab;
    public required KITRA.Modal.Button buttonReceiveAllPresent,
        buttonReceiveExceptApPresent;
    public required Node objectReceiveExceptApPresentCheck;
    public required ScrollView scrollRect;
    public required Text textNone;
    public required Postman postman;

    readonly List<PresentData> list = [];
    readonly Dictionary<PresentData, PresentBar> bars = [];
    ToggleMenu? presentToggle;

    bool IsExceptAp => objectReceiveExceptApPresentCheck is { Active: true };

    protected override void OnCreate()
    {
        buttonReceiveAllPresent.Init(LocalizeManager.Get("POST_BUTTON_RECEIVE_ALL_ITEM"), ReceiveAllPresent, false);
        buttonReceiveExceptApPresent.Init(
            LocalizeManager.Get("POST_SWITCH_BUTTON_EXCLUDE_AP_ITEM"),
            () => objectReceiveExceptApPresentCheck.Active = !IsExceptAp,
            false
        );
        scrollRect.Changed.Add(_ => ShowRowsInView());
    }

    protected override void OnEnable() => PlayEntrance();

    public void Initialize(ToggleMenu toggle)
    {
        RefleshView();
        presentToggle = toggle;
        foreach (
            var present in PresentDataManager.GetsByUnGetPresent().OrderByDescending(present => (present.SentTime, present.ID))
        )
        {
            if (SaveData.Language == LanguageId.Japanese && present.Data is { } data)
                data.message = data.message.Replace(' ', '\u00A0');
            list.Add(present);
        }
        UpdateView();
        PlayEntrance();
    }

    void RefleshView()
    {
        foreach (var bar in bars.Values)
            bar.Node.Destroy();
        bars.Clear();
        list.Clear();
    }

    void AddBar(PresentData present, int index)
    {
        if (Instantiate(presentBarPrefab, scrollRect.Content) is not { } bar)
            return;
        bar.Node.Name = $"Present{present.ID}";
        bar.Node.AnchoredPosition = new(0, -index * RowPitch);
        bar.Initialize(present);
        bar.OnReceive = ReceivePresent;
        bar.Node.Active = true;
        bars[present] = bar;
    }

    /// <summary>Takes a present off the list and returns its row, if it has one.</summary>
    PresentBar? Remove(PresentData present)
    {
        list.Remove(present);
        bars.Remove(present, out var bar);
        return bar;
    }

    void UpdateView()
    {
        ShowNone(list.Count == 0);
        buttonReceiveAllPresent.ButtonInteractable = list.Count > asked.Count;
        presentToggle?.BadgeNum = list.Count;
        postman.ShowLetters(list.Count > 0);
        SetHeight(list.Count * RowPitch);
        ShowRowsInView();
        foreach (var (index, present) in list.Index())
            if (bars.TryGetValue(present, out var bar))
            {
                bar.ShowAsked(asked.Contains(present));
                bar.MoveTo(-index * RowPitch, GapClosingSeconds);
            }
    }

    /// <summary>The last rows leave before it is said that nothing is there.</summary>
    void ShowNone(bool isEmpty)
    {
        if (textNone is not { } text || text.Node.Active == isEmpty)
            return;
        text.Node.Active = isEmpty;
        text.Alpha = 0;
        Tween.Fade(text.Node, 1, GapClosingSeconds, delay: 2 * PresentBar.LeaveSeconds);
    }

    /// <summary>The list gets shorter only when the rows that leave it have gone.</summary>
    void SetHeight(float height)
    {
        var content = scrollRect.Content!;
        var before = content.Height;
        var isShorter = height < before && Node.ActiveInTree;
        Tween.Run(
            content,
            share => content.Height = float.Lerp(before, height, share),
            isShorter ? GapClosingSeconds : 0,
            Curve.Names["out"],
            isShorter ? PresentBar.LeaveSeconds : 0
        );
    }

    void ShowRowsInView()
    {
        var top = scrollRect.Content!.AnchoredPosition.Y;
        var first = (int)(top / RowPitch) - 1;
        var last = (int)((top + scrollRect.Viewport.Height) / RowPitch) + 1;
        for (var i = 0; i < list.Count; i++)
        {
            var isInView = i >= first && i <= last;
            if (bars.TryGetValue(list[i], out var bar))
                bar.Node.Active = isInView;
            else if (isInView)
                AddBar(list[i], i);
        }
    }

    void PlayEntrance()
    {
        foreach (var (index, bar) in bars.Values.Where(bar => bar.Node.Active).OrderBy(bar => list.IndexOf(bar.Present)).Index())
            ListEntrance.Show(bar.Node, index);
    }

    void RemoveExpriedPresents()
    {
        foreach (var present in list.FindAll(present => present.IsExpired))
            Remove(present)?.Node.Destroy();
        scrollRect.Content!.AnchoredPosition = default;
        UpdateView();
    }
}
