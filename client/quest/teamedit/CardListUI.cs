/*
 * Shows character or memory cards in one of two grids. Initialize takes the kind from the dialog's
 * selected slot and sets the first sort, which builds the list. Later a new kind, sort, filter,
 * grid or width rebuilds it through CreateCardList, while changed marks, images and numbers are
 * only passed on to the cells that exist. Cards that scroll in afterwards pick up the current
 * state when their cell is initialized.
 */
namespace KITRA.SceneQuest.UI.TeamEdit;

using KITRA.SceneContacts;
using CardType = TeamEditCardUI.CardType;

/// <summary>The lower half of team editing: the player's cards of the selected slot's kind, sorted and filtered.</summary>
public sealed class CardListUI : UIBase
{
    /// <summary>
    /// The order matters: Grid compares with ATTRIBUTE, the values serve as page numbers of
    /// iconDisplays, and the display button steps by 1 until CARD_NAME, then starts over.
    /// </summary>
    public enum ChangeDisplayType
    {
        TOTAL_POWER,
        CARD_LEVEL,
        ATTRIBUTE,
        CARD_NAME,
    }

    readonly record struct SortFilterData(CardDataManager.CardSortType sortId, bool isAsc, int[]? rare, int[]? sins);

    public required CardGrid scrollView_S,
        scrollView_M;
    public required Button sortFilterButton,
        changeDisplayButton;
    public required Text kindText,
        sortFilterText,
        noneText;
    public required Node sortIconTransform;
    public required UnitPageManagerUI iconDisplays;

    TeamEditModalUI dialog = null!;
    SortFilterData sortFilterData;
    CardType nowActiveCardType;
    /// <summary>
    /// The width at the last fill. It is 0 until then, which keeps OnFrame from building a list
    /// before Initialize.
    /// </summary>
    float filledWidth;

    public ChangeDisplayType NowChangeDisplayType { get; private set; }

    /// <summary>
    /// TOTAL_POWER and CARD_LEVEL use scrollView_S, ATTRIBUTE and CARD_NAME use scrollView_M.
    /// </summary>
    CardGrid Grid => NowChangeDisplayType < ChangeDisplayType.ATTRIBUTE ? scrollView_S : scrollView_M;

    public void Initialize(TeamEditModalUI dialog)
    {
        this.dialog = dialog;
        nowActiveCardType = dialog.GetSettingsDataFromTeam().cardType;
        iconDisplays.Initialize(Enum.GetValues<ChangeDisplayType>().Length, 0, isFromBattlePrepare: true);
        SetButtonListener(sortFilterButton, OnSortFilterButton);
        SetButtonListener(changeDisplayButton, OnChangeDisplayButton);
        // This also builds the first list, so the dialog and the card type have to be set before
        // it.
        ChangeSortFilterType((int)CardDataManager.CardSortType.param, false, null, null);
    }

    /// <summary>Follows the selected slot.</summary>
    public void ChangeViewCardType(CardType nowCardTypeOnTeam)
    {
        // Within one kind only the marks change; a rebuild would throw the list back to the top.
        if (nowCardTypeOnTeam == nowActiveCardType)
        {
            SetActiveAllTeamMark();
            return;
        }
        nowActiveCardType = nowCardTypeOnTeam;
        CreateCardList();
    }

    public void SetActiveAllTeamMark()
    {
        foreach (var cell in Grid.Cells)
            cell.SetActiveTeamMark();
    }

    public void SetAllEnabledAnimator()
    {
        foreach (var cell in Grid.Cells)
            cell.SetEnabledAnimator();
    }

    public void ReloadImage(int cardId)
    {
        foreach (var cell in Grid.Cells)
            cell.ReloadImage(cardId);
    }

    // A wider window has room for more columns.
    protected override void OnFrame()
    {
        // ShowCards stores the new width, so a resize leads to one rebuild and not to one in each
        // later frame.
        if (filledWidth > 0 && filledWidth != Node.Width)
            CreateCardList();
    }

    void CreateCardList()
    {
        if (nowActiveCardType == CardType.CHARA)
            CreateCharaCard_List();
        else
            CreateMemoryCard_List();
    }

