namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Sets name and, the first time, birthday.</summary>
public class UserSetUserName : Base<UserSetUserName.PostData, UserSetUserName.ResponseData>
{
    public override string ApiPath => "user/setUserName";

    public class PostData : PostBase
    {
        public string name = "",
            birthday = "";
        public DateTime Birthday
        {
            get => birthday.ToDateTime();
            set => birthday = value.ToDateText();
        }
    }

    public class ResponseData : ApiResponseBase
    {
        public User user = new();
    }
}
