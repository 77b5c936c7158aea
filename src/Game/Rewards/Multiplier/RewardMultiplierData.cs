using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;

namespace Modules.RewardMultiplier;

/// <summary>A while in which levels give twice as much. The earliest date means "never".</summary>
public sealed class RewardMultiplierDataModel : DataModel
{
    public DateTime lastUsedDateTime, endDateTime;
}

[LoadedAtStart(62)]
public sealed class RewardMultiplierData : BaseData<RewardMultiplierDataModel, RewardMultiplierData>, RemoteDataParser;
