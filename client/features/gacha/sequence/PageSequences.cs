namespace KITRA.SceneGacha.Sequence;

using KITRA.Sale;
using KITRA.Util.Sequence;
using Launcher = KITRA.Launcher.Launcher;

/// <summary>Builds the menu and shows the first page.</summary>
public sealed class GachaSettingSequence : SequenceBase<SceneGacha>
{
    public override IEnumerator Execute()
    {
        var page = scene.gachaTop.GachaView;
        page.Header = scene.header;
        page.OnPickup = scene.OpenPickupModal;
        page.OnCharaGachaModal = scene.OpenCharaGachaModal;
        scene.gachaTop.Init((option as OptionSetting)?.gachaId ?? scene.InitGachaId);
        SceneGacha.Call_NextSequence = NextSequence;
        NextSequence(SceneGacha.IsTutorial ? Sequence.TutorialMain : Sequence.Main, null);
        yield break;
    }

    public override void Exit() { }

    void NextSequence(Sequence sequence, SequenceOptionBase? next) => NextSeq((int)sequence, next);
}

/// <summary>The player looks at the boards.</summary>
public sealed class GachaMainSequence : SequenceBase<SceneGacha>
{
    public override IEnumerator Execute()
    {
        Launcher.Enable = true;
        yield break;
    }

    public override void Exit() => Launcher.Enable = false;
}

/// <summary>The results, then the offers that the draw brought.</summary>
public sealed class GachaResultSequence : SequenceBase<SceneGacha>
{
    /// <summary>So long the board is back before an offer covers it; at once it would only flash up.</summary>
    const float BeforeAnOffer = .5f;

    static readonly SaleType[] saleTypes = [SaleType.GuerillaGacha, SaleType.GuerillaGachaExecution];

    public override IEnumerator Execute()
    {
        using var alone = new Hold(Off.Notices);
        yield return scene.resultTop.Enter();
        yield return Wait.While(() => scene.resultTop.IsRead);
        scene.header.HeaderIn();
        var sales = saleTypes
            .SelectMany(type => GuerillaSaleDataManager.Get((int)type) ?? [])
            .Select(sale => sale.Data!)
            .ToArray();
        if (sales.Length > 0)
        {
            // They come only once: another press of the back key would leave without them.
            using (new Hold(Off.Input))
            {
                yield return Wait.While(() => scene.resultTop.IsOpen);
                yield return Wait.Seconds(BeforeAnOffer);
            }
            yield return GuerillaSaleController.Execute(sales);
            GuerillaSaleDataManager.Set(new());
        }
        yield return Wait.While(() => scene.resultTop.IsOpen);
        NextSeq((int)Sequence.Main);
    }

    public override void Exit() { }
}
