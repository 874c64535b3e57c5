namespace KITRA.Gacha;

using KITRA.Network.Response;
using ServerMode = KITRA.Network.Response.Gacha.List.TypeGacha.Mode;

/// <summary>The ways in which one letter, or ten, can be opened on a board right now.</summary>
public sealed class DrawOffer
{
    const int Ten = 10;

    readonly List<(ServerMode State, MasterGacha.List.Mode Master)> modes = [];

    public DrawOffer(GachaDataManager.GachaData board, GachaModeType type)
    {
        foreach (var state in board.Data!.mode)
            if (board.MasterData!.GetMode(state.id) is { } master && master.mode_type == (int)type)
                Add(state, master, type == GachaModeType.Single ? 1 : Ten);
        Free = modes
            .Where(mode => mode.State.free_type != (int)GachaFreeType.None)
            .OrderBy(mode => mode.State.free_type)
            .Select(mode => ((ServerMode, MasterGacha.List.Mode)?)mode)
            .FirstOrDefault();
    }

    public IEnumerable<MasterGacha.List.Mode> Modes => modes.Select(mode => mode.Master);
    public IEnumerable<MasterGacha.List.Mode> PaidModes =>
        modes.Where(mode => mode.State.free_type == (int)GachaFreeType.None).Select(mode => mode.Master);
    public bool IsValid => modes.Count > 0;

    /// <summary>It can be used now, or will be when a free draw comes back.</summary>
    public bool IsShown => IsValid || FreeAgain != null;
    public int NextSpecifyCount => IsValid ? modes[0].State.next_specify_count : 0;

    /// <summary>When the next free draw comes back.</summary>
    public DateTime? FreeAgain { get; private set; }

    /// <summary>When the period with a limited number of free draws ends; null outside such a period.</summary>
    public DateTime? CountFreeClose { get; private set; }
    public int CountFreeTotal { get; private set; }
    public int CountFreeLeft { get; private set; }

    /// <summary>
    /// The free draw that the button promises: the first-time one, else the recurring one, else one of a limited number. Its
    /// time may run out before the tap.
    /// </summary>
    public (ServerMode State, MasterGacha.List.Mode Master)? Free { get; }

    /// <summary>It is free, or the player holds what it costs.</summary>
    public bool CanBeHad => Free != null || PaidModes.Any(CanPay);

    /// <summary>One letter comes before ten if it is free, or has a ticket while ten cannot be paid. Gems are worth saving for ten.</summary>
    public bool ComesBefore(DrawOffer ten) =>
        Free != null
        || PaidModes.Any(static mode => PaidIn(mode) == ItemType.Gacha && CanPay(mode)) && !ten.PaidModes.Any(CanPay);

    public static bool CanPay(MasterGacha.List.Mode mode) =>
        mode.cost.All(cost => ItemDataManager.IsEnough(cost.item_id, cost.need_count));

    public static ItemType PaidIn(MasterGacha.List.Mode mode) =>
        (ItemType)(mode.cost is [var cost, ..] ? ResponseCache.GetMasterItem(cost.item_id)?.item_type ?? 0 : 0);

    void Add(ServerMode state, MasterGacha.List.Mode master, int letters)
    {
        if (state.IsRepeatFree && state.IsFreeRecoverying && (FreeAgain == null || state.End < FreeAgain))
            FreeAgain = state.End;
        if (state.IsInFreePeriod)
        {
            CountFreeClose = state.Close;
            CountFreeTotal = master.max_count * letters;
            CountFreeLeft = state.FreeLettersLeft;
        }
        if (state.free_type == (int)GachaFreeType.None ? state.is_valid == 1 : state.IsFree)
            modes.Add((state, master));
    }
}
