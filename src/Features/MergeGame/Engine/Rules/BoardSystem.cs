namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>A rule of the board.</summary>
internal abstract class BoardSystem(MergeBoard board)
{
    protected MergeBoard Board => board;
    protected MergeGameEngineActions Actions => board.Actions;

    /// <summary>Once for each input.</summary>
    public abstract void Execute();

    /// <summary>After all rules have run, also if one has failed.</summary>
    public virtual void Cleanup() { }

    /// <returns>Whether anything has happened.</returns>
    public virtual bool Tick(float seconds) => false;

    public virtual void Pause() { }
}
