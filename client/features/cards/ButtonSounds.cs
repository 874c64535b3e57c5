namespace KITRA.SceneContacts;

/// <summary>Wires a button together with its sound.</summary>
static class ButtonSounds
{
    public static void OnTap(this Button? button, SeId sound, Action action) => UIBase.SetButtonListener(button, () =>
        {
            SePlayer.PlaySE(sound, false);
            action();
        });
}
