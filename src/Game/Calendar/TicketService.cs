using Analytics.GameStats;
using Core.Analytics;
using Core.NewInitializationFlow;
using Data;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.Core.Scripts.Stats;
using Modules.Gift.Scripts;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Perks.Runtime;

namespace Nelvora.Game.Calendar;

/// <summary>Sent just before the player gets the ticket.</summary>
public sealed class TicketEarnedSignal : Signal<InventoryUpdateReason>;
public sealed class TicketsFinishedSignal : Signal;

/// <summary>Data about the daily puzzle for reports, in addition to the player's tickets.</summary>
public interface IDailyPuzzleStanding
{
    string AnalyticsGameState { get; }
    int GetAdsWatched();

    /// <summary>Null while no puzzle runs.</summary>
    DailyPuzzleMission? Mission { get; }

    /// <summary>Tells how far the player is in the month, if one runs.</summary>
    IAnalyticsEvent AddDailyPuzzleMissionParams(IAnalyticsEvent stat);
}

/// <summary>The player's progress to the month's next prize.</summary>
/// <param name="Index">Which of the month's prizes it is, from 0.</param>
/// <param name="Target">How many days have to be won since the last prize.</param>
/// <param name="Current">How many of them are won.</param>
/// <param name="Accumulated">All won days of the month.</param>
public sealed record DailyPuzzleMission(int Index, int Target, int Current, int Accumulated)
{
    public IAnalyticsEvent AddTo(IAnalyticsEvent stat) => stat
        .AddParam("current_mission_index", Index)
        .AddParam("mission_target", Target)
        .AddParam("current_points_in_mission", Current)
        .AddParam("accumulated_points", Accumulated);
}

/// <summary>Provides the tickets' settings and perk, and reports their use.</summary>
public sealed class TicketService(MarketingAnalyticsService marketing, IDailyPuzzleStanding? puzzle = null) : GameService, IConfigurationHolder
{
    public override Task InitializeAsync()
    {
        Listen<PerkActivatedSignal>(AddTicket, PerkType.AdditionalTicketDailyPuzzle);
        Listen<PerkDeactivatedSignal>(RemoveTicket, PerkType.AdditionalTicketDailyPuzzle);
        Listen<TicketEarnedSignal>(SendEarnedEvent);
        Listen<TicketsFinishedSignal>(ReportFinished);
        return Task.CompletedTask;
    }

    public void InitializeConfig(GameConfig config, IConfigDefaultsService defaults) =>
        BlueHeartsSystemData.InitializeSettingConfig(config.DailyPuzzleSettings);

    private static void AddTicket() => BlueHeartsSystemData.SetActiveAdditionalLives(1);
    private static void RemoveTicket() => BlueHeartsSystemData.SetActiveAdditionalLives(0);

    private void ReportFinished()
    {
        GameStatsManager.BlueLifeFinishedEvent();
        marketing.SendLifeFinished();
    }

    private void SendEarnedEvent(InventoryUpdateReason reason)
    {
        var payload = InventoryUpdatePayload.CreateInventoryUpdate(reason, isWithCachedDefaults: false);
        payload.AddExtraInfoStreaming("game_state", puzzle?.AnalyticsGameState);
        payload.AddExtraInfoStreaming("tickets", BlueHeartsSystemData.CurrentBlueLifeCount);
        payload.AddExtraInfoStreaming("ads_watched", puzzle?.GetAdsWatched() ?? 0);
        if (puzzle?.Mission is { } mission)
        {
            payload.AddExtraInfoStreaming("mission_target", mission.Target);
            payload.AddExtraInfoStreaming("current_points_in_mission", mission.Current);
        }
        InventoryUpdateCommand.Execute(InventoryUpdateRequest.Create(new GiftData(1, 0, GiftType.Ticket), payload), productId: null);
    }
}
