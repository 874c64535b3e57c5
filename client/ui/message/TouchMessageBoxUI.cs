namespace KITRA.SceneTouch.UI;

using System.Numerics;
using global::UI;
using KITRA.Adv;
using VemraUtil.Animation;
using WholeInput;

/// <summary>Lets people speak: types messages page by page under a name plate, and waits for the player in between.</summary>
public sealed partial class TouchMessageBoxUI : UIBase
{
    /// <summary>Where the speaker stands: one frame sprite for each.</summary>
    public enum SpriteKind
    {
        Center,
        Right,
        Left,
        Multi,
        Outside,
    }

    /// <summary>By character id, from 1.</summary>
    static readonly string[] tempers = ["pride", "greed", "envy", "wrath", "lust", "gluttony", "sloth"];

    public required EmojiText messageLabel;
    public required Node messageEndMark;
    public Node? nameObj;
    public Text? nameLabel;
    public Picture? imageEndMark,
        iconMessage,
        WidMessage;
    public Button? buttonMessage;
    public AnimationInOut? animationInOut;
    public Sprite?[] messageNormalSprites = [],
        messagePsychologicalSprites = [],
        messageShoutSprites = [],
        messageHomeSprites = [];
    public Sprite? messageMessageDirectionSprite;

    /// <summary>Letters a second of real time.</summary>
    public int charsPerSecond = 60;

    /// <summary>Hidden, it forgets what it had to say.</summary>
    public bool AutoMessageReset = true;
    public float WaitTimeToAutoNextMessageDefault = 3;

    readonly List<string> drawMessages = [];
    string? drawName;
    Color messageTextColorOrig = Color.White,
        endMarkColorOrig = Color.White;

    public Vector2 MessageLabelSize { get; set; }
    public int MessageLineCount { get; set; } = 3;

    /// <summary>A page is being typed.</summary>
    public bool IsMessaging { get; set; }

    /// <summary>There is more to say.</summary>
    public bool IsPlayMessage { get; set; }

    /// <summary>The page is the rest of a line that did not fit the one before.</summary>
    public bool IsRest { get; set; }
    public bool IsPlayMessageSound { get; set; } = true;
    public bool IsPlayTapSound { get; set; } = true;

    /// <summary>Pages go on by themselves after the wait time.</summary>
    public bool IsAutoNextMessage { get; set; }
    public float WaitTimeToAutoNextMessage { get; set; }

    /// <summary>Holds it between pages.</summary>
    public bool IsStopDrawMessageCoroutine { get; set; }

    /// <summary>Pages go on when the voice has ended.</summary>
    public bool IsEndVoiceNextMessage { get; set; }

    /// <summary>Whether the player asks to go on.</summary>
    [Runtime]
    public Func<bool>? IsTouch;

    [Runtime]
    public Action? EnterProc,
        ExitProc,
        buttonMessageAction;

    public Text? MessageLabel => messageLabel;
    public int MessageFontSize => messageLabel.Exists() ? (int)messageLabel.FontSize : 0;

    /// <summary>One more to say; a written \n breaks the line.</summary>
    public string DrawMessage
    {
        set => drawMessages.Add(value.Replace(@"\n", "\n"));
    }
    public string[] DrawMessages
    {
        get => [.. drawMessages];
        set
        {
            foreach (var message in value)
                DrawMessage = message;
        }
    }

    public string? DrawName
    {
        set
        {
            drawName = value;
            UpdateNameText();
        }
    }

    protected override void OnCreate()
    {
        if (messageLabel.Exists())
        {
            messageLabel.Rich = true;
            MessageLabelSize = messageLabel.Node.Size;
            // Room for a punctuation mark at the line's end, which would otherwise wrap.
            var size = messageLabel.FontSize;
            messageLabel.Node.SizeDelta += new Vector2(size, 0);
            messageLabel.Node.AnchoredPosition += new Vector2(size * messageLabel.Node.Pivot.X, 0);
            messageTextColorOrig = messageLabel.Color;
        }
        SetButtonListener(buttonMessage, () => buttonMessageAction?.Invoke());
        WaitTimeToAutoNextMessage = WaitTimeToAutoNextMessageDefault;
        if (imageEndMark.Exists())
            endMarkColorOrig = imageEndMark.Color;
    }

    protected override void OnEnable() => UpdateNameText();

    protected override void OnDisable()
    {
        if (!AutoMessageReset)
            return;
        ResetDrawMessages();
        IsMessaging = false;
    }

    public void Initialize()
    {
        messageLabel.Value = "";
        SetText(nameLabel, "");
        IsTouch = IsGoNextMessage_Default;
    }

    public void UpdateNameText()
    {
        SetText(nameLabel, drawName);
        SetActive(nameObj, !string.IsNullOrEmpty(drawName));
    }

    public void ResetMessage()
    {
        messageLabel.Value = "";
        StopCoroutineEndMark();
    }

    public void ResetDrawMessages()
    {
        drawMessages.Clear();
        ResetMessage();
    }

    public void StartCoroutineEndMark() => messageEndMark.Active = true;

    public void StopCoroutineEndMark() => messageEndMark.Active = false;

    public static bool IsGoNextMessage_Default() => MultiInputSystem.GetTouchInfo() == MultiInputSystem.MultiTouchInfo.ENDED;

    public IEnumerator FadeInMessageBox(float speed) => Fade(() => animationInOut!.In(null, false, speed));

    public IEnumerator FadeOutMessageBox(float speed) => Fade(() => animationInOut!.Out(null, false, speed));

    IEnumerator Fade(Func<Operation> play)
    {
        if (!animationInOut.Exists())
            yield break;
        animationInOut.Stop();
        yield return play();
    }

    // ---- looks

    /// <summary>Gives the name plate the temper of a student; others keep the plate as it is.</summary>
    public void SetPlateOf(int charaId)
    {
        if (tempers.ElementAtOrDefault(charaId - 1) is { } temper)
            SetSprite(nameObj?.Get<Picture>(), Assets.Sprite("parts/name-plate-" + temper));
    }

    public void SetFrameType(FrameType frameType, SpriteKind spriteKind)
    {
        var isDirection = frameType == FrameType.StageDirection;
        messageLabel.Color = isDirection ? Color.White : messageTextColorOrig;
        SetColor(imageEndMark, isDirection ? Color.White : endMarkColorOrig);
        var sprites = frameType switch
        {
            FrameType.Normal => messageNormalSprites,
            FrameType.Psychological => messagePsychologicalSprites,
            FrameType.Shout => messageShoutSprites,
            _ => [],
        };
        var sprite =
            isDirection ? messageMessageDirectionSprite
            : (uint)spriteKind < sprites.Length ? sprites[(int)spriteKind]
            : null;
        if (sprite != null)
            SetSprite(iconMessage, sprite);
    }

    /// <summary>Home's own window; over an animated still it is light on dark.</summary>
    public void SetHomeFrameType(bool isMovieStillHome)
    {
        if (messageHomeSprites.Length > 1)
            SetSprite(WidMessage, messageHomeSprites[isMovieStillHome ? 1 : 0]);
        messageLabel.Color = isMovieStillHome ? Color.White : messageTextColorOrig;
    }
}
