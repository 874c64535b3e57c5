namespace KITRA.Adv.Commands;

using Sounds = Sound.Manager;

/// <summary>Rings the phone, or takes over the call screen that the phone app has opened.</summary>
public sealed class PhoneStart : Base
{
    int charaNo;
    string name = "";
    Phone.PhoneType phoneType;

    public override void SetCommand(Command cmd)
    {
        charaNo = ArgNextInt(cmd);
        name = ArgNext(cmd);
        phoneType = (Phone.PhoneType)ArgNextInt(cmd);
    }

    public override IEnumerator Exec()
    {
        Sounds.PauseBGM(.5f);
        BehaviourBase.SetActive(menu, true);
        menu?.SetPhoneMode();
        // A second call in one script rings on the same screen.
        if (Setting.phoneObj is not { IsStarted: true })
        {
            var ring = Phone.PhoneManager.StartCallFromAdv(
                phoneType,
                charaNo,
                InScriptLanguage(name),
                Setting.transDirectionRoot,
                Setting.phoneObj,
                menu
            );
            yield return ring;
            if (ring.HasResult() && !ring.Result<bool>())
            {
                SkipToEnd();
                if (Phone.PhoneManager.VC is { } declined)
                    yield return declined.Close();
                yield break;
            }
        }
        main.IsPhoneSkip = false;
        main.CurrentPhoneVC = Phone.PhoneManager.VC;
        if (main.CurrentPhoneVC is not { } screen)
            yield break;
        screen.StartMessage(main);
        screen.OnIgnore = () =>
        {
            SkipToEnd();
            main.IsPhoneSkip = true;
            Setting.IsHungUp = Setting.IsPhone;
        };
    }

    /// <summary>Makes "phone_end" the next row.</summary>
    void SkipToEnd()
    {
        if (main.script is { } script && script.Search(script.Progress, "phone_end", 1) is > 0 and var end)
            script.Progress = end - 1;
    }
}
