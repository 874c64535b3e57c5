namespace KITRA.Chat.Room;

using System.Numerics;
using KITRA.Adv.Data;
using KITRA.Common;
using Save = KITRA.Network.Response.ScenarioSave.List;

/// <summary>What somebody posts: first dots while they type, then a bubble, a photo, a video or a stamp.</summary>
public sealed class TalkItem : TalkItemBase
{
    const float MaxTextWidth = 737,
        NameHeight = 28,
        FaceSize = 64,
        PopSeconds = .28f,
        MaxLoadSeconds = 10;
    const int LinesPerPage = 100;
    static readonly Vector2 WritingSize = new(104, 56),
        StampSize = new(168, 168);

    public RawPicture? imageCharaIcon,
        imageStamp;
    public Node? goOwnFace,
        goNozoki,
        goCharaNameRoot;
    public required Text textMessage;
    public Text? textName;

    /// <summary>Holds whichever of the four shapes is shown, and has its size.</summary>
    public required Node transShape;
    public required Node transHukidashiRoot;
    public Node? goWritingRoot;
    public TalkItemPicture? itemPicture;
    public ReadMark? readMark;

    /// <summary>Room around the text, on each side.</summary>
    public Vector2 padding = new(24, 14);

    readonly List<int> readedCharaIds = [];
    Sns snsData = new();
    TalkSide side;

    public int CharaId { get; private set; }
    public bool IsWriting => goWritingRoot is { Active: true };

    /// <summary>0 when it is free or bought.</summary>
    public int PurchaseCost { get; private set; }
    public MediaType MediaType { get; private set; }
    public string ImagePath { get; private set; } = "";
    public string ThumbnailPath { get; private set; } = "";
    public Save.Photo? PhotoData { get; private set; }
    public Save.Movie? MovieData { get; private set; }

    public void Init(TalkSide side, int id, int charaId, Sns snsData, string name)
    {
        Init(id);
        this.side = side;
        this.snsData = snsData;
        CharaId = charaId;
        var isPeeking = snsData.rightCharaId != 0;
        SetText(textName, name);
        SetActive(goCharaNameRoot, side == TalkSide.Right ? isPeeking : snsData.users.Count > 1);
        SetActive(goNozoki, side == TalkSide.Right && isPeeking);
        SetActive(goOwnFace, charaId == 0);
        if (charaId != 0 && snsData.GetUser(charaId) is { profileImage: not "" and var face })
            PictureRequest.Load(face, imageCharaIcon);
    }

    public void SetWriting() => ShowShape(goWritingRoot, WritingSize, .8f);

    public void SetMessage(string message, bool bRestore) => ShowText(message, bRestore);

    public void SetStageDirection(string message, bool bRestore) => ShowText(message, bRestore);

    /// <summary>The bubble or plate is as wide as the text's longest line.</summary>
    void ShowText(string message, bool bRestore)
    {
        if (textMessage is not { } label)
            return;
        message = Adv.Message.ReplaceSizeTag(message.Replace(@"\n", "\n"), label.FontSize);
        var room = new Vector2(MaxTextWidth - label.FontSize, label.Line);
        label.Value = string.Concat(MessageUtility.GetNewPageMessage(message, label, room, LinesPerPage)).TrimEnd('\n');
        Appear(transHukidashiRoot, label.PreferredSize(float.PositiveInfinity) + 2 * padding, SeId.ChatMessage, bRestore);
    }

    public IEnumerator SetImage(
        string image,
        int purchaseCost,
        Action<TalkItem> onFullScreen,
        Save.Photo? photoData,
        bool bImmediate
    )
    {
        MediaType = MediaType.Picture;
        ImagePath = image;
        PhotoData = photoData;
        PurchaseCost = photoData is { is_get: not 0 } ? 0 : purchaseCost;
        return ShowPicture(image, onFullScreen, bImmediate);
    }

    public IEnumerator SetMovie(
        string moviePath,
        int purchaseCost,
        string thumbnailPath,
        Action<TalkItem> onFullScreen,
        Save.Movie? movieData,
        bool bImmediate
    )
    {
        MediaType = MediaType.Movie;
        ImagePath = moviePath;
        ThumbnailPath = thumbnailPath;
        MovieData = movieData;
        PurchaseCost = movieData is { is_get: not 0 } ? 0 : purchaseCost;
        return ShowPicture(thumbnailPath, onFullScreen, bImmediate);
    }

    IEnumerator ShowPicture(string path, Action<TalkItem> onFullScreen, bool bImmediate)
    {
        if (itemPicture is not { imagePicture: { } picture } frame)
            yield break;
        frame.Init(MediaType == MediaType.Movie, PurchaseCost);
        frame.SetOnClick(() => onFullScreen(this));
        yield return Load(path, picture, bImmediate, () =>
        {
            if (frame.Exists() && frame.Node.Active)
                transShape.Size = frame.FittingSize;
        });
        Appear(frame.Node, frame.FittingSize, SeId.ChatMessage, bImmediate);
    }

    public IEnumerator SetStamp(string image, bool bRestore)
    {
        yield return Load(image, imageStamp, bRestore, null);
        Appear(imageStamp?.Node, StampSize, SeId.ChatStamp, bRestore, .6f);
    }

    /// <summary>A new entry waits for its picture, but not for ever; a restored one does not wait.</summary>
    static IEnumerator Load(string path, RawPicture? view, bool bImmediate, Action? onLoaded)
    {
        var hasEnded = false;
        PictureRequest.Load(path, view, onEnded: () =>
        {
            hasEnded = true;
            onLoaded?.Invoke();
        });
        for (var time = 0f; !bImmediate && !hasEnded && time < MaxLoadSeconds; time += Clock.Delta)
            yield return null;
    }

    void Appear(Node? shape, Vector2 size, SeId sound, bool bRestore, float fromScale = .8f)
    {
        if (!bRestore)
            SePlayer.PlaySE(sound, false);
        ShowShape(shape, size, bRestore ? 1 : fromScale);
    }

    void ShowShape(Node? shape, Vector2 size, float fromScale)
    {
        if (!transShape.Exists())
            return;
        foreach (var each in (ReadOnlySpan<Node?>)[transHukidashiRoot, goWritingRoot, itemPicture?.Node, imageStamp?.Node])
            SetActive(each, each == shape);
        var top = goCharaNameRoot is { Active: true } ? NameHeight : 0;
        transShape.Size = size;
        transShape.AnchoredPosition = transShape.AnchoredPosition with { Y = -top };
        Node.Height = Math.Max(side == TalkSide.StageDirection ? 0 : FaceSize, top + size.Y);
        if (fromScale == 1)
            return;
        transShape.Scale = new(fromScale);
        Tween.Scale(transShape, Vector2.One, PopSeconds, Curve.Names["spring"]);
    }

    public override void SetReaded(int charaId)
    {
        if (side != TalkSide.Right || charaId == snsData.rightCharaId || readedCharaIds.Contains(charaId))
            return;
        readedCharaIds.Add(charaId);
        SetActive(readMark, true);
        readMark?.SetNum(snsData.users.Count < 2 ? 0 : readedCharaIds.Count);
    }

    public void SetPaid()
    {
        PurchaseCost = 0;
        itemPicture?.Unlock();
    }
}
