namespace KITRA.Common.Bonds;

using global::Common.Modal;
using VemraUtil.Animation;

/// <summary>All characters with their bonds, over the screen; template "ui/BondsList", hidden until it is opened.</summary>
public sealed class BondsList : UIBase
{
    public required Canvas canvas;
    public required ModalBlur blur;
    public required AnimationInOut anmInOut;
    public required BondsListItem listItemPrefab;
    public required Modal.Button buttonClose,
        buttonBg;

    readonly List<BondsListItem> items = [];

    /// <summary>It is open or opening.</summary>
    public bool IsOpen { get; private set; }

    /// <summary>Fills the rows with the bonds as they are now, in the order of the characters' numbers.</summary>
    public void Init()
    {
        foreach (var item in items)
            item.Node.Destroy();
        items.Clear();
        foreach (var chara in CharacterManager.All.OrderBy(x => x.CharaNo))
        {
            if (Instantiate(listItemPrefab, listItemPrefab.Node.Parent) is not { } item)
                return;
            item.Init(chara);
            ListEntrance.Show(item.Node, items.Count);
            items.Add(item);
        }
    }

    /// <summary>Ends when the list has closed again. Run it on the screen, not on the list.</summary>
    public IEnumerator Open()
    {
        if (IsOpen)
            yield break;
        IsOpen = true;
        Node.Active = true;
        try
        {
            yield return anmInOut.In();
            yield return Wait.While(() => IsOpen);
            BackButtonManager.DelItemBackAction(Close);
            blur.Close();
            yield return anmInOut.Out();
        }
        finally
        {
            IsOpen = false;
            SetActive(Node, false);
        }
    }

    public void Close() => IsOpen = false;

    protected override void OnCreate()
    {
        buttonClose.SetButtonListener(Close, false);
        buttonBg.SetButtonListener(Close, false);
    }

    protected override void OnEnable()
    {
        canvas.SetCanvasCamera();
        BackButtonManager.SetBackAction(Close);
    }
}
