namespace Quillfen.Nelvora.Foundation;

public interface IMainThreadDispatcher
{
    /// <summary>At once on the main thread, else in the next frame.</summary>
    void Dispatch(Action? callback);
}
