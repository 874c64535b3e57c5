namespace KITRA.Modal;

using KITRA.Common;
using UI;
using VemraUtil;
using VemraUtil.Animation;
using VemraUtil.Scene;
using Info = KITRA.Network.Response.Info;

/// <summary>Shows one piece of news: text with pictures between, some of which open a page.</summary>
public sealed class ModalNotification : UIBase
{
    public required Canvas canvas;
    public required Button buttonBackScreen,
        buttonClose;
    public required AnimationInOut animInOut;
    public required Text textSentencePrefab,
        textUpdateTime;
    public required RawPicture imagePrefab;
    public required EmojiText textTitle;
    public required ScrollView scrollRect;
    readonly List<Node> viewList = [];

    protected override void OnCreate()
    {
        SceneManager.RegisterCanvas(canvas, false);
        canvas.SetCanvasCamera();
        textSentencePrefab.Node.Active = false;
        imagePrefab.Node.Active = false;
        if (buttonClose.Exists())
            buttonClose.SeId = SeId.Cancel;
        if (buttonBackScreen.Exists())
            buttonBackScreen.SeId = SeId.Cancel;
        buttonClose.Init(LocalizeManager.Get("POST_MODAL_INFO_BUTTON_CLOSE"), Close);
        buttonBackScreen.SetButtonListener(Close, false);
    }

    public IEnumerator ViewInfo(Info.List info)
    {
        if (!animInOut.Exists())
            yield break;
        if (SaveData.Language == LanguageId.Japanese)
            info.message = info.message.Replace(' ', '\u00A0');
        foreach (var view in viewList)
            view.Destroy();
        viewList.Clear();
        if (textSentencePrefab.Exists() && scrollRect.Exists())
            CreateViewInfo(info.message);
        if (textTitle.Exists())
            textTitle.Value = MessageUtility.GetEllipsis(info.title, textTitle, textTitle.Node.Size, 1);
        textUpdateTime.Value = TimeText.Fill("POST_INFO_UPDATE_TIME", info.UpdateTime);
        SetActive(this, true);
        BackButtonManager.SetBackAction(Close);
        using (new Hold(Off.Input))
            yield return animInOut.In();
    }

    void CreateViewInfo(string message)
    {
        foreach (var block in NewsBlock.Read(message))
        {
            if ((block.IsPicture ? CreateImage(block) : CreateText(block.Text)) is not { } view)
                continue;
            SetActive(view, true);
            viewList.Add(view);
        }
    }

    Node? CreateText(string message)
    {
        var label = Instantiate(textSentencePrefab, scrollRect.Content);
        SetText(label, message);
        return label?.Node;
    }

    Node? CreateImage(NewsBlock block)
    {
        if (Instantiate(imagePrefab, scrollRect.Content) is not { } image)
            return null;
        image.Node.Size = new(block.Width, block.Height);
        GeneralImageManager.Load(block.Text, image, GeneralImageManager.LoadType.LoadOrDownload, "", false);
        if (block.Url == "")
            return image.Node;
        image.TakesTouches = true;
        SetButtonListener(image.Node.AddMissingComponent<Engine.Button>(), () =>
        {
            SePlayer.PlaySE(SeId.Select, false);
            ModalManager.OpenBrowser(block.Url);
        });
        return image.Node;
    }

    public void Close() => StartRoutine(CloseView());

    IEnumerator CloseView()
    {
        using (new Hold(Off.Input))
            yield return animInOut.Out();
        Node.Destroy();
    }
}

/// <summary>A run of text, or a picture by its path.</summary>
public readonly record struct NewsBlock(string Text, bool IsPicture = false, int Width = 100, int Height = 100, string Url = "")
{
    /// <summary>From the first length on a text is cut at the next blank, from the second anywhere.</summary>
    const int Long = 10_000,
        Longest = 12_000;

    public static List<NewsBlock> Read(string message)
    {
        var blocks = new List<NewsBlock>();
        var start = 0;
        for (var i = 0; i < message.Length; i++)
        {
            if (message[i] == '<' && message.IndexOf('>', i) is > 0 and var end)
            {
                var tag = message[i..(end + 1)];
                if (tag[1..^1].Split(' ', '\u00A0')[0] == "img")
                {
                    AddText(i);
                    start = end + 1;
                    blocks.Add(
                        new(Value(tag, "src") ?? "", true, Number(tag, "width"), Number(tag, "height"), Value(tag, "url") ?? "")
                    );
                }
                i = end;
                continue;
            }
            var length = i - start + 1;
            if (length < Long || length < Longest && !char.IsWhiteSpace(message[i]))
                continue;
            AddText(i + 1);
            start = i + 1;
        }
        AddText(message.Length);
        return blocks;

        void AddText(int end)
        {
            if (end > start)
                blocks.Add(new(message[start..end]));
        }
    }

    static string? Value(string tag, string key)
    {
        var at = tag.IndexOf(key + "=\"", StringComparison.Ordinal);
        if (at < 0)
            return null;
        at += key.Length + 2;
        return tag.IndexOf('"', at) is > 0 and var end ? tag[at..end] : null;
    }

    static int Number(string tag, string key) =>
        int.TryParse(Value(tag, key), System.Globalization.CultureInfo.InvariantCulture, out var number) ? number : 100;
}

public sealed partial class ModalManager
{
    public static IEnumerator OpenNotification(Info.List info)
    {
        if (Open<ModalNotification>("Modal/Modal_Notification") is { } dialog)
            yield return dialog.ViewInfo(info);
    }
}
