namespace KITRA.Gacha.UI;

using Engine;
using KITRA.Common;
using KITRA.SceneHome.UI;
using GachaData = KITRA.Data.GachaDataManager.GachaData;

/// <summary>The folder of boards that have come back; its tabs hang below it while it is open.</summary>
public sealed class GachaTabFolder : UIBase
{
    public KITRA.Modal.Button buttonFolder = null!;
    public Node tabRoot = null!,
        chevron = null!;
    public Node? freeBadge;
    public List<RawPicture> iconList = [];

    public bool IsOpen => tabRoot.Active;

    public void Init(GachaData[] gachaData, bool isOpen, Action onOpen)
    {
        Node.Active = gachaData.Length > 0;
        SetActive(freeBadge, gachaData.Any(board => board.Data!.IsFreeContains()));
        foreach (var (i, icon) in iconList.Index())
        {
            SetActive(icon, false);
            if (gachaData.ElementAtOrDefault(i)?.MasterData is { event_id: > 0 } master)
                PictureRequest.Load(AppIconCreator.CreateEventIconTexPath(master.event_id), icon);
        }
        SetOpen(isOpen);
        buttonFolder.SetButtonListener(
            () =>
            {
                SetOpen(!IsOpen);
                if (IsOpen)
                    onOpen();
            },
            false
        );
    }

    void SetOpen(bool isOpen)
    {
        tabRoot.Active = isOpen;
        Tween.Turn(chevron, isOpen ? 90 : -90, .2f);
    }
}
