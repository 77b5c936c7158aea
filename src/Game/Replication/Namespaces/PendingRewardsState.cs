using Modules.Gift.Scripts;
using Quillfen.Nelvora.PendingRewards.Data;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.States;

/// <summary>Namespace "pendingRewards".</summary>
public sealed class PendingRewardsStateData : State
{
    public List<string>? PendingAckIds { get; set; }
    public Dictionary<string, ClaimedClientRewardsData>? ClaimedClientRewards { get; set; }

    /// <summary>Missing in older records: then the device keeps its own.</summary>
    public List<GiftedPack>? GiftedPacks { get; set; }
}

public sealed class PendingRewardsState : StateServiceBase<PendingRewardsStateData>
{
    public PendingRewardsState(ILogger logger) : base(logger) =>
        DataModelScope = [typeof(PendingAcknowledgmentRewardsDataModel), typeof(ClaimableClientRewardsDataModel), typeof(GiftedPacksModel)];

    public override string Domain => "pendingRewards";
    public override bool IsMigratedFromLegacy => true;

    protected override PendingRewardsStateData SerializeInternal(IDataModelProvider provider) => new()
    {
        PendingAckIds = [.. provider.Get<PendingAcknowledgmentRewardsDataModel>()!.RewardsIdentifiers ?? []],
        ClaimedClientRewards = new(provider.Get<ClaimableClientRewardsDataModel>()!.ClaimedClientRewards ?? []),
        GiftedPacks = [.. provider.Get<GiftedPacksModel>()!.packs],
    };

    protected override void Deserialize(PendingRewardsStateData data, IDataModelProvider provider)
    {
        provider.Get<PendingAcknowledgmentRewardsDataModel>()!.RewardsIdentifiers = data.PendingAckIds;
        provider.Get<ClaimableClientRewardsDataModel>()!.ClaimedClientRewards = data.ClaimedClientRewards;
        if (data.GiftedPacks is { } packs)
            provider.Get<GiftedPacksModel>()!.packs = packs;
    }
}
