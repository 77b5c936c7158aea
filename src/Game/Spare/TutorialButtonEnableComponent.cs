/*
 * Switches a tutorial object's button on or off, through the object that the base class finds as
 * Marked.
 */
using Nelvora.Game.Screens.Widgets;

namespace Nelvora.Game.Lobby.Tutorials.Pointing;

/// <summary>Shows a marked button, or takes it away.</summary>
public sealed class TutorialButtonEnableComponent(string tutorialObjectId, TutorialObject? tutorialObject = null)
    : TutorialComponentBase(tutorialObjectId, tutorialObject)
{
    public void Enable() => SetActive(true, nameof(Enable));
    public void Disable() => SetActive(false, nameof(Disable));

    protected override void OnWake()
    {
        base.OnWake();
        // Reports early, on waking, an object that should have a button but has none. Enable and
        // Disable report it again, and change nothing.
        if (Marked is { WithButtonLogic: true, TutorialButton: null })
            ReportMissingButton("Awake");
    }

    private void SetActive(bool isActive, string operation)
    {
        if (Marked?.TutorialButton is { } button)
            button.SceneObject.Active = isActive;
        else
            ReportMissingButton(operation);
    }
}
