/*
 * Lays a transparent touch surface and a progress bar over a DemoBoard. Drags set the board's
 * Direction, and its Swallow event updates the bar. When the goal is reached, a popup is added
 * whose button restarts the game host.
 */
using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Common;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Demo;

/// <summary>The demo's board under a sheet of glass that feels the hand.</summary>
public sealed class DemoScreen : Component, IPressTarget, IDragTarget
{
    /// <summary>
    /// The drag length, in canvas units, that gives full speed: 55 units give a Direction of length
    /// 0.5, and anything beyond 110 still gives 1.
    /// </summary>
    private const float FullSpeedAfter = 110;

    private readonly DemoBoard _board;
    private readonly int _goal;
    private readonly CommonProgressBar _bar = ProgressBar(620, 64, Green);

    private DemoScreen(DemoBoard board, int goal)
    {
        (_board, _goal) = (board, goal);
        var glass = Group(0, 0, Card(Cream, 860, 132, Icon("sizeIncrease", 108).Left(24), _bar.Right(54)).Top(50)).Fill();
        // Can't be seen, but is a raycast target, so that the hand is also felt where the glass is
        // empty.
        glass.Add(new Image { Tint = Color.Clear, RaycastTarget = true });
        glass.With(this);
    }

    [Template("Demo"), Sample("demo")]
    public static SceneObject Create() => Create(goal: 300);

    /// <summary>Won as soon as so many things are gone.</summary>
    public static SceneObject Create(int goal)
    {
        var board = new DemoBoard();
        var screen = Screen(new DemoScreen(board, goal));
        screen.Add(board);
        return screen;
    }

    protected override void OnWake()
    {
        _board.Swallow += _ => Count();
        // Sets the bar once at the start, before anything has been swallowed.
        Count();
    }

    public void OnPointerDown(PointerEvent pointer) { }
    public void OnPointerUp(PointerEvent pointer) { }
    public void OnBeginDrag(PointerEvent pointer) => OnDrag(pointer);
    public void OnEndDrag(PointerEvent pointer) => _board.Direction = Vector2.Zero;

    public void OnDrag(PointerEvent pointer)
    {
        // Measured from where the press began, not from the last event, so a hand held still away
        // from that point keeps the hole moving.
        var way = pointer.ToUnits(pointer.Position - pointer.PressPosition) / FullSpeedAfter;
        _board.Direction = way.Length() > 1 ? Vector2.Normalize(way) : way;
    }

    private void Count()
    {
        _bar.SetRatio(_board.Swallowed, _goal);
        // Equality is enough and keeps the popup from appearing twice: the board raises Swallow
        // after each single increase, so a goal of 300 is met just once.
        if (_board.Swallowed == _goal)
            SceneObject.Add(WellDone());
    }

    private static SceneObject WellDone()
    {
        var popup = Popup("Well done!", 980, close: null,
            Header(470, Icon("star", 230).At(-250, -30).Turn(14), Icon("star", 230).At(250, -30).Turn(-14), Icon("star", 320).At(0, 10)),
            Label("Everything fits into a hole.", LargeInk, 880).Top(540),
            Button("Play again", GameHost.Current.Restart, width: 640).Bottom(80));
        // Starts small, since OutBack grows slightly past full size before it settles at 1.
        popup.Transform.LocalScale = new Vector3(0.6f);
        popup.Transform.ScaleTo(1, 0.45f).Ease(Ease.OutBack);
        return Group(0, 0, Shade(), Confetti(), popup).Fill();
    }
}
