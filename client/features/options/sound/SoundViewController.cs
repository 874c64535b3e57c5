namespace KITRA.Option.Sound;

/// <summary>The volumes of music, effects and voices. Changes are heard at once, but only "Save" keeps them.</summary>
public class SoundViewController : UIBase
{
    public required VolumeItem itemBGM,
        itemSE,
        itemVoice;
    public required UI.TextButton buttonInit,
        buttonDecide;

    protected bool bFinished;
    (bool Mute, float Volume)[]? snapshot;

    public Action? DidChange { get; set; }
    public Action? DidDecide { get; set; }
    public Action? DidFinish { get; set; }

    VolumeItem[] Items => [.. new[] { itemBGM, itemSE, itemVoice }.OfType<VolumeItem>()];

    /// <summary>Another tab of the same page may be shown for a while: what was changed waits, and the page takes it back at its end.</summary>
    public bool OutlastsItsTab { get; set; }

    protected override void OnEnable() => Init();

    protected override void OnDisable()
    {
        if (!OutlastsItsTab)
            RevertSaveValue();
    }

    public void Init()
    {
        itemBGM.Init(VolumeType.BGM);
        itemSE.Init(VolumeType.SE);
        itemVoice.Init(VolumeType.Voice);
        foreach (var item in Items)
            item.OnChange = OnChangeItem;
        buttonInit.Init(LocalizeManager.Get("OPTION_SOUND_INIT"), OnInit);
        buttonDecide.SeId = SeId.DecideSmall;
        buttonDecide.Init(LocalizeManager.Get("OPTION_SOUND_DECIDE"), OnDecide);
        if (snapshot == null)
            SaveCurrentValue();
        buttonDecide.IsEnable = !Current.SequenceEqual(snapshot!);
    }

    (bool Mute, float Volume)[] Current => [.. Items.Select(item => (item.IsMute, item.Volume))];

    public void SaveCurrentValue() => snapshot = Current;

    public void RevertSaveValue()
    {
        foreach (var (item, old) in Items.Zip(snapshot ?? []))
        {
            // Untouched channels are left alone: the sound manager may be gone when the game quits.
            if (item.IsMute != old.Mute)
                item.IsMute = old.Mute;
            if (item.Volume != old.Volume)
                item.Volume = old.Volume;
        }
        snapshot = null;
    }

    public void OnChangeItem()
    {
        buttonDecide.IsEnable = true;
        DidChange?.Invoke();
    }

    public void OnInit()
    {
        var defaults = new UserData();
        itemBGM.SetVolume(false, defaults.VolumeBGM);
        itemSE.SetVolume(false, defaults.VolumeSE);
        itemVoice.SetVolume(false, defaults.VolumeVoice);
    }

    public void OnDecide()
    {
        SaveData.Instance.Save();
        SaveCurrentValue();
        bFinished = true;
        buttonDecide.IsEnable = false;
        DidDecide?.Invoke();
    }
}
