/*
 * Moves the stage's lights, shows its temper and raises the big signs, in three components that
 * share no state. The beams are worked out anew each frame from StageBeat, while the fever lights,
 * the temper and the signs change only when called.
 */
namespace KITRA.SceneBattle.UI;

/// <summary>The lights of a stage, which sweep with the beat and change for fever.</summary>
public sealed class BattleStageUI : UIBase
{
    public required Node feverFilterObj;
    public required Node nomalLightObj;
    public required Node feverLightObj;
    public List<Picture> beams = [];

    /// <summary>
    /// Comes on at once but fades out, whereas the lights below swap immediately both ways.
    /// </summary>
    public bool setFeverFilterEnable
    {
        set
        {
            if (value)
                feverFilterObj.Active = true;
            else
                Tween.FadeAway(feverFilterObj, BattleUI.FeverLeaveSeconds);
        }
    }

    public bool setFeverLightEnable
    {
        set
        {
            feverLightObj.Active = value;
            nomalLightObj.Active = !value;
        }
    }

    protected override void OnFrame()
    {
        // One full sweep takes 4 beats in fever and 16 otherwise.
        var sweep = MathF.Sin(StageBeat.Beat * MathF.PI / (BattleSystem.isFever ? 2 : 8));
        for (var i = 0; i < beams.Count; i++)
        {
            var beam = beams[i].Node;
            // Beams lean by their place and neighbours swing opposite ways: an even one at X 400
            // rests at -10 and swings between -26 and 6.
            beam.Rotation = -beam.AnchoredPosition.X / 40 + (i % 2 == 0 ? 16 : -16) * sweep;
            beams[i].Alpha = .6f + .4f * StageBeat.Pulse;
        }
    }
}

/// <summary>The stage's temper: on the plate that drops in before the duel, and in the screen's corner.</summary>
public sealed class BattleStageTitleUI : UIBase
{
    public required Picture colorAttributeImage;
    public required Text attributeText;
    public required Picture plateIcon;
    public Picture? cornerIcon;

    /// <summary>From pride to sloth.</summary>
    public Color[] colors = [];

    public void Set(int attribute)
    {
        // Tempers count from 1, hence the index less one in ChangeColor. One without a colour
        // leaves the plate and both icons as they were.
        if (attribute < 1 || attribute > colors.Length)
            return;
        ChangeColor(attribute);
        ChangeAttributeText(attribute);
        plateIcon.Sprite = BattleCards.TemperIcon(attribute);
        SetSprite(cornerIcon, BattleCards.TemperIcon(attribute));
    }

    void ChangeColor(int attribute) => colorAttributeImage.Color = colors[attribute - 1];

    void ChangeAttributeText(int attribute) =>
        attributeText.Value = LocalizeManager.Get($"BATTLE_STAGE_ATTRIBUTE_{attribute:00}");
}

/// <summary>The big signs: time up, win and lose.</summary>
public sealed class BattleTextDirectionUI : UIBase
{
    public required ClipPlayer timeupAnim;
    public required Node winObj;
    public required Node loseObj;

    public void Init()
    {
        timeupAnim.Node.Active = false;
        winObj.Active = false;
        loseObj.Active = false;
    }

    public IEnumerator PlayTimeupAnim()
    {
        timeupAnim.Node.Active = true;
        yield return timeupAnim.Play();
    }

    /// <summary>
    /// Raises one sign without lowering the other; Init clears both.
    /// </summary>
    public void SetWinOrLose(bool isWin) => SetActive(isWin ? winObj : loseObj, true);
}
