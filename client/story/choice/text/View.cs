namespace KITRA.Adv.Select.Text;

using System.Numerics;

/// <summary>Where answers are offered as buttons; they are cloned beside its two templates.</summary>
public class View : UIBase
{
    public required Button goSelectObj,
        goSelectCostObj;

    /// <summary>For the text of answers that were taken before.</summary>
    public Color colorSelected = new(66 / 255f, 36 / 255f, 87 / 255f, 120 / 255f);

    /// <summary>How far a single column moves away from somebody at a side.</summary>
    public float aside;

    /// <summary>The size of an answer in a single column, and in pairs.</summary>
    public Vector2 single,
        paired;

    public Node? List => goSelectObj.Node.Parent;

    /// <summary>Covers no face: the answers stand beside a single person, and in pairs below the chins of two.</summary>
    public void KeepClearOf(IReadOnlyList<Character> people)
    {
        if (List?.Get<GridGroup>() is not { } grid)
            return;
        var isBeside = people is [] or [{ CurrentPos: CharaDisplayPos.Left or CharaDisplayPos.Right }];
        grid.Columns = isBeside ? 1 : 2;
        grid.CellSize = isBeside ? single : paired;
        grid.Node.AnchoredPosition = grid.Node.AnchoredPosition with
        {
            X = people switch
            {
                [{ CurrentPos: CharaDisplayPos.Left }] => aside,
                [{ CurrentPos: CharaDisplayPos.Right }] => -aside,
                _ => 0,
            },
        };
    }

    /// <summary>How high so many answers reach above the screen's bottom, with a gap above them.</summary>
    public float HeightOf(int answers)
    {
        if (List?.Get<GridGroup>() is not { } grid)
            return 0;
        var rows = (answers + grid.Columns - 1) / grid.Columns;
        return List.AnchoredPosition.Y + rows * (grid.CellSize.Y + grid.Spacing.Y);
    }
}
