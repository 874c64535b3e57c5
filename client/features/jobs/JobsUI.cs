namespace KITRA.SceneJOBS.UI;

using KITRA.SceneJOBS.UI.Dir;
using KITRA.SceneJOBS.UI.MemberList;
using KITRA.SceneJOBS.UI.Modal.CharacterSelect;
using KITRA.SceneJOBS.UI.Modal.Result;
using KITRA.SceneJOBS.UI.Modal.ShopDetail;
using KITRA.SceneJOBS.UI.Modal.UnlockTerms;
using Launcher = KITRA.Launcher.Launcher;

/// <summary>Holds the crew row and the dialogs, which lie hidden in the scene.</summary>
public sealed class JobsUI : UIBase
{
    public required ShopDetailsModal shopDetails;
    public required MemberListUI memberList;
    public required SelectCharacterModal selectChara;
    public required UnlockTermsByJobsModal unlockTermsByJobs;
    public required UnlockTermsByScenarioModal unlockTermsByScenario;
    public required DirManager dirManager;
    public required JobResultModal result;

    /// <summary>The UI of the open jobs app; its parts find each other through it.</summary>
    public static JobsUI? Current => SceneJOBS.Instance?.jobsUI;

    /// <summary>Runs again whenever the app comes back to the top.</summary>
    public void Initialize()
    {
        shopDetails.Initialize();
        memberList.Initialize();
        selectChara.Initialize();
        unlockTermsByJobs.Initialize();
        unlockTermsByScenario.Initialize();
        dirManager.Initialize();
        result.Initialize();
        Launcher.Enable = true;
    }
}
