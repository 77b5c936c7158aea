using Data.DataBaseNS;
using DefaultNamespace;
using Modules.LiveEvent.Scripts;
using Modules.NelvoPass.Scripts.Logic.Data;
using Modules.NelvoPass.Scripts.Logic.Data.DataModels;
using Modules.NelvoPassPremium.Scripts.Logic;
using Modules.NewLiveEvents.Scripts.SchedularNS;
using Nelvora.Core.Contracts;
using Nelvora.Core.Ticking;
using Nelvora.Features.WeeklyPass.Reports;
using Nelvora.Features.WeeklyPass.Week;
using Nelvora.Game.LiveOps;
using Nelvora.Game.Reminders;
using Quillfen.Nelvora.Perks.Runtime;
using TimeProvider = Core.TimeProvider;

namespace Modules.NelvoPass.Scripts.Logic;

public enum NelvoPassState
{
    NotActive = 0,

    /// <summary>The player can join a new week.</summary>
    JoinState = 1,
    UnlockedNewStep = 2,

    /// <summary>The week is over, and the player gets what it still owes.</summary>
    ResultState = 3,
    Active = 4,
}

/// <summary>
/// The weekly pass: won levels bring cups, cups fill steps and then a bank. The device's clock says when a week ends.
/// Only used if <c>NelvoPassConfigData.enabled</c> is true.
/// </summary>
public sealed partial class NelvoPassController(
    IEventStage stage, PremiumPassPurchaseService premium, ITimeProvider time, IPlayerCredentialsService credentials, IPerksService perks)
    : GameService, IWeeklyPass, ILocalDataUpdate
{
    private const int NotificationId = 3000;

    public const int LifeCountOfBuyers = 8;

    private static readonly NotificationDataModel NextWeek =
        new()
        {
            notificationId = NotificationId,
            headerTextLocalizationId = "NELVO_PASS_NAME",
            bodyTextLocalizationId = "A new week begins. Win levels and fill your pass!",
        };

    /// <summary>The pass ignores daylight saving time.</summary>
    private static readonly TimeSpan FromUtc = TimeSpan.FromHours(-8);

    /// <summary>The time zone of the weeks.</summary>
    public DateTime Now => time.UtcNow.UtcToLosAngeles();
    private static NelvoPassDataModel Data => NelvoPassData.Instance.model;
    private static NelvoPassConfigDataModel Config => NelvoPassConfigData.Instance.model;

    /// <summary>The id of the current week.</summary>
    public static string EventId => WeeklyPassProducts.GenerateEventId(Data.schedule);

    /// <summary>After the clock was turned back, nothing can be saved, so nothing may be paid, either.</summary>
    private bool CanSave => Data.lastUpdateDate <= Now.AddSeconds(1);

    public LocalDataPlace Place => LocalDataPlace.WeeklyPass;
    public bool IsActive => Config.enabled && PlayerData.Progress >= Config.firstLevelToShow && CanSave;
    public bool IsPurchasedAndLive => IsActive && Week.isPurchased && Week.IsLive(Now);
    public int LifeCount => !IsPurchasedAndLive ? 0 : premium.IsPremiumPassPurchased ? premium.GetPremiumLifeCount() : LifeCountOfBuyers;
    public NelvoPassWeeklyUserHistory Week => Data.nelvoPassWeeklyUserHistory;
    public NelvoPassLoyaltyPromotionSystem Loyalty => Data.nelvoPassLoyaltyPromotionSystem;
    public PremiumPassPurchaseService Premium => premium;
    public NelvoPassAnimationDurations GetAnimationDurations() => Config.durations;
    public NelvoPassStepProgressInfo Progress =>
        Week.nelvoPassUserHistory.GetNelvoPassStepProgressInfo(
            Week.nelvoPassConfigDataModel.nelvoPassSteps, Week.nelvoPassConfigDataModel.nelvoPassBank);

    /// <summary>True if the player has opened the pass since the bank began to fill. After that, more coins in the bank aren't announced.</summary>
    public bool HasSeenBank =>
        Week.nelvoPassUserHistory is { stepsCompleted: true, nelvoPassBankUserHistory.isPopUpOpenedWhenStartNelvoBankProgress: true };

    public NelvoPassState State
    {
        get
        {
            var isFirstStillToCome = Week.schedule.startDateTime == default;
            if (!IsActive || isFirstStillToCome || Week.isCompleted)
                return NelvoPassState.NotActive;
            if (Week.IsTimeOver(Now))
                return NelvoPassState.ResultState;
            if (!Week.isJoined)
                return NelvoPassState.JoinState;
            return Week.IsUnlockedNewStep() ? NelvoPassState.UnlockedNewStep : NelvoPassState.Active;
        }
    }

    public override Task InitializeAsync()
    {
        Follow();
        UpdateRunner.SecondsUpdate += Follow;
        return Task.CompletedTask;
    }

    /// <summary>
    /// Call it after a new configuration was applied, which resets the lives to the usual values. Buyers get their additional lives again.
    /// </summary>
    public void UpdateLocalData()
    {
        // The states from the backend may contain more cups.
        premium.Follow(Week);
        if (IsPurchasedAndLive)
            GiveLives();
    }

    public override Task DeinitializeAsync()
    {
        UpdateRunner.SecondsUpdate -= Follow;
        return base.DeinitializeAsync();
    }

    /// <summary>Begins the week whose time has come, unless the last one still owes something.</summary>
    internal void Follow()
    {
        KeepFrame();
        ForgetTimeAhead();
        if (!Config.enabled || Config.startedDays.Count == 0 || !CanSave)
            return;
        var calendar = new WeeklyScheduleUpdater(
            Data.schedule, Data.nextSchedule, new WeeklyScheduler(Config.startedDays, Config.durationInHours * 60), 0, autoUpdate: false);
        calendar.OnScheduleChange += OnScheduleChange;
        calendar.Update(Now);
    }

    public void Join()
    {
        if (State != NelvoPassState.JoinState)
            return;
        Week.isJoined = true;
        Week.ClaimZeroCupsForFirstInit();
        Data.nelvoPassEventId = WeeklyPassProducts.GenerateEventId(Week.schedule);
        SaveWithPremium();
        SignalBus.Get<PassWeekJoinedSignal>().Invoke();
    }

    /// <summary>Also true after the end, as long as the player hasn't closed the week.</summary>
    public bool IsAvailableToClaimCups() =>
        State != NelvoPassState.NotActive && Week is { isJoined: true, nelvoPassUserHistory.nelvoPassBankUserHistory.collectedAll: false };

    public int TryClaimCups(int cups, DateTime losAngelesTime)
    {
        if (State == NelvoPassState.NotActive || !Week.IsLive(losAngelesTime))
            return 0;
        var taken = Week.ClaimCups(cups);
        SaveWithPremium();
        return taken;
    }

    /// <summary>
    /// Tells whether the pass may open by itself. It does so a limited number of times a week, but at every start
    /// while the player hasn't joined the week.
    /// </summary>
    public bool TryTakeTurn(bool isSessionStart)
    {
        var isFree = isSessionStart
            ? Week.currentShownCountAtSessionStart < Config.nTimesShowAtSessionStartPerEvent
            : Week.currentShownCountAtLobbyReturn < Config.nTimesShowAtLobbyReturnPerEvent;
        if (!isFree || (isSessionStart && State == NelvoPassState.JoinState))
            return isFree;
        if (isSessionStart)
            Week.currentShownCountAtSessionStart++;
        else
            Week.currentShownCountAtLobbyReturn++;
        Save();
        return true;
    }

    /// <summary>Call it when the player has seen all news.</summary>
    public void ShowedNelvoPassUserHistory()
    {
        if (!CanSave)
            return;
        Week.nelvoPassUserHistory.nelvoPassBankUserHistory.isPopUpOpenedWhenStartNelvoBankProgress = Week.nelvoPassUserHistory.stepsCompleted;
        Week.lastShownNelvoPassUserHistory = Week.nelvoPassUserHistory.Copy();
        premium.ShowSteps();
        Save();
    }

    /// <summary>Creates the week's data for reports.</summary>
    public OnlineSpecialEvent CreateOnlineSpecialEventStat(string action, string creativeTheme) => new()
    {
        eventName = "nelvo_pass",
        eventId = EventId,
        action = action,
        totalMissionsCount = Week.nelvoPassConfigDataModel.nelvoPassSteps.Count,
        startTime = Data.schedule.startDateTime - FromUtc,
        endTime = Data.schedule.endDateTime - FromUtc,
        themeName = creativeTheme,
    };

    /// <summary>Saved times can't be later than the server's present time. Such times come from a device's clock that was ahead.</summary>
    private void ForgetTimeAhead()
    {
        var now = time.ServerTimeDate.UtcToLosAngeles();
        if (CanSave || !TimeProvider.HasServerTime || Data.lastUpdateDate <= now)
            return;
        Data.lastUpdateDate = now;
        NelvoPassData.SaveData();
    }

    private void Save()
    {
        Data.lastUpdateDate = Now;
        NelvoPassData.SaveData();
    }

    /// <summary>Steps may have been completed, which the premium pass rewards, too.</summary>
    private void SaveWithPremium() => BaseData.SaveTogether(() =>
    {
        premium.Follow(Week);
        Save();
    });

    private void OnScheduleChange(WeeklySchedule schedule, WeeklySchedule next) => BaseData.SaveTogether(() =>
    {
        Data.schedule = schedule;
        Data.nextSchedule = next;
        // The player joined while the clock was ahead, so the record now belongs to the present week.
        if (Week.isJoined && !Week.schedule.IsValid(Now))
            Week.schedule = schedule;
        if (!Week.IsLive(Now))
            GenerateEvent();
        Save();
    });

    /// <summary>Replaces the old week with a new one.</summary>
    private void GenerateEvent()
    {
        Data.nelvoPassWeeklyUserHistory = NelvoPassWeeklyUserHistoryFactory.GetNelvoPassWeeklyUserHistory(Data.schedule, Config);
        premium.StartNewPremiumPass(Week);
        if (IsActive && NotificationManager.LocalNotificationsEnabled)
            SendStartedAndFinishedNotifications(Data.nextSchedule);
        SignalBus.Get<PassWeekBegunSignal>().Invoke();
    }

    private void SendStartedAndFinishedNotifications(WeeklySchedule next) =>
        new NotificationSenderWithModel(NextWeek) { LocalizationStringManipulator = new NelvoPassNotificationStringManipulator() }
            .SendNotification(next.GetRemainingSeconds(Now) - next.durationInSeconds);
}
