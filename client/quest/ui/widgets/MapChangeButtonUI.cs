namespace KITRA.SceneQuest.UI;

using KITRA.SceneQuest.Coma;
using LastMap = KITRA.SceneQuest.MapInfo.MapInfo;
using MapType = KITRA.Network.Response.MasterQuest.MapType;

/// <summary>The curled corner that turns the page between the main and the secret map.</summary>
public sealed class MapChangeButtonUI : UIBase, IPointerEnter, IPointerExit
{
    const float HoverScale = 1.12f;
    const float HoverSeconds = .16f;

    /// <summary>The corner itself; it takes the tap as its label does.</summary>
    public required Button mekuriObj;
    public required Button mapChangeButton;

    // What is shown on the main map, and on the secret one.
    public required Node normalObj;
    public required Node hardObj;
    public required Text normalText;
    public required Text hardText;

    /// <summary>Plays the page that sweeps over the screen.</summary>
    public ClipPlayer? anim;

    /// <summary>That page on the way back to the main map; by night it leads to the secret one.</summary>
    public Node? sunsetPage;

    public void Initialize()
    {
        SetButtonListener(mapChangeButton, OnMapChangeButton);
        SetButtonListener(mekuriObj, OnMapChangeButton);
    }

    public void ChangeButtonText()
    {
        var isSecret = ComaDataManager.MapTypeInfo == MapType.SECRET;
        normalObj.Active = !isSecret;
        normalText.Node.Active = !isSecret;
        hardObj.Active = isSecret;
        hardText.Node.Active = isSecret;
    }

    public IEnumerator PlayMapChangeIn()
    {
        QuestSoundSystem.PlaySE(SeId.GachaPageForward);
        SetActive(sunsetPage, ComaDataManager.MapTypeInfo == MapType.SECRET);
        SetActive(anim, true);
        yield return anim?.Play("Map_Change_In") ?? Routine.Empty;
    }

    public IEnumerator PlayMapChangeOut()
    {
        yield return anim?.Play("Map_Change_Out") ?? Routine.Empty;
        SetActive(anim, false);
    }

    static void OnMapChangeButton()
    {
        QuestSoundSystem.PlaySE(SeId.Select);
        var shown = ComaDataManager.Map;
        var other = OtherSideOf(shown);
        if (shown.Type == MapType.NORMAL)
            LastMap.Turned = (shown, other);
        QuestSystem.RequestTravel(other);
    }

    /// <summary>The chapter's other map; while its secret map is closed, the latest one that is open, which then leads back.</summary>
    public static MapId OtherSideOf(MapId map)
    {
        if (map.Type == MapType.SECRET)
            return map == LastMap.Turned.Secret ? LastMap.Turned.Main : map.Normal;
        if (map.Chapter == 1 || map.Secret.IsOpen)
            return map.Secret;
        return map.Secret with { Chapter = QuestClearDataManager.GetLatestClearChapterNum_Secret(map.QuestCode) };
    }

    public void OnPointerEnter(PointerEvent e) => Lift(HoverScale);

    public void OnPointerExit(PointerEvent e) => Lift(1);

    void Lift(float scale)
    {
        if (mekuriObj.Node.Child(0) is { } corner)
            Tween.Scale(corner, new(scale), HoverSeconds);
    }
}
