using System.Numerics;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.HoleGame.Hole;

/// <summary>Tells the hole's size on the canvas, just below the rim, or just inside it if the boosters are too near.</summary>
internal sealed class HoleSizeLabel : Component, IAfterFrame
{
    /// <summary>The rim's edges, in radii of the hole.</summary>
    private const float Outer = 1.16f, Inner = 0.97f;

    /// <summary>In canvas units: from the rim to the middle of the letters, and from there to the screen's lower edge.</summary>
    private const float Gap = 38, LeastHeight = 350;

    private readonly LocalizedText _words = Label("", Number.At(58), 400);

    public HoleSizeLabel() => _words.SceneObject.With(this);

    public void Tell(int size) => _words.SetLocalization("Size {0}", "Size {0}", size);

    public void AfterFrame()
    {
        PlaceAt(Outer, -Gap);
        if (Transform.LocalPosition.Y < LeastHeight - GameHost.Current.Part<CanvasRenderer>().ScreenUnits.Y / 2)
            PlaceAt(Inner, Gap);
    }

    private void PlaceAt(float radii, float above)
    {
        var board = GameHost.Current.Part<BoardRenderer>();
        var nearest = board.HoleCenter - new Vector3(0, 0, radii * board.HoleRadius);
        Transform.Position = OverHole.OnCanvas(nearest, Transform.Position.Z);
        Transform.LocalPosition += new Vector3(0, above, 0);
    }
}
