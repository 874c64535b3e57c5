/*
 * Carries a shop's bubble from waiting through work to finished, and keeps it legible while the
 * street scrolls. Initialize clears the last job and, if one is running, creates the faces and
 * starts a routine on the host. Each frame that routine rewrites the time, turns to the finished
 * look once the end has passed, and reports when the bubble crosses the edge of the view.
 * Separately, each late frame shifts the drawn balloon according to the neighbouring bubbles,
 * while the node itself stays put as the point that is measured.
 */
namespace KITRA.SceneJOBS.UI.ShopMark;

using System.Numerics;
using KITRA.App;
using KITRA.SceneJOBS.UI.MemberList;
using KITRA.SceneJOBS.UI.OutSideShop;

/// <summary>The bubble over an open shop: its name, who works there and how long yet.</summary>
public sealed class ShopInfoUI : UIBase
{
    /// <summary>
    /// The numbers matter: UpdateView passes them on to choose the balloon's picture.
    /// </summary>
    public enum ShopStatus
    {
        Invalid = -1,
        Wait,
        Working,
        EndWork,
    }

    const float Padding = 20,
        MostWidth = 300,
        IdleHeight = 48,
        BusyHeight = 96,
        FaceStep = 44,
        TimeWidth = 128,
        Gap = 12,
        TailRoom = 32;

    public required ClipPlayer animAttention,
        animHop;
    public required Text textShopName,
        textJobTimes,
        textTimerUnit;
    public required Picture iconHukidasi,
        iconTail,
        iconTimer;
    public required Node rootWork,
        rootCharacter,
        iconFinish;
    public required CharacterIcon iconTemplate;
    public Color colorTimerWorking = Color.White,
        colorTimerFinishedWork = Color.White;

    /// <summary>Called when the bubble leaves or enters the view, or changes sides; gets whether it is out of view.</summary>
    [Runtime]
    public Action<bool>? inOutScreenInfoAction;

    /// <summary>The bubbles of the shops beside this one.</summary>
    [Runtime]
    public ShopInfoUI? left,
        right;

    readonly List<CharacterIcon> characterIcons = [];
    readonly JobsTimerTextGenerator timerText = new();
    DateTime endTime;
    Routine? timeCountProc;

    /// <summary>-1 left of the view, 1 right of it, 0 within.</summary>
    int side;

    public ShopStatus Status { get; private set; }
    /// <summary>
    /// A new list at each call, so one taken before Reset keeps its IDs afterwards.
    /// </summary>
    public List<int> CharaIDs => [.. characterIcons.Select(icon => icon.CharaID)];
    /// <summary>
    /// Out of view once less than Padding would still show: with a screen of 1280 and a bubble of
    /// 300, beyond 770 from the centre.
    /// </summary>
    public bool IsOutsideView => Math.Abs(FromCentre) > (Screen.Width + Node.Size.X) / 2 - Padding;
    public bool IsRightOfCentre => FromCentre > 0;

    float FromCentre => Node.ToScreen(Node.Rect.Centre).X - Screen.Width / 2f;

    /// <summary>
    /// Where the bubble is drawn, from the screen's centre. Near the edge a shop's at work stays behind its tail, so that the
    /// time can be read, and those further in make room for it.
    /// </summary>
    float Place
    {
        get
        {
            // With a screen of 1280 and a bubble of 300 at work, most is 478. A shop at 560 gets
            // its bubble at 478; one at 700 would need a shift of 222, but reach allows 118, so it
            // is drawn at 582 and leaves with its shop.
            var most = Status == ShopStatus.Wait ? float.MaxValue : (Screen.Width - Node.Size.X) / 2 - Gap;
            // Asks only the neighbour farther out, which asks the next in turn; for shops linked
            // in street order this ends at the last one.
            if ((IsRightOfCentre ? right : left) is { IsActive: true } outer)
                most = Math.Min(most, Math.Abs(outer.Place) - (outer.Node.Size.X + Node.Size.X) / 2 - Gap);
            // Crowded neighbours can push the limit below zero, and Math.Clamp throws when its
            // lower bound exceeds the upper.
            most = Math.Max(0, most);
            var reach = Node.Size.X / 2 - TailRoom;
            return FromCentre + Math.Clamp(Math.Clamp(FromCentre, -most, most) - FromCentre, -reach, reach);
        }
    }

    public void Initialize(JobDataManager.JobData data, Component host)
    {
        // The name is set before Reset, because UpdateView measures it for the bubble's width.
        SetText(textShopName, data.MasterJob?.job_title);
        Reset();
        if (data.IsProgress(true))
            Set(data, host);
    }

