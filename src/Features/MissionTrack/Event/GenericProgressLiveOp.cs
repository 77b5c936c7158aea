/*
 * Runs one mission track from activation to the last prize. StartAsync activates the event if
 * needed, builds controllers, model and view data, shows the icon and only then listens to clicks
 * and triggers. From there Tick, triggers and icon clicks queue badge, popup and prize actions in
 * the sequencer, and these read the progress when they run. HandleEventEnded claims the prizes and
 * calls End, and EndAsync takes the listeners, icon and warnings down again. _popupAction keeps
 * the popup to one at a time, and _waitForEndSequence keeps the time-up sequence from being queued
 * twice.
 */
using Nelvora.Game.LiveOps;
using Nelvora.Game.Lobby.Icons;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.TriggerResolver;
using static Quillfen.Nelvora.GenericProgressLiveOp.Runtime.GenericProgressLiveOpConst;

namespace Quillfen.Nelvora.GenericProgressLiveOp.Runtime;

/// <summary>
/// An event with a track of missions. The backend counts; here the player sees it, takes the rewards, and is warned before something
/// is lost. It is over when its time is up, or when the player has come to the end of the track.
/// </summary>
public sealed class GenericProgressLiveOp(
    ILogger logger, IAssetManager assets, IMetricsReporter metrics, ITimeProvider time, IActionSequencerService sequencer,
    IActionBatcher batcher, ITriggersBus triggers, ILiveOpModelProvider<GenericProgressLiveOpModel> models,
    IGenericProgressService progress, ILiveOpsActivationService activation, IGenericProgressRewardsService missionRewards,
    ILiveOpsRewardsService rewards, ILiveOpsService liveOps, IAreYouSureService areYouSure, IOfflineService offline,
    GenericProgressWarnings warnings, GenericProgressLiveOpViewController view)
    : ScheduledLiveOp<GenericProgressLiveOpData>(logger, assets, metrics), ITriggerListener, IActivationScheduledLiveOp
{
    private const float PatienceSeconds = 60;
    private new const string Tag = GenericProgressConst.GPE;

    private static readonly GenericProgressLiveOpSettings UsualSettings = new();

    private readonly Listeners _signals = new();
    private GenericProgressLiveOpModel? _model;
    private GenericProgressLiveOpViewData? _viewData;
    private IGenericProgressController? _popupController, _badgeController;
    private GenericProgressAreYouSureController? _warning;
    private GenericProgressAreYouSureAchievement? _achievement;

    /// <summary>Waits for its turn, or is shown.</summary>
    private GameAction? _popupAction;

    /// <summary>True if the player has seen that the time is up.</summary>
    private bool _waitForEndSequence;

    public override long StartTime => Data.StartDate;

    /// <summary>Until then, a player who is in the event can still see how it has ended.</summary>
    public override long EndTime => Data.Settings?.PopupExpiration ?? Data.EndDate;
    public bool Started => Data.Status == LiveOpConst.Active;
    public bool HasCollectionTimeOver => time.ServerTimeInMilliseconds >= Data.EndDate;
    public bool HasCompletedAllMissions => progress.HasCompletedAllMissions(Id);
    /// <summary>
    /// Either reason is enough. A player who completes the track early ends it before EndDate, but
    /// UpdateTimeLeft watches the time alone, so that case is picked up in HandleGameActions or
    /// after a popup.
    /// </summary>
    public bool HasEventEnded => HasCollectionTimeOver || HasCompletedAllMissions;

    private GenericProgressLiveOpSettings Settings => Data.Settings ?? UsualSettings;
    private int Priority => Data.Priority ?? GenericProgressLiveOpRegistry.FirstPriority;
    private string EventName => Data.EventId ?? Id;

    private bool IsRunning => State is LiveOpEventState.Starting or LiveOpEventState.Started;

    /// <summary>The player hasn't seen it yet, and hasn't won anything on it.</summary>
    private bool FirstAppearance => IsRunning && _model is { HasFirstAppearance: true } && Latest is { CurrentAmount: 0 };

    /// <summary>The state in the list of events can be older than one that the backend has sent since.</summary>
    private GenericProgressStateData? Latest => progress.GetData(Id)?.State ?? Data.State;
    private bool ShouldOpenPopupAutomatically => State == LiveOpEventState.Started && HasEventEnded && _model is { HasShownEndPopup: false };

    public override void Tick() => UpdateTimeLeft();

    public void OnTriggerInvoked(string triggerName)
    {
        if (_waitForEndSequence || State != LiveOpEventState.Started)
            return;
        if (Data.DisplayTriggers.Exists(trigger => trigger.Trigger == triggerName))
            HandleGameActions(triggerName);
        else
            Logger.Error($"Can't find trigger {triggerName} on event's {Id} data", Tag);
    }

    protected override bool ShouldWaitForAssetDownload() => true;

    /// <summary>
    /// The id comes first, because TryUpdateAsset names it in its error. TryUpdateAsset also fills
    /// view.Assets, which the handler below takes as required; the next sub-event's assets are
    /// passed as optional ones.
    /// </summary>
    protected override ILiveOpAssetDownloadHandler GetAssetDownloadHandler()
    {
        view.Id = Id;
        view.TryUpdateAsset(Data.Theme?.ClientAssets);
        return new RequiredAndOptionalAssetDownloadHandler(
            Id, AssetManager, view.Assets, view.GetOptionalAssets(Data.NextSubEventTheme?.ClientAssets), Logger);
    }

    protected override Task<bool> InitializeAsync()
    {
        UpdateProgress(new GenericProgressData { State = Data.State, Config = Data.Config });
        return Task.FromResult(view.Assets != null);
    }

    protected override void OnDataUpdated(GenericProgressLiveOpData liveOpData)
    {
        UpdateProgress(new GenericProgressData { State = Data.State, Config = Data.Config });
        if (!view.TryUpdateAsset(Data.Theme?.ClientAssets))
            End();
        UpdateTimeLeft();
    }

    protected override async Task StartAsync()
    {
        if (!await EligibleToStart())
            throw new InvalidOperationException($"GPE event unable to start, status : {Data.Status}, id: {Id}");
        // Comes before KeepState is subscribed, so the update signal that InitializeLiveOp sends
        // doesn't come back here as a new state.
        InitializeLiveOp();
        _signals.Listen<GenericProgressDataUpdatedSignal>(KeepState);
        if (!await TryShowGenericProgressIcon())
        {
            Logger.Error($"Can't show icon for GPE event, id: {Id}, status : {Data.Status}", Tag);
            End();
            return;
        }
        if (FirstAppearance)
            AddPopupActionSequencer(FTUE);
        SignalBus.Get<GenericProgressIconShownSignal>().Invoke(Id);
        _signals.Listen<IconClickedSignal>(OnIconClick);
        _signals.Listen<GenericProgressInfoButtonClickedSignal>(OnInfoClick);
        _signals.Listen<GenericProgressPopupShownSignal>(OnPopupShown);
        _signals.Listen<GenericProgressIconViewEnableSignal>(OnUpdateIconViewSignal);
        triggers.Listen(this, Data.DisplayTriggers.Select(static trigger => trigger.Trigger));
        _warning?.LoadAsset();
    }

    protected override Task EndAsync()
    {
        _signals.End();
        triggers.UnListen(this);
        // An open popup stays until the player closes it.
        if (_popupAction is { IsRunning: false })
            _popupAction.Cancel();
        view.HideIcon(Settings.IconContainerType);
        _popupController?.Deinitialize();
        _badgeController?.Deinitialize();
        if (_warning != null)
            warnings.Remove(_warning);
        if (_achievement != null)
            areYouSure.UnRegisterToContentFlow(_achievement);
        // If the game slept through the end, or the event was withdrawn, the player sees no popup, since the list of events no longer has the track.
        // A track that only failed, such as without its pictures, isn't over: its prizes wait.
        if (HasEventEnded || !liveOps.IsEventActive(Id))
            sequencer.AddPrize(
                SequenceKind.Lobby, () => new RunTaskGameAction(() => rewards.ClaimAllRewardsOfEvent(Id), EventPopupAction.PrizePriority));
        // An event that stops before it is over is not deactivated and keeps its model, so the
        // marks of what the player has seen survive. Only a finished one gets past this line,
        // loses its stored data and is reported as completed.
        if (!HasEventEnded)
            return Task.CompletedTask;
        _model?.Delete(Id);
        activation.DeactivateLiveOps(Id, Data.ParentEventId, completed: true);
        SignalBus.Get<GenericProgressDeactivatedSignal>().Invoke(Id);
        return Task.CompletedTask;
    }

    private async Task<bool> TryShowGenericProgressIcon()
    {
        if (await view.ShowIcon(_viewData!, Settings.IconContainerType) == null)
            return false;
        await view.HandleIconProgress(BadgeProgress());
        return true;
    }

    private void UpdateProgress(GenericProgressData data)
    {
        data.Analytics = GenericProgressAnalyticsUtility.GetDefaultLiveOpsAnalytics(Data);
        progress.SetData(data);
    }

    /// <summary>
    /// Only an event that is Eligible or Future must be activated first; with another status, such
    /// as Active, that step is skipped. VerifyData comes last, because the answer to the activation
    /// may have brought State and Config. It isn't reached if activation fails.
    /// </summary>
    private async Task<bool> EligibleToStart() =>
        (Data.Status is not (LiveOpConst.Eligible or LiveOpConst.Future) || await TryActivateLiveOp()) && VerifyData();

    private async Task<bool> TryActivateLiveOp()
    {
        var answer = await activation.ActivateLiveOps<GenericProgressData>(Id, Data.ParentEventId, PatienceSeconds);
        if (answer is not { IsSuccess: true, Data: { } entered })
        {
            Logger.Error($"Can't activate GPE event, id: {Id}, error: {answer.Error}", Tag);
            SignalBus.Get<GenericProgressActivatedFailedSignal>().Invoke(new(Id, answer.Error));
            return false;
        }
        // Data is completed before it is passed on: KeepData caches the whole of it, and listeners
        // to the activated signal, such as the analytics service, look the track up in the
        // progress service. The signal therefore comes last.
        Data.State = entered.State;
        Data.Config = entered.Config;
        Data.Status = LiveOpConst.Active;
        UpdateProgress(entered);
        KeepData();
        SignalBus.Get<GenericProgressActivatedSignal>().Invoke(Id);
        return true;
    }

    /// <summary>
    /// The signal carries states of other events too, hence the check. Data.State is kept up to
    /// date because Latest falls back on it and KeepData caches it.
    /// </summary>
    private void KeepState(GenericProgressStateData state)
    {
        if (state.EventId != Id)
            return;
        Data.State = state;
        KeepData();
    }

    /// <summary>A start without a connection goes on from here.</summary>
    private void KeepData() => activation.UpdateCachedLiveOpDataAfterActivation(Id, Data.EventType ?? "", Data);

    private bool VerifyData()
    {
        var missing = Data.State == null ? "State" : Data.Config == null ? "Config" : null;
        if (missing != null)
            Logger.Error($"Can't start the event without the {missing} data, id: {Id}, status : {Data.Status}", Tag);
        return missing == null;
    }

    /// <summary>
    /// Order matters here. The model is loaded before FirstAppearance is read, which is false
    /// without one, and the view data exists before UpdateTimeLeft, which returns early without it.
    /// The closing signal hands the listeners a first state; VerifyData has made sure that there is
    /// one.
    /// </summary>
    private void InitializeLiveOp()
    {
        if (Settings.UseAreYouSure)
            WarnOfLosses();
        var controllers = new GenericProgressControllerFactory(Id, Data.Config, missionRewards, Logger);
        _popupController = controllers.Create(POPUP, Settings.PopupControllerType);
        _badgeController = controllers.Create(ICON, Settings.IconControllerType);
        _model = models.Load(Id);
        _viewData = new GenericProgressLiveOpViewData(Id, Priority) { DynamicLocalizationList = Data.DynamicLocalizationList };
        _viewData.BadgeIndicatorEnabled.Value = !_model.HasShownBadgeIndicator && FirstAppearance;
        UpdateTimeLeft();
        SignalBus.Get<GenericProgressDataUpdatedSignal>().Invoke(Latest!);
    }

    /// <summary>
    /// The fields keep both registrations, so that EndAsync can take them back. The second exists
    /// only if the theme has an areYouSureV2 asset; the first one's asset is loaded at the end of
    /// StartAsync.
    /// </summary>
    private void WarnOfLosses()
    {
        warnings.Add(_warning = new GenericProgressAreYouSureController(Id, Data.Config, view));
        if (view.AreYouSureV2Asset is { } look)
            areYouSure.RegisterToContentFlow(_achievement = new GenericProgressAreYouSureAchievement(Id, Data, look, progress, offline));
    }

    /// <summary>
    /// Runs in each Tick and returns until InitializeLiveOp has made the view data. Rounding goes
    /// down: with 61,999 ms left the view gets 61 seconds, and the property is set again only when
    /// that number changes. The end sequence waits for Started, so an event whose time runs out
    /// while it is starting gets it on a later call.
    /// </summary>
    private void UpdateTimeLeft()
    {
        if (!IsRunning || _viewData == null)
            return;
        // In whole seconds. Otherwise every view of the time would change in each frame.
        var left = TimeSpan.FromSeconds(Math.Floor((Data.EndDate - time.ServerTimeInMilliseconds) / 1000.0));
        if (_viewData.TimeLeft.Value != left)
            _viewData.TimeLeft.Value = left;
        if (!_waitForEndSequence && State == LiveOpEventState.Started && HasCollectionTimeOver)
            ShowEndSequence();
    }

    private void ShowEndSequence()
    {
        // Set before the actions are queued, so the next Tick can't queue them again.
        _waitForEndSequence = true;
        HandleGameActions(TIME_IS_UP);
    }

    private GenericProgressViewData? BadgeProgress() => _badgeController?.GetViewData(FirstAppearance, ShouldShowFtue, HasEventEnded);
    private GenericProgressViewData? PopupProgress() => _popupController?.GetViewData(FirstAppearance, ShouldShowFtue, HasEventEnded);
    private bool ShouldShowFtue => Data.Ftue && FirstAppearance;

    private void HandleGameActions(string impressionSource)
    {
        batcher.BatchAction(new ShowGenericProgressBadgeGameAction(EventName, view, BadgeProgress, Priority), SequenceKind.Lobby);
        if (ShouldOpenPopupAutomatically)
        {
            // A popup that still waits to greet the player would come too late: the new one replaces it.
            if (_popupAction is { IsRunning: false })
                _popupAction.Cancel();
            AddPopupActionSequencer(impressionSource);
        }
        if (!HasEventEnded)
            return;
        _viewData!.LiveOpEnded = true;
        // Added even if no popup is queued, for example when it has been shown before. If the
        // popup's own AfterPopup gets there first, HandleEventEnded finds the event no longer
        // running and does nothing.
        sequencer.AddPrize(Settings.SequenceKind, () => new RunTaskGameAction(HandleEventEnded, Priority));
    }

    /// <summary>
    /// Lets in one popup at a time: a request is dropped while an earlier one waits or runs. The
    /// greeting gets a priority far behind, for example 1001 + 10000 = 11001 with the default
    /// priority.
    /// </summary>
    private void AddPopupActionSequencer(string source)
    {
        if (_popupAction != null)
            return;
        _popupAction = new ShowGenericProgressPopupGameAction(
            EventName, () => ShowPopup(source), AfterPopup, OnPopupInterruption, source == FTUE ? Priority + FTUE_PRIORITY : Priority);
        // These two and the interruption callback empty _popupAction. Without them the null check
        // above would block every later popup.
        _popupAction.Completed += OnPopupActionOver;
        _popupAction.Cancelled += OnPopupActionOver;
        sequencer.AddAction(Settings.SequenceKind, _popupAction);
    }

    /// <summary>Shows the progress up to the moment when the popup opens, not when it was queued.</summary>
    private Task ShowPopup(string source) => view.ShowGenericProgressPopup(source, _viewData!, PopupProgress());

    /// <summary>
    /// Runs when the popup has closed. The icon catches up with the track first, because
    /// HandleEventEnded may call End, which hides it.
    /// </summary>
    private async Task AfterPopup()
    {
        await view.HandleIconProgress(BadgeProgress());
        await HandleEventEnded();
    }

    private void OnPopupActionOver(IAction _) => OnPopupInterruption();
    private void OnPopupInterruption() => _popupAction = null;

    /// <summary>Waits until the player has received everything.</summary>
    private async Task HandleEventEnded()
    {
        // Both AfterPopup and the prize action of HandleGameActions lead here, so the second
        // caller is stopped by IsRunning. The prizes are awaited first: if claiming throws, the
        // popup isn't marked as shown and the event doesn't end.
        if (!HasEventEnded || !IsRunning)
            return;
        await rewards.ClaimAllRewardsOfEvent(Id);
        _model!.MarkEndPopupAsShown();
        End();
    }

    private void OnIconClick(string id)
    {
        if (id != Id || offline.IsOffline)
            return;
        SignalBus.Get<GenericProgressIconClickedSignal>().Invoke(Id);
        AddPopupActionSequencer(BADGE_CLICKED);
    }

    private void OnInfoClick(string id)
    {
        if (id == Id)
            view.ShowGenericProgressInfoPopup(INFO_CLICKED, _viewData!).Forget();
    }

    private void OnPopupShown(GenericProgressPopupShownPayload payload)
    {
        if (payload.Id != Id)
            return;
        // Marks are set when a popup reports itself shown, not when it is queued, so a greeting
        // that was cancelled while it waited isn't counted as seen. The view data is changed too,
        // because InitializeLiveOp reads the model's mark only once.
        _model!.MarkFirstAppearance();
        _model.MarkBadgeIndicatorShown();
        _viewData!.BadgeIndicatorEnabled.Value = false;
    }

    private void OnUpdateIconViewSignal(string id)
    {
        if (id == Id)
            view.ShowIconIdleProgress(BadgeProgress());
    }
}
