using Engine;

namespace KITRA.Adv.Select.Text;

/// <summary>Where answers are offered as buttons; they are cloned beside its two templates.</summary>
public class View : UIBase
{
    public Button? goSelectObj,
        goSelectCostObj;

    /// <summary>For the text of answers that were taken before.</summary>
    public Color colorSelected = new(66 / 255f, 36 / 255f, 87 / 255f, 120 / 255f);

    /// <summary>How far the answers move away from somebody who asks from a side.</summary>
    public float aside;

    public Node? List => goSelectObj?.Node.Parent;

    public void StandAsideOf(CharaDisplayPos asker) =>
        List?.AnchoredPosition = List.AnchoredPosition with
        {
            X = asker switch
            {
                CharaDisplayPos.Left => aside,
                CharaDisplayPos.Right => -aside,
                _ => 0,
            },
        };
}
