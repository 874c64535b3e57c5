namespace KITRA.Debug;

using KITRA.SceneTouch.Character;
using KITRA.SceneTouch.UI;
using VemraUtil;

/// <summary>Three kinds of button, a downloaded picture and rich text.</summary>
public sealed class Test_UI : UIBase
{
    public required Engine.Button button,
        buttonOneShot,
        buttonInteractable;
    public required Text textButton,
        textOneShot,
        textInteractable,
        emojiText;
    public required RawPicture rawImage;

    protected override void OnCreate()
    {
        SetButtonListener(button, () => textButton.Color = new Color(1, 0, 0));
        SetButtonListener(buttonOneShot, () => { }, true);
        SetButtonListener(buttonInteractable, () => SetButtonInteractable(buttonInteractable, false));
        textButton.Value = "button";
        textOneShot.Value = "One Shot";
        textInteractable.Value = "Interactable";
        emojiText.Value =
            "あ<size=50><shake>い</shake></size><b>う</b><img id=heart><i>え</i><color=#ff0000ff>お</color><img id=heart>\n<img id=ap>";
        GeneralImageManager.Load(
            "Photo/alibi_table",
            rawImage,
            GeneralImageManager.LoadType.LoadOrDownload,
            nameof(Test_UI),
            false
        );
    }
}

/// <summary>The message box types its lines.</summary>
public sealed class Test_Text : UIBase
{
    public required TouchMessageBoxUI messageBox;
    public List<string> msgs = ["The first line is typed letter by letter.", "A tap brings the <b>second</b>."];

    protected override void OnCreate() => StartRoutine(Run());

    IEnumerator Run()
    {
        if (msgs.Count == 0)
            yield break;
        // Lines are broken at the box's width, which is known after the first layout.
        yield return null;
        messageBox.Initialize();
        messageBox.DrawName = "Wendel";
        messageBox.DrawMessages = [.. msgs];
        yield return messageBox.DrawMessageProc(true);
    }
}

/// <summary>Loads the character of a visit with its hit areas.</summary>
public sealed class Test_TouchColliderEditor : UIBase
{
    static Test_TouchColliderEditor? instance;

    public int charaId = 1,
        bodyType = 1,
        colliderType = 1;
    public required TouchCharacter touchCharacter;

    /// <summary>Both are 0 while no editor is open.</summary>
    public static int BodyType => instance.Exists() ? instance.bodyType : 0;
    public static int ColliderType => instance.Exists() ? instance.colliderType : 0;

    protected override void OnCreate()
    {
        instance = this;
        // Nobody has logged in here, so the character is given the costume of its body type.
        var costumes = Network.ResponseCache.MetaGetData?.master_collection.list ?? [];
        if (costumes.FirstOrDefault(row => row.collection_code == $"{charaId:000}{bodyType:0000}") is not { } costume)
            return;
        Data.DressupSetManager.SetData(new() { list = [new() { id = charaId, set_costume_id = costume.collection_id }] });
        StartRoutine(Load(touchCharacter));
    }

    IEnumerator Load(TouchCharacter character)
    {
        yield return character.Initialize(charaId, default);
        character.PlayerCollider?.Initialize(colliderType);
        character.PlayerCollider?.SetEnableRenderer(true);
        character.PlayerCollider?.SetEnableText(true);
    }
}

/// <summary>Draws a chance many times, and says how often it came true.</summary>
public sealed class Test_Probability : UIBase
{
    public int calcCnt;
    public float percent;
    public required DebugText outcome;

    public void DetermineFromPercent()
    {
        var hits = Enumerable.Range(0, calcCnt).Count(_ => ProbabilityCalc.DetectFromPercent(percent));
        outcome.Set($"{percent} % came true {hits} times of {calcCnt}", 0);
    }

    protected override void OnCreate() => DetermineFromPercent();
}
