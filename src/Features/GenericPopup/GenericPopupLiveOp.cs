/*
 * Runs one popup event of the backend from its start to its end. Triggers, taps on the icon and
 * pushes become actions, which Queue records in _triggerActions and hands to the action sequencer.
 * When such an action runs, ShowGenericPopupFromTrigger pauses the level, and ShowGenericPopup
 * opens the asset and waits until the view is closed. InitializeAsync must come first, because it
 * creates the view data and the model that nearly all other methods read. UpdateData brings
 * assets, time, priority and icon in line with Data, and runs at the start, after an update and
 * before a showing.
 */
using Modules.GenericPopup.Runtime.Signals;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Game.Lobby.Icons;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.LevelContinuePause.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.Network;
using Quillfen.Nelvora.TriggerResolver;

namespace Modules.GenericPopup.Runtime;

/// <summary>
/// Shows a popup of the backend at the moments that it names, from its icon in the lobby, and whenever the backend says so.
/// A trigger may come often: each has its own rhythm and its own limit.
/// </summary>
public sealed class GenericPopupLiveOp(
    ILogger logger, IAssetManager assetManager, HttpProxyFactory http, ITimeProvider timeProvider,
    IRemoteBundlesService remoteBundlesService, IIconService iconService, IActionSequencerService actionSequencerService,
    ILiveOpModelProvider<GenericPopupLiveOpModel> modelProvider, IPopupService popupService, ITriggersBus triggersBus,
    IUserInfo userInfo, IBackendConfiguration backend, IMetricsReporter metrics)
    : ScheduledLiveOp<GenericPopupLiveOpData>(logger, assetManager, metrics), ITriggerListener
{
    private const SequenceKind LobbyOrLevel = SequenceKind.Lobby | SequenceKind.Level;
    private const IconContainerType IconPlace = IconContainerType.LobbyRight;

    private readonly Listeners _signals = new();

    /// <summary>All actions that show the popup, or wait to show it.</summary>
    private readonly List<IAction> _triggerActions = [];
    /// <summary>
    /// This and _model stay null until InitializeAsync has run.
    /// </summary>
    private GenericPopupViewData _genericPopupViewData = null!;
    private GenericPopupLiveOpModel _model = null!;
    private IAsset? _popupAsset, _iconAsset;
    /// <summary>
    /// Set only while the popup is open. Triggers and taps on the icon are dropped as long as it
    /// isn't null.
    /// </summary>
    private GenericPopupView? _view;

    public override long StartTime => Data.StartDate;
    public override long EndTime => Data.EndDate ?? LiveOpsUtility.EndlessTimeStamp;

    /// <summary>
    /// With 90,500 ms left, the division gives 90 s, and the value changes again only when fewer
    /// than 90,000 ms are left. Without an end date it stays at the endless time span, which the
    /// view uses to hide its timer.
    /// </summary>
    public override void Tick()
    {
        // In whole seconds. Otherwise every view of the time would change in each frame.
        var left = Data.EndDate is { } end
            ? TimeSpan.FromSeconds((end - timeProvider.ServerTimeInMilliseconds) / 1000)
            : LiveOpsUtility.EndlessTimeSpan;
        if (_genericPopupViewData.TimeLeft.Value != left)
            _genericPopupViewData.TimeLeft.Value = left;
    }

    public void OnTriggerInvoked(string triggerName)
    {
        if (Data.DisplayTriggers.Find(entry => entry.Trigger == triggerName) is not { } trigger)
        {
            Logger.Error($"Can't find trigger {triggerName} on generic popup's {Id} data", Tag);
            return;
        }
        // While the popup is open, a trigger is dropped and not kept for later.
        if (_view != null)
            return;
        var show = new RunTaskGameAction(() => ShowGenericPopupFromTrigger(triggerName), 0);
        // The key joins event and trigger, so that two triggers of one event are counted apart:
        // event "a1" with trigger "login" gives "a1_login".
        Queue(
            LobbyOrLevel,
            new FrequencyGameAction(
                $"{Id}_{triggerName}", show, trigger.Frequency, trigger.FirstRun, trigger.Capping, _genericPopupViewData.Priority));
    }

    protected override bool ShouldWaitForAssetDownload() => string.IsNullOrEmpty(Data.Theme?.localPath);

    /// <summary>
    /// Returns null if the theme has no popup asset. An icon is only added to the required assets
    /// if one was found, so a popup without an icon can still load.
    /// </summary>
    protected override ILiveOpAssetDownloadHandler? GetAssetDownloadHandler()
    {
        UpdateAssets();
        return _popupAsset == null
            ? null
            : new RequiredAssetDownloadHandler(Id, AssetManager, _iconAsset == null ? [_popupAsset] : [_popupAsset, _iconAsset], Logger);
    }

    protected override Task<bool> InitializeAsync()
    {
        // This must exist before UpdateData, which writes the time left and the priority into it.
        _genericPopupViewData = new GenericPopupViewData(Id, Data.DynamicLocalizationList);
        _model = modelProvider.Load(Id);
        return Task.FromResult(UpdateData());
    }

    /// <summary>
    /// An update can take the popup asset away, which ends the event. Otherwise the triggers are
    /// registered anew, as their list may have changed; before the start this is left to
    /// StartAsync.
    /// </summary>
    protected override void OnDataUpdated(GenericPopupLiveOpData liveOpData)
    {
        if (!UpdateData())
        {
            End();
            return;
        }
        if (State == LiveOpEventState.Started)
            ListenToTriggers();
    }

    protected override async Task StartAsync()
    {
        // Only these two states need the backend's activation. It is awaited before any listener
        // is added, so nothing can be queued until the request is done.
        if (Data.Status is LiveOpConst.Eligible or LiveOpConst.Future)
            await Activate();
        _signals.Listen<IconClickedSignal>(OnIconClicked);
        _signals.Listen<IconShowSignal>(OnIconShown);
        _signals.Listen<GenericPopupCtaClickedSignal>((string id) => OnButton(id, GenericPopupButtonClickedSignal.Main));
        _signals.Listen<GenericPopupCloseClickedSignal>((string id) => OnButton(id, GenericPopupButtonClickedSignal.Cross));
        _signals.Listen<GenericPopupClosedSignal>(OnClosed);
        _signals.Listen<PushedLiveOpShowDataFetchedSignal>(OnPushed, Id);
        ListenToTriggers();
        // The icon is the way back to a popup that was already due. On a first run it appears
        // later, when ShowGenericPopup calls UpdateData in the started state.
        if (_model.HasTriggered && Data.DisplayIcon)
            ShowIcon();
    }

    protected override Task EndAsync()
    {
        // Signals and triggers go first, so that they can't queue a new action once CancelWaiting
        // has emptied the list.
        _signals.End();
        HideIcon();
        triggersBus.UnListen(this);
        CancelWaiting();
        _view?.CloseExternal();
        return Task.CompletedTask;
    }

    private Task Activate()
    {
        var address = new UriBuilder(backend.ApiGatewayHostName) { Path = $"api/v1/users/{userInfo.UserId}/liveops/activate" }.Uri;
        return http.Create().Post<string>(address, new { eventId = Id });
    }

    private void ListenToTriggers()
    {
        // Removes the old registration first, so that a repeated call neither doubles a trigger
        // nor keeps one that the data no longer names.
        triggersBus.UnListen(this);
        triggersBus.Listen(this, Data.DisplayTriggers.Select(static trigger => trigger.Trigger));
    }

    /// <summary>False without a popup to show.</summary>
    private bool UpdateData()
    {
        UpdateAssets();
        if (_popupAsset == null)
        {
            var names = string.Join(',', Data.Theme?.ClientAssets?.Select(static asset => asset.Name) ?? []);
            Logger.Error($"Theme asset of popup is missing for generic popup {Id}. Ending generic popup.\n{names}", Tag);
            return false;
        }
        // Sets the time at once, so that a view or an icon opened right after this doesn't show an
        // old value.
        Tick();
        _genericPopupViewData.Priority = Data.Priority ?? 0;
        if (State != LiveOpEventState.Started)
            return true;
        if (Data.DisplayIcon)
            ShowIcon();
        else
            HideIcon();
        return true;
    }

    private void UpdateAssets()
    {
        _popupAsset = Find(LiveOpConst.Popup);
        // Without a popup there is no icon either. If the new data merely lacks an icon, the last
        // one found is kept; the popup asset has no such fallback.
        _iconAsset = _popupAsset == null ? null : Find(LiveOpConst.Icon) ?? _iconAsset;
    }

    private RemoteAsset? Find(string name) =>
        Data.Theme?.ClientAssets?.Find(asset => asset.Name == name) is { } found ? remoteBundlesService.Register(found.Url).GetAsset(name) : null;

    private void ShowIcon()
    {
        if (_iconAsset != null)
            iconService.ShowIcon(_iconAsset, _genericPopupViewData, IconPlace);
    }

    private void HideIcon() => iconService.HideIcon(Id, IconPlace);

    private void OnIconShown(string id)
    {
        if (id == Id)
            SignalBus.Get<GenericPopupIconShownSignal>().Invoke(new(Data, _genericPopupViewData));
    }

    private void OnIconClicked(string id)
    {
        if (id != Id || _view != null)
            return;
        SignalBus.Get<GenericPopupIconClickedSignal>().Invoke(Id, Data, _genericPopupViewData);
        // There is no FrequencyGameAction here, so the rhythm and limit of the triggers don't hold
        // back a player who asks for the popup.
        Queue(LobbyOrLevel, new RunTaskGameAction(() => ShowGenericPopupFromTrigger(LiveOpConst.BadgeClicked), 0));
    }

    /// <summary>
    /// The push chooses the sequence itself and skips the frequency rules too. Without a priority
    /// it gets 1, while triggers get 0.
    /// </summary>
    private void OnPushed(PushedLiveOpShowPayload pushed) =>
        Queue(pushed.SequenceKind, new RunTaskGameAction(() => ShowGenericPopupFromTrigger(pushed.Reason), Data.Priority ?? 1));

    private void OnButton(string id, string button)
    {
        if (id == Id)
            SignalBus.Get<GenericPopupButtonClickedSignal>().Invoke(new(button, Data, _genericPopupViewData));
    }

    private void OnClosed(Reason reason, string id)
    {
        if (id == Id && reason == Reason.User)
            SignalBus.Get<GenericPopupClosedByUserSignal>().Invoke(new(Data, _genericPopupViewData));
    }

    private void Queue(SequenceKind where, GameAction action)
    {
        action.RequiresOnlineConnection = true;
        _triggerActions.Add(action);
        // Both handlers are attached before the action is handed over, so that even one that ends
        // at once leaves the list.
        action.Completed += Forget;
        action.Cancelled += Forget;
        actionSequencerService.AddAction(where, action);
    }

    private void CancelWaiting()
    {
        // A cancelled action removes itself, and may add others. So this uses a copy.
        foreach (var action in _triggerActions.ToArray())
            action.Cancel();
    }

    private void Forget(IAction ended) => _triggerActions.Remove(ended);

    private async Task ShowGenericPopupFromTrigger(string? source)
    {
        // Must be set before the signal, because the metrics read it from the view data.
        _genericPopupViewData.ImpressionSource = source;
        SignalBus.Get<GenericPopupTriggeredSignal>().Invoke(_genericPopupViewData);
        SignalBus.Get<LevelPauseSignal>().Invoke();
        try
        {
            await ShowGenericPopup();
        }
        finally
        {
            // This is needed even if there was nothing to show, or a paused level would never continue.
            SignalBus.Get<LevelContinueSignal>().Invoke();
        }
    }

    private async Task ShowGenericPopup()
    {
        // Comes before the checks, so that the popup counts as due even if its asset is missing or
        // it fails to open.
        _model.MarkAsShown();
        if (!UpdateData() || await popupService.ShowAsync(_popupAsset!, _genericPopupViewData) is not GenericPopupView view)
            return;
        // The event may have ended while the popup was still on its way.
        if (State is LiveOpEventState.Ending or LiveOpEventState.Ended)
        {
            view.CloseExternal();
            return;
        }
        // Set before CancelWaiting, so that a trigger that comes during the cancelling is dropped
        // and doesn't queue the popup again.
        _view = view;
        CancelWaiting();
        SignalBus.Get<GenericPopupShownSignal>().Invoke(new(_genericPopupViewData, Data));
        try
        {
            await view.UntilClosed();
        }
        finally
        {
            // Lets triggers and taps on the icon through again, even if the waiting fails.
            _view = null;
        }
    }
}
