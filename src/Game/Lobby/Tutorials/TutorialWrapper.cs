/*
 * Loads a tutorial's canvas, shows it and cleans up, whichever way it ends. Finishing, aborting
 * and a failed load all pass through CompleteTutorial to Leave, which completes Ended once. An
 * instance serves one showing, since its cancellation source is disposed at the end.
 */
using Core.Signal;

namespace Nelvora.Game.Lobby.Tutorials;

/// <summary>Owns one tutorial from its loading to its end.</summary>
public sealed class TutorialWrapper(
    ITutorialFlowService tutorialService, string? lobbyTutorialCanvasRef, string? tutorialId, ITutorialAssetHandler tutorialAssetHandler)
    : IDisposable
{
    private readonly CancellationTokenSource _cancellationTokenSource = new();
    private readonly TaskCompletionSource _ended = new();
    private readonly Listeners _listeners = new();
    private LobbyTutorialCanvas? _lobbyTutorialCanvas;
    private bool _tutorialAborted;

    /// <summary>Completes when nothing of the tutorial will follow, for whatever reason.</summary>
    public Task Ended => _ended.Task;

    public async Task ShowTutorialView()
    {
        // Listening starts before the load, so that an abort can also stop a tutorial that is
        // still loading.
        if (!string.IsNullOrEmpty(tutorialId))
            _listeners.Listen<AbortTutorialSignal>(AbortTutorial, tutorialId);
        try
        {
            _lobbyTutorialCanvas = await tutorialAssetHandler.InstantiateTemplate(lobbyTutorialCanvasRef, _cancellationTokenSource.Token);
        }
        catch
        {
            // After an abort the cancelled load may throw and come here a second time; Leave then
            // returns at once.
            CompleteTutorial();
            throw;
        }
        // An abort during the load found no canvas to deal with, so one that still arrives is
        // destroyed here.
        if (_ended.Task.IsCompleted)
        {
            if (_lobbyTutorialCanvas.Alive())
                _lobbyTutorialCanvas!.SceneObject.Destroy();
            return;
        }
        // Code that waits for the tutorial's end must go on.
        if (_lobbyTutorialCanvas == null)
        {
            CompleteTutorial();
            return;
        }
        _lobbyTutorialCanvas.OnTutorialFinishedEvent += CompleteTutorial;
        _lobbyTutorialCanvas.OnTutorialSaveEvent += SaveTutorial;
        _lobbyTutorialCanvas.ShowTutorialCanvas();
        SignalBus.Get<LobbyTutorialDisplayedSignal>().Invoke(tutorialId ?? "");
    }

    public void Dispose() => _cancellationTokenSource.Dispose();

    private void SaveTutorial()
    {
        if (!string.IsNullOrEmpty(tutorialId))
            tutorialService.SaveTutorialAsShown(tutorialId);
    }

    private void AbortTutorial()
    {
        // Set before completing, since it holds back the completed signal.
        _tutorialAborted = true;
        CompleteTutorial();
    }

    private void CompleteTutorial()
    {
        if (_lobbyTutorialCanvas != null)
        {
            _lobbyTutorialCanvas.OnTutorialFinishedEvent -= CompleteTutorial;
            _lobbyTutorialCanvas.OnTutorialSaveEvent -= SaveTutorial;
        }
        // A listener that throws must not keep Ended from completing.
        try
        {
            if (!_tutorialAborted)
                SignalBus.Get<LobbyTutorialCompletedSignal>().Invoke(tutorialId ?? "");
        }
        finally
        {
            Leave();
        }
    }

    /// <summary>May run twice: those who hear that the tutorial is complete can end it themselves.</summary>
    private void Leave()
    {
        // A second pass would cancel a source that is already disposed, which throws.
        if (_ended.Task.IsCompleted)
            return;
        _listeners.End();
        tutorialAssetHandler.Release();
        _cancellationTokenSource.Cancel();
        Dispose();
        // Comes last, because waiting code may continue right inside this call and should find
        // everything released.
        _ended.TrySetResult();
    }
}
