namespace KITRA.SceneContacts;

using global::Common.Modal;
using KITRA.SceneHome.UI;
using VemraUtil.Animation;

/// <summary>
/// Chooses the order and the filters of a card list. It edits a copy and hands it over only on Apply.
/// Closing runs the owner's action, which hides or destroys it; call Set on every opening.
/// </summary>
public sealed class ContactsSortFilterModal : UIBase
{
    public const string Template = "Contacts/SortFilter";

    const int CharacterTab = 0,
        MemoryTab = 1,
        CharacterFragmentTab = 2;

    /// <summary>Button i stands for sort id i.</summary>
    public List<Toggle> sortButton = [];

    /// <summary>Descending, then ascending.</summary>
    public List<Toggle> AscButton = [];
    public required FilterRow rareFilter,
        sinsFilter;
    public required Button DecisionButton,
        ResetButton,
        CancelButton,
        backGroundButton;
    public required Node levelSortBtnRoot,
        charaSortBtnRoot,
        treetBtnRoot;
    public required Canvas canvas;
    public required AnimationInOut anim;
    public required ModalBlur blur;

    Component? host;
    Action? closeAction,
        restorePhoneFrame;
    Action<int, bool, int[], int[]>? decisionAct;
    int sortId;
    bool isAsc,
        isClosing;

    /// <summary>The host runs the closing routine; null for the dialog itself.</summary>
    public void Init(Action? endAction, Component? host)
    {
        closeAction = endAction;
        this.host = host ?? this;
        foreach (var (id, toggle) in sortButton.Index())
            OnChosen(toggle, () => ClickSortBtn(id));
        OnChosen(AscButton[0], () => AscChange(false));
        OnChosen(AscButton[1], () => AscChange(true));
        SetButtonListener(DecisionButton, DecisionClick);
        SetButtonListener(ResetButton, ResetClick);
        SetButtonListener(CancelButton, CancelClick);
        SetButtonListener(backGroundButton, Close);
    }

    /// <summary>Shows the caller's state; the action gets sort id, ascending, rarities and sins.</summary>
    public void Set(int sortTypeID, bool isAscFlg, int[]? rareList, int[]? sinsList, Action<int, bool, int[], int[]>? action)
    {
        Show(sortTypeID, isAscFlg, rareList, sinsList);
        decisionAct = action;
        isClosing = false;
        restorePhoneFrame ??= PhoneFrame.Switch();
        BackButtonManager.DelItemBackAction(Close);
        BackButtonManager.SetBackAction(Close);
    }

    /// <summary>For team editing: only character cards can be sorted by character.</summary>
    public void ChangeBtnView(bool isCharaView) => charaSortBtnRoot.Active = isCharaView;

    /// <summary>For a tab of the card list: fragments have no level and no tree, memories no character.</summary>
    public void ChangeBtnView(int type)
    {
        charaSortBtnRoot.Active = type is CharacterTab or CharacterFragmentTab;
        levelSortBtnRoot.Active = type is CharacterTab or MemoryTab;
        treetBtnRoot.Active = type is CharacterTab or MemoryTab;
    }

    public void Close()
    {
        if (isClosing)
            return;
        isClosing = true;
        BackButtonManager.DelItemBackAction(Close);
        host!.StartRoutine(CloseProc());
    }

    protected override void OnCreate() => canvas.SetCanvasCamera();

    protected override void OnDestroy()
    {
        BackButtonManager.DelItemBackAction(Close);
        restorePhoneFrame?.Invoke();
        base.OnDestroy();
    }

    static void OnChosen(Toggle toggle, Action action) => SetToggleListener(toggle, isOn =>
        {
            if (!isOn)
                return;
            SePlayer.PlaySE(SeId.Select, false);
            action();
        });

    static void Choose(List<Toggle> toggles, int index)
    {
        // The chosen one first: a group does not let its last toggle go off.
        toggles[index].SetSilently(true);
        for (var i = 0; i < toggles.Count; i++)
            toggles[i].SetSilently(i == index);
    }

    void ClickSortBtn(int id)
    {
        sortId = id;
        Choose(sortButton, id);
    }

    void AscChange(bool isAscFlg)
    {
        isAsc = isAscFlg;
        Choose(AscButton, isAsc ? 1 : 0);
    }

    void Show(int sortTypeID, bool isAscFlg, int[]? rare, int[]? sins)
    {
        ClickSortBtn(sortTypeID);
        AscChange(isAscFlg);
        rareFilter.Show(rare ?? []);
        sinsFilter.Show(sins ?? []);
    }

    void DecisionClick()
    {
        if (isClosing)
            return;
        SePlayer.PlaySE(SeId.DecideSmall, false);
        decisionAct?.Invoke(sortId, isAsc, rareFilter.Values, sinsFilter.Values);
        Close();
    }

    void ResetClick()
    {
        SePlayer.PlaySE(SeId.Cancel, false);
        Show(0, false, null, null);
    }

    void CancelClick()
    {
        if (isClosing)
            return;
        SePlayer.PlaySE(SeId.Cancel, false);
        Close();
    }

    IEnumerator CloseProc()
    {
        restorePhoneFrame?.Invoke();
        restorePhoneFrame = null;
        blur.Close();
        yield return anim.Out();
        closeAction?.Invoke();
    }
}
