/*
 * Chooses the strategy that supplies a promotion's pictures and popups, and hands it the current
 * theme. Update takes the strategy passed as known or builds one, and Remote works out from the
 * config which kinds of asset it handles. No strategy is stored here, so the caller must keep the
 * result and pass it in again.
 */
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.AssetManagement.Utilities;
using Quillfen.Nelvora.LiveOps.Runtime;

namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>Finds the pictures and popups that a promotion's theme names.</summary>
public sealed class PromotionPresentations(
    IRemoteBundlesService bundles, PromotionsRemoteSpriteConfig sprites, IAssetManager assets, IMetricsReporter metrics, ILogger logger)
{
    /// <summary>Decides only once whether a promotion uses one of the game's popups.</summary>
    public IPromotionPresentationHandlingStrategy Update(IPromotionPresentationHandlingStrategy? known, string id, PromotionLiveOpConfig data)
    {
        var theme = data.Theme!;
        // A known strategy keeps the kinds it was built with; a later theme reaches it through
        // UpdateAssets below.
        var presentation = known ?? (string.IsNullOrEmpty(theme.localPath)
            ? Remote(id, data) : new FallbackPresentationStrategy(Remote(id, data), new LocalPopupOnlyAssetsHandler(), assets, metrics));
        presentation.UpdateAssets(theme, bundles);
        if (presentation is RemoteAssetsHandler && presentation.TryGetTutorialAssets(out var tutorial))
            SignalBus.Get<PromotionTutorialAssetsAvailableSignal>().Invoke(new(data.Type, tutorial));
        return presentation;
    }

    private RemoteAssetsHandler Remote(string id, PromotionLiveOpConfig data)
    {
        var kinds = RemoteAssetsHandlerType.Popup;
        if (data.DisplayIcon)
            kinds |= RemoteAssetsHandlerType.Badge;
        // Names are tested before the address, so an info asset that is a sprite adds InfoPopup
        // and not Sprites. With DisplayIcon set and one other sprite, the result is Popup, Badge
        // and Sprites.
        foreach (var asset in data.Theme?.ClientAssets ?? [])
        {
            if (asset.Name == LiveOpConst.Info)
                kinds |= RemoteAssetsHandlerType.InfoPopup;
            else if (asset.Name == RemoteAssetsHandler.TutorialAsset)
                kinds |= RemoteAssetsHandlerType.Ftue;
            else if (RemoteContentUtilities.GetRemoteAssetType(asset.Url) == RemoteAssetType.Sprite)
                kinds |= RemoteAssetsHandlerType.Sprites;
        }
        return new(id, kinds, assets, logger, sprites);
    }
}
