/*
 * Sends the request to quest/setTeam; the answer brings no team section back.
 */
namespace KITRA.Network.Api;

/// <summary>Saves the edited teams.</summary>
public class QuestSetTeam : Base<QuestSetTeamRequest, QuestSetTeam.ResponseData>
{
    public override string ApiPath => "quest/setTeam";

    public class ResponseData : ApiResponseBase;
}
