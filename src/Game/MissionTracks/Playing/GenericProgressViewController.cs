namespace Quillfen.Nelvora.GenericProgress.Runtime;

/// <summary>
/// Plays the steps of a track on a view: each part on the component that it belongs to, all parts of a step together.
/// A view needn't have all components. Parts for which it has none aren't shown.
/// </summary>
public sealed class GenericProgressViewController
{
    private readonly Dictionary<Type, Func<GenericProgressComponentData, Task?>> _componentsActions = [];

    public GenericProgressAccumulationComponent? accumulationComponent { get; init; }
    public GenericProgressLifeComponent? lifeComponent { get; init; }
    public GenericProgressRewardIndicationComponent? rewardIndicationComponent { get; init; }
    public GenericProgressBarComponent? barComponent { get; init; }
    public GenericProgressInfoComponent? infoComponent { get; init; }
    public GenericProgressEndComponent? endComponent { get; init; }

    /// <summary>Must be called before the first animation.</summary>
    public void Init()
    {
        _componentsActions.Clear();
        On<GenericProgressBarComponentData>(part => barComponent?.ShowProgress(part));
        On<GenericProgressIdleBarComponentData>(part => barComponent?.ShowIdleProgress(part));
        On<GenericProgressInfoComponentData>(_ => infoComponent?.ShowInfoFtue());
        On<GenericProgressIdleInfoComponentData>(part => infoComponent?.InitInfo(part));
        On<GenericProgressAccumulationComponentData>(part => accumulationComponent?.ShowAccumulation(part));
        On<GenericProgressIdleLifeComponentData>(part => lifeComponent?.ShowIdleLife(part));
        On<GenericProgressDecreaseLifeComponentData>(part => lifeComponent?.ShowDecreaseLife(part));
        On<GenericProgressIncreaseLifeComponentData>(part => lifeComponent?.ShowIncreaseLife(part));
        On<GenericProgressIncreaseLifeInAirComponentData>(part => lifeComponent?.ShowIncreaseLifeInAir(part));
        On<GenericProgressRewardIndicationComponentData>(part => rewardIndicationComponent?.ShowIdleRewardIndication(part));
        On<GenericProgressInRewardIndicationComponentData>(part => rewardIndicationComponent?.ShowRewardIndication(part));
        On<GenericProgressOutRewardIndicationComponentData>(part => rewardIndicationComponent?.HideRewardIndication(part));
        On<GenericProgressEndCollectAllComponentData>(part => endComponent?.ShowCollectAll(part));
        On<GenericProgressEndComponentData>(part => endComponent?.ShowContinue(part));
    }

    public bool CanShowProgress(List<List<GenericProgressComponentData?>>? steps) => steps != null;

    /// <param name="steps">Played one after the other.</param>
    /// <param name="token">Cancelled, it lets no further step begin.</param>
    public async Task ShowProgress(List<List<GenericProgressComponentData?>>? steps, CancellationToken token)
    {
        foreach (var step in steps ?? [])
        {
            await Task.WhenAll(Start(step ?? []));
            token.ThrowIfCancellationRequested();
        }
    }

    private List<Task> Start(List<GenericProgressComponentData?> step)
    {
        if (_componentsActions.Count == 0)
            throw new InvalidOperationException("a track can't be shown before Init was called");
        var running = new List<Task>();
        foreach (var part in step)
        {
            // By the exact type, so that a part of a derived type isn't shown twice.
            if (part != null && _componentsActions.TryGetValue(part.GetType(), out var show) && show(part) is { } task)
                running.Add(task);
        }
        return running;
    }

    private void On<T>(Func<T, Task?> show) where T : GenericProgressComponentData => _componentsActions.Add(typeof(T), part => show((T)part));
}
