namespace KITRA.Network.Api;

/// <summary>Records the tutorial step that the header carries.</summary>
public class SystemStepTutorial : Base<PostBase, SystemStepTutorial.ResponseData>
{
    public override string ApiPath => "system/stepTutorial";

    public class ResponseData : ApiResponseBase;
}
