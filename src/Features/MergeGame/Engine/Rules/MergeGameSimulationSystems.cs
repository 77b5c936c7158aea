namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>All rules of a board, in the order in which they run: each sees what the earlier ones have done.</summary>
internal sealed class MergeGameSimulationSystems(MergeBoard board)
{
    private readonly BoardSystem[] _systems =
    [
        new InputResetSystem(board), new InteractionSystem(board), new MergeSystem(board), new RemoveSystem(board),
        new CollectResourcesSystem(board), new ProduceSystem(board), new SpawnSystem(board), new SelectSystem(board),
        new ItemInfoSystem(board), new HintSystem(board),
    ];

    public void Execute() => Array.ForEach(_systems, static system => system.Execute());
    public void Cleanup() => Array.ForEach(_systems, static system => system.Cleanup());
    public void Pause() => Array.ForEach(_systems, static system => system.Pause());

    /// <returns>Returns true if anything has changed.</returns>
    public bool Tick(float seconds)
    {
        var hasActed = false;
        foreach (var system in _systems)
            hasActed |= system.Tick(seconds);
        return hasActed;
    }
}
