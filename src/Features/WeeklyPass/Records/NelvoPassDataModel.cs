using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;
using Modules.NelvoPass.Scripts.Logic.Data.DataModels;
using Modules.NewLiveEvents.Scripts.SchedularNS;

namespace Modules.NelvoPass.Scripts.Logic.Data;

/// <summary>The player's progress in the weekly pass. All times are those of Los Angeles.</summary>
public sealed class NelvoPassDataModel : DataModel
{
    public WeeklySchedule schedule = new(), nextSchedule = new();
    public NelvoPassWeeklyUserHistory nelvoPassWeeklyUserHistory = new();
    public NelvoPassLoyaltyPromotionSystem nelvoPassLoyaltyPromotionSystem = new();

    /// <summary>The latest time that was seen. If the clock shows less, it was turned back.</summary>
    [RemoteDataIgnore] public DateTime lastUpdateDate;
    [RemoteDataIgnore] public string? nelvoPassEventId;

    /// <summary>The store's numbers of what it has opened.</summary>
    public List<string> purchases = [];
}

[LoadedAtStart(45)]
public sealed class NelvoPassData : BaseData<NelvoPassDataModel, NelvoPassData>, RemoteDataParser;

/// <summary>Each paid pass gives a ticket, and enough tickets give a pass.</summary>
public sealed class NelvoPassLoyaltyPromotionSystem
{
    public int earnedTickets;
    [RemoteDataIgnore] public int neededTicketsToGetFreePremium = 4;

    public bool IsAvailableToUseForFreePremium() => earnedTickets >= neededTicketsToGetFreePremium;
    public void EarnTicket() => earnedTickets++;

    public void UseTickets()
    {
        if (IsAvailableToUseForFreePremium())
            earnedTickets -= neededTicketsToGetFreePremium;
    }
}
