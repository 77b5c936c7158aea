/*
 * Puts an event's icon and popups on screen. It picks the assets, wraps most popups in actions,
 * and hands these to a sequencer or to a streak quest tutorial, while the info popup is opened
 * directly. Initialize has to supply the view data and TryUpdateAsset the assets before a popup
 * can be shown, since a popup without its asset is refused with an error. A flag for each kind of
 * popup is raised on request and lowered when it is over, so requests in between are dropped.
 * Badge updates go to the icon kept by ShowIcon and do nothing without one.
 */
using FeatureToggles.Runtime;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Game.Lobby.Icons;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Data;
using Quillfen.Nelvora.PlayerUIPublicInfo;
using Quillfen.Nelvora.Tutorial;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Shows one event: its icon, and each kind of popup once at a time.</summary>
public sealed class TournamentLiveOpViewController(
    IPlayerUIPublicInfoService player, IActionSequencerService sequencer, IRemoteBundlesService bundles,
    IActionBatcher batcher, IPopupService popups, IIconService icons, TutorialsDataModel tutorials,
    IAssetManager assets, IConfigDefaultsService configDefaults, ILogger logger)
    : ITournamentLook
{
    private const int CredentialsPriority = 1;

    private readonly TournamentAssets _looks = new(bundles);
    /// <summary>
    /// Null until Initialize has run. The popup methods read it without a check, so Initialize has
    /// to come first.
    /// </summary>
    private ITournamentViewDataController _data = null!;
    /// <summary>
    /// Null when no icon is shown or when the icon is of another type. Read it through Badge, which
    /// also rules out a destroyed view.
    /// </summary>
    private TournamentIconView? _iconView;
    /// <summary>
    /// Set only while an info popup is open, so CloseInfoPopUp does nothing at other times.
    /// </summary>
    private TournamentInfoComponent? _currentInfoPopUp;
    /// <summary>
    /// Raised when a view is requested, not when it appears, so a second request is also dropped
    /// while the first still waits in a queue.
    /// </summary>
    private bool _isTournamentPopUpDisplayed, _isTournamentEndPopUpDisplayed, _isInfoPopupDisplayed, _isBadgeAccumulationDisplayed;

    /// <summary>
    /// Goes into the keys of the popup actions and tells the icon service what to hide, so it has
    /// to be set before either happens.
    /// </summary>
    public string Id { get; set; } = "";
    public string EventType { get; private set; } = "";
    public string EventSubType { get; private set; } = "";
    public bool IsTournamentJoinPopUpDisplayed { get; private set; }

    /// <summary>Nothing is displayed before these are loaded.</summary>
    public List<IAsset> Assets { get; private set; } = [];
    public IAsset? PreLevelAsset => _looks.PreLevelAsset;
    public IAsset? AreYouSureV2Asset => _looks.AreYouSureV2Asset;

    /// <summary>
    /// The toggle is asked for at each use, and only for streak quests. Before TryUpdateAsset has
    /// stored a type, this is false.
    /// </summary>
    private bool TeachesStreakQuest =>
        EventType == TournamentLiveOpConst.StreakQuest && configDefaults.GetToggle(TournamentLiveOpConst.StreakQuestFtueToggleKey);

    public void Initialize(ITournamentViewDataController data) => _data = data;

    /// <summary>
    /// Returns false, after logging the reason, when the event can't be displayed. The type and
    /// subtype are stored even then, while Assets keeps its former value.
    /// </summary>
    public bool TryUpdateAsset(List<LiveOpThemeAssetData>? clientAssets, string? eventType, string? eventSubType)
    {
        EventType = eventType ?? "";
        EventSubType = eventSubType ?? "";
        var isBuiltIn = EventSubType == TournamentLiveOpConst.EGT;
        // Built-in events need no theme, so a null or empty list stops only the others.
        if (!isBuiltIn && clientAssets is not { Count: > 0 })
        {
            Complain($"theme assets are missing for tournament {Id}. Ending event.\n");
            return false;
        }
        try
        {
            // Only a race can do without an end popup. If its theme has none,
            // ShowTournamentEndRoundPopup logs an error and shows nothing.
            Assets = isBuiltIn ? _looks.TakeBuiltIn() : _looks.Take(clientAssets!, needsEndPopup: EventType != TournamentLiveOpConst.Race);
            return true;
        }
        catch (KeyNotFoundException error)
        {
            // Lists the names that the theme does contain. The exception's message, logged next,
            // names the one that is absent.
            Complain(
                $"theme assets are missing for tournament {Id}. Ending event.\n{string.Join(',', clientAssets!.Select(static asset => asset.Name))}");
            Complain($"NullReferenceException in TryUpdateAsset for tournament {Id}. Ending event.\n{error.Message}");
            return false;
        }
    }

    /// <param name="step">From 1.</param>
    public IAsset? GetFtueAsset(int step) => _looks.FtueParts.ElementAtOrDefault(step - 1);
    public IAsset? GetLeaderboardBackgroundAsset() => _looks.LeaderboardBackgroundAsset;

    /// <summary>
    /// Gives null without loading anything when the theme has no such asset. These assets aren't in
    /// the list of main ones, so they are loaded only on demand.
    /// </summary>
    public async Task<SceneObject?> GetAreYouSureAssets() =>
        _looks.AreYouSureAsset == null
            ? null
            : (await assets.LoadAssetAsync<SceneObject>(
                _looks.AreYouSureAsset, new LogOptions(nameof(TournamentLiveOpViewController), LogEnabled: true, "AssetManagement"))).Result;

    // The icon.

    public async Task<IconView?> ShowIcon(TournamentBadgeViewData badgeViewData)
    {
        var icon = await icons.ShowIcon(_looks.IconAsset, badgeViewData, badgeViewData.IconContainerType);
        // An icon of another type becomes null here. It is still returned to the caller, but gets
        // no badge updates.
        _iconView = icon as TournamentIconView;
        ShowBadgeRankAndStatusIndicators(badgeViewData);
        return icon;
    }

    /// <summary>An icon that is still loading doesn't appear any more.</summary>
    public async Task HideIcon(IconContainerType containerType)
    {
        try
        {
            // Cleared before the wait, so badge updates that arrive while the icon is being hidden
            // find nothing to draw on.
            _iconView = null;
            await icons.HideIcon(Id, containerType);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            // A failed hide is logged and goes no further. A cancellation isn't caught and reaches
            // the caller.
            Complain($"HideIcon Operation failed: {error.Message}");
        }
    }

    public void ShowBadgeRankAndStatusIndicators(TournamentBadgeViewData badgeViewData)
    {
        if (Badge is not { } badge)
            return;
        // Has to precede the two indicator calls, which take no data of their own and can rely
        // only on what the badge holds.
        badge.UpdateData(badgeViewData);
        badge.HandleBadgeRankIndicator();
        badge.HandleTournamentStatusBadgeIndicator();
    }

    public void ShowLoader() => Badge?.ShowHideToggleIconLoader(true);
    public void HideLoader() => Badge?.ShowHideToggleIconLoader(false);
    public void BadgeResetStatus() => Badge?.BadgeResetStatus();

    /// <summary>Draws nothing, and leaves only the first step. The accumulation shows the changes.</summary>
    public void ShowIconIdleProgress(GenericProgressViewData? viewData)
    {
        // Shortens the caller's own list: of 4 steps, the last 3 are removed. Without a badge the
        // list stays as it was.
        if (Badge != null && viewData?.ProgressSteps is { Count: > 1 } steps)
            steps.RemoveRange(1, steps.Count - 1);
    }

    public void ShowBadgePointsAccumulation(int priority)
    {
        // A request during a running accumulation is dropped, not queued. The badge is held in a
        // local, so Finish works on the same one even if the icon has been replaced since.
        if (_isBadgeAccumulationDisplayed || Badge is not { } badge)
            return;
        var action = new TournamentBadgeAccumulationPointsViewAction(badge, Id, priority, _data) { OnAccumulationFinishedCallback = Finish };
        // Cancelling has to clean up as finishing does, or the flag would stay raised and block
        // later accumulations.
        action.Cancelled += _ => Finish();
        // Raised before the action is handed over, so that a Finish during BatchAction isn't
        // overwritten.
        _isBadgeAccumulationDisplayed = true;
        badge.IsGathering = action.HasNewVisualUpdate();
        batcher.BatchAction(action, SequenceKind.Lobby);

        void Finish()
        {
            _isBadgeAccumulationDisplayed = badge.IsGathering = false;
            // The icon may have gone while the action was playing, so the rank is drawn again only
            // on a living badge.
            if (!badge.IsDestroyed)
                badge.HandleBadgeRankIndicator();
        }
    }

    // The popups.

    public void ShowJoin(string source)
    {
        if (IsTournamentJoinPopUpDisplayed || !IsKnown(_looks.JoinPopupAsset, "join"))
            return;
        var (shown, trigger) = TriggerFor(source);
        // The statuses in which the join popup may appear. A streak quest is also offered to a
        // player who has completed one, while a race falls into the last case and needs PreEnroll.
        List<LeaderboardUserStatus> allowed = EventType switch
        {
            TournamentLiveOpConst.Tournament => [LeaderboardUserStatus.BeforeLb],
            TournamentLiveOpConst.StreakQuest => [LeaderboardUserStatus.PreEnroll, LeaderboardUserStatus.Completed],
            _ => [LeaderboardUserStatus.PreEnroll],
        };
        var priority = shown.ViewData.Priority;
        // The key holds both event and source, so the same popup asked for from two sources gets
        // two keys.
        var action = new FrequencyGameAction(
            $"{Id}_TournamentPreLeaderboard_{source}",
            new TournamentShowJoinPopupAction(priority, Id, source, _looks.JoinPopupAsset!, _data, allowed),
            trigger.Frequency, trigger.FirstRun, trigger.Capping, priority)
        {
            OnCompleteActionCallback = () => IsTournamentJoinPopUpDisplayed = false,
        };
        // Completion and cancellation both lower the flag. With only one of them, the other ending
        // would keep the popup from being shown again.
        action.Cancelled += _ => IsTournamentJoinPopUpDisplayed = false;
        IsTournamentJoinPopUpDisplayed = true;
        // The tutorial takes over the action when it applies. Queueing it here as well would hand
        // the same action to two owners.
        if (!TryShowStreakQuestJoinFtue(shown, action))
            sequencer.AddAction(SequenceKind.Lobby, action);
    }

    public void ShowTournamentPopup(string source)
    {
        if (_isTournamentPopUpDisplayed || !IsKnown(_looks.PopupAsset, "leaderboard"))
            return;
        var (shown, trigger) = TriggerFor(source);
        var priority = shown.ViewData.Priority;
        // Also gets the end round popup's asset, which may be null, as only the leaderboard's own
        // asset is checked above.
        var action = new ShowLeaderboardPopupFrequencyAction(
            $"{Id}_TournamentLeaderboard_{source}",
            new ShowLeaderboardPopupAction(priority, Id, EventType, source, _looks.PopupAsset!, _data, _looks.EndRoundPopupAsset),
            trigger.Frequency, trigger.FirstRun, trigger.Capping, priority)
        {
            OnCompleteActionCallback = () => _isTournamentPopUpDisplayed = false,
        };
        action.Cancelled += _ => _isTournamentPopUpDisplayed = false;
        _isTournamentPopUpDisplayed = true;
        // This is the second part of the lesson. The first part belongs to the join popup and is
        // checked in TryShowStreakQuestJoinFtue.
        if (!TryShowStreakQuestFtue(TournamentLiveOpConst.StreakQuestFtueSecondPart, action))
            sequencer.AddAction(SequenceFor(source), action);
    }

    public void ShowTournamentEndRoundPopup(TournamentEndRoundPopupViewData endRoundPopupViewData)
    {
        if (_isTournamentEndPopUpDisplayed || !IsKnown(_looks.EndRoundPopupAsset, "end round"))
            return;
        _isTournamentEndPopUpDisplayed = true;
        var action = new ShowEndRoundPopupAction(endRoundPopupViewData.ViewData.Priority, Id, _looks.EndRoundPopupAsset!, endRoundPopupViewData)
        {
            OnClosePopUpCallback = () => _isTournamentEndPopUpDisplayed = false,
        };
        action.Cancelled += _ => _isTournamentEndPopUpDisplayed = false;
        // The source travels inside the view data here, and decides the queue as it does for the
        // leaderboard.
        sequencer.AddAction(SequenceFor(endRoundPopupViewData.Source), action);
    }

    public Task ShowInfo(string source) => ShowInfo(source, isFtue: false);
    public Task ShowFtue(string source) => ShowInfo(source, isFtue: true);
    public void CloseInfoPopUp() => _currentInfoPopUp?.Close();
    public bool UIPublicInfoHasEntered() => player.CredentialsIsUpdated;
    public void ShowPlayerUIInfoPopup(string source) => player.OpenCredentialsPopup(source, CredentialsPriority);

    /// <summary>True when the lesson shows the action.</summary>
    public bool TryShowStreakQuestJoinFtue(TournamentPopupBaseViewData joinPopupViewData, IAction action)
    {
        // All three must hold: the lesson is switched on, the player hasn't enrolled yet, and the
        // first part isn't known. Otherwise the caller keeps the action and has to queue it.
        if (!TeachesStreakQuest
            || joinPopupViewData.UserCurrentStatus != LeaderboardUserStatus.PreEnroll
            || Knows(TournamentLiveOpConst.StreakQuestFtueFirstPart))
            return false;
        SignalBus.Get<AddStreakTutorialAction>().Invoke(SequenceKind.Lobby, action);
        return true;
    }

    public bool TryShowStreakQuestFtue(string ftuePartName, IAction action)
    {
        // Unlike the join lesson, this one doesn't look at the player's status.
        if (!TeachesStreakQuest || Knows(ftuePartName))
            return false;
        SignalBus.Get<StartStreakQuestFtueSignal>().Invoke(new(Id, EventSubType, SequenceKind.Lobby, action, 0));
        return true;
    }

    /// <summary>
    /// Checked anew at each use, because the view can be destroyed while the field still refers to
    /// it.
    /// </summary>
    private TournamentIconView? Badge => _iconView is { IsDestroyed: false } badge ? badge : null;
    /// <summary>
    /// Looked up by subtype and not by Id, so events of one subtype share what the player has
    /// learned.
    /// </summary>
    private bool Knows(string part) => tutorials.GetMetaData(EventSubType, part, false);

    /// <summary>On the way back to the lobby, the curtain blocks all touches, so popups with buttons wait until it has opened.</summary>
    private static SequenceKind SequenceFor(string source) =>
        source is LiveOpConst.ContinueWinScreen or LiveOpConst.Restart ? SequenceKinds.Any : SequenceKind.Lobby;

    private (TournamentPopupBaseViewData Shown, LiveOpTriggerData Trigger) TriggerFor(string source)
    {
        // The view data is returned along with the trigger, so callers take priority and status
        // from the same object. If no trigger matches the source, or there is no list, a fixed
        // default is used.
        var shown = _data.GetTournamentPopupBaseViewData(source);
        return (shown, shown.ViewData.DisplayTriggers?.Find(trigger => trigger.Trigger == source) ?? new LiveOpTriggerData(1, 1, 0, source));
    }

    /// <summary>
    /// Stays pending until the popup is closed, so a caller that awaits it waits for the player.
    /// </summary>
    private async Task ShowInfo(string source, bool isFtue)
    {
        if (_isInfoPopupDisplayed || !IsKnown(_looks.InfoAsset, "info"))
            return;
        _isInfoPopupDisplayed = true;
        try
        {
            var view = await popups.ShowAsync(_looks.InfoAsset!, _data.CreateInfoPopupViewData(source) with { ShouldShowFtue = isFtue });
            // The popup can already be closed when ShowAsync returns. That isn't an error, so
            // nothing is logged.
            if (view?.IsClosed == true)
                return;
            // Covers a view of the wrong type, which is closed again, and no view at all. Both are
            // logged.
            if (view is not TournamentInfoComponent info)
            {
                view?.Close();
                Complain($"Can't open info popup, {_looks.InfoAsset}, {Id}");
                return;
            }
            _currentInfoPopUp = info;
            if (isFtue)
                info.ShowFtue(source);
            else
                info.ShowInfo(source);
            // Keeps the flag raised for as long as the popup is open, since the cleanup below runs
            // only after this.
            await info.UntilClosed();
        }
        finally
        {
            // Runs after early returns and exceptions too, so a failed attempt doesn't block the
            // next one.
            _currentInfoPopUp = null;
            _isInfoPopupDisplayed = false;
        }
    }

    /// <summary>
    /// Logs an error when the asset is null, so callers only have to return.
    /// </summary>
    private bool IsKnown(IAsset? asset, string popup)
    {
        if (asset == null)
            Complain($"Can't open {popup} popup since info asset is null, {Id}");
        return asset != null;
    }

    private void Complain(string what) => logger.Error(what, TournamentLiveOpConst.Tag);
}
