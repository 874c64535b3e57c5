namespace KITRA.LoginBonus;

using KITRA.Common;
using KITRA.Common.Item;
using KITRA.Network.Response;

/// <summary>What a login bonus gave flies from its field to its counter, or is named in a message.</summary>
public static class LoginBonusToast
{
    public static void SetRewardToast(LoginBonusResult.List[]? results, Node? field)
    {
        foreach (var row in results ?? [])
            if (field != null && RewardFlight.HasCounter(row.item_id))
                RewardFlight.Send(row.item_id, row.get_count, field);
            else if (TextOf(row) is { } text)
                ToastCommonManager.SetToastCommon(text);
    }

    /// <summary>Null for a thing that the master data does not know.</summary>
    static string? TextOf(LoginBonusResult.List row)
    {
        var (key, name) = row switch
        {
            { card_result: { item: [_, ..] } card } => ("LOGINBONUS_GET_REWARD_COLLECTION", RewardCards.ReceivedName(card)),
            { card_result: { card_id: > 0, card_type: > 0 } card } => (
                "LOGINBONUS_GET_REWARD_CARD",
                RewardCards.NameOf(card.card_id, card.card_type)
            ),
            { item_id: > 0 } => ("LOGINBONUS_GET_REWARD", CountText.Title(row.item_id, row.get_count)),
            _ => ("LOGINBONUS_GET_REWARD_COLLECTION", CollectionIcons.TitleOf(row.collection_id)),
        };
        return name == null ? null : LocalizeManager.Format(key, name, row.get_count.ToString("#,0"));
    }
}
