namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>A rule of the board.</summary>
internal abstract class BoardSystem(MergeBoard board)
{
    protected MergeBoard Board => board;
    protected MergeGameEngineActions Actions => board.Actions;

    /// <summary>Runs once for each input.</summary>
    public abstract void Execute();

    /// <summary>Runs after all rules, even if one has failed.</summary>
    public virtual void Cleanup() { }

    /// <returns>Returns true if anything has changed.</returns>
    public virtual bool Tick(float seconds) => false;

    public virtual void Pause() { }
}
