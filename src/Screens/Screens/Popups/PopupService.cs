/*
 * Creates a popup from an asset, gives it its data and waits until it has opened. ShowAsync checks
 * the container and loads the object; Show finds the view on it, passes the data on, and opens it.
 * A ShownPopup accompanies each call and gives back the object and the sorting order, when the
 * view closes or when showing fails. Failures are logged, counted in the metric and answered with
 * null. A container must be assigned before the first popup is shown.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Modules.UI.DynamicPopupModule.Scripts.Service;

public sealed class PopupService(IAssetManager assetManager, IMetricsReporter metricsReporter, ILogger logger) : IPopupService
{
    private readonly PopupSortingOrderAllocator _popupSortingOrderAllocator = new();
    private IPopupsContainer? _popupsContainer;

    /// <summary>
    /// Throws when there is no container yet, whereas ShowAsync answers the same case with null.
    /// </summary>
    public SceneObject PopupsContainer =>
        _popupsContainer?.Anchor ?? throw new InvalidOperationException("no popups container has been assigned yet");

    public void AssignPopupsContainer(IPopupsContainer popupsContainer) => _popupsContainer = popupsContainer;

    public async Task<IPopupView?> ShowAsync<T>(IAsset asset, T data, CancellationToken token = default)
    {
        if (_popupsContainer == null)
            return OnPopupShowFailed<T>(asset, "No container assigned");
        // Made outside the try, so that the catch can release whatever has been reached: nothing
        // yet, the object alone, or the object and its place in the order.
        var shown = new ShownPopup(assetManager, _popupSortingOrderAllocator);
        try
        {
            var result = await UIContainer.Expect(
                assetManager.InstantiateAsync(asset, new LogOptions("PopupService", LogEnabled: true, "AssetManagement"), _popupsContainer.Anchor));
            if (!result.IsSuccessful || result.Result == null)
                return OnPopupShowFailed<T>(asset, $"Asset Manager Failed to return popup, data type: {typeof(T).FullName} asset: {asset}");
            // Stored before anything else can fail, as Release can only give back an object that
            // it knows.
            shown.Instance = result.Result;
            // The game may have restarted while the popup was loading.
            if (token.IsCancellationRequested || _popupsContainer.Anchor.IsDestroyed)
            {
                // Being cancelled is no failure: the caller gets null, but no error is logged and
                // no metric is sent.
                shown.Release();
                return null;
            }
            // Awaited here and not just returned, so that errors from the data handlers or the
            // opening animation still reach the catch.
            return await Show(shown, asset, data);
        }
        catch (Exception error)
        {
            shown.Release();
            return OnPopupShowFailed<T>(asset, $"error while showing popup {asset} with data: {typeof(T).FullName}, {error} ");
        }
    }

    private async Task<IPopupView?> Show<T>(ShownPopup shown, IAsset asset, T data)
    {
        var root = shown.Instance!;
        if (root.Get<IPopupView>() is not { } view)
        {
            shown.Release();
            return OnPopupShowFailed<T>(asset, $"It is not a IPopupView, it is data type: {typeof(T).FullName} asset: {asset}");
        }
        // The data goes in before the view opens, so the popup is filled when its animation
        // starts. A popup without such a handler is shown all the same.
        root.Get<IPopupDataInitializable<T>>()?.Initialize(data);
        // Copied first, since a handler may add or remove components while it takes the data.
        foreach (var handler in root.Components.OfType<IGenericPopupDataInitializable>().ToArray())
            handler.HandleData(data);
        shown.Open(view);
        JustOpened.Mark(root);
        ReportShowMetric<T>(asset, "OK");
        await view.ShowAsync();
        return view;
    }

    private IPopupView? OnPopupShowFailed<T>(IAsset asset, string message)
    {
        logger.Error(message);
        ReportShowMetric<T>(asset, "ERROR");
        return null;
    }

    private void ReportShowMetric<T>(IAsset asset, string status) =>
        metricsReporter.Send("client_popup_show",
            new MetricDimension("source", $"{asset}"), new MetricDimension("status", status), new MetricDimension("type", typeof(T).Name));
}

/// <summary>One popup from its creation to its release. Makes sure that its object and its sorting order are released exactly once.</summary>
internal sealed class ShownPopup(IAssetManager assetManager, IPopupSortingOrderAllocator orders)
{
    private IPopupView? _view;

    public SceneObject? Instance { get; set; }

    public void Open(IPopupView view)
    {
        // Set before the calls below, so that Release also counts the popup down if one of them
        // throws after it was counted.
        _view = view;
        orders.OnPopupOpened();
        // The first popup gets 0, and a second one opened over it gets 1. The numbers start again
        // at 0 once the count of open popups is back at zero.
        view.SetCanvasOrder(orders.GetSortingOrder());
        view.OnClosed += Release;
    }

    /// <summary>
    /// Can be called from OnClosed and again from the catch in ShowAsync. Each part is cleared once
    /// it is given back, so a second call finds nothing to do; without that the count of open
    /// popups would fall too far.
    /// </summary>
    public void Release()
    {
        if (Instance is { } instance)
            assetManager.Release(instance);
        Instance = null;
        if (_view is not { } view)
            return;
        _view = null;
        view.OnClosed -= Release;
        orders.OnPopupClosed();
    }
}
