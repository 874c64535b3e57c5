namespace KITRA.SceneBattle.UI;

using System.Numerics;
using KITRA.SceneBattle.Loader;

/// <summary>The strip that announces one skill: the card's picture or film, the skill's name and score, and what it set off.</summary>
public sealed partial class BattleCutInSkillUI : UIBase, ISkillCutIn
{
    const string SkillNameFormat = "<i>{0}</i><color=#F2B65A><size=24>   Lv </size><size=40>{1}</size></color>";

    public required ClipPlayer anim;
    public required Text skillNameLbl;
    public required Text skillScoreLbl;
    public required Node counterObj;
    public required Node skillInfoObj;
    public required Picture skillInfoIconImage;
    public required Text skillInfoText;
    public required RawPicture charaImage;
    public required LayeredCharacter actor;
    public required DancingFigure dancer;
    public required Particles sparks;

    /// <summary>The light that breaks out when the person acts; pictures bring their own.</summary>
    public required Node light;
    public required Node answered;
    public required RawPicture answeredArt;
    public required MovieView imageMovie;
    public required BoostMarkUI boostObj;
    public required Text boostText;

    static readonly string[] rivalPoses = ["win", "dance011_1", "critical3"];

    bool isPlayer;
    int charaNo = -1;
    CutInResourceCache? art,
        met;
    Action? inAnimAction;
    Action<bool>? skillChainVisibleAction;

    public bool IsMovie { get; private set; }

    public void SetInAnimAction(Action action) => inAnimAction = action;

    public void SetSkillChainVisibleAct(Action<bool> action) => skillChainVisibleAction = action;

    public void Init(CutInData data)
    {
        isPlayer = data.isPlayer;
        charaNo = data.charaNo;
        var card = BattleCards.At(isPlayer, charaNo)!;
        skillNameLbl.Value = string.Format(SkillNameFormat, data.skillname, data.level);
        skillScoreLbl.Value = $"<i>{data.score:#,0}</i>";
        ShowArt(BattleLoader.GetCutInResource(isPlayer, card));
        if (isPlayer && boostObj.Show(card) is > 0 and int temper)
            boostText.Value = "×" + TeamDataManager.MagnificationAppealBySin(temper, card.Types[temper]);
        IsMovie = card.master_charaCard!.IsAnim() && !MovieSystem.IsError(isPlayer, charaNo);
        counterObj.Active = data.isCounter;
        if (data.isCounter)
            MeetRival();
        ShowPassive(data.passiveSkillId >= 1);
        BattleSoundSystem.PlaySE(data.isCounter ? SeId.BattleCutinCounter : SeId.BattleCutinSkill, false);
        skillChainVisibleAction?.Invoke(true);
        anim.Play(Clip("In"));
    }

    void ShowArt(CutInResourceCache? resources)
    {
        art = resources;
        // Without a person of its own the card is danced by whoever dances it on stage.
        var isActing = actor.Load(art?.Person);
        if (!isActing && art?.Place != null)
            dancer.Load(BattleLoader.GetCharaResource(BattleSystem.GetCharaBattleImage(isPlayer, charaNo))?.Dancer);
        var picture = isActing || dancer.Dancer != null ? art!.Place : art?.cutInTex;
        charaImage.Texture = picture;
        charaImage.Node.Active = picture != null;
        // Rivals stand before rays already.
        light.Active = isActing;
        if (art?.Act is { Length: > 0 } temper)
            sparks.Texture = Assets.Sprite("battle/spark-" + temper);
    }

    /// <summary>Pushes aside whom the skill answers: the panel before is still there.</summary>
    void MeetRival()
    {
        const float studentOnRight = -190,
            studentOnLeft = 90,
            actorAside = 220,
            dancerAside = 90,
            filmAside = 220;
        var before = Node.Parent!.Children.Select(panel => panel.Get<BattleCutInSkillUI>()).LastOrDefault(panel => panel != this);
        met = before?.isPlayer == isPlayer ? before.met : before?.art;
        if (met?.cutInTex == null)
            return;
        answeredArt.Texture = met.cutInTex;
        // Our students stand beside the middle of their pictures.
        if (met.Person != null)
            answeredArt.Node.AnchoredPosition += new Vector2(isPlayer ? studentOnRight : studentOnLeft, 0);
        imageMovie.Node.Shift = new(isPlayer ? -filmAside : filmAside, 0);
        foreach (var node in new[] { actor.Node, light, sparks.Node })
            node?.Shift = new(-actorAside, 0);
        dancer.Node.Shift = new(-dancerAside, 0);
        answered.Active = true;
    }

    public IEnumerator OutAnim()
    {
        if (!this.Exists())
            yield break;
        yield return anim.Play(Clip("Out"));
        // The next panel, which has come in meanwhile, may be a film too.
        if (IsMovie && Node.Parent!.Children[^1] == Node)
            skillChainVisibleAction?.Invoke(true);
        Node.Destroy();
    }

    string Clip(string way) => $"CutIn_Skill_{way}{(IsMovie ? "_Anim" : "")}";

    void ShowPassive(bool hasFired)
    {
        skillInfoObj.Active = hasFired;
        if (!hasFired)
            return;
        PassiveSkillController.instance.GetActiveSkillIconNoByChara(charaNo, isPlayer, out var category, out var number);
        skillInfoIconImage.Sprite = BattleCards.SkillIcon(category, number);
        skillInfoText.Value = PassiveSkillController.GetPassiveSkillEffectName(category, number);
    }

    // ---- events of the clips

    /// <summary>The person has begun to wind up when it runs in.</summary>
    public void Act()
    {
        const float begun = .2f;
        actor.SetDifference(2, art?.Act);
        actor.Advance(begun);
        dancer.Dancer?.Go("critical1", .1f);
    }

    /// <summary>The burst: the score counts from here.</summary>
    public void InAnimAction()
    {
        dancer.Dancer?.Go(rivalPoses[charaNo % rivalPoses.Length], .22f);
        inAnimAction?.Invoke();
    }

    public void SkillChainInvisibleAct() => skillChainVisibleAction?.Invoke(false);

    public void PlaySkillVoice() => BattleSoundSystem.PlaySE(SeId.GachaSelectWordNormal, false);

    public void PlayMovieEvent() => MovieSystem.Play(isPlayer, charaNo, imageMovie);
}
