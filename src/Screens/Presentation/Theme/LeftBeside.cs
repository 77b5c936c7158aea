using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>Makes a tap beside a popup do the same as its cross. A popup without a cross waits for an answer.</summary>
internal sealed class LeftBeside(SceneObject cross, Action close) : Component
{
    protected override void OnWake()
    {
        // Where something is written, such a tap only ends the writing.
        if (SceneObject.GetInChildren<TextField>(includeInactive: true) != null)
            return;
        foreach (var part in SceneObject.Parent!)
        {
            // A view may have its own answer to a tap there.
            if (Pieces.IsShade(part) && part.Get<Button>() == null)
                Pieces.Pressable(part, "beside", Leave);
        }
    }

    private void Leave()
    {
        if (cross.Active)
            close();
    }
}
