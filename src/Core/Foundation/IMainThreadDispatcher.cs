namespace Quillfen.Nelvora.Foundation;

public interface IMainThreadDispatcher
{
    /// <summary>Runs the callback at once if called on the main thread, or else in the next frame.</summary>
    void Dispatch(Action? callback);
}
