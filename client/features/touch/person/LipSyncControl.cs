namespace KITRA.SceneTouch.Character;

using KITRA.SceneTouch.UI;

/// <summary>Moves the character's mouth while the message box types the character's words.</summary>
public sealed class LipSyncControl : BehaviourBase
{
    LipSync? emoteLipSynchControl;
    int wordNum;

    public void Initialize(LipSync? lips, float autoLipAreaSize, float autoLipSynchSpeed)
    {
        emoteLipSynchControl = lips ?? emoteLipSynchControl;
        lips?.Range = autoLipAreaSize;
        lips?.Interval = autoLipSynchSpeed;
        wordNum = 0;
    }

    /// <summary>So many of the coming messages are spoken.</summary>
    public void SetWordNum(int count) => wordNum = count;

    public void SetActiveAutoLipSynch(bool flag) => emoteLipSynchControl?.Automatic = flag;

    protected override void OnFrame()
    {
        if (emoteLipSynchControl is not { } lips || TouchUI.Instance is not { } screen)
            return;
        var isSpeaking = wordNum > 0 && screen.GetIsMessaging();
        if (lips.Automatic && !isSpeaking)
            wordNum--;
        SetActiveAutoLipSynch(isSpeaking);
    }
}
