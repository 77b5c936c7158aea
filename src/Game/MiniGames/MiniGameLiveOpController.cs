using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Game.LiveOps;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.MiniGames;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.LiveOps.Runtime;

namespace Quillfen.Nelvora.MiniGameLiveOp.Runtime;

/// <summary>The initial data for the popup of a small game.</summary>
/// <param name="BaseViewData">What the game itself shows.</param>
/// <param name="DaysKept">For how many days the next event still takes over unused currency.</param>
public sealed record MiniGamePopupViewData(
    string Id, int StageIndex, int CurrencyAmount, List<MiniGameStageViewData> StagesViewData, MiniGameBaseViewData? BaseViewData,
    BindableProperty<TimeSpan> TimeLeft, int DaysKept, bool ShouldShowTutorial, bool IsFtueSeen, string ImpressionSource);

/// <summary>Runs the game of one event: its currency, its stages, when it shows itself, and the game.</summary>
public sealed class MiniGameLiveOpController(
    Container container, IMiniGameKind[] kinds, MiniGamesBalanceData balance, IEventStage stage,
    IPopupService popups, ITimeProvider time, ILogger logger)
{
    public const string Tag = MiniGameConst.MiniGame;

    private MiniGameTriggerController? _triggerController;
    private IMiniGameCurrencyController? _currencyController;
    private MiniGameStagesController? _stagesController;
    private IMiniGameStrategy? _miniGameStrategy;
    private MiniGameAnalyticsController? _analyticsController;
    private MiniGameLiveOpData _liveOpData = null!;
    private EventIconData _icon = null!;
    private IconContainerType _iconPlace;
    private Task<IPopupView?>? _opening;
    private IPopupView? _popup;

    /// <summary>Stays as the event began, even if its theme changes.</summary>
    private IAsset? _popupLook;
    private Task? _end;

    public string EventId => _liveOpData.EventId;

    /// <summary>Once the event has ended, it takes no more messages and opens no more popups.</summary>
    public bool IsEventEnded { get; private set; }
    public bool IsPopupOpen => _popup is { IsClosed: false } and not Component { IsDestroyed: true };
    public bool IsCompletedAllStages => _stagesController?.IsCompletedAllStages == true;

    private IMiniGameKind Kind => Array.Find(kinds, kind => kind.SubType == _liveOpData.EventSubType)
        ?? throw new ArgumentException("Unsupported subtype: " + _liveOpData.EventSubType);

    /// <returns>False if the game can't be played with these data, or is over.</returns>
    public bool TryToUpdatedData(MiniGameLiveOpData data)
    {
        if (IsEventEnded)
            return false;
        var (state, settings) = (balance.GetState(data.EventId), data.Config?.GeneralSettings);
        if (settings != null)
            balance.TakeOver(
                state ??= balance.CreateNewState(data, settings, time.ServerTimeInMilliseconds), settings, time.ServerTimeInMilliseconds);
        else if (state == null)
            logger.Error("Cannot create new state, some liveOpData is missing", Tag);
        if (Array.Find(kinds, kind => kind.SubType == data.EventSubType) is not { } kind)
        {
            logger.Error("MiniGameCurrencyControllerFactory: Unsupported subtype: " + data.EventSubType, Tag);
            return false;
        }
        if (MiniGameUtils.ValidateData(data, state, kind) is { } missing)
        {
            logger.Error("Data is not valid. Error: missing " + missing, Tag);
            return false;
        }
        _popupLook ??= stage.Find(data.Theme, LiveOpConst.Popup, kind.PopupAddress);
        _currencyController ??= kind.CreateCurrencyController(container);
        _stagesController ??= kind.CreateStagesController(container);
        _miniGameStrategy ??= kind.CreateStrategy(container, data, _stagesController, _currencyController);
        _triggerController ??= container.Create<MiniGameTriggerController>(this);
        // The game may ask for its stages and its currency when it gets its own data.
        var former = _liveOpData;
        _liveOpData = data;
        _stagesController.Initialize(data, state!);
        // Currency that was given between two events goes to this one, unless it is over: then it waits for the next.
        if (!IsCompletedAllStages && time.ServerTimeInMilliseconds < data.EndDate)
            balance.GiveKept(settings!.CurrencyType, state!);
        _currencyController.Initialize(data, state!, _miniGameStrategy);
        if (!_miniGameStrategy.TryInitializeData(data.Config!.MiniGameConfig, state!))
        {
            // A running event goes on with what it had.
            if (former == null)
                return false;
            _liveOpData = former;
            _stagesController.Initialize(former, state!);
            _currencyController.Initialize(former, state!, _miniGameStrategy);
            return false;
        }
        _triggerController.Initialize(data, _currencyController);
        (_analyticsController ??= container.Create<MiniGameAnalyticsController>()).Initialize(data, _stagesController, _miniGameStrategy);
        // Both values may have changed since the player joined the event.
        state!.Ttl = data.RewardsExpiration;
        state.ParentId = data.ParentEventId;
        balance.Save();
        return true;
    }

    /// <returns>False if there is nothing left to play. All rewards have been paid then.</returns>
    public async Task<bool> Initialize(MiniGameLiveOpData data, EventIconData icon)
    {
        // An event that is over can't be entered.
        if (icon.TimeLeft.Value <= TimeSpan.Zero && balance.GetState(data.EventId) == null)
            return false;
        if (!TryToUpdatedData(data))
            return false;
        if (IsCompletedAllStages || icon.TimeLeft.Value <= TimeSpan.Zero)
        {
            await HandleEndEvent();
            return false;
        }
        if (!await _miniGameStrategy!.TryPreloadAssets())
            return false;
        if (data.IsFirstActivation)
            SignalBus.Get<MiniGameStageStartedSignal>().Invoke(EventId);
        var view = _miniGameStrategy.GetViewData();
        _icon = icon;
        _iconPlace = view.IconContainerType;
        icon.Details = view;
        EndWithoutIcon(stage.ShowIcon(icon, stage.Find(data.Theme, LiveOpConst.Icon, Kind.IconAddress), _iconPlace)).Forget();
        _triggerController!.ShowTutorial();
        return true;
    }

    /// <summary>Without an icon, the event couldn't be opened, so it ends. Nothing waits for this, since the lobby may take some time.</summary>
    private async Task EndWithoutIcon(Task<IconView?> shown)
    {
        if (await shown != null || IsEventEnded)
            return;
        logger.Error("Failed to show icon", Tag);
        await Wait.NextFrame();
        SignalBus.Get<EndMiniGameLiveOpSignal>().Invoke(EventId);
    }

    /// <returns>Nothing if it is open already, or the event is over.</returns>
    public async Task<IPopupView?> ShowPopup(string impressionSource, CancellationToken token)
    {
        if (IsEventEnded || IsPopupOpen)
            return null;
        var data = new MiniGamePopupViewData(
            EventId, _stagesController!.StageIndex, _currencyController!.CurrencyAmount,
            _stagesController.GetStagesViewData(), _miniGameStrategy!.GetViewData(), _icon.TimeLeft,
            _liveOpData.DaysKept, _triggerController!.ShouldShowTutorial, _triggerController.IsFtueSeen, impressionSource);
        try
        {
            return _popup = await (_opening = popups.ShowAsync(_popupLook!, data, token));
        }
        catch (Exception problem)
        {
            logger.Error($"Failed to show popup, error {problem}", Tag);
            return null;
        }
    }

    public void HandlePopupClose()
    {
        if (_miniGameStrategy == null)
            return;
        if (IsCompletedAllStages || _icon.TimeLeft.Value <= TimeSpan.Zero)
        {
            HandleEndEvent().Forget();
            SignalBus.Get<EndMiniGameLiveOpSignal>().Invoke(EventId);
        }
        else
            _miniGameStrategy.ClaimRewards().Forget();
    }

    /// <summary>Pays all unclaimed rewards. May be called twice: when the popup closes, and at the end of the event.</summary>
    public Task HandleEndEvent()
    {
        DeinitializeTrigger();
        return _end ??= PayUnclaimedRewards();
    }

    private void DeinitializeTrigger()
    {
        IsEventEnded = true;
        _triggerController?.Deinitialize();
    }

    private Task PayUnclaimedRewards()
    {
        if (_miniGameStrategy == null)
            return Task.CompletedTask;
        return _miniGameStrategy.ShouldClaimStageRewards
            ? _stagesController!.CollectPendingRewards(Kind.UnclaimedRewardsEventKeys)
            : _miniGameStrategy.ClaimUnclaimedRewards();
    }

    /// <summary>An event doesn't end while the player looks at it. If the game ends first, the event pays at the next start.</summary>
    public async Task UntilPopupIsClosed(CancellationToken shutdown)
    {
        // The popup may still be opening.
        if (_opening != null)
            await Task.WhenAny(_opening);
        if (!IsPopupOpen)
            return;
        var gone = new TaskCompletionSource();
        using var registration = ((Component)_popup!).Token.Register(gone.SetResult);
        await Task.WhenAny(_popup.UntilClosed(), gone.Task).WaitAsync(shutdown);
        shutdown.ThrowIfCancellationRequested();
    }

    public void Deinitialize()
    {
        DeinitializeTrigger();
        _miniGameStrategy?.Deinitialize();
        _stagesController?.Deinitialize();
        _currencyController?.Deinitialize();
        _analyticsController?.Deinitialize();
        if (_liveOpData != null)
            stage.Clear(EventId, _iconPlace);
    }
}
