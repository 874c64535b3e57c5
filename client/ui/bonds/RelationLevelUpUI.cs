namespace KITRA.Relation;

/// <summary>The toast that announces a new bond level.</summary>
public sealed class RelationLevelUpUI : UIBase
{
    public required RawPicture iconChara_M;
    public required Node iconCharaDefault;
    public required Text charaNameText,
        prevLevelText,
        nextLevelText;
    public required ClipPlayer anim;

    /// <summary>Shows itself for as long as its clip plays; run it on another host.</summary>
    public IEnumerator Show(CharacterManager.CharaData chara, int prevLevel, int nextLevel)
    {
        if (chara.MasterCharacter is not { } master)
            yield break;
        iconCharaDefault.Active = true;
        CharaIconLoader.LoadRelationLevelIcon(iconChara_M, chara.CharaId, () =>
            iconCharaDefault.Active = iconChara_M.Texture == null
        );
        charaNameText.Value = master.title;
        prevLevelText.Value = $"Lv.{prevLevel:#,0}";
        UpdateLevel(nextLevel);
        yield return anim.Play("Bonds_Toast_LVUP");
    }

    public void UpdateLevel(int level) => nextLevelText.Value = $"Lv.{level:#,0}";
}
