namespace KITRA.SceneQuest.UI;

using KITRA.Common;
using KITRA.Network.Response;

/// <summary>A team's name after the icon of an own or the recommended team.</summary>
public sealed class TeamNameLabel : UIBase
{
    const float IconRoom = 56;

    public required Text teamNameText;
    public required Node unitNameIcon_Normal,
        unitNameIcon_Secret;

    public void Show(Team.List team, string recommendedNameKey)
    {
        var isRecommended = team.no == 0;
        unitNameIcon_Normal.Active = !isRecommended;
        unitNameIcon_Secret.Active = isRecommended;
        var name = isRecommended ? LocalizeManager.Get(recommendedNameKey) : team.name;
        teamNameText.Value = MessageUtility.GetEllipsis(name, teamNameText, new(Node.Width - IconRoom, Node.Height), 1);
    }
}
