namespace KITRA.SceneBattle.UI;

/// <summary>The glow sticks in the audience: one group in each colour that the team brought.</summary>
public sealed class BattleCyalumesUI : UIBase
{
    const int SticksInGroup = 14;
    const float Width = 1750;

    /// <summary>By the number of glow sticks brought.</summary>
    static readonly SeId[] cheers = [SeId.BattleCheering1, SeId.BattleCheering2, SeId.BattleCheering3];

    public required BattleCyalumesStickUI stickPrefab;

    readonly List<BattleCyalumesStickUI> CyalumesStickUIs = [];

    /// <summary>By the dancers' places on the stage; 0 for none.</summary>
    int[] items = [];
    HouseUI house = null!;
    bool isSkill;

    /// <summary>From 0 to 1: how far the sticks are up for a skill.</summary>
    float raised;

    public void Init()
    {
        house = Node.GetAbove<HouseUI>()!;
        items = [.. Enumerable.Range(0, CharacterDataStorage.Slots).Select(BattleCards.Team(true)!.GetSortedCyalume)];
        for (var group = 0; group < items.Length; group++)
            SetCyalume(items[group], group);
    }

    /// <summary>The groups take turns along the row.</summary>
    void SetCyalume(int item, int group)
    {
        if (item == 0)
            return;
        var places = SticksInGroup * items.Length;
        for (var place = group; place < places; place += items.Length)
        {
            var stick = Instantiate(stickPrefab, Node)!;
            // Scattered a little, without drawing on the duel's luck.
            stick.Node.AnchoredPosition = new(Width * ((place + .5f) / places - .5f) + place * 7 % 19 - 9, place * 11 % 23 - 30);
            stick.Init(item);
            CyalumesStickUIs.Add(stick);
        }
    }

    /// <summary>The whole house takes the colour of the dancer's glow stick, if the dancer has one.</summary>
    public void SkillIn(int charaPos)
    {
        if (items[charaPos] == 0)
            return;
        foreach (var stick in CyalumesStickUIs)
            stick.ChangeColor(items[charaPos]);
        if (!isSkill)
            BattleSoundSystem.PlaySE(cheers[items.Count(item => item > 0) - 1], true);
        isSkill = true;
    }

    public void SkillOut()
    {
        if (isSkill)
            CyalumesStickUIs.ForEach(stick => stick.ReturnColor());
        isSkill = false;
        BattleSoundSystem.StopCyalumesSE();
    }

    protected override void OnDisable() => BattleSoundSystem.StopCyalumesSE();

    protected override void OnFrame()
    {
        raised = float.Lerp(raised, isSkill ? 1 : 0, Math.Min(1, Clock.Delta * 8));
        for (var i = 0; i < CyalumesStickUIs.Count; i++)
        {
            var stick = CyalumesStickUIs[i].Node;
            var swing = float.Lerp(StageBeat.Sway, MathF.Cos(StageBeat.Beat * MathF.Tau), raised);
            stick.Rotation = house.Lead * 10 + swing * (10 + 18 * house.Excitement) + i * 5 % 13 - 6;
            stick.Shift = new(0, raised * 24);
        }
    }
}

/// <summary>One glow stick; the item's id chooses its colour.</summary>
public sealed class BattleCyalumesStickUI : UIBase
{
    const int FirstItem = 30;

    /// <summary>Its clips are the colours, in the order of the items.</summary>
    public required ClipPlayer colorAnim;

    int baseColor;

    public void Init(int id)
    {
        baseColor = id;
        ChangeColor(id);
    }

    public void ChangeColor(int id) => colorAnim.Play(colorAnim.Clips[Math.Min(id % FirstItem, colorAnim.Clips.Count - 1)].Name);

    public void ReturnColor() => ChangeColor(baseColor);
}
