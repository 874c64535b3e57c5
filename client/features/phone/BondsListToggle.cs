namespace KITRA.Phone;

using KITRA.Common.Bonds;
using KITRA.Common.Header;
using VemraUtil.Scene;

/// <summary>The header's bonds button, as the phone and the messenger use it.</summary>
public static class BondsListToggle
{
    public static void ViewBondsList(BondsList? list, BondsListButton? button)
    {
        if (list is { IsOpen: true })
            list.Close();
        else if (list != null)
            SceneManager.StartCoroutineByInstance(Show(list, button));
    }

    static IEnumerator Show(BondsList list, BondsListButton? button)
    {
        button?.BondsListOn();
        list.Init();
        yield return list.Open();
        button?.BondsListOff();
    }
}