    void CreateCharaCard_List()
    {
        var (sortId, isAsc, rare, sins) = sortFilterData;
        var cards = CardDataManager.GetCharaCardList(sortId, isAsc, rare, sins, dialog.GetIsFromBattlePrepare());
        ShowCards(cards, "TEAM_EDIT_CHARACARD_TITLE", "TEAM_EDIT_TEAM_CHARA_NONE");
    }

    void CreateMemoryCard_List()
    {
        var (sortId, isAsc, rare, sins) = sortFilterData;
        var cards = CardDataManager.GetMemoryCardList(sortId, isAsc, rare, sins, dialog.GetIsFromBattlePrepare());
        ShowCards(cards, "TEAM_EDIT_MEMORYCARD_TITLE", "TEAM_EDIT_TEAM_MEMORY_NONE");
    }

    void ShowCards(CardDataManager.CardData[] cards, string titleKey, string noneKey)
    {
        // Hides the grid that was filled earlier; its old cells stay in it until its own next
        // Fill.
        scrollView_S.Node.Active = Grid == scrollView_S;
        scrollView_M.Node.Active = Grid == scrollView_M;
        Grid.Fill(dialog, cards);
        filledWidth = Node.Width;
        kindText.Value = LocalizeManager.Get(titleKey);
        noneText.Value = LocalizeManager.Get(noneKey);
        // Goes by the cards and not the cells, since the grid holds its remove entry even when no
        // card matches.
        noneText.Node.Active = cards.Length == 0;
    }

    void SetIconDisplays(ChangeDisplayType type) => iconDisplays.SetUnitPage((int)type);

    void OnChangeDisplayButton()
    {
        QuestSoundSystem.PlaySE(SeId.Select);
        // Grid follows NowChangeDisplayType, so it is noted before the type changes. TOTAL_POWER
        // to CARD_LEVEL keeps the grid and its scroll position; CARD_LEVEL to ATTRIBUTE, or
        // CARD_NAME back to TOTAL_POWER, swaps it and needs a new list.
        var gridBefore = Grid;
        NowChangeDisplayType =
            NowChangeDisplayType == ChangeDisplayType.CARD_NAME ? ChangeDisplayType.TOTAL_POWER : NowChangeDisplayType + 1;
        SetIconDisplays(NowChangeDisplayType);
        if (Grid != gridBefore)
            CreateCardList();
        foreach (var cell in Grid.Cells)
            cell.SetViewType();
        dialog.teamUI.UpdateTeamData();
    }

    void OnSortFilterButton()
    {
        if (Templates.Load<ContactsSortFilterModal>(ContactsSortFilterModal.Template, dialog.Node.Parent) is not { } sortFilter)
            return;
        QuestSoundSystem.PlaySE(SeId.Select);
        sortFilter.Init(sortFilter.Node.Destroy, this);
        // The current choice goes in, and ChangeSortFilterType receives the new one, stores it and
        // rebuilds the list.
        sortFilter.Set(
            (int)sortFilterData.sortId,
            sortFilterData.isAsc,
            sortFilterData.rare,
            sortFilterData.sins,
            ChangeSortFilterType
        );
        sortFilter.ChangeBtnView(isCharaView: nowActiveCardType == CardType.CHARA);
    }

    void ChangeSortFilterType(int sortTypeID, bool isAscFlg, int[]? rareList, int[]? sinsList)
    {
        sortFilterData = new((CardDataManager.CardSortType)sortTypeID, isAscFlg, rareList, sinsList);
        SetSortFilterText(sortFilterData);
        CreateCardList();
    }

    void SetSortFilterText(SortFilterData data)
    {
        // The text keys count from 1: a sort value of 0 reads CONTACTS_SORT_TYPE1.
        sortFilterText.Value = LocalizeManager.Get($"CONTACTS_SORT_TYPE{(int)data.sortId + 1}");
        // A Y scale of -1 turns the icon upside down for ascending order.
        sortIconTransform.Scale = new(1, data.isAsc ? -1 : 1);
    }
}
