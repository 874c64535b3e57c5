using System.Collections;
using Engine;

namespace KITRA.Phone;

// Stand-in for phone: there is no call screen yet, so a call in a story counts as declined.

/// <summary>Who calls whom.</summary>
public enum PhoneType
{
    Incoming,
    Call,
}

/// <summary>Rings the phone.</summary>
public static partial class PhoneManager
{
    public static PhoneCallViewController? VC => null;

    public static IEnumerator StartCallFromAdv(PhoneType type, int charaNo, string charaName, Node? parent, Adv.MenuManager? menu)
    {
        yield return Outcome.False;
    }
}

/// <summary>The call screen.</summary>
public sealed class PhoneCallViewController : UIBase
{
    public SelectView? selectView;

    public Action? OnIgnore { get; set; }
    public bool IsIgnore => false;

    public void StartMessage(Adv.Main main) { }

    public IEnumerator SetMessage(int charaId, string text, bool bNextSelect, bool bPlayTapSe)
    {
        yield break;
    }

    public IEnumerator Close()
    {
        yield break;
    }
}

/// <summary>The answers on the call screen.</summary>
public sealed class SelectView : Adv.Select.Text.View
{
    public Node? billingCurrency;
}
