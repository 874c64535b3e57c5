namespace KITRA.SceneCardStory;

using KITRA.SceneCardStory.Detail;
using KITRA.Util.Still;
using VemraUtil.Scene;

/// <summary>Brings the picture of the card that the player rests on to life. At most one still is loaded.</summary>
public sealed class StillManager : IDisposable
{
    const float RestSeconds = .5f;

    float timer;
    string currentCenterCardCode = "",
        prevStillCardCode = "";
    Routine? coLoad;
    CardDetail? prevStillObj;

    public void Reset()
    {
        timer = 0;
        currentCenterCardCode = "";
    }

    public void UpdateStill(ScrollView scrollView, List<CardDetail> rows)
    {
        if (!SaveData.Instance.userData.IsStillOn)
            return;
        var reach = scrollView.Viewport.Height / 2;
        var middle = -scrollView.Content!.AnchoredPosition.Y - reach;
        CardDetail? nearest = null;
        foreach (var row in rows)
            if (Math.Abs(row.LocalCenterPosY - middle) is var distance && distance < reach)
            {
                nearest = row;
                reach = distance;
            }

        var code = nearest?.CardData?.CardCode ?? "";
        if (code == "" || code != currentCenterCardCode)
        {
            currentCenterCardCode = code;
            timer = 0;
        }
        else if (timer < RestSeconds && coLoad is not { IsRunning: true })
        {
            timer += Clock.Delta;
            if (timer >= RestSeconds && !nearest!.IsStillActive)
                coLoad = SceneManager.StartCoroutineByInstance(LoadStill(nearest));
        }
    }

    IEnumerator LoadStill(CardDetail row)
    {
        if (prevStillObj.Exists())
            yield return prevStillObj.FadeOutStill();
        prevStillObj = null;
        if (prevStillCardCode != "")
        {
            Unload();
            Assets.ReleaseUnreferenced();
            yield return null;
        }
        if (!row.Exists() || row.CardData is not { IsMovieStill: true } card)
            yield break;
        prevStillCardCode = card.CardCode;
        prevStillObj = row;
        yield return row.LoadStill();
    }

    void Unload()
    {
        if (prevStillCardCode != "")
            StillUtil.UnloadStillData(prevStillCardCode, 0);
        prevStillCardCode = "";
    }

    public void Dispose()
    {
        coLoad?.Stop();
        Unload();
    }
}
