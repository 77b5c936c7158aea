using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Promotions.Runtime;

namespace Quillfen.Nelvora.InvitePartner.Runtime;

public interface IInvitePartnerTutorialAssetsProvider
{
    /// <summary>Returns the tutorial's pages. The list is empty until the event has sent them.</summary>
    List<IAsset> GetTutorialAssets();
}

/// <summary>The lessons come with the event: one for the lobby, one for the menu, one for the popup.</summary>
public sealed class InvitePartnerTutorialAssetsProvider : GameService, IInvitePartnerTutorialAssetsProvider
{
    private List<IAsset> _tutorialAssets = [];

    public override Task InitializeAsync()
    {
        Listen<PromotionTutorialAssetsAvailableSignal>(OnAssetsAvailable);
        return Task.CompletedTask;
    }

    public List<IAsset> GetTutorialAssets() => _tutorialAssets;

    private void OnAssetsAvailable(PromotionTutorialAssetsAvailablePayload payload)
    {
        if (payload.EventType == InvitePartnerConstants.InvitePartnerTag)
            _tutorialAssets = [.. Enumerable.Range(1, InvitePartnerConstants.InvitePartnerTutorialTotalSteps).Select(step =>
                payload.RemoteBundleHandle.GetAsset($"ftue_{step:00}"))];
    }
}
