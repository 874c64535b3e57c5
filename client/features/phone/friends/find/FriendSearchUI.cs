namespace KITRA.Phone.FriendSearchAdd;

using KITRA.Friend;
using KITRA.Network.Response;
using VemraUtil.Scene;

/// <summary>Finds a player by friend code, and suggests some until then.</summary>
public sealed class FriendSearchUI : UIBase
{
    public required ScrollView scrollRect;
    public required FriendSearchAddItemUI listItem;
    public required TextInput InputIDText;
    public required Text myIDText,
        textNone;
    public required KITRA.Modal.Button updateBtn,
        searchBtn,
        deleteBtn;

    PooledRows<FriendSearchAddItemUI>? rows;

    /// <summary>The list shows the result of a search, not suggestions.</summary>
    bool isSearch;

    public IEnumerator Init()
    {
        myIDText.Value = UserManager.FriendCode();
        updateBtn.SetButtonListener(Reload, false);
        searchBtn.SetButtonListener(() => Search(InputIDText.Value), false);
        deleteBtn.SetButtonListener(DeleteSearch, false);
        InputIDText.LettersAndDigits = true;
        InputIDText.Changed.Add(BtnCheck);
        InputIDText.Submitted.Add(Search);
        BtnCheck(InputIDText.Value);
        return ListReload(false);
    }

    void BtnCheck(string text)
    {
        searchBtn.Node.Active = text != "";
        deleteBtn.Node.Active = text != "";
    }

    void DeleteSearch()
    {
        InputIDText.Value = "";
        BtnCheck("");
        if (isSearch)
            Reload();
    }

    void Reload() => SceneManager.StartCoroutineByInstance(ListReload(true));

    /// <summary>Shows the server's suggestions.</summary>
    IEnumerator ListReload(bool bLoading) => SearchProc("", bLoading);

    void Search(string code)
    {
        if (code != "")
            SceneManager.StartCoroutineByInstance(SearchProc(code, true));
    }

    IEnumerator SearchProc(string code, bool bLoading) => FriendSearchAddApiManager.SearchList(code, bLoading, call =>
        {
            isSearch = code != "";
            if (this.Exists())
                CreateList(call.response_data.friend.list ?? [], call.response_data.target_access);
        });

    void CreateList(Friend.List[] users, TargetAccess access)
    {
        rows ??= new(scrollRect, listItem);
        scrollRect.VerticalPosition = 1;
        rows.Show(users, (row, user) => row.Init(user, access, isSearch: true));
        textNone.Node.Active = users.Length == 0;
        textNone.Value = LocalizeManager.Get(isSearch ? "FRIEND_SEARCH_FAILED_TEXT" : "FRIEND_SEARCH_NONE");
    }
}
