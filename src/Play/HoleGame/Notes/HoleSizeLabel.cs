using Nelvora.Engine.Boards;
using Nelvora.Game.HoleGame.Look;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.HoleGame.Notes;

/// <summary>Tells the hole's size on the canvas, just below the rim. While a note announces a new size there, that is enough.</summary>
internal sealed class HoleSizeLabel : Component, IAfterFrame
{
    /// <summary>The rim's outer edge, in radii of the hole.</summary>
    private const float Rim = 1.16f;

    /// <summary>In canvas units: from the rim to the letters' middle, and from there to the screen's lower edge, where the boosters are.</summary>
    private const float Gap = 38, LeastHeight = 312;

    private readonly LocalizedText _words = Label("", Number.At(58), 400);
    private int _size;
    private double _announced = double.MinValue;

    public HoleSizeLabel() => _words.SceneObject.With(this);

    public void ShowSize(int size)
    {
        if (size > _size && _size > 0)
            _announced = GameHost.Current.Clock.Now + SizeNoteView.Seconds;
        _size = size;
        _words.SetLocalization("Size {0}", "Size {0}", size);
    }

    public void AfterFrame()
    {
        Transform.Position = PlaceFor(Transform.Position.Z);
        Placing.RectOf(this).MotionAlpha = GameHost.Current.Clock.Now < _announced ? 0 : 1;
    }

    /// <summary>Returns the middle of the words on the canvas. While the camera still follows the hole, they come up to the rim.</summary>
    /// <param name="scale">How much larger than usual they are.</param>
    internal static Vector3 PlaceFor(float depth, float scale = 1)
    {
        var board = GameHost.Current.Part<BoardRenderer>();
        var (rim, unit) = (OnCanvas.PlaceOf(board.HoleCenter - new Vector3(0, 0, Rim * board.HoleRadius), depth), OnCanvas.Unit);
        return rim with { Y = Math.Clamp(OnCanvas.Corner.Y + LeastHeight * unit, rim.Y - Gap * scale * unit, rim.Y) };
    }
}
