namespace KITRA.SceneTouch.UI;

using KITRA.Common;

public sealed partial class TouchMessageBoxUI
{
    int drawIndexCount = -1;
    double drawTimeCount;

    /// <summary>Says all there is. Between pages it waits for the player; after the last the caller does.</summary>
    public IEnumerator DrawMessageProc(
        bool bAutoNewPage,
        List<Action?>? msgBeginEvent = null,
        bool bDrawEndMark = true,
        bool bDrawLastEndMark = true
    )
    {
        if (drawMessages.Count == 0)
        {
            ExitProc?.Invoke();
            yield break;
        }
        IsPlayMessage = true;
        EnterProc?.Invoke();
        StopCoroutineEndMark();
        // The tap that made somebody speak must not complete the first page.
        if (IsTouch?.Invoke() == true)
            yield return null;
        for (var i = 0; i < drawMessages.Count; i++)
        {
            var pages = bAutoNewPage
                ? MessageUtility.GetNewPageMessage(drawMessages[i], messageLabel, MessageLabelSize, MessageLineCount)
                : [drawMessages[i]];
            for (var j = 0; j < pages.Count; j++)
            {
                if (msgBeginEvent != null && i < msgBeginEvent.Count)
                {
                    yield return Wait.While(() => IsStopDrawMessageCoroutine);
                    msgBeginEvent[i]?.Invoke();
                }
                var page = pages[j].Replace("\n\u00A0", "\n");
                if (page.StartsWith('\u00A0'))
                    page = page[1..];
                yield return Type(page);
                var isLast = j == pages.Count - 1 && i >= drawMessages.Count - 1;
                if (bDrawEndMark && (bDrawLastEndMark || !isLast))
                    StartCoroutineEndMark();
                if (isLast)
                    break;
                yield return WaitForNext();
                yield return Wait.While(() => IsStopDrawMessageCoroutine);
                PlayTap();
                if (bDrawEndMark)
                    StopCoroutineEndMark();
                // The tap that left this page must not complete the next one.
                yield return null;
            }
        }
        ExitProc?.Invoke();
        IsPlayMessage = false;
    }

    /// <summary>A line's action runs again on each of its pages; this one only on the first.</summary>
    public static Action OnFirstPage(Action begin)
    {
        var hasBegun = false;
        return () =>
        {
            if (hasBegun)
                return;
            hasBegun = true;
            begin();
        };
    }

    void PlayTap()
    {
        if (IsPlayTapSound)
            SePlayer.PlaySE(SeId.Tap, false);
    }

    IEnumerator Type(string page)
    {
        ResetMessage();
        drawIndexCount = 0;
        drawTimeCount = 0;
        IsMessaging = true;
        var length = CalcMessageLength(page);
        Show(page, 0);
        while (true)
        {
            if (IsTouch?.Invoke() == true)
            {
                messageLabel.Value = page;
                PlayTap();
                IsMessaging = false;
                yield return null;
                yield break;
            }
            var before = drawIndexCount;
            charsPerSecond = Math.Max(1, charsPerSecond);
            while (drawIndexCount < length && drawTimeCount < Clock.RealTime)
            {
                drawIndexCount++;
                if (drawTimeCount == 0)
                    drawTimeCount = Clock.RealTime;
                drawTimeCount += 1.0 / charsPerSecond;
            }
            if (drawIndexCount != before)
                Show(page, drawIndexCount);
            if (drawIndexCount >= length)
                break;
            yield return null;
        }
        IsMessaging = false;
    }

    void Show(string page, int count) => messageLabel.Value = CreateDrawMessage(page, count);

    IEnumerator WaitForNext()
    {
        for (float waited = 0; !GoesOn(waited); waited += Clock.Delta)
            yield return null;
    }

    bool GoesOn(float waited)
    {
        var isTouched = IsTouch?.Invoke() == true;
        if (!IsEndVoiceNextMessage && !IsAutoNextMessage)
            return isTouched;
        if (IsStopDrawMessageCoroutine)
            return false;
        var isDue =
            (!IsEndVoiceNextMessage || !Sound.Manager.isPlayVoice())
            && (!IsAutoNextMessage || waited >= WaitTimeToAutoNextMessage);
        return isDue || isTouched;
    }
}
