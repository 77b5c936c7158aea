using Data.DataBaseNS;
using Quillfen.Nelvora.States;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>Rewards of the game itself that the player has had, so that none is given twice.</summary>
public sealed class ClaimableClientRewardsDataModel : DataModel
{
    public Dictionary<string, ClaimedClientRewardsData>? ClaimedClientRewards = [];
}

[LoadedAtStart(98)]
public sealed class ClaimableClientRewardsData : BaseData<ClaimableClientRewardsDataModel, ClaimableClientRewardsData>;
