using Analytics.GameStats;
using Data.DataBaseNS.RemoteDataNS;
using Modules.Core.Scripts.Stats;
using Nelvora.Core.StartUp;
using Nelvora.Game.Analytics;

namespace Data.DataBaseNS;

/// <summary>Lives that a level costs and that come back by themselves. Each value that is set is kept at once.</summary>
[LoadedAtStart(4, ConvertsOldData = true)]
public sealed partial class LifeSystemData : BaseData<LifeSystemModel, LifeSystemData>, RemoteDataParser, IStatReporter
{
    public static int CurrentLifeCount { get => Model.CurrentLifeCount; set => Set(ref Model.CurrentLifeCount, value); }
    public static int MaxLifeCount { get => Model.MaxLifeCount; set => Set(ref Model.MaxLifeCount, value); }
    public static int LifeRefillDurationInSeconds
    {
        get => Model.LifeRefillDurationInSeconds;
        set => Set(ref Model.LifeRefillDurationInSeconds, value);
    }
    [Configured] public static bool IsLife { get => Model.IsLife; set => Set(ref Model.IsLife, value); }
    public static int LimitlessLifeDuration { get => Model.limitlessLifeDuration; set => Set(ref Model.limitlessLifeDuration, value); }
    [Configured]
    public static int FirstLimitlessLifeDurationAsSeconds
    {
        get => Model.firstLimitlessLifeDurationAsSeconds;
        set => Set(ref Model.firstLimitlessLifeDurationAsSeconds, value);
    }
    public static string Version { get => Model.Version; set => Set(ref Model.Version, value); }
    public static DateTime RefillStartTime => Model.RefillStartTime;
    public static DateTime LimitlessLifeStartTime => Model.limitlessLifeStartTime;

    private static LifeSystemModel Model => Instance.model;

    /// <summary>
    /// The most without a pass. It doesn't go straight to <see cref="MaxLifeCount"/>: that would take away the 8 of a pass, which would
    /// make it 8 again a moment later, and new room comes filled: three lives for nothing at every start.
    /// </summary>
    public static int UsualMaxLifeCount => Model.UsualMaxLifeCount;

    /// <summary>Without this number, a section would contain 0, and players would have no lives.</summary>
    [Configured("MaxLifeCount")]
    public static void TakeUsualMaxLifeCount(int count) => Set(ref Model.UsualMaxLifeCount, count > 0 ? count : UsualMaxLifeCount);

    /// <summary>How long a life takes without a pass.</summary>
    public static int UsualRefillDurationInSeconds => Model.UsualRefillDurationInSeconds;

    /// <summary>A pass that shortens the time must be applied again after this.</summary>
    [Configured("LifeRefillDurationInSeconds")]
    public static void TakeUsualRefillDuration(int seconds) => LifeRefillDurationInSeconds = Model.UsualRefillDurationInSeconds = seconds;

    public static bool IsLivesFull() => CurrentLifeCount == MaxLifeCount;
    public static bool IsLiveEmpty() => CurrentLifeCount == 0;
    public static bool CanUseLives() => CurrentLifeCount != 0 || IsInLimitlessLife();

    // Only the first two ways to take lives spare a player with endless ones, and start the clock that brings them back.

    /// <summary>For a level that is lost or given up.</summary>
    public static void LooseLife()
    {
        if (IsInLimitlessLife())
            return;
        LooseLifeOnGameStart(Now);
        if (!IsLiveEmpty())
            return;
        GameStatsManager.LifeFinishedEvent();
        ServiceLocator.Get<MarketingAnalyticsService>()?.SendLifeFinished();
    }

    /// <summary>For a level that was left by ending the game, which the next start finds out. Lives come back from when that level began.</summary>
    public static void LooseLifeOnGameStart(DateTime levelEntranceDateTime)
    {
        if (IsInLimitlessLife())
            return;
        if (IsLivesFull())
            StartRefillingLives(levelEntranceDateTime);
        DecreaseLifeCount();
    }

    /// <summary>For lives that there is no room for any more. Never for a level.</summary>
    public static void LooseLife(int count) => CurrentLifeCount = Math.Max(CurrentLifeCount - count, 0);

    /// <summary>The same for one life.</summary>
    public static void DecreaseLifeCount() => LooseLife(1);

    /// <summary>For lives that are given, as far as there is room. Those above the maximum stay.</summary>
    public static void IncreaseLife(int count) =>
        CurrentLifeCount = Math.Max(CurrentLifeCount, Math.Min(Purse.Add(CurrentLifeCount, count), MaxLifeCount));

    /// <summary>The same for one life.</summary>
    public static void IncreaseLifeCount() => IncreaseLife(1);

    /// <summary>For lives that came back over time. Those above the maximum are gone.</summary>
    public static void ClaimLifeCounts(int count) => CurrentLifeCount = (int)Math.Clamp((long)CurrentLifeCount + count, 0, Math.Max(MaxLifeCount, 0));

    /// <summary>For all lives at once, as a gift.</summary>
    public static void GrantMaxLifeAmount()
    {
        if (!IsLivesFull())
            CurrentLifeCount = MaxLifeCount;
    }

    /// <summary>For all lives at once, bought or earned by a video: it is counted in the statistics.</summary>
    public static void RefillLife()
    {
        GameStatsManager.OnRefill();
        GrantMaxLifeAmount();
    }

    public void AddStat(Dictionary<string, object> parameters)
    {
        parameters.Add("Life", CurrentLifeCount);
        parameters.Add("isInLimitlessLife", IsInLimitlessLife());
    }
}
