namespace KITRA.Option.Modal;

using global::System.Collections;
using KITRA.Modal;
using VemraUtil.Scene;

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

    public required Text textCredits;

    protected override void OnCreate()
    {
        base.OnCreate();
        // Each entry is a deed and, below it, who did it.
        textCredits.Value = string.Join(
            "\n\n",
            LocalizeManager
                .Get("OPTION_CREDIT_TEXT")
                .Split("\n\n")
                .Select(entry => entry.Split('\n', 2))
                .Select(lines => $"<size=20><color=lamp>{lines[0]}</color></size>\n{lines[^1]}")
        );
    }
}

/// <summary>The player's gems and tokens, paid and free.</summary>
public sealed class ModalVizidArara : InformationModal
{
    public required Text textTotalPoint,
        textChargePoint,
        textFreePoint,
        textTotalPointVozed,
        textChargePointVozed,
        textFreePointVozed;

    protected override void OnCreate()
    {
        base.OnCreate();
        var gems = ItemDataManager.GetsByItemType((int)ItemType.RurerEdev);
        textTotalPoint.Value = Gems(ItemDataManager.RurerEdevTotalCount);
        textChargePoint.Value = Gems(GetPaidCount(gems));
        textFreePoint.Value = Gems(GetFreeCount(gems));
        var tokens = ItemDataManager.GetsByItemType((int)ItemType.Virtual);
        textTotalPointVozed.Value = $"{GetPaidCount(tokens) + GetFreeCount(tokens):#,0}";
        textChargePointVozed.Value = $"{GetPaidCount(tokens):#,0}";
        textFreePointVozed.Value = $"{GetFreeCount(tokens):#,0}";
    }

    static string Gems(int count) => LocalizeManager.FormatPlural("OPTION_VIZIDARARAMODAL_POINT", count);

    static int GetPaidCount(List<ItemDataManager.ItemData>? items) => items?.Sum(item => item.Data?.paid_count ?? 0) ?? 0;

    static int GetFreeCount(List<ItemDataManager.ItemData>? items) => items?.Sum(item => item.Data?.free_count ?? 0) ?? 0;
}
