namespace KITRA.Network.Api;

/// <summary>Records the tutorial step that the header carries.</summary>
public class SystemStepTutorial : Base<SystemStepTutorial.PostData, SystemStepTutorial.ResponseData>
{
    public override string ApiPath => "system/stepTutorial";

    public class PostData : PostBase;

    public class ResponseData : ApiResponseBase;
}
