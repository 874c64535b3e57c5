namespace KITRA.SceneBattle.UI;

using System.Collections;
using Engine;
using KITRA.Localize;

/// <summary>The lights of a stage, which sweep with the beat and change for fever.</summary>
public sealed class BattleStageUI : UIBase
{
    public Node? feverFilterObj;
    public Node? nomalLightObj;
    public Node? feverLightObj;
    public List<Picture> beams = [];

    public bool setFeverFilterEnable
    {
        set => SetActive(feverFilterObj, value);
    }

    public bool setFeverLightEnable
    {
        set
        {
            SetActive(feverLightObj, value);
            SetActive(nomalLightObj, !value);
        }
    }

    protected override void OnFrame()
    {
        var sweep = MathF.Sin(StageBeat.Beat * MathF.PI / (BattleSystem.isFever ? 2 : 8));
        for (var i = 0; i < beams.Count; i++)
        {
            var beam = beams[i].Node;
            beam.Rotation = -beam.AnchoredPosition.X / 40 + (i % 2 == 0 ? 16 : -16) * sweep;
            beams[i].Alpha = .6f + .4f * StageBeat.Pulse;
        }
    }
}

/// <summary>The stage's temper: on the plate that drops in before the duel, and in the screen's corner.</summary>
public sealed class BattleStageTitleUI : UIBase
{
    public Picture? colorAttributeImage;
    public Text? attributeText;
    public Picture? plateIcon;
    public Picture? cornerIcon;

    /// <summary>From pride to sloth.</summary>
    public Color[] colors = [];

    public void Set(int attribute)
    {
        if (attribute < 1 || attribute > colors.Length)
            return;
        ChangeColor(attribute);
        ChangeAttributeText(attribute);
        SetSprite(plateIcon, BattleCards.TemperIcon(attribute));
        SetSprite(cornerIcon, BattleCards.TemperIcon(attribute));
    }

    void ChangeColor(int attribute) => SetColor(colorAttributeImage, colors[attribute - 1]);

    void ChangeAttributeText(int attribute) =>
        SetText(attributeText, LocalizeManager.Get($"BATTLE_STAGE_ATTRIBUTE_{attribute:00}"));
}

/// <summary>The big signs: time up, win and lose.</summary>
public sealed class BattleTextDirectionUI : UIBase
{
    public ClipPlayer timeupAnim = null!;
    public Node? winObj;
    public Node? loseObj;

    public void Init()
    {
        SetActive(timeupAnim, false);
        SetActive(winObj, false);
        SetActive(loseObj, false);
    }

    public IEnumerator PlayTimeupAnim()
    {
        SetActive(timeupAnim, true);
        yield return timeupAnim.Play();
    }

    public void SetWinOrLose(bool isWin) => SetActive(isWin ? winObj : loseObj, true);
}
