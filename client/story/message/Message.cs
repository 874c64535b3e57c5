namespace KITRA.Adv;

using KITRA.Common;
using KITRA.SceneTouch.UI;
using Sounds = Sound.Manager;

/// <summary>Drives the message box: cuts a line into pages, types them and waits for the player.</summary>
public partial class Message
{
    const float FadeSpeed = 2;

    readonly TouchMessageBoxUI? messageBox;
    readonly MessageLook? look;
    readonly Main main;
    readonly MenuManager? menu;
    bool bIn;
    TouchMessageBoxUI.SpriteKind? shoutingFrom;

    public Message(Main main, TouchMessageBoxUI? box)
    {
        this.main = main;
        messageBox = box;
        menu = main.PlaySetting?.menuManager;
        if (box != null)
        {
            look = box.Node.Get<MessageLook>();
            box.Initialize();
            box.IsTouch = IsTouch;
            // Taps must reach the menu's tap area.
            box.Node.GetAll<Graphic>().ForEach(graphic => graphic.TakesTouches = false);
        }
        if (menu == null)
            return;
        menu.AddAutoPlayChanged(OnChangeAuto);
        OnChangeAuto(menu.CurrentAutoPlayType);
    }

    public void Destroy() => menu?.RemoveAutoPlayChanged(OnChangeAuto);

    void OnChangeAuto(AutoPlayType type) =>
        messageBox?.charsPerSecond = type switch
        {
            AutoPlayType.Normal => 30,
            AutoPlayType.Fast => 240,
            _ => 60,
        };

    /// <summary>Whether the page being typed is to be shown whole at once.</summary>
    bool IsTouch()
    {
        if (main.IsCommandAbort)
            return true;
        var isTapped = menu is { IsClick: true };
        menu?.IsClick = false;
        return !main.PlaySetting.IsPause && (isTapped || main.IsPhoneSkip);
    }

    /// <param name="bNextSelect">A choice follows: the page still waits for a tap, and its end mark goes with it.</param>
    public IEnumerator PlayMessage(
        string name,
        string text,
        Action<int>? onMessageStart,
        Action? onMessageFinish,
        bool bWaitVoice,
        bool bNextSelect,
        bool bPlayTapSe,
        bool bCloseWindow
    )
    {
        if (messageBox is not { } box)
            yield break;
        // The box measures its label when it is first shown.
        box.Node.Active = true;
        var pages = Paginate(box, ReplaceSizeTag(text.Replace(@"\n", "\n"), box.MessageFontSize));
        for (var i = 0; i < pages.Count && !main.IsCommandAbort; i++)
        {
            var isLast = i == pages.Count - 1;
            box.ResetDrawMessages();
            box.DrawName = name;
            look?.ShowLine();
            if (!bIn)
            {
                bIn = true;
                yield return box.FadeInMessageBox(FadeSpeed);
            }
            box.IsPlayTapSound = false;
            box.IsRest = i > 0;
            box.DrawMessage = isLast && pages[i].EndsWith('\n') ? pages[i][..^1] : pages[i];
            menu?.IsClick = false;
            onMessageStart?.Invoke(i);
            var began = main.PlaySetting.Time;
            yield return box.DrawMessageProc(false);
            onMessageFinish?.Invoke();
            yield return WaitForAdvance(bWaitVoice, began + ReadingPace.SecondsFor(pages[i]) - main.PlaySetting.Time);
            if (isLast && bNextSelect)
                box.StopCoroutineEndMark();
            if (bPlayTapSe)
                SePlayer.PlaySE(SeId.Tap, false);
            if (isLast && bCloseWindow)
                yield return Out();
            else if (isLast && !bNextSelect)
                DropLine();
        }
    }

    static List<string> Paginate(TouchMessageBoxUI box, string text)
    {
        box.MessageLabel?.BestFit = false;
        var pages = MessageUtility.GetNewPageMessage(text, box.MessageLabel, box.MessageLabelSize, box.MessageLineCount);
        box.MessageLabel?.BestFit = true;
        return pages;
    }

    IEnumerator WaitForAdvance(bool bWaitVoice, double readingSeconds)
    {
        if (menu == null)
            yield break;
        menu.IsClick = false;
        menu.StartAutoPlayTimer(readingSeconds);
        while (
            !menu.IsClick
            && !main.IsCommandAbort
            && ((bWaitVoice && Sounds.isPlayVoice()) || (!main.IsPhoneSkip && !menu.IsMessageContinuable))
        )
            yield return null;
        menu.StopAutoPlayTimer();
    }

    /// <summary>The box stays for the next line, but what has been read goes at the tap: somebody may have to take their place first.</summary>
    public void DropLine()
    {
        messageBox?.StopCoroutineEndMark();
        look?.DropLine(CalmDown);
    }

    /// <summary>The jagged frame of a shout must not stay, empty, around whoever comes next.</summary>
    void CalmDown()
    {
        if (shoutingFrom is { } side)
            messageBox?.SetFrameType(FrameType.Normal, side);
    }

    public IEnumerator Out()
    {
        if (bIn && messageBox != null)
            yield return messageBox.FadeOutMessageBox(FadeSpeed);
        Disable();
    }

    public void Disable()
    {
        bIn = false;
        BehaviourBase.SetActive(messageBox, false);
    }

    /// <summary>The frame whose tail points at a place on the stage.</summary>
    public void SetFrameType(FrameType frameType, CharaDisplayPos pos)
    {
        TouchMessageBoxUI.SpriteKind? kind = pos switch
        {
            CharaDisplayPos.Left => TouchMessageBoxUI.SpriteKind.Left,
            CharaDisplayPos.Right => TouchMessageBoxUI.SpriteKind.Right,
            CharaDisplayPos.Center or CharaDisplayPos.CenterSmall => TouchMessageBoxUI.SpriteKind.Center,
            _ => null,
        };
        if (kind != null)
            SetFrameType(frameType, kind.Value);
    }

    public void SetFrameType(FrameType frameType, TouchMessageBoxUI.SpriteKind spriteKind)
    {
        if (messageBox == null)
            return;
        // Only a box that has been shown knows its own colours.
        messageBox.Node.Active = true;
        messageBox.SetFrameType(frameType, spriteKind);
        shoutingFrom = frameType == FrameType.Shout ? spriteKind : null;
        look?.SetFrame(frameType);
    }

    /// <summary>Gives the name plate the speaker's colours; 0 for nobody in particular.</summary>
    public void SetSpeaker(int charaNo) => look?.SetSpeaker(charaNo);

    /// <summary>A line wholly in parentheses is a thought, except in Korean.</summary>
    public static string ChangePsychological(string text, ref FrameType frameType)
    {
        if (SaveData.Language == LanguageId.Korean || !text.StartsWith('(') || !text.EndsWith(')'))
            return text;
        frameType = FrameType.Psychological;
        return $"(<i>{text[1..^1]}</i>)";
    }

    /// <param name="fontSize">Of the label that will show the text.</param>
    public static string ReplaceSizeTag(string text, float fontSize) =>
        text.Replace("<big>", $"<size={(int)(fontSize * 1.2f)}>")
            .Replace("<small>", $"<size={(int)(fontSize * .8f)}>")
            .Replace("</big>", "</size>")
            .Replace("</small>", "</size>");
}
