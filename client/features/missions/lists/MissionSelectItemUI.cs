/*
 * Shows one mission as a selectable toggle and reports its id to the owning screen when it is
 * selected.
 */
namespace KITRA.SceneMission;

using KITRA.Network.Response;

/// <summary>Chooses one mission of a tab that holds several.</summary>
public sealed class MissionSelectItemUI : MissionToggleUI
{
    public required Text titleText;
    public required RawPicture imageIcon;

    public int mission_Id { get; private set; }

    public void Init(MasterMission.Tab.Mission mission, Action<int> selectAction, string title, string iconPath)
    {
        // Compare before mission_Id is overwritten: refilling with the same mission skips
        // reloading its picture, even if iconPath differs.
        if (mission_Id != mission.mission_id)
            MissionPictures.Show(imageIcon, iconPath);
        mission_Id = mission.mission_id;
        Node.Name = $"Mission{mission_Id}";
        titleText.Value = title;
        OnSelected(() => selectAction(mission_Id));
    }
}
