using Modules.HoleGame.Runtime.Blockers.Data;
using Modules.HoleGame.Runtime.Data;
using Nelvora.Game.HoleGame.Look;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.HoleGame.Blockers;

/// <summary>The plate above a gate or a chest, drawn on the canvas: a picture of what it asks for, and how much of that has been swallowed.</summary>
internal sealed class BlockerSign : Component, IAfterFrame
{
    private const float Height = 112, PictureSize = 92, Gap = 10, Margin = 22, DigitWidth = 43, SlashWidth = 32;

    /// <summary>The number of canvas units that one unit of the board takes when a level begins. The plate has its full size then.</summary>
    private const float UsualUnits = 57;

    /// <summary>A large hole is seen from farther away, but the number must still be readable.</summary>
    private const float Smallest = 0.82f;

    /// <summary>By how much a plate at the screen's edge comes towards the middle, so that its number can be read.</summary>
    private const float MostAside = 70, EdgeGap = 14;

    private readonly Transform _place;
    private readonly float _width;
    private readonly LocalizedText _progress;

    /// <param name="group">What is asked for.</param>
    /// <param name="place">Where it hangs on the board. Its scale is also that of the plate.</param>
    public BlockerSign(HoleGameGoalBlockerGroupData group, Transform place)
    {
        _place = place;
        var digits = 2 * $"{group.BlockerGoalAmount}".Length;
        var number = digits * DigitWidth + SlashWidth;
        var picture = Icon("star", PictureSize);
        picture.Sprite = group.BlockerTargetSprite;
        _progress = Hugging(Label("", Ink.At(76), 0), number);
        _width = 2 * Margin + PictureSize + Gap + number;
        var plate = Card(Sign, _width, Height, Row(Gap, picture, _progress).At(0, 0)).With(this);
        // A gate wears the lock that is also beside the counter on the play screen.
        if (group.BlockerType == HoleGameBlockerType.Gate)
            plate.Add(Icon("lock", 72).At(0, Height / 2 + 16));
        // The hole's size is in front of it.
        Glass = Canvas.Create("goal sign", SortingLayers.Default, order: -1);
        Glass.Stays().Add(plate.At(0, 0));
    }

    /// <summary>It stands by itself, since the gate's own motions would distort it.</summary>
    public SceneObject Glass { get; }

    public void Show(string progress) => _progress.SetNonLocalizedText(progress);

    public void AfterFrame()
    {
        var (place, depth) = (_place.Position, Transform.Position.Z);
        Transform.Position = OnCanvas.PlaceOf(place, depth);
        var units = (OnCanvas.PlaceOf(place + Vector3.UnitX, depth).X - Transform.Position.X) / OnCanvas.Unit;
        var scale = Math.Clamp(units / UsualUnits, Smallest, 1);
        Transform.LocalScale = _place.LocalScale * scale;
        KeepInWindow(_width / 2 * scale);
        HideBehindHeader();
    }

    private void KeepInWindow(float halfWidth)
    {
        var x = Transform.Position.X;
        var beyondEdge = (MathF.Abs(x) + OnCanvas.Corner.X) / OnCanvas.Unit + halfWidth + EdgeGap;
        Transform.Position -= Vector3.UnitX * MathF.CopySign(Math.Clamp(beyondEdge, 0, MostAside) * OnCanvas.Unit, x);
    }

    /// <summary>A sliver of a plate would look like a fault, so the lower half can only be seen with some of the upper one.</summary>
    private void HideBehindHeader()
    {
        var below = (OnCanvas.HeightBelowHeader(0) - Transform.Position.Y) / OnCanvas.Unit;
        Placing.RectOf(SceneObject).MotionAlpha = Math.Clamp(2 * below / Height, 0, 1);
    }
}
