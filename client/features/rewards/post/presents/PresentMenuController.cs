namespace KITRA.ScenePost.UI;

using Engine;
using KITRA.App;
using KITRA.Common;
using KITRA.Data;
using KITRA.Localize;
using KITRA.Network;
using VemraUtil;
using PresentData = KITRA.Data.PresentDataManager.PresentData;

/// <summary>The presents tab: a row for each present, of which only those in view are shown.</summary>
public sealed partial class PresentMenuController : UIBase
{
    const float RowPitch = 104,
        GapClosingSeconds = .24f;

    public PresentBar? presentBarPrefab;
    public KITRA.Modal.Button? buttonReceiveAllPresent,
        buttonReceiveExceptApPresent;
    public Node? objectReceiveExceptApPresentCheck;
    public ScrollView scrollRect = null!;
    public Text? textNone;
    public Postman? postman;

    readonly List<PresentBar> list = [];
    ToggleMenu? presentToggle;

    bool IsExceptAp => objectReceiveExceptApPresentCheck is { Active: true };

    protected override void OnCreate()
    {
        buttonReceiveAllPresent?.Init(LocalizeManager.Get("POST_BUTTON_RECEIVE_ALL_ITEM"), ReceiveAllPresent, false);
        buttonReceiveExceptApPresent?.Init(
            LocalizeManager.Get("POST_SWITCH_BUTTON_EXCLUDE_AP_ITEM"),
            () => SetActive(objectReceiveExceptApPresentCheck, !IsExceptAp),
            false
        );
        scrollRect.Changed.Add(_ => ShowRowsInView());
    }

    protected override void OnEnable() => PlayEntrance();

    public void Initialize(ToggleMenu toggle)
    {
        presentToggle = toggle;
        foreach (
            var present in PresentDataManager.GetsByUnGetPresent().OrderByDescending(present => (present.SentTime, present.ID))
        )
        {
            if (SaveData.Language == LanguageId.Japanese && present.Data is { } data)
                data.message = data.message.Replace(' ', '\u00A0');
            AddBar(present);
        }
        UpdateView();
        PlayEntrance();
    }

    void AddBar(PresentData present)
    {
        if (Instantiate(presentBarPrefab, scrollRect.Content) is not { } bar)
            return;
        bar.Node.Name = $"Present{present.ID}";
        bar.Node.AnchoredPosition = new(0, -list.Count * RowPitch);
        bar.Initialize(present);
        bar.OnReceive = ReceivePresent;
        list.Add(bar);
    }

    void UpdateView()
    {
        SetActive(textNone, list.Count == 0);
        buttonReceiveAllPresent?.ButtonInteractable = list.Count > 0;
        presentToggle?.BadgeNum = list.Count;
        postman?.ShowLetters(list.Count > 0);
        scrollRect.Content!.Height = list.Count * RowPitch;
        ShowRowsInView();
        foreach (var (index, bar) in list.Index())
            bar.MoveTo(-index * RowPitch, GapClosingSeconds);
    }

    void ShowRowsInView()
    {
        var top = scrollRect.Content!.AnchoredPosition.Y;
        var first = (int)(top / RowPitch) - 1;
        var last = (int)((top + scrollRect.Viewport.Height) / RowPitch) + 1;
        for (var i = 0; i < list.Count; i++)
            list[i].Node.Active = i >= first && i <= last;
    }

    void PlayEntrance()
    {
        foreach (var (index, bar) in list.Where(bar => bar.Node.Active).Index())
            ListEntrance.Show(bar.Node, index);
    }

    void RemoveExpriedPresents()
    {
        foreach (var bar in list.FindAll(bar => !bar.Present.IsInDefinitely && bar.Present.LimitTime <= GameTimer.Now))
        {
            list.Remove(bar);
            bar.Node.Destroy();
        }
        scrollRect.Content!.AnchoredPosition = default;
        UpdateView();
    }
}
