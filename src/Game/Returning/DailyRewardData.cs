using Data;
using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;

namespace Modules.DailyReward.Scripts;

public sealed class DailyRewardConfigDataModel : DataModel
{
    public bool isActive;

    /// <summary>The number of levels that must be won first.</summary>
    public int firstLevelToShow = 100;
    public int rewardCycleInHours = 24;
    public List<GiftData> giftDataList = [];
}

[LoadedAtStart(88), Configured("DailyRewardWelcomeBack")]
public sealed class DailyRewardConfigData : ConfigurationData<DailyRewardConfigDataModel, DailyRewardConfigData>;

public sealed class DailyRewardDataModel : DataModel
{
    /// <summary>Read from the server's clock. The next reward is due from then on.</summary>
    public DateTime lastClaimedCycleEndDateTime;
    public int cheatRewardCycleInMinutes = 1;

    /// <summary>The configuration of the running cycle; later changes of the settings don't affect it.</summary>
    public DailyRewardConfigDataModelRecord? dailyRewardConfigDataModelRecord;
}

public sealed class DailyRewardConfigDataModelRecord
{
    public DailyRewardConfigDataModel dailyRewardConfigDataModel = new();
    public int cheatRewardCycleInMinutes;
}

[LoadedAtStart(87)]
public sealed class DailyRewardData : BaseData<DailyRewardDataModel, DailyRewardData>, RemoteDataParser;
