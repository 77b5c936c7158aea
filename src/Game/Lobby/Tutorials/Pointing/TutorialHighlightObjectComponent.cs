using Nelvora.Game.Screens.Widgets;

namespace Nelvora.Game.Lobby.Tutorials.Pointing;

public readonly record struct CanvasSettings(string SortingLayerName, bool OverrideSorting, int OverrideSortingOrder);

/// <summary>Lifts a thing above the darkened background, and puts it back; at the latest when the tutorial ends.</summary>
/// <param name="interactable">True if it can be tapped while it is highlighted.</param>
/// <param name="sortingOrder">By default, the object's own order.</param>
public sealed class TutorialHighlightObjectComponent(
    string tutorialObjectId, TutorialObject? tutorialObject = null, bool interactable = true, int? sortingOrder = null)
    : TutorialComponentBase(tutorialObjectId, tutorialObject)
{
    private Canvas? _canvas;
    private CanvasSettings _defaultCanvasSettings;
    private bool _haveCanvasDefault, _receivedInput;

    public void Highlight()
    {
        if (Marked == null)
        {
            ReportMissingThing();
            return;
        }
        _canvas = Marked.SceneObject.Get<Canvas>();
        _haveCanvasDefault = _canvas != null;
        _canvas ??= Marked.SceneObject.Add(new Canvas());
        _defaultCanvasSettings = new CanvasSettings(_canvas.Layer, _canvas.OverrideSorting, _canvas.Order);
        _receivedInput = _canvas.ReceivesInput;
        (_canvas.OverrideSorting, _canvas.Layer, _canvas.Order) = (true, SortingLayers.Tutorial, sortingOrder ?? _canvas.Order);
        _canvas.ReceivesInput = interactable && _receivedInput;
    }

    public void RevertHighlight()
    {
        if (_canvas is not { IsDestroyed: false } canvas)
            return;
        _canvas = null;
        if (!_haveCanvasDefault)
        {
            canvas.DestroyNow();
            return;
        }
        (canvas.Layer, canvas.OverrideSorting, canvas.Order) = _defaultCanvasSettings;
        canvas.ReceivesInput = _receivedInput;
    }

    protected override void OnDestroy() => RevertHighlight();
}
