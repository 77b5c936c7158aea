using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Gallery.Developers;

/// <summary>The popup of a developer tool, over a darkened game.</summary>
public static class ToolPopup
{
    /// <returns>Returns the whole popup. Destroying or hiding it closes the tool.</returns>
    public static SceneObject Make(string title, float height, Action close, params ReadOnlySpan<SceneObject> parts) =>
        Group(0, 0, Shade(), Popup(title, height, close, parts).At(0, 0)).Fill();
}
