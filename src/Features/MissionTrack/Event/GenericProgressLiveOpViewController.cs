/*
 * Turns the asset list of a theme into an icon, a track popup and an info popup, and shows
 * progress on them. TryUpdateAsset has to succeed first, because ShowIcon and the popups use the
 * assets it finds. ShowIcon then keeps the icon view in _iconView, and the progress methods play
 * on that view until HideIcon lets go of it. Two flags, one for each popup, turn away requests
 * while it is open.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Game.LevelScreens.Fail;
using Nelvora.Game.Lobby.Icons;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Data;
using static Quillfen.Nelvora.GenericProgressLiveOp.Runtime.GenericProgressLiveOpConst;

namespace Quillfen.Nelvora.GenericProgressLiveOp.Runtime;

/// <summary>Shows one event to the player, with the icon and popups of its theme.</summary>
public sealed class GenericProgressLiveOpViewController(
    IRemoteBundlesService bundles, IAssetManager assetManager, IPopupService popups, IIconService icons, ILogger logger)
{
    private const string Tag = GenericProgressConst.GPE;
    private static readonly LogOptions Log = new(nameof(GenericProgressLiveOpViewController), LogEnabled: true, "AssetManagement");

    private GenericProgressIconView? _iconView;
    private IAsset? _popup, _icon, _info, _areYouSure;
    private bool _isPopupDisplayed, _isInfoPopupDisplayed;

    public string Id { get; set; } = "";
    public IAsset? AreYouSureV2Asset { get; private set; }

    /// <summary>Everything that must be loaded before the event begins. Null without an icon or a popup.</summary>
    public List<IAsset>? Assets { get; private set; }

    public bool TryUpdateAsset(List<LiveOpThemeAssetData>? clientAssets)
    {
        _popup = GetAsset(clientAssets, POPUP);
        _icon = GetAsset(clientAssets, ICON);
        // A track can't be shown without both, so one missing name drops the other as well and
        // leaves Assets null, which GenericProgressLiveOp takes as a reason to end or not to
        // start.
        if (_popup == null || _icon == null)
        {
            _popup = null;
            _icon = null;
            _info = null;
            Assets = null;
            logger.Error(
                $"theme assets are missing for gpe {Id}. Ending event.\n{string.Join(',', clientAssets?.Select(static asset => asset.Name) ?? [])}",
                Tag);
            return false;
        }
        _info = GetAsset(clientAssets, INFO);
        _areYouSure = GetAsset(clientAssets, ARE_YOU_SURE);
        AreYouSureV2Asset = GetAsset(clientAssets, ARE_YOU_SURE_V2);
        // The three optional assets join only if the theme names them: OfType leaves out the
        // nulls. A theme with popup, icon and info gives a list of three.
        Assets = [_popup, _icon, .. ((IAsset?[])[_info, _areYouSure, AreYouSureV2Asset]).OfType<IAsset>()];
        return true;
    }

    /// <summary>
    /// Takes the first entry with exactly this name and registers its bundle's address before
    /// asking for the asset. Null if the list is null or has no such name.
    /// </summary>
    public IAsset? GetAsset(List<LiveOpThemeAssetData>? clientAssets, string name) =>
        clientAssets?.Find(asset => asset.Name == name) is { } found ? bundles.Register(found.Url).GetAsset(name) : null;

    /// <summary>
    /// Null for a missing or empty list, but an empty list if no entry has both an address and a
    /// name.
    /// </summary>
    public List<IAsset>? GetOptionalAssets(List<LiveOpThemeAssetData>? assets) => assets is not { Count: > 0 }
        ? null
        : [
            .. assets.Where(static asset => asset is { Url.Length: > 0, Name.Length: > 0 })
                .Select(asset => bundles.Register(asset.Url).GetAsset(asset.Name))];

    public async Task<GenericProgressIconView?> ShowIcon(GenericProgressLiveOpViewData viewData, IconContainerType containerType) =>
        _iconView = await icons.ShowIcon(_icon, viewData, containerType) as GenericProgressIconView;

    public void HideIcon(IconContainerType containerType)
    {
        // Cleared first, so progress calls that arrive while the icon is being hidden find no view
        // and do nothing.
        _iconView = null;
        icons.HideIcon(Id, containerType).Forget();
    }

    public bool CanShowIconProgress(GenericProgressViewData? viewData) => _iconView?.CanShowProgress(viewData) == true;

    public async Task HandleIconProgress(GenericProgressViewData? viewData)
    {
        if (!CanShowIconProgress(viewData))
            return;
        // Waits for the icon to finish, so the shown signal and the caller's next step come after
        // the animation.
        await _iconView!.ShowProgress(viewData);
        SignalBus.Get<GenericProgressShownSignal>().Invoke(Id, ICON);
    }

    /// <summary>Only shows the track at rest.</summary>
    public void ShowIconIdleProgress(GenericProgressViewData? viewData)
    {
        if (viewData is { ProgressSteps: [var rest, ..] })
            _iconView?.ShowProgress(new GenericProgressViewData([rest])).Forget();
    }

    /// <summary>Shows the popup. Completes when it has been closed.</summary>
    public async Task ShowGenericProgressPopup(string source, GenericProgressLiveOpViewData viewData, GenericProgressViewData? progress)
    {
        // The second caller returns at once and doesn't wait for the open popup to close.
        if (_isPopupDisplayed)
            return;
        viewData.ImpressionSource = source;
        if (await popups.ShowAsync(_popup!, viewData) is not GenericProgressPopupView popup)
        {
            logger.Error($"Can't open popup, {_popup}", Tag);
            return;
        }
        // The player may have closed it while it opened.
        if (popup.IsClosed)
            return;
        _isPopupDisplayed = true;
        try
        {
            // Isn't awaited, so the player can close the popup while the track is still playing;
            // the method then goes on from UntilClosed.
            popup.ShowProgress(progress).Forget();
            SignalBus.Get<GenericProgressShownSignal>().Invoke(Id, POPUP);
            await popup.UntilClosed();
        }
        finally
        {
            _isPopupDisplayed = false;
        }
    }

    public async Task ShowGenericProgressInfoPopup(string impressionSource, GenericProgressLiveOpViewData viewData)
    {
        if (_isInfoPopupDisplayed)
            return;
        if (_info == null)
        {
            logger.Error($"Can't open info popup since info asset is null, {Id}", Tag);
            return;
        }
        // A second tap comes while the first one's popup is still on its way.
        _isInfoPopupDisplayed = true;
        try
        {
            viewData.ImpressionSource = impressionSource;
            if (await popups.ShowAsync(_info, viewData) is { } popup)
                await popup.UntilClosed();
            else
                logger.Error($"Can't open info popup, {_info}, {Id}", Tag);
        }
        finally
        {
            _isInfoPopupDisplayed = false;
        }
    }

    /// <summary>
    /// Null if the theme brings no areYouSure asset; nothing is loaded in that case.
    /// </summary>
    public async Task<AreYouSureAssets?> GetAreYouSureAssets() =>
        _areYouSure == null ? null : (await assetManager.LoadAssetAsync<AreYouSureAssets>(_areYouSure, Log)).Result;
}
