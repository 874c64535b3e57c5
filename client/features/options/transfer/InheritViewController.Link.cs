namespace KITRA.Option.Inherit;

using global::System.Collections;
using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.Network.Api;

public sealed partial class InheritViewController
{
    void OnTakeOver(TakeoverType type, string id, Action didInherit) => StartRoutine(UpdateTakeoverCode(type, id, didInherit));

    /// <summary>Links the social account, unless another player holds it.</summary>
    static IEnumerator UpdateTakeoverCode(TakeoverType type, string id, Action didInherit)
    {
        var query = new UserGetTakeoverCodeOther { post_data = { takeover_code = id, takeover_type = (int)type } };
        yield return query.SendCovered();
        if (query.Status != Status.Success)
            yield break;

        if (query.response_data.takeover_status.status == (int)TakeoverStatus.OtherCode)
        {
            ModalManager.Open1Button(
                Size.S,
                "",
                LocalizeManager.Get("OPTION_INHERIT_CONFIRM_TEXT"),
                LocalizeManager.Get("OPTION_INHERIT_CONFIRM_CANCEL"),
                null
            );
            yield break;
        }

        var link = new UserUpdateTakeoverCode { post_data = { takeover_code = id, takeover_type = (int)type } };
        yield return link.SendCovered();
        if (link.Status == Status.Success)
            didInherit();
    }
}
