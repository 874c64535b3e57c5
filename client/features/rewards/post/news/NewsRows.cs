namespace KITRA.ScenePost.UI;

using global::UI;
using Engine;
using KITRA.Common;
using VemraUtil;
using Info = KITRA.Network.Response.Info;

/// <summary>A row of the news list.</summary>
public sealed class InfoBar : UIBase
{
    [Runtime]
    public Action<InfoBar>? OnOpen;
    public KITRA.Modal.Button? buttonOpen;
    public Picture? imageUnread;
    public EmojiText? textTitleInfo;
    public Text? textUpdateTime;
    public Color unreadColorInfoTitle = Color.White;
    Color initTextTitleColor;
    bool isRead;

    public Info.List? Info { get; private set; }

    protected override void OnCreate() => buttonOpen?.Init(GetTitleText(), () => OnOpen?.Invoke(this), false);

    string GetTitleText() =>
        Info == null || !textTitleInfo.Exists()
            ? ""
            : MessageUtility.GetEllipsis(Info.title, textTitleInfo, textTitleInfo.Node.Size, 1);

    public void Initialize(Info.List info)
    {
        Info = info;
        if (textTitleInfo.Exists())
        {
            initTextTitleColor = textTitleInfo.Color;
            textTitleInfo.Value = GetTitleText();
        }
        SetText(textUpdateTime, TimeText.DayAndTime(info.UpdateTime));
        IsRead = info.is_new != 1;
    }

    public bool IsRead
    {
        get => isRead;
        set
        {
            isRead = value;
            if (imageUnread.Exists())
                imageUnread.Enabled = !value;
            SetColor(textTitleInfo, value ? initTextTitleColor : unreadColorInfoTitle);
        }
    }
}

/// <summary>A banner that leads to a page.</summary>
public sealed class BannerBar : UIBase
{
    [Runtime]
    public Action<Info.Url>? OnOpen;
    public KITRA.Modal.Button? button;
    public RawPicture? imageBanner;
    public Node? goMarkNew,
        goLimitRoot;
    public Text? textLimitDate;

    public void Init(Info.Url data)
    {
        // The template cannot bind it: a dialog button has a field of the same name, and that is nearer.
        button ??= Node.GetBelow<KITRA.Modal.Button>();
        button?.SetButtonListener(
            () =>
            {
                OnOpen?.Invoke(data);
                SetActive(goMarkNew, false);
            },
            false
        );
        SetActive(imageBanner, false);
        GeneralImageManager.Load(
            "LinkBanner/" + data.image,
            texture =>
            {
                if (texture == null || !imageBanner.Exists())
                    return;
                SetTexture(imageBanner, texture);
                SetActive(imageBanner, true);
            },
            GeneralImageManager.LoadType.LoadOrDownload,
            "",
            false,
            null
        );
        SetActive(goMarkNew, data.IsNew);
        SetActive(goLimitRoot, data.end != "");
        if (data.end != "")
            SetText(textLimitDate, TimeText.Fill("TITLE_SITE_LIMITDATE", data.End));
    }
}
