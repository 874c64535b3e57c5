namespace KITRA.LoginBonus;

using KITRA.Common;
using KITRA.Common.Card;
using KITRA.Common.Effect;
using KITRA.LoginBonus.Loader;
using KITRA.LoginBonus.UI;
using Bonus = KITRA.Network.Response.LoginBonus.List;

/// <summary>Makes the field of one day, whatever its reward is.</summary>
public sealed class LoginBonusIconGenerator : BehaviourSingleton<LoginBonusIconGenerator>
{
    public LoginBonusIcon? loginIconPrefab;
    public CardSUI? cardSPrefab;
    public CardPartsSUI? cardPartsSPrefab;

    /// <param name="look">The bonus, which names the field's pictures and colours.</param>
    public static LoginBonusIcon? Generate(Bonus.Reward data, Bonus look, Node? parent, bool isViewRewardNo)
    {
        if (Instantiate(Instance.loginIconPrefab, parent) is not { } icon)
            return null;
        icon.Node.Active = true;
        SetupField(icon, data, look, isViewRewardNo);
        Instance.SetupReward(icon, data);
        icon.Node.RemoveParticlesInChilren();
        return icon;
    }

    static void SetupField(LoginBonusIcon icon, Bonus.Reward data, Bonus look, bool isViewRewardNo)
    {
        var background = PictureRequest.Begin(icon.imageBg);
        if (data.IsRich && look.rich_icon_outline_image != "")
            LoginBonusLoader.LoadRichIconBgImage(look.rich_icon_outline_image, texture => background.Show(texture));
        else if (!data.IsRich && look.icon_outline_image != "")
            LoginBonusLoader.LoadIconBgImage(look.icon_outline_image, texture => background.Show(texture));
        icon.textNo.Node.Active = isViewRewardNo;
        icon.noNumberMark.Active = !isViewRewardNo;
        icon.textNo.Value = data.reward_no.ToString("#,0");
        LoginBonusIcon.SetTextColor(icon.textNo, look.text_no_color);
        LoginBonusIcon.SetOutlineColor(icon.textNo, look.text_no_outline_color);
        LoginBonusIcon.SetTextColor(icon.textNum, look.text_num_color);
        LoginBonusIcon.SetOutlineColor(icon.textNum, look.text_num_outline_color);
        // Gives neighbouring days different stamp angles.
        icon.stamps.Rotation = data.reward_no * 17 % 31 - 15;
    }

    void SetupReward(LoginBonusIcon icon, Bonus.Reward data)
    {
        if (data.card_result is { card_id: > 0 } card)
            RewardCards.Show(Instantiate(cardSPrefab, icon.cardSTrans), card.card_id, card.card_type, card.card_lv);
        else if (data.reward_item is [var item, ..])
            SetupItem(icon, item.item_id, item.count);
        else if (data.reward_collection is [var collection, ..])
        {
            icon.collectionIcon.Node.Active = true;
            icon.collectionIcon.Init(collection.collection_id);
        }
    }

    void SetupItem(LoginBonusIcon icon, int itemId, int count)
    {
        icon.textNum.Value = LocalizeManager.Format("LOGINBONUS_ICON_GETNUM", count.ToString("#,0"));
        if (ResponseCache.GetMasterItem(itemId) is not { } master)
            return;
        if (master.item_type != (int)ItemType.CardFragment)
            PictureRequest.Load(master.ItemIconPath, icon.imageIconItem, icon.imageIconItemDefaultObj);
        else if (Instantiate(cardPartsSPrefab, icon.cardSTrans) is { } fragment)
        {
            fragment.Node.Active = true;
            fragment.Init(itemId);
            fragment.SetDetailViewEnabled(false);
            fragment.ButtonEnabled = false;
        }
    }
}

/// <summary>Makes the particles that drift behind a card.</summary>
public sealed class LoginBonusEffectGenerator : BehaviourSingleton<LoginBonusEffectGenerator>
{
    /// <summary>The first is effect type 1.</summary>
    public Particles[] effectPrefabs = [];

    public static void Generate(int effectType, string texture, Node? parent)
    {
        if (!SaveData.Instance.userData.IsEffect || parent == null)
            return;
        var effect = Instantiate(Instance.effectPrefabs.ElementAtOrDefault(effectType - 1), parent);
        EffectLoader.LoadTexture(effect, texture, () => SetActive(effect, true));
    }
}
