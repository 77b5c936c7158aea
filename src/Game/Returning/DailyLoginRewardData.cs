using Data.DataBaseNS.RemoteDataNS;
using Modules.Gift.Scripts;

namespace Data.DataBaseNS;

/// <summary>Gifts for coming back each day, and how far the player is in their round.</summary>
public sealed class DailyLoginRewardDataModel : DataModel
{
    [RemoteDataIgnore] public DailyLoginRewardDataModelConfig config = new();
    public DailyLoginRewardDataModelVariables variables = new();
}

public sealed class DailyLoginRewardDataModelConfig
{
    public bool isEnabled = true;

    /// <summary>The level that comes next counts.</summary>
    public int firstLevelToShow = 5;

    /// <summary>By the day of the round, beginning with 1.</summary>
    public Dictionary<int, List<GiftData>> giftDataDictionary = [];
}

public sealed class DailyLoginRewardDataModelVariables
{
    /// <summary>The day of the round that was given last.</summary>
    public int streakCount;
    public DateTime lastRewardedDay;

    /// <summary>When that day was counted, in milliseconds of any time zone. Older records lack it, and may be from a clock that ran ahead.</summary>
    public long countedAt = long.MaxValue;
}

[LoadedAtStart(20)]
public sealed class DailyLoginRewardData : BaseData<DailyLoginRewardDataModel, DailyLoginRewardData>, RemoteDataParser
{
    [Configured("DailyLoginRewardDataModelConfig")]
    public static DailyLoginRewardDataModelConfig Config { get => Instance.model.config; set => Set(ref Instance.model.config, value); }
    public static DailyLoginRewardDataModelVariables Variables { get => Instance.model.variables; set => Set(ref Instance.model.variables, value); }

    /// <summary>A booster that the player doesn't know yet is given in coins.</summary>
    public static Dictionary<int, List<GiftData>> GetGiftDataDictionary() =>
        Config.giftDataDictionary.ToDictionary(static day => day.Key, static day => GiftManager.ConvertGiftDataToLockedBoosterGiftDatas(day.Value));
}
