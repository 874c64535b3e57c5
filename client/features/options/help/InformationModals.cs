using System.Collections;
using Engine;
using KITRA.Data;
using KITRA.Localize;
using KITRA.Modal;
using KITRA.Network;
using VemraUtil.Scene;

namespace KITRA.Option.Modal;

/// <summary>A dialog that opens when it is created and is destroyed when it has closed.</summary>
public abstract class InformationModal : ReusableModal
{
    protected override void OnEnable()
    {
        base.OnEnable();
        SceneManager.StartCoroutineByInstance(Show());
    }

    IEnumerator Show()
    {
        yield return Run();
        Node.Destroy();
    }
}

/// <summary>Who made the game.</summary>
public sealed class ModalCredit : InformationModal
{
    public const string Template = "Option/Modal_Credit";
}

/// <summary>The player's gems and tokens, paid and free.</summary>
public sealed class ModalVizidArara : InformationModal
{
    public Text? textTotalPoint,
        textChargePoint,
        textFreePoint,
        textTotalPointVozed,
        textChargePointVozed,
        textFreePointVozed;

    protected override void OnCreate()
    {
        base.OnCreate();
        var gems = Balance(ItemType.RurerEdev);
        SetText(textTotalPoint, Gems(ItemDataManager.RurerEdevTotalCount));
        SetText(textChargePoint, Gems(gems.Paid));
        SetText(textFreePoint, Gems(gems.Free));
        var tokens = Balance(ItemType.Virtual);
        SetText(textTotalPointVozed, $"{tokens.Paid + tokens.Free:#,0}");
        SetText(textChargePointVozed, $"{tokens.Paid:#,0}");
        SetText(textFreePointVozed, $"{tokens.Free:#,0}");
    }

    static string Gems(int count) => LocalizeManager.FormatPlural("OPTION_VIZIDARARAMODAL_POINT", count);

    static (int Paid, int Free) Balance(ItemType type)
    {
        var items = ItemDataManager.GetsByItemType((int)type) ?? [];
        return (items.Sum(item => item.Data?.paid_count ?? 0), items.Sum(item => item.Data?.free_count ?? 0));
    }
}
