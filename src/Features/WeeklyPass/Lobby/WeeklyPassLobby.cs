using Core.BackendEnvironments;
using Core.Event;
using Data.DataBaseNS;
using Modules.NelvoPass.Scripts.Logic;
using Modules.NelvoPass.Scripts.Logic.Data;
using Modules.OnlineOnlyMode.Service;
using Modules.UI.Settings.Scripts;
using Nelvora.Core;
using Nelvora.Core.Ticking;
using Nelvora.Features.WeeklyPass.Reports;
using Nelvora.Features.WeeklyPass.Screens;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop.Environment;
using Nelvora.Game.LiveOps;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.OfflineMode;

namespace Nelvora.Features.WeeklyPass.Lobby;

/// <summary>
/// Shows the weekly pass in the lobby while it runs, and opens it by itself when there is news, but not too often.
/// Only used if <c>NelvoPassConfigData.enabled</c> is true.
/// </summary>
public sealed class WeeklyPassLobby(
    NelvoPassController pass, WeeklyPassScreens screens, IIconService icons,
    IActionSequencerService sequencer, IOfflineService offline, IConnectionCheckService connection)
    : GameService, ILobbyActionSource
{
    private const string Id = "weekly_pass";
    private const int Priority = 60;

    private EventIconData? _icon;
    private NelvoPassLobbyButton? _button;
    private NelvoPassStepProgressInfo? _lastShownNelvoPassStepProgressInfo;
    private NelvoPassState _toldState;
    private bool _isOpening;

    /// <summary>At the start right after a link's gift, and after a level behind the super booster.</summary>
    public int OrderAt(RequestFrom requestFrom) => requestFrom == RequestFrom.SessionStart ? -15 : 5;

    public override Task InitializeAsync()
    {
        UpdateRunner.SecondsUpdate += Update;
        EventManager.NelvoPassMainPopUpOpened += ResetProgressToCurrent;
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        UpdateRunner.SecondsUpdate -= Update;
        EventManager.NelvoPassMainPopUpOpened -= ResetProgressToCurrent;
        return base.DeinitializeAsync();
    }

    public IEnumerable<IAction> GetActions(RequestFrom requestFrom, int priority)
    {
        // From a daily level, the player returns to the calendar, not to the lobby.
        if (pass.State == NelvoPassState.NotActive
            || (requestFrom == RequestFrom.ReturnToLobby && LevelHistoryData.GetLastLevelHistory().gameState == GameState.DAILYQUEST))
            yield break;
        yield return new ShowCupsAction(ShowCups, priority);
        if (ShouldOpen(requestFrom))
            yield return new RunTaskGameAction(Open, priority);
    }

    /// <summary>A finished week is paid as soon as possible. Otherwise the pass opens by itself only a few times a week.</summary>
    private bool ShouldOpen(RequestFrom requestFrom)
    {
        if (offline.IsOffline || pass.State == NelvoPassState.Active)
            return false;
        if (pass.State == NelvoPassState.ResultState)
            return true;
        return requestFrom == RequestFrom.SessionStart
            ? pass.TryTakeTurn(isSessionStart: true)
            : !pass.HasSeenBank && pass.TryTakeTurn(isSessionStart: false);
    }

    private void Update()
    {
        SendBadgeInStat(pass.State);
        if (pass.State == NelvoPassState.NotActive)
        {
            if (_icon != null)
                icons.HideIcon(Id, IconContainerType.LobbyRight).Forget();
            _icon = null;
            _button = null;
            return;
        }
        if (_icon == null)
        {
            _icon = new EventIconData(Id, Priority, OnClick) { Details = _lastShownNelvoPassStepProgressInfo = pass.Progress };
            Show(_icon).Forget();
        }
        // The bar must not start from the last week's progress.
        if (pass.State == NelvoPassState.JoinState && _lastShownNelvoPassStepProgressInfo != pass.Progress)
            ResetProgressToCurrent();
        _icon.IsOver = pass.State == NelvoPassState.ResultState;
        _icon.BadgeIndicatorEnabled.Value = pass.State != NelvoPassState.Active
            && (pass.State != NelvoPassState.UnlockedNewStep || !pass.HasSeenBank);
        _icon.Count(0, Math.Max(0, (long)(pass.Week.schedule.endDateTime - pass.Now).TotalMilliseconds));
    }

    /// <summary>Reports the button's state once for each change.</summary>
    private void SendBadgeInStat(NelvoPassState state)
    {
        if (_toldState != state && state != NelvoPassState.NotActive)
            PassSeen.Button(SpecialEventReporter.BadgeShown);
        _toldState = state;
    }

    private async Task Show(EventIconData icon) => _button = await icons.ShowIcon(
        new AddressableAsset(NelvoPassLobbyButton.Address), icon, IconContainerType.LobbyRight) as NelvoPassLobbyButton;

    /// <summary>Shows the current progress at once: after a look into the pass, cups needn't fly to its button any more.</summary>
    private void ResetProgressToCurrent()
    {
        _lastShownNelvoPassStepProgressInfo = pass.Progress;
        if (_icon != null)
            _icon.Details = _lastShownNelvoPassStepProgressInfo;
        if (_button is { IsDestroyed: false } button)
            button.ShowAtOnce(_lastShownNelvoPassStepProgressInfo);
    }

    /// <summary>A double tap opens the pass only once.</summary>
    private void OnClick()
    {
        if (_isOpening || IfInternetIsNotAvailableOpenNoInternetConnectionPopUp())
            return;
        _isOpening = true;
        PassSeen.Button(SpecialEventReporter.BadgeClicked);
        NelvoPassStatSender.SendNelvoPassLobbyButtonClickedStat();
        var popup = new RunTaskGameAction(Open, priority: 0, () => _isOpening = false);
        // The player may leave the lobby before the popup can open.
        popup.Cancelled += _ => _isOpening = false;
        sequencer.AddAction(SequenceKind.Lobby, popup);
    }

    /// <summary>Without a connection, tells the player so, and opens the pass when a new attempt succeeds.</summary>
    private bool IfInternetIsNotAvailableOpenNoInternetConnectionPopUp()
    {
        if (connection.ConnectionLostView?.TryShowInternetConnectionLostPopup("NelvoPassLobbyButton_OnClick", OnClick) == true)
            return true;
        if (connection.IsActive() || !GameHost.Current.Part<BackendAddress>().IsCutOff)
            return false;
        UIContainer.Instance?.screenManager?.OpenScreen(NoInternetConnectionPopUp.ScreenName, new NoInternetConnectionPopUpScreenArguments(OnClick));
        return true;
    }

    private async Task Open()
    {
        try
        {
            await screens.Open();
        }
        finally
        {
            _isOpening = false;
        }
    }

    private async Task ShowCups()
    {
        var (before, now) = (_lastShownNelvoPassStepProgressInfo, pass.Progress);
        _lastShownNelvoPassStepProgressInfo = now;
        if (_icon != null)
            _icon.Details = now;
        if (before != null && before != now && _button is { IsDestroyed: false } button)
            await button.ShowLobbyAnimation(before, now);
    }

    /// <summary>The player can begin the next level at the same time.</summary>
    private sealed class ShowCupsAction(Func<Task> show, int priority) : RunTaskGameAction(show, priority)
    {
        public override bool ShouldBlockFlow => false;
    }
}
