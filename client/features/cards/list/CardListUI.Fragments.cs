namespace KITRA.SceneContacts;

using KITRA.SceneHome.App;
using KITRA.Tutorial;
using static KITRA.Data.CardDataManager;

// The two tabs of scraps, and entering the app for one of them.
public sealed partial class CardListUI
{
    /// <summary>The scraps that the app was opened for.</summary>
    CardFragmentData? wantedScraps;

    /// <summary>Once the list has come in: the guide on the first visit, then the dialog that the app was opened for.</summary>
    public IEnumerator Greet()
    {
        yield return Wait.While(() => AppSceneManager.IsCovered);
        yield return TutorialManager.IntroduceOnce(TutorialType.Contact);
        if (wantedScraps != null)
            OpenComposite(wantedScraps);
    }

    static int TabOf(CardFragmentData scraps) => scraps.master_charaCard != null ? CharaFragmentTab : MemoryFragmentTab;

    CardFragmentData[] Fragments(int tab)
    {
        var (sins, rare, sortId, isAsc) = sortFilterDatas[tab];
        var type = tab == CharaFragmentTab ? CardType.Character : CardType.Memory;
        return GetCardFragmentList(sortId, isAsc, rare, sins, (int)type, isFullTop: true);
    }

    int CreateFragmentList(CardSortType sortId, bool isEntering)
    {
        var fragments = Fragments(viewType);
        grids[viewType]
            .Show<FragmentIcon>(fragments.Length, isEntering, (icon, index) =>
            {
                icon.Init(() => OpenComposite(fragments[index]), fragments[index]);
                icon.ViewType(sortId);
            });
        return fragments.Length;
    }

    void SelectCardParts()
    {
        if (wantedScraps is { } wanted)
            grids[viewType].ScrollTo(Math.Max(0, Array.IndexOf(Fragments(viewType), wanted)));
    }

    void OpenComposite(CardFragmentData scraps)
    {
        if (scraps.IsComplete)
            modalUI.CompositeFragmentsModal(scraps, ReloadList);
        else
            StartRoutine(TargetAccessModal(scraps));
    }

    IEnumerator TargetAccessModal(CardFragmentData scraps)
    {
        yield return TargetAccessManager.WaitRequest(SceneType.Address, null);
        var target = TargetAccessManager.Get(SceneType.Address)?.GetTypeAndId(TaTargetType.Item, scraps.fragment.item_id);
        modalUI.ConfirmationFragmentModal(scraps, target?.access);
    }
}
