/*
 * Initialize ties the button to a click sound and to ZevevidaModalManager; while that has no
 * instance, only the sound plays.
 */
namespace KITRA.SceneZevevida.UI;

using KITRA.SceneZevevida.Modal;

/// <summary>The button that opens the student file.</summary>
public sealed class ProfileButtonUI : UIBase
{
    public required Button button;

    public void Initialize() => SetButtonListener(button, () =>
        {
            SePlayer.PlaySE(SeId.DecideSmall, false);
            ZevevidaModalManager.Instance?.OpenProfileModal();
        });
}
