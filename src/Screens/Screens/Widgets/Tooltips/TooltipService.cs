/*
 * Opens tooltips when a signal asks for them, and closes them on a signal, on a press outside or
 * when their time is up. Show picks the slot: the main one if it is free, else the child's, whose
 * former view is closed first. Both ways lead through LoadTooltip, whose loading flag keeps other
 * requests and closings out while a view is on its way. Tick checks for presses and for the time
 * limit.
 */
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Engine.Inputs;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime.Signals;

namespace Quillfen.Nelvora.Tooltip.Runtime;

/// <summary>Shows one tooltip at a time, and at most one more that belongs to it.</summary>
public sealed class TooltipService(IPopupService popupService, ILogger logger) : GameService, ITickable
{
    /// <summary>
    /// Counted from the last view that loaded, so a child tooltip gives its parent the full time
    /// again.
    /// </summary>
    private const double TooltipCloseTime = 5;

    private PopupViewBase? _tooltipView, _childTooltipView;
    private double _popupOpenedTime;
    private bool _isTooltipLoading;

    private static double Now => GameHost.Current.Clock.Now;

    public override Task InitializeAsync()
    {
        Listen<ShowTooltipSignal>(ShowTooltip);
        Listen<CloseTooltipSignal>(CloseTooltip);
        return Task.CompletedTask;
    }

    public void ShowTooltip(ShowTooltipSignalPayload payload) => Show(payload).Forget();

    public void CloseTooltip()
    {
        // While a view loads, closing is ignored, even for a tooltip that is already open.
        if (_isTooltipLoading || !_tooltipView.Alive())
            return;
        _tooltipView.Close();
        if (_childTooltipView.Alive())
            _childTooltipView.Close();
        // With both fields empty, the next Show fills the main slot again and not the child's.
        _tooltipView = null;
        _childTooltipView = null;
    }

    public void Tick()
    {
        if (!_tooltipView.Alive())
            return;
        // A press inside either view keeps both open, even if the time is up in that same frame.
        if (PressedPoint() is { } point && Now >= _popupOpenedTime)
        {
            if (!_tooltipView.PressedWithinBounds(point) && !(_childTooltipView.Alive() && _childTooltipView.PressedWithinBounds(point)))
                CloseTooltip();
        }
        else if (Now - _popupOpenedTime >= TooltipCloseTime)
            CloseTooltip();
    }

    private async Task Show(ShowTooltipSignalPayload payload)
    {
        // A request that comes during loading is dropped, not kept for later.
        if (_isTooltipLoading)
            return;
        if (payload.ShouldCloseOthers)
            CloseTooltip();
        if (!_tooltipView.Alive())
        {
            _tooltipView = await LoadTooltip(payload);
            return;
        }
        if (_childTooltipView.Alive())
            await _childTooltipView.CloseAsync();
        // While the old tooltip closed, another one may have been requested. Only one of them can be shown.
        if (_isTooltipLoading)
            return;
        _childTooltipView = await LoadTooltip(payload);
    }

    private async Task<PopupViewBase?> LoadTooltip(ShowTooltipSignalPayload payload)
    {
        _isTooltipLoading = true;
        PopupViewBase? view;
        try
        {
            view = await popupService.ShowAsync(payload.Asset, payload.TooltipData, payload.Token) as PopupViewBase;
        }
        finally
        {
            // Cleared even when loading throws, or no tooltip could open again. It must also come
            // before the CloseTooltip below, which does nothing while the flag is set.
            _isTooltipLoading = false;
        }
        if (payload.Token.IsCancellationRequested)
        {
            view?.Close();
            CloseTooltip();
            return null;
        }
        if (view == null)
            logger.Error($"Tooltip can't be loaded {payload.Asset}. therefor user won't see a tooltip.");
        else
            _popupOpenedTime = Now;
        return view;
    }

    private static System.Numerics.Vector2? PressedPoint()
    {
        foreach (var touch in GameHost.Current.Part<TouchInput>().Touches)
        {
            if (touch.Phase == TouchPhase.Began)
                return touch.Position;
        }
        return null;
    }
}

[RootInstaller]
public sealed class TooltipInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<TooltipService>().AsInterfaces().Single();
}