    public void Reset()
    {
        StopTimeCountProc();
        // Comes before the faces are cleared, so that a listener told of the change can still read
        // CharaIDs.
        SetSide(0);
        characterIcons.ForEach(icon => icon.Node.Destroy());
        characterIcons.Clear();
        UpdateView(ShopStatus.Wait);
    }

    /// <summary>
    /// The faces and the last time written stay, but the bubble no longer finishes or reports its
    /// side.
    /// </summary>
    public void StopTimeCountProc() => timeCountProc?.Stop();

    public void PlayAnimAttention()
    {
        animAttention.Stop();
        animAttention.Play("Hukidasi_Attention");
    }

    public void Pop(float delay) => StartRoutine(PopProc(delay));

    IEnumerator PopProc(float delay)
    {
        // Shrunk to nothing first, so that the bubble is not seen during its delay.
        Node.Scale = Vector2.Zero;
        yield return Engine.Wait.Seconds(delay);
        animAttention.Stop();
        animAttention.Play("Hukidasi_In");
    }

    void Set(JobDataManager.JobData data, Component host)
    {
        // Faces come before UpdateView, which counts them for the width.
        foreach (var id in data.CharacterIDs ?? [])
            CreateCharacterIcon(id);
        endTime = data.EndTime;
        // The finished text was written past the generator; without this, a new job with the same
        // seconds left would keep it.
        timerText.Forget();
        UpdateView(ShopStatus.Working);
        timeCountProc = host.StartRoutine(TimeCountProc());
    }

    void CreateCharacterIcon(int id)
    {
        var icon = Instantiate(iconTemplate, rootCharacter)!;
        // Reset left this off; it goes on before the face's Initialize, which starts a clip.
        rootWork.Active = true;
        SetActive(icon, true);
        icon.Initialize(id, true);
        characterIcons.Add(icon);
    }

    IEnumerator TimeCountProc()
    {
        // Goes on after the job is finished, since the side must still be followed until Reset
        // stops it.
        while (true)
        {
            UpdateRimitTime();
            yield return null;
            // One jump of the scroll view can move a shop from beyond the left edge to beyond the right.
            SetSide(IsOutsideView ? Math.Sign(FromCentre) : 0);
        }
    }

    protected override void OnLateFrame() => SetLag(Place - FromCentre);

    void SetLag(float lag)
    {
        iconHukidasi.Node.AnchoredPosition = iconHukidasi.Node.AnchoredPosition with { X = lag };
        // The opposite shift cancels the balloon's for the tail, which goes on pointing at the
        // shop.
        iconTail.Node.AnchoredPosition = iconTail.Node.AnchoredPosition with { X = -lag };
    }

    void SetSide(int next)
    {
        if (next == side)
            return;
        side = next;
        inOutScreenInfoAction?.Invoke(side != 0);
    }

    void UpdateRimitTime()
    {
        // Lets the steps below run once per job; UpdateView sets this status.
        if (Status == ShopStatus.EndWork)
            return;
        var remaining = endTime - GameTimer.Now;
        if (remaining > TimeSpan.Zero)
        {
            timerText.GenerateText(remaining, textJobTimes, textTimerUnit);
            return;
        }
        textJobTimes.Value = LocalizeManager.Get("JOBS_JOBSINFO_FINISHED_JOBS");
        textTimerUnit.Node.Active = false;
        UpdateView(ShopStatus.EndWork);
        foreach (var icon in characterIcons)
        {
            icon.IsWorking = false;
            MemberListUI.Instance?.SetFinishJobCharacter(icon.CharaID);
            OutSideShopInfoManager.Instance?.ChangeWorkingStatus(icon.CharaID, false);
        }
    }

    void UpdateView(ShopStatus status)
    {
        Status = status;
        ResourcesManager.LoadCallOutIcon(iconHukidasi, iconTail, (int)status);
        var isIdle = status == ShopStatus.Wait;
        rootWork.Active = !isIdle;
        iconTimer.Node.Active = status == ShopStatus.Working;
        iconFinish.Active = status == ShopStatus.EndWork;
        // Only the bubble of a shop at work is dark.
        var ink = status == ShopStatus.Working ? colorTimerWorking : colorTimerFinishedWork;
        textShopName.Color = ink;
        textJobTimes.Color = ink;
        textTimerUnit.Color = ink;
        // Three faces need 3 * 44 + 128 = 260, which with padding is just the most allowed, 300.
        // Idle bubbles go by the name alone, and longer names are capped too.
        var width = Math.Max(textShopName.PreferredWidth, isIdle ? 0 : characterIcons.Count * FaceStep + TimeWidth);
        Node.Size = new(Math.Min(MostWidth, width + 2 * Padding), isIdle ? IdleHeight : BusyHeight);
        animHop.Auto = status == ShopStatus.EndWork ? "Hop" : "Rest";
        animHop.Play(animHop.Auto);
    }
}
