using Core.Event;
using Data;
using Nelvora.Core.Flows;
using Nelvora.Game.GameLoop;

namespace Modules.Prebooster;

/// <summary>Decides which of the other states holds.</summary>
public sealed class InitializationState(PreboosterInventoryParams parameters, PreboosterInventoryViewData viewData, bool isServiceInitializedProperly)
    : PreboosterState(parameters, viewData)
{
    private ITimeProvider _timeProvider = null!;

    public override string StateName => "Initialization";

    [Inject]
    public void Inject(ITimeProvider timeProvider) => _timeProvider = timeProvider;

    public override void OnEnter(State? previousState)
    {
        base.OnEnter(previousState);
        if (!isServiceInitializedProperly || !ConfigDefaults.GetToggle(Parameters.FeatureToggleKey))
        {
            StateMachine!.ChangeStateTo<UnavailableState>();
            return;
        }
        ViewData.Amount.Value = Data.Amount;
        if (NextLevel < UnlockLevel && !Data.IsInitialInventoryClaimed)
        {
            StateMachine!.ChangeStateTo<LockedState>();
            return;
        }
        if (!Data.IsInitialInventoryClaimed)
            ClaimInitialInventory();
        if (NextLevel == UnlockLevel && !WasFree)
            StateMachine!.ChangeStateTo<FreeState>();
        else if (Data.IsWaiting || TimeLimitedState.TimeLeft(Data, _timeProvider) > TimeSpan.Zero)
            StateMachine!.ChangeStateTo<TimeLimitedState>();
        else
            StateMachine!.ChangeStateTo<AmountState>();
    }
}

/// <summary>The game doesn't have it.</summary>
public sealed class UnavailableState(PreboosterInventoryParams parameters, PreboosterInventoryViewData viewData)
    : PreboosterState(parameters, viewData)
{
    public override string StateName => "Unavailable";
}

/// <summary>The player hasn't got far enough.</summary>
public sealed class LockedState(PreboosterInventoryParams parameters, PreboosterInventoryViewData viewData) : PreboosterState(parameters, viewData)
{
    public override string StateName => "Locked";

    public override void OnLevelResult(LevelResultKind result)
    {
        if (result == LevelResultKind.Win && NextLevel == UnlockLevel)
            StateMachine!.ChangeStateTo<FreeState>();
    }

    public override void OnExit(State nextState)
    {
        // The decision is made again at each start, but the first boosters are only given once.
        if (nextState is InitializationState || Data.IsInitialInventoryClaimed)
            return;
        ClaimInitialInventory();
        var isDefault = ConfigDefaults.GetClientDefault(Parameters.UnlockLevelKey, "").Length == 0;
        SignalBus.Get<PreboosterUnlockedSignal>().Invoke(new(Parameters.AnalyticName, UnlockLevel, isDefault));
    }
}

/// <summary>In the level that brings it, it costs nothing, however many attempts that takes.</summary>
public sealed class FreeState(PreboosterInventoryParams parameters, PreboosterInventoryViewData viewData) : PreboosterState(parameters, viewData)
{
    public override string StateName => "Free";

    public override bool CanUse() => true;

    public override void OnEnter(State? previousState)
    {
        base.OnEnter(previousState);
        EventManager.LevelInitializeEvent += OnLevelInitialize;
        EventManager.LevelWinEvent += OnLevelWin;
    }

    public override void StopListening()
    {
        EventManager.LevelInitializeEvent -= OnLevelInitialize;
        EventManager.LevelWinEvent -= OnLevelWin;
    }

    public override void OnExit(State nextState)
    {
        StopListening();
        if (nextState is not InitializationState)
            WasFree = true;
    }

    private void OnLevelInitialize(LevelEntranceDetails details) => SignalBus.Get<PreboosterFreeUsedSignal>().Invoke(Parameters.TutorialId);

    private void OnLevelWin(LevelWinParams won)
    {
        if (Data.TimeLimitedDuration > TimeSpan.Zero)
            StateMachine!.ChangeStateTo<TimeLimitedState>();
        else
            StateMachine!.ChangeStateTo<AmountState>();
    }
}

/// <summary>The player has at least one of them.</summary>
public sealed class AmountState(PreboosterInventoryParams parameters, PreboosterInventoryViewData viewData) : PreboosterState(parameters, viewData)
{
    public override string StateName => "Amount";

    public override bool CanUse() => Data.Amount > 0;

    public override void Use()
    {
        Data.Use();
        ShowAmountAndSave();
    }

    public override void AddTimeLimited(TimeSpan duration)
    {
        base.AddTimeLimited(duration);
        StateMachine!.ChangeStateTo<TimeLimitedState>();
    }
}

/// <summary>For a while every level begins with this booster.</summary>
public sealed class TimeLimitedState(PreboosterInventoryParams parameters, PreboosterInventoryViewData viewData)
    : PreboosterState(parameters, viewData)
{
    private ITimeProvider _timeProvider = null!;

    public override string StateName => "TimeLimited";

    private TimeSpan Left => TimeLeft(Data, _timeProvider);

    public static TimeSpan TimeLeft(PreboosterInventoryData data, ITimeProvider time) =>
        data.TimeLimitedDuration + TimeSpan.FromMilliseconds(data.TimeLimitedActivationDateMs - time.ServerTimeInMilliseconds);

    [Inject]
    public void Inject(ITimeProvider timeProvider) => _timeProvider = timeProvider;

    public override bool CanUse() => Data.TimeLimitedDuration > TimeSpan.Zero;
    public override bool IsAutomaticActivation() => true;

    public override void OnEnter(State? previousState)
    {
        base.OnEnter(previousState);
        if (previousState is AmountState or FreeState || Data.IsWaiting)
        {
            Data.TimeLimitedActivationDateMs = _timeProvider.ServerTimeInMilliseconds;
            SignalBus.Get<TimeLimitedPreboosterActivated>().Invoke(new(Parameters.AnalyticName, (float)Left.TotalSeconds));
            Save();
            ReportSpent();
        }
        ViewData.TimeLeft.Value = Left;
    }

    public override void OnLogic()
    {
        if (Left > Data.TimeLimitedDuration + TimeSpan.FromDays(1))
        {
            // It began by a clock that ran ahead, and would last until that day.
            Data.TimeLimitedActivationDateMs = _timeProvider.ServerTimeInMilliseconds;
            Save();
        }
        ViewData.TimeLeft.Value = Left;
        if (Left > TimeSpan.Zero)
            return;
        Data.TimeLimitedDuration = TimeSpan.Zero;
        Save();
        StateMachine!.ChangeStateTo<AmountState>();
    }

    public override void AddTimeLimited(TimeSpan duration)
    {
        Data.TimeLimitedDuration = Purse.Add(Data.TimeLimitedDuration, duration);
        ReportSpent();
        Save();
    }

    private void ReportSpent() =>
        SignalBus.Get<PreboosterSpentFromTheInventorySignal>().Invoke(new(Parameters.AnalyticName, (int)Math.Ceiling(Left.TotalSeconds)));
}
