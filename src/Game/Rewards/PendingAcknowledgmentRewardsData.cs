using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;

namespace Quillfen.Nelvora.PendingRewards.Data;

/// <summary>Rewards of the backend that the player has taken, and of which the backend doesn't know yet.</summary>
public sealed class PendingAcknowledgmentRewardsDataModel : DataModel
{
    public List<string>? RewardsIdentifiers = [];
}

[LoadedAtStart(95)]
public sealed class PendingAcknowledgmentRewardsData : BaseData<PendingAcknowledgmentRewardsDataModel, PendingAcknowledgmentRewardsData>, RemoteDataParser;
