/*
 * Carries the identifiers of rewards awaiting acknowledgment and the claimed client rewards
 * between their two data models and the record of the domain "pendingRewards". Writing copies both
 * collections and turns null into empty; reading hands the record's collections to the models.
 */
using Quillfen.Nelvora.PendingRewards.Data;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.States;

/// <summary>Namespace "pendingRewards".</summary>
public sealed class PendingRewardsStateData : State
{
    public List<string>? PendingAckIds { get; set; }
    public Dictionary<string, ClaimedClientRewardsData>? ClaimedClientRewards { get; set; }
}

public sealed class PendingRewardsState : StateServiceBase<PendingRewardsStateData>
{
    /// <summary>
    /// Public, so that other code can refer to this domain without repeating the text.
    /// </summary>
    public const string Name = "pendingRewards";

    public PendingRewardsState(ILogger logger) : base(logger) =>
        DataModelScope = [typeof(PendingAcknowledgmentRewardsDataModel), typeof(ClaimableClientRewardsDataModel)];

    public override string Domain => Name;
    public override bool IsMigratedFromLegacy => true;

    protected override PendingRewardsStateData SerializeInternal(IDataModelProvider provider) => new()
    {
        PendingAckIds = [.. provider.Get<PendingAcknowledgmentRewardsDataModel>()!.RewardsIdentifiers ?? []],
        ClaimedClientRewards = new(provider.Get<ClaimableClientRewardsDataModel>()!.ClaimedClientRewards ?? []),
    };

    protected override void Deserialize(PendingRewardsStateData data, IDataModelProvider provider)
    {
        // Both collections become the models' own without a copy, so whoever holds the record must
        // not change it afterwards. A null passes through and is written as empty the next time.
        provider.Get<PendingAcknowledgmentRewardsDataModel>()!.RewardsIdentifiers = data.PendingAckIds;
        provider.Get<ClaimableClientRewardsDataModel>()!.ClaimedClientRewards = data.ClaimedClientRewards;
    }
}
