using Nelvora.Core.Threading;
using Nelvora.Engine.Motion;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Quillfen.Nelvora.GenericProgress.Runtime.GenericProgressUtility;

namespace Quillfen.Nelvora.GenericProgress.Runtime;

/// <summary>The points that have just come together.</summary>
public sealed class GenericProgressAccumulationComponent(LocalizedText _accumulationText) : Component
{
    public const string DefaultFormat = "{0}";

    /// <summary>One scenario for each number of lives.</summary>
    public List<ScenarioBase> accumulationScenarios = [];
    public string format = "";

    public async Task ShowAccumulation(GenericProgressAccumulationComponentData data)
    {
        _accumulationText.SetLocalization(_accumulationText.LocalizedKey, format.Length > 0 ? format : DefaultFormat, data.AccumulationPoint);
        await ExecuteIndexOrFirst(accumulationScenarios, data.Life - 1);
        SignalBus.Get<GenericProgressAccumulationShownSignal>().Invoke(data.EventId, data.AccumulationPoint);
    }
}

/// <summary>Scripts for a number of lives that are left.</summary>
public sealed record ScenarioList(List<ScenarioBase> list) : IHeld
{
    void IHeld.Join(SceneObject holder) => list.ForEach(script => ((IHeld)script).Join(holder));
}

/// <summary>The lives of a track. Lists have an entry for each number of lives, beginning with one.</summary>
public sealed class GenericProgressLifeComponent : CancellationTokenComponent
{
    public const string BalloonStateIndex = "Balloon_State_Index", BalloonStateStartIndex = "Balloon_State_Start_Index";

    public List<ScenarioBase> idleLifeScenarios = [], increaseLifeScenarios = [], increaseLifeInAirScenarios = [];

    /// <summary>The motions for lost lives: ordered by the lives before, and then by the lives that are left, beginning with none.</summary>
    public List<ScenarioList> decreaseLifeScenarios = [];
    public List<Animator> lifeAnimators = [];

    public async Task ShowIdleLife(GenericProgressIdleLifeComponentData data)
    {
        await ExecuteIndexOrFirst(idleLifeScenarios, data.Life - 1);
        SetAnimators(BalloonStateIndex, data.Life);
    }

    public async Task ShowDecreaseLife(GenericProgressDecreaseLifeComponentData data)
    {
        if (decreaseLifeScenarios.Count == 0)
            return;
        SetAnimators(BalloonStateStartIndex, data.FromLife);
        // A track may begin without lives. There is no entry for that, so the first one is used.
        var before = data.FromLife >= 1 && data.FromLife <= decreaseLifeScenarios.Count ? data.FromLife - 1 : 0;
        await ExecuteIndexOrFirst(decreaseLifeScenarios[before].list, data.ToLife);
        SetAnimators(BalloonStateIndex, data.ToLife);
    }

    public async Task ShowIncreaseLife(GenericProgressIncreaseLifeComponentData data)
    {
        SetAnimators(BalloonStateStartIndex, data.FromLife);
        await ExecuteIndexOrFirst(increaseLifeScenarios, data.Life - 1);
        SetAnimators(BalloonStateIndex, data.Life);
    }

    public Task ShowIncreaseLifeInAir(GenericProgressIncreaseLifeInAirComponentData data)
    {
        SetAnimators(BalloonStateStartIndex, data.FromLife);
        SetAnimators(BalloonStateIndex, data.Life);
        return ExecuteIndexOrFirst(increaseLifeInAirScenarios, data.Life - 1);
    }

    private void SetAnimators(string parameter, int life)
    {
        ThrowIfCancellationRequested();
        foreach (var animator in lifeAnimators)
            animator.Set(parameter, life);
    }
}

/// <summary>How many rewards wait.</summary>
public sealed class GenericProgressRewardIndicationComponent(LocalizedText? indicationText) : Component
{
    public ScenarioBase? idleIndication, outIndication;

    /// <summary>One scenario for each number of lives.</summary>
    public List<ScenarioBase> inIndicationScenarios = [];

    public Task ShowIdleRewardIndication(GenericProgressRewardIndicationComponentData data)
    {
        indicationText?.SetNonLocalizedText($"{data.RewardsToCollect}");
        return idleIndication.ExecuteCommandsSafe();
    }

    public Task ShowRewardIndication(GenericProgressInRewardIndicationComponentData data)
    {
        indicationText?.SetNonLocalizedText($"{data.RewardsToCollect}");
        return ExecuteIndexOrFirst(inIndicationScenarios, data.Life - 1);
    }

    public Task HideRewardIndication(GenericProgressOutRewardIndicationComponentData data) => outIndication.ExecuteCommandsSafe();
}

/// <summary>A button that explains the track, and points to itself the first time.</summary>
public sealed class GenericProgressInfoComponent : CancellationTokenComponent
{
    public ScenarioBase? showFtueScenario, stopFtueScenario;

    private TaskCompletionSource<bool>? _taskCompletionSource;
    private string _id = "";

    public Task InitInfo(GenericProgressIdleInfoComponentData data)
    {
        _id = data.Id;
        return Task.CompletedTask;
    }

    /// <summary>Completes when the player has pressed the button.</summary>
    public async Task ShowInfoFtue()
    {
        SignalBus.Get<GenericProgressFtueShownSignal>().Invoke(_id);
        await showFtueScenario.ExecuteCommandsSafe();
        ThrowIfCancellationRequested();
        _taskCompletionSource = new();
        await _taskCompletionSource.Task;
        ThrowIfCancellationRequested();
        await stopFtueScenario.ExecuteCommandsSafe();
    }

    public void OnInfoButtonClick()
    {
        _taskCompletionSource?.TrySetResult(true);
        SignalBus.Get<GenericProgressInfoButtonClickedSignal>().Invoke(_id);
    }

    protected override void OnDestroy() => _taskCompletionSource?.TrySetResult(true);
}

/// <summary>The event is over: because its time is up, or because the player has done it all.</summary>
public sealed class GenericProgressEndComponent : Component
{
    public ScenarioBase? showCollectAllScenario, showContinueScenario, timeUpScenario, finishAllMissionsScenario;

    public Task ShowCollectAll(GenericProgressEndCollectAllComponentData data) => Show(showCollectAllScenario, data.FinishedAllMissions);
    public Task ShowContinue(GenericProgressEndComponentData data) => Show(showContinueScenario, data.FinishedAllMissions);

    private Task Show(ScenarioBase? next, bool finishedAllMissions)
    {
        (finishedAllMissions ? finishAllMissionsScenario : timeUpScenario).ExecuteSafe();
        return next.ExecuteCommandsSafe();
    }
}
