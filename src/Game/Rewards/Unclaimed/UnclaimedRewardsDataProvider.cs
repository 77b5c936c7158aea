using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.CollectedRewards.Runtime.Data;

namespace Quillfen.Nelvora.CollectedRewards.Runtime;

/// <summary>How rewards that were left behind are shown.</summary>
public sealed class UnclaimedRewardsDataProvider
{
    public IAsset unclaimedRewardsPopUpAsset { get; init; } = new ResourceAsset(UnclaimedRewardsPopUpView.Address);

    public UnclaimedRewardsEventKeys achievementKeys { get; init; } = Words("Missions are over!", "You earned it. It's yours!");
    public UnclaimedRewardsEventKeys invitePartnerKeys { get; init; } = Words("Well done, partners!", "You and your friends earned this.");

    /// <summary>Returns null for an event without texts of its own.</summary>
    public UnclaimedRewardsEventKeys? GetEventKeys(string eventType) => eventType switch
    {
        "achievements" => achievementKeys,
        "invite_partner" => invitePartnerKeys,
        _ => null,
    };

    /// <param name="name">The event's name: the key of a text.</param>
    public static UnclaimedRewardsEventKeys KeysOf(string name) => Words(name, "Here is what you won!");

    private static UnclaimedRewardsEventKeys Words(string title, string subTitle) => new(title, title, subTitle, subTitle);
}
