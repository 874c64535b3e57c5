namespace KITRA.Option.Sound;

/// <summary>The volumes of music, effects and voices. Changes are heard at once.</summary>
public class SoundViewController : UIBase, ISettings
{
    public required VolumeItem itemBGM,
        itemSE,
        itemVoice;
    public required UI.TextButton buttonInit;

    public Action? DidChange { private get; set; }

    VolumeItem[] Items => [itemBGM, itemSE, itemVoice];

    public bool IsChanged => Items.Any(item => item.IsChanged);

    protected override void OnEnable()
    {
        itemBGM.Init(VolumeType.BGM);
        itemSE.Init(VolumeType.SE);
        itemVoice.Init(VolumeType.Voice);
        foreach (var item in Items)
            item.OnChange = () => DidChange?.Invoke();
        buttonInit.Init(LocalizeManager.Get("OPTION_SOUND_INIT"), OnInit);
    }

    public void Keep()
    {
        foreach (var item in Items)
            item.Keep();
    }

    public void Revert()
    {
        // When the game quits, it may be gone already.
        if (!global::Sound.Manager.IsExistInstance)
            return;
        foreach (var item in Items)
            item.Revert();
    }

    public void OnInit()
    {
        var defaults = new UserData();
        itemBGM.SetVolume(false, defaults.VolumeBGM);
        itemSE.SetVolume(false, defaults.VolumeSE);
        itemVoice.SetVolume(false, defaults.VolumeVoice);
    }
}
