namespace KITRA.SceneJOBS.UI.Modal.CharacterSelect;

/// <summary>Who is in the tapped slot (0 for nobody), who is in the job's other slots, and which job it is.</summary>
public sealed record OptionSelectCharacter(int selectedID, List<int> othersSelectedIDs, int jobID);

/// <summary>Lists those who can be sent to a job, to choose one for a slot.</summary>
public sealed class SelectCharacterModal : JobsDialog
{
    public required SelectCharaIcon iconTemplate;
    public required Node rootCharacter;

    public Color colorTextCharaNameTavrin = Color.White,
        colorTextCharaNameKeddo = Color.White,
        colorTextCharaNamePirro = Color.White,
        colorTextCharaNameWendel = Color.White,
        colorTextCharaNameQuorrin = Color.White,
        colorTextCharaNameGrum = Color.White,
        colorTextCharaNameNemmet = Color.White,
        colorTextCharaNameHesker = Color.White,
        colorTextCharaNameCadmar = Color.White,
        colorTextCharaNameFenn = Color.White,
        colorTextCharaNameTuvrik = Color.White,
        colorTextCharaNameJaspin = Color.White;

    /// <summary>Gets the id of the one who was chosen.</summary>
    [Runtime]
    public Action<int>? buttonIconCharaAction;

    readonly List<SelectCharaIcon> iconList = [];

    public static SelectCharacterModal? Instance => JobsUI.Current?.selectChara;

    public void Open(Component host, OptionSelectCharacter option)
    {
        SetActive(this, true);
        CreateIcons(option);
        host.StartRoutine(PlayIn("Wid_In"));
    }

    public void Close() => StartRoutine(CloseProc());

    protected override void Cancel() => Close();

    Color CharacterColor(int no) =>
        (CharacterNo)no switch
        {
            CharacterNo.Tavrin => colorTextCharaNameTavrin,
            CharacterNo.Keddo => colorTextCharaNameKeddo,
            CharacterNo.Pirro => colorTextCharaNamePirro,
            CharacterNo.Wendel => colorTextCharaNameWendel,
            CharacterNo.Quorrin => colorTextCharaNameQuorrin,
            CharacterNo.Grum => colorTextCharaNameGrum,
            CharacterNo.Nemmet => colorTextCharaNameNemmet,
            CharacterNo.Hesker => colorTextCharaNameHesker,
            CharacterNo.Cadmar => colorTextCharaNameCadmar,
            CharacterNo.Fenn => colorTextCharaNameFenn,
            CharacterNo.Tuvrik => colorTextCharaNameTuvrik,
            CharacterNo.Jaspin => colorTextCharaNameJaspin,
            _ => Color.White,
        };

    void CreateIcons(OptionSelectCharacter option)
    {
        if (JobDataManager.GetJob(option.jobID) is not { MasterJob: { } master } job)
            return;
        // The player has bonds with the staff too, but a job names only those who may take it.
        foreach (var person in CharacterManager.All.FindAll(one => master.character.Any(row => row.character_id == one.CharaId)))
        {
            var id = person.CharaId;
            var icon = Instantiate(iconTemplate, rootCharacter)!;
            icon.Node.Name = $"Student{person.CharaNo}";
            SetActive(icon, true);
            icon.Set(id, job.IsBonusByCharaID(id), id == option.selectedID, option.othersSelectedIDs.Contains(id));
            icon.ColorTextName = CharacterColor(person.CharaNo);
            icon.buttonCharaAction = Choose;
            iconList.Add(icon);
        }
    }

    void Choose(int id)
    {
        if (!IsOpen)
            return;
        buttonIconCharaAction?.Invoke(id);
        Close();
    }

    IEnumerator CloseProc()
    {
        yield return PlayOut("Wid_Out");
        ReleaseIcon();
        SetActive(this, false);
    }

    void ReleaseIcon()
    {
        iconList.ForEach(icon => icon.Node.Destroy());
        iconList.Clear();
    }
}
