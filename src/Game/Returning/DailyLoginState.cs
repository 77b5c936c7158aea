using Data.DataBaseNS;

namespace Quillfen.Nelvora.States;

/// <summary>Namespace "dailyLogin".</summary>
public sealed class DailyLoginStateData : State
{
    public int StreakCount { get; set; }

    /// <summary>In ticks: the same date, wherever the other device is.</summary>
    public long LastRewardedDay { get; set; }
    public long CountedAt { get; set; } = long.MaxValue;
}

/// <summary>Shares the daily gifts between devices: a player with two devices gets one gift a day, and both go on with the same week.</summary>
public sealed class DailyLoginState : StateServiceBase<DailyLoginStateData>
{
    public DailyLoginState(ILogger logger) : base(logger) => DataModelScope = [typeof(DailyLoginRewardDataModel)];

    public override string Domain => "dailyLogin";
    public override bool IsMigratedFromLegacy => false;

    protected override DailyLoginStateData SerializeInternal(IDataModelProvider provider)
    {
        var week = provider.Get<DailyLoginRewardDataModel>()!.variables;
        return new() { StreakCount = week.streakCount, LastRewardedDay = week.lastRewardedDay.Ticks, CountedAt = week.countedAt };
    }

    protected override void Deserialize(DailyLoginStateData data, IDataModelProvider provider) =>
        provider.Get<DailyLoginRewardDataModel>()!.variables = new()
        {
            streakCount = data.StreakCount,
            lastRewardedDay = new(data.LastRewardedDay),
            countedAt = data.CountedAt,
        };
}
