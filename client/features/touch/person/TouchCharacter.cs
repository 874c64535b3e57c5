namespace KITRA.SceneTouch.Character;

using KITRA.Common;
using KITRA.SceneTouch.Character.Collider;
using KITRA.SceneTouch.Loader;
using KITRA.SceneTouch.ReAction;
using KITRA.SceneTouch.UI;
using VemraUtil.Emote;

/// <summary>The person who is visited: likings, hit areas, and reactions with face, body and voice.</summary>
public sealed class TouchCharacter : EmotePlayerBase
{
    const float AutoLipAreaSize = 11,
        AutoLipSynchSpeed = .13f;

    static readonly TimelineType[] motionOrder =
    [
        TimelineType.FACIAL,
        TimelineType.ACTION,
        TimelineType.POSTURE,
        TimelineType.CHANGED_ARM,
    ];

    public required Node charaPosObj;
    public required LipSyncControl lipSyncControl;

    LayeredCharacter? emoteCharacter;

    public RelationAllInfo RelationInfo { get; private set; }
    public ColliderControl? PlayerCollider { get; private set; }
    public Dictionary<string, ItemPreference> ItemPreferencesFromItemCode { get; } = [];
    public ReturnPresentActionInfo? ReturnPresent { get; set; }

    /// <summary>The last reaction has announced a present.</summary>
    public bool IsReturnPresent { get; set; }

    /// <summary>Loads the person in the chosen costume, with the hit areas that fit it.</summary>
    public IEnumerator Initialize(int chara_id, RelationAllInfo relationInfo)
    {
        RelationInfo = relationInfo;
        IsReturnPresent = false;
        ReadPreferences();
        if (TouchLoader.CreateEmotePlayerObj(charaPosObj) is not { } player)
            yield break;
        emoteCharacter = player;
        player.Enabled = false;
        yield return KITRA.Emote.Loader.LoadCharacterByCollectionData(player, chara_id);
        if (!player.IsInitialised)
            yield break;
        player.Node.Name = "TouchCharacter";
        player.Alignment = CharacterAlignment.Eyes;
        lipSyncControl.Initialize(SetLipSynchInfo(player, null, null), AutoLipAreaSize, AutoLipSynchSpeed);

        var costume = ResponseCache.MetaGetData?.GetMasterCostume(DressupSetManager.GetData(chara_id)?.CostumeID ?? 0);
        PlayerCollider = TouchLoader.LoadCharacterCollider(chara_id, player.Node);
        PlayerCollider?.Initialize(costume?.touch_type ?? 0);
        PlayerCollider?.SetEnableRenderer(false);
        PlayerCollider?.SetEnableText(false);
        TouchManager.CharaColliderInfo = PlayerCollider;
        player.Enabled = true;
    }

    void ReadPreferences()
    {
        ItemPreferencesFromItemCode.Clear();
        TableRows.Read(AllCSVLoad.GetCSVDataFromChara(AllCSVLoad.InCharaCSVType.ITEM_PREFERENCE), row =>
            ItemPreferencesFromItemCode.Add(
                row[0].Contains('@') ? MessageUtility.SplitByLanguage(row[0]) : row[0],
                TableRows.Name<ItemPreference>(row[1])
            )
        );
    }

    protected override void OnDestroy()
    {
        UnLoad();
        base.OnDestroy();
    }

    public void UnLoad()
    {
        UnLoadEmoteCharacterData(emoteCharacter);
        PlayerCollider?.Node.Destroy();
    }

    // ---- reacting

    public void SetFirstWordsAndMotions()
    {
        PlayTimeLineByOrderType(emoteCharacter, TimelineType.WAIT, DefaultWaitMotion);
        if (ReActionSystem.GetWordsAndMotions(SuggestionDataManager.Current.WordsId) is { } opening)
            TouchSystem.Say(opening);
    }

    /// <summary>Plays the reaction to an action, and tells how it was taken.</summary>
    public ReactionResult ReAction(InputAllInfo input)
    {
        var reaction = ReActionSystem.GetReAction(input);
        IsReturnPresent = reaction.returnPresentID != "";
        if (IsReturnPresent)
            ReturnPresent = PresentOf(reaction);
        if (reaction.reActionResult == ReactionResult.NONE)
            return ReactionResult.NONE;
        TouchSystem.Say(reaction.speech);
        ReActionSystem.MarkSaid(reaction);
        TouchUI.Instance?.SetActiveReActionEffect(reaction.reActionResult);
        TouchSoundSystem.PlaySE(DecideSeID(reaction.reActionResult));
        return reaction.reActionResult;
    }

    public ReActionInfo ReturnPresentReaction() => ReActionSystem.GetReturnPresentAction();

    /// <summary>What the server has given holds over what the table names.</summary>
    static ReturnPresentActionInfo PresentOf(ReActionInfo reaction)
    {
        if (ResponseCache.SuggestionTouch?.suggestion_result.reward_item is not { reward_item_id: >= 1 } reward)
            return new(TableRows.Code(reaction.returnPresentID), 1, null, reaction.returnPresentSpeech);
        var speech = ReActionSystem.GetWordsAndMotions(reward.word_code) is { HasWords: true } own
            ? own
            : reaction.returnPresentSpeech;
        return new(reward.reward_item_id, reward.reward_count, null, speech);
    }

    public static int GetUpeerRelationValue(ReactionResult result) =>
        (int)(
            result switch
            {
                ReactionResult.VERYGOOD => RelationValue.VERY_GOOD,
                ReactionResult.GOOD => RelationValue.GOOD,
                ReactionResult.NORMAL => RelationValue.NORMAL,
                ReactionResult.BAD => RelationValue.BAD,
                ReactionResult.VERYBAD => RelationValue.VERY_BAD,
                _ => default,
            }
        );

    static SeId DecideSeID(ReactionResult result) =>
        result switch
        {
            ReactionResult.GOOD or ReactionResult.NORMAL => SeId.VisitGood,
            ReactionResult.BAD => SeId.VisitBad,
            ReactionResult.VERYBAD => SeId.VisitVeryBad,
            _ => SeId.VisitVeryGood,
        };

    /// <summary>Plays a facial, an action, a posture and an arm pattern; a list of any other length plays nothing.</summary>
    public void SetMotion(string[] motion)
    {
        if (motion.Length != motionOrder.Length)
            return;
        foreach (var (timeline, label) in motionOrder.Zip(motion))
            PlayTimeLineByOrderType(emoteCharacter, timeline, label);
    }

    public void ResetReaction() =>
        PlayTimeLineByOrderType(emoteCharacter, TimelineType.CHANGED_ARM, DefaultChangeArmPattern.ToString());

    public void SetWordNum(int wordNum) => lipSyncControl.SetWordNum(wordNum);

    // ---- hit areas

    public void SetActiveColliderParts(ColliderPartsType type, bool enable) => PlayerCollider?.SetActiveParts(type, enable);

    /// <summary>While a high five is offered, only the raised hand can be touched.</summary>
    public void SetActiveHighTouchCollider(bool active)
    {
        var opening = SuggestionDataManager.Current;
        PlayerCollider?.SetActiveHighTouch(!active, active && opening.Left, active && opening.Right);
    }

    public void PlayHighTouchFx() =>
        PlayerCollider?.PlayHighTouchFx(SuggestionDataManager.Current.Left, SuggestionDataManager.Current.Right);

    public void StopHighTouchFx() => PlayerCollider?.ReleaseHighTouchFx();
}
