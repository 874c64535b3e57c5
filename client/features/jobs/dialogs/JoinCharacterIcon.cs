namespace KITRA.SceneJOBS.UI.Modal.ShopDetail;

using KITRA.SceneJOBS.UI.ShopMark;

/// <summary>A slot for one worker of a job; someone who suits the job sparkles.</summary>
public sealed class JoinCharacterIcon : UIBase
{
    public required Button buttonCharaChange;
    public required ClipPlayer animator;
    public required RawPicture iconCharaLittle;
    public required Picture iconPlus,
        iconChange;
    public required Node iconCharaNone,
        rootChara,
        particleL,
        iconDisabled;

    [Runtime]
    public Action? buttonAction;

    /// <summary>0 for an empty slot.</summary>
    public int CharaID { get; private set; }
    public bool IsLock { get; private set; }

    protected override void OnCreate()
    {
        ResourcesManager.LoadPlusIcon(iconPlus);
        ResourcesManager.LoadChangeIcon(iconChange);
        SetButtonListener(buttonCharaChange, () =>
        {
            SePlayer.PlaySE(SeId.DecideSmall, false);
            buttonAction?.Invoke();
        });
    }

    public void Initialize(bool is_lock, int chara_id, bool is_bonus)
    {
        IsLock = is_lock;
        iconDisabled.Active = is_lock;
        UpdateView(is_lock ? 0 : chara_id, is_bonus);
    }

    public void UpdateView(int chara_id, bool is_bonus)
    {
        CharaID = chara_id;
        iconCharaNone.Active = chara_id == 0 && !IsLock;
        rootChara.Active = chara_id != 0;
        particleL.Active = chara_id != 0 && is_bonus;
        if (chara_id != 0)
            CharacterIcon.LoadIcon(chara_id, iconCharaLittle);
    }

    public void Spring()
    {
        animator.Stop();
        animator.Play("Highlighted");
    }
}
