namespace KITRA.Shop.UI;

using System.Collections;
using Engine;

/// <summary>Keddo behind his counter. After a trade he shuts his eyes happily.</summary>
public sealed class Shopkeeper : UIBase
{
    const int KeddoId = 2;
    const float JoySeconds = 2;

    public LayeredCharacter? person;
    Routine? joy;

    protected override void OnCreate() =>
        CoroutineManager.StartCoroutineByInstance(global::KITRA.Emote.Loader.LoadCharacter(person, KeddoId, 1, true, true, ""));

    protected override void OnEnable() => ShopTradeController.Traded += OnTraded;

    protected override void OnDisable() => ShopTradeController.Traded -= OnTraded;

    void OnTraded()
    {
        joy?.Stop();
        joy = StartRoutine(Rejoice());
    }

    IEnumerator Rejoice()
    {
        try
        {
            SetFace("laugh");
            yield return Wait.Seconds(JoySeconds);
        }
        finally
        {
            SetFace("neutral");
        }
    }

    void SetFace(string label)
    {
        if (person.Exists())
            global::VemraUtil.Emote.EmotePlayerBase.PlayTimeLineByOrderType(
                person,
                global::VemraUtil.Emote.EmotePlayerBase.TimelineType.FACIAL,
                label
            );
    }
}
