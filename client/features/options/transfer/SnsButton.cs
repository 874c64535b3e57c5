namespace KITRA.Option.Inherit;

using global::System.Collections;
using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.Network.Response;
using KITRA.Util.SNS;
using DialogButton = KITRA.Modal.Button;

/// <summary>Links a social account to the player's, or unlinks it.</summary>
public sealed class SnsButton : UIBase
{
    public required Node goCooperation;
    TakeoverType takeoverType;
    Takeover? takeOver;

    /// <summary>Takes the type, the signed-in id and what to do once the server has linked it.</summary>
    public Action<TakeoverType, string, Action>? OnTakeOver { get; set; }

    bool IsLinked => takeOver?.GetCodeByType(takeoverType) is { Length: > 0 };

    public void Init(TakeoverType type, Takeover? record)
    {
        takeoverType = type;
        takeOver = record;
        var label = type == TakeoverType.SignInWithApple ? "OPTION_INHERIT_APPLE" : "OPTION_INHERIT_FACEBOOK";
        Node.Get<DialogButton>()?.Init(LocalizeManager.Get(label), OnClick, false);
        goCooperation.Active = IsLinked;
    }

    void OnClick()
    {
        if (IsLinked)
            AskToUnlink();
        else if (takeoverType == TakeoverType.Facebook)
            OnFacebook();
        else if (takeoverType == TakeoverType.SignInWithApple)
            OnApple();
    }

    // Both sign-ins cover the game with a page of their own, which must take taps: no touch blocker here.
    void OnFacebook() => FacebookManager.Logout(() => FacebookManager.Login(DidLogin));

    void OnApple() => SignInWithAppleManager.Login((id, _) => DidLogin(id));

    void DidLogin(string id)
    {
        if (id != "" && IsActive)
            OnTakeOver?.Invoke(takeoverType, id, () => SetCode(id));
    }

    void SetCode(string id)
    {
        takeOver?.SetCode(takeoverType, id);
        goCooperation.Active = IsLinked;
    }

    void AskToUnlink() =>
        ModalManager
            .Open2Button(
                Size.S,
                "",
                LocalizeManager.Get("OPTION_INHERIT_CANCELMODAL_TEXT"),
                LocalizeManager.Get("OPTION_INHERIT_CANCELMODAL_CANCEL"),
                null,
                LocalizeManager.Get("OPTION_INHERIT_CANCELMODAL_OK"),
                () => StartRoutine(Unlink())
            )
            ?.LightNo();

    IEnumerator Unlink()
    {
        var request = new UserUpdateTakeoverCode { post_data = { takeover_type = (int)takeoverType } };
        yield return request.SendCovered();
        if (request.Status == Status.Success)
            SetCode("");
    }
}
