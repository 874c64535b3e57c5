namespace KITRA.Chat.Room.Select;

using Reply = KITRA.Adv.Select.Data;

/// <summary>One page of the reply form: written replies or stamps.</summary>
public class ReplyView : UIBase
{
    public required ReplyItem itemTemplate;

    /// <summary>The question in the field.</summary>
    public required Text textBeforeSelect;

    /// <summary>The picked reply's words, in the question's place.</summary>
    public Text? textSelect;

    /// <summary>Items fill so many columns of the same width; 0 leaves their places to a group.</summary>
    public int columns;

    readonly List<ReplyItem> items = [];
    Action? onSend,
        didChangeSelect;

    public ReplyItem? CurrentSelectItem { get; private set; }
    public Node? First => items.FirstOrDefault()?.Node;
    public bool IsOneRow => items.Count <= columns;

    public void Init(Action onSend, Action didChangeSelect)
    {
        this.onSend = onSend;
        this.didChangeSelect = didChangeSelect;
        RemoveAll();
        textBeforeSelect.Node.Active = true;
        SetActive(textSelect, false);
    }

    public void EmptyField()
    {
        textBeforeSelect.Node.Active = false;
        SetActive(textSelect, false);
    }

    public void RemoveAll()
    {
        CurrentSelectItem = null;
        items.ForEach(item => item.Node.Destroy());
        items.Clear();
    }

    public ReplyItem? AddItem(Reply data)
    {
        if (Instantiate(itemTemplate, itemTemplate.Node.Parent) is not { } item)
            return null;
        item.Node.Name = $"Reply{items.Count + 1}";
        item.Node.Active = true;
        if (columns > 0)
            Place(item.Node, items.Count);
        item.Init(data, () => OnSelectItem(item));
        items.Add(item);
        return item;
    }

    void Place(Node node, int index)
    {
        const float gap = 16;
        var (row, column) = Math.DivRem(index, columns);
        var height = node.Height;
        node.AnchorMin = new((float)column / columns, 1);
        node.AnchorMax = new((column + 1f) / columns, 1);
        node.SizeDelta = new(-gap, height);
        node.AnchoredPosition = new(0, -row * (height + gap));
    }

    void OnSelectItem(ReplyItem item)
    {
        if (item == CurrentSelectItem)
        {
            onSend?.Invoke();
            return;
        }
        SePlayer.PlaySE(SeId.Select, false);
        CurrentSelectItem = item;
        foreach (var each in items)
            each.ShowPicked(each == item);
        if (textSelect != null)
        {
            textBeforeSelect.Node.Active = false;
            SetActive(textSelect, true);
            SetText(textSelect, item.Data?.ShownText);
        }
        didChangeSelect?.Invoke();
    }
}
