// Stand-in for gacha: the odds and the card list of a board; no dialog opens.
namespace KITRA.Gacha.Modal;

using Engine;
using KITRA.Data;

public sealed partial class Manager
{
    public static ModalLot? GetLotModal(Node? parent) => null;

    public static ModalCardList? GetCardListModal(Node? parent) => null;
}

public sealed partial class ModalLot
{
    public void Init(GachaDataManager.GachaData? gachaData, Action? onCloseFinished) => onCloseFinished?.Invoke();
}

public sealed partial class ModalCardList
{
    public void Init(GachaDataManager.GachaData? gachaData, Action? onCloseFinished) => onCloseFinished?.Invoke();
}
