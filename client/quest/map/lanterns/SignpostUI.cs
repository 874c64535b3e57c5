namespace KITRA.SceneQuest.Coma;

using KITRA.Common.Card;
using KITRA.SceneQuest.UI;

/// <summary>Tells what is special about a way before the player takes it.</summary>
public sealed class SignpostUI : UIBase
{
    public required Button button;
    public required Text title,
        price;
    public required CardPartsSUI scraps;
    public List<Picture> tempers = [];

    public void Show(string words, int partID, Action enter)
    {
        SetButtonListener(button, enter);
        title.Value = words;
        var stage = BattleStageDataManager.Get(partID);
        price.Value = $"{stage?.cost_ap:#,0}";
        var sins = stage?.sins_list.list ?? [];
        for (var i = 0; i < tempers.Count; i++)
        {
            tempers[i].Node.Active = i < sins.Length;
            tempers[i].Sprite = i < sins.Length ? CardMarks.Sin(sins[i].sin) : null;
        }
        if (QuestClearDataManager.GetPartClearInfo(partID) is { sign_item_id: var item })
            scraps.Init(item, () => DropItemUI.OpenFragment(item));
    }
}
