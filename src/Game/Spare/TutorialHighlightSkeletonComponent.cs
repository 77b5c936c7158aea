/*
 * Moves the skeletons of a tutorial object to the tutorial layer and puts them back later.
 * Highlight notes each canvas's settings in a dictionary, and RevertHighlight restores and clears
 * them, so it must run before the next Highlight.
 */
using Nelvora.Engine.Motion;
using Nelvora.Game.Screens.Widgets;

namespace Nelvora.Game.Lobby.Tutorials.Pointing;

/// <summary>Lifts the figures of a thing above the darkened background, and nothing else of it.</summary>
public sealed class TutorialHighlightSkeletonComponent(string tutorialObjectId, TutorialObject? tutorialObject = null)
    : TutorialComponentBase(tutorialObjectId, tutorialObject)
{
    private readonly Dictionary<Canvas, CanvasSettings> _rendererToLayer = [];

    public void Highlight()
    {
        if (Marked == null)
        {
            ReportMissingThing();
            return;
        }
        foreach (var figure in Marked.SceneObject.GetAllInChildren<Skeleton>())
        {
            var canvas = figure.SceneObject.GetOrAdd<Canvas>();
            // Saves the settings before they change. Add throws on a canvas that is already noted.
            _rendererToLayer.Add(canvas, new CanvasSettings(canvas.Layer, canvas.OverrideSorting, canvas.Order));
            canvas.OverrideSorting = true;
            canvas.Layer = SortingLayers.Tutorial;
        }
    }

    public void RevertHighlight()
    {
        foreach (var (canvas, settings) in _rendererToLayer)
        {
            // A canvas may have been destroyed while it was highlighted.
            if (canvas.Alive())
                (canvas.Layer, canvas.OverrideSorting, canvas.Order) = settings;
        }
        _rendererToLayer.Clear();
    }

    protected override void OnDestroy() => RevertHighlight();
}
