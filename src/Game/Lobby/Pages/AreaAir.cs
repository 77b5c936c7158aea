using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Pages;

/// <summary>An island hangs in the air: clouds pass before its foot. Nobody's way to a button leads through them.</summary>
internal static class AreaAir
{
    public static SceneObject Clouds() => Group(0, 0, Cloud(330, -262, -290, 0.1f), Cloud(270, 276, -300, 0.6f)).Fill();

    private static SceneObject Cloud(float width, float x, float y, float phase) => SkyCloud(width, 0.82f, new(phase, 0)).At(x, y);
}
