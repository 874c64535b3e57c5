/*
 * Sends user/DeleteUser and expects nothing beyond the fields of ApiResponseBase.
 */
namespace KITRA.Network.Api;

/// <summary>Deletes the player's account.</summary>
public class UserDeleteUser : Base<UserDeleteUserRequest, UserDeleteUser.ResponseData>
{
    /// <summary>
    /// The action has a capital D, unlike the other user paths.
    /// </summary>
    public override string ApiPath => "user/DeleteUser";

    public class ResponseData : ApiResponseBase;
}
