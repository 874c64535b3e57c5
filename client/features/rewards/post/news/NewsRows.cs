namespace KITRA.ScenePost.UI;

using global::UI;
using KITRA.Common;
using VemraUtil;
using Info = KITRA.Network.Response.Info;

/// <summary>A row of the news list.</summary>
public sealed class InfoBar : UIBase
{
    [Runtime]
    public Action<InfoBar>? OnOpen;
    public required KITRA.Modal.Button buttonOpen;
    public required Picture imageUnread;
    public required EmojiText textTitleInfo;
    public required Text textUpdateTime;
    public Color unreadColorInfoTitle = Color.White;
    Color initTextTitleColor;
    bool isRead;

    public Info.List? Info { get; private set; }

    protected override void OnCreate() => buttonOpen.Init(GetTitleText(), () => OnOpen?.Invoke(this), false);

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
        textUpdateTime.Value = TimeText.DayAndTime(info.UpdateTime);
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
            textTitleInfo.Color = value ? initTextTitleColor : unreadColorInfoTitle;
        }
    }
}

/// <summary>A banner that leads to a page.</summary>
public sealed class BannerBar : UIBase
{
    [Runtime]
    public Action<Info.Url>? OnOpen;
    public KITRA.Modal.Button? button;
    public required RawPicture imageBanner;
    public required Node goMarkNew,
        goLimitRoot;
    public required Text textLimitDate;

    public void Init(Info.Url data)
    {
        // The template cannot bind it: a dialog button has a field of the same name, and that is nearer.
        button ??= Node.GetBelow<KITRA.Modal.Button>();
        button?.SetButtonListener(
            () =>
            {
                OnOpen?.Invoke(data);
                goMarkNew.Active = false;
            },
            false
        );
        imageBanner.Node.Active = false;
        GeneralImageManager.Load(
            "LinkBanner/" + data.image,
            texture =>
            {
                if (texture == null || !imageBanner.Exists())
                    return;
                imageBanner.Texture = texture;
                imageBanner.Node.Active = true;
            },
            GeneralImageManager.LoadType.LoadOrDownload,
            "",
            false,
            null
        );
        goMarkNew.Active = data.IsNew;
        goLimitRoot.Active = data.end != "";
        if (data.end != "")
            textLimitDate.Value = TimeText.Fill("TITLE_SITE_LIMITDATE", data.End);
    }
}
