using Quillfen.Nelvora.Tutorial;

namespace Nelvora.Game.Lobby.Tutorials;

/// <summary>
/// The root of a tutorial: a darkened background, what stands in front of it, and a hand that points.
/// A feature brings one as a template named "Tutorials/" and the tutorial's id, or within a bundle.
/// </summary>
public sealed class LobbyTutorialCanvas(
    Canvas backgroundCanvas, Canvas tutorialCanvas, Canvas handAndOtherStuffCanvas, TutorialView tutorialView) : Component
{
    private bool _tutorialAlreadyFinished;

    public event Action? OnTutorialFinishedEvent, OnTutorialSaveEvent;

    public void ShowTutorialCanvas()
    {
        SceneObject.Active = true;
        backgroundCanvas.Enabled = tutorialCanvas.Enabled = true;
        tutorialCanvas.ReceivesInput = true;
        backgroundCanvas.OverrideSorting = true;
        backgroundCanvas.Layer = SortingLayers.Tutorial;
        handAndOtherStuffCanvas.OverrideSorting = true;
        handAndOtherStuffCanvas.Layer = SortingLayers.Tutorial;
        handAndOtherStuffCanvas.Order = 2;
    }

    public void HideTutorialCanvas()
    {
        SceneObject.Active = false;
        backgroundCanvas.Enabled = tutorialCanvas.Enabled = false;
        tutorialCanvas.ReceivesInput = false;
    }

    /// <summary>The step calls it from which on the tutorial counts as seen.</summary>
    public void SaveTutorial() => OnTutorialSaveEvent?.Invoke();

    protected override void OnWake() => tutorialView.OnClosed += OnTutorialFinished;
    protected override void OnDestroy() => OnTutorialFinished();

    private void OnTutorialFinished()
    {
        if (_tutorialAlreadyFinished)
            return;
        _tutorialAlreadyFinished = true;
        tutorialView.OnClosed -= OnTutorialFinished;
        OnTutorialFinishedEvent?.Invoke();
    }
}
