using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Pages;

/// <summary>An island hangs in the air: farther away there are smaller ones, and clouds pass before its foot. Nobody's way to a button leads through them.</summary>
internal static class AreaAir
{
    public static SceneObject Behind(IslandLook look) => Group(0, 0, Islet(look, 156, 6.4f, 0.3f).At(-466, -206), Islet(look, 108, 7.6f, 0.8f).At(474, -160)).Fill();
    public static SceneObject Before() => Group(0, 0, Cloud(330, -262, -290, 0.1f), Cloud(270, 276, -300, 0.6f)).Fill();

    private static SceneObject Cloud(float width, float x, float y, float phase) => SkyCloud(width, 0.82f, new(phase, 0)).At(x, y);
}
