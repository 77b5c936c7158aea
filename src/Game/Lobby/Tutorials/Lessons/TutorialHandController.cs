using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Screens.Widgets;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Tutorials.Lessons;

/// <summary>A hand whose fingertip stands where somebody new shall touch.</summary>
public sealed class TutorialHandController : Component
{
    private const float Size = 210, Above = 180, Right = 56, Left = 236;

    /// <summary>So far inside a thing's edge it stays on the thing even while it draws back: tabs and icons have neighbours at their sides.</summary>
    private static readonly Vector2 Inside = new(65, 24);

    private readonly Vector2 _grip;

    public TutorialHandController()
    {
        Group(0, 0, Finger = PointingHand(Size)).With(this);
        _grip = Placing.RectOf(Finger).AnchoredPosition;
    }

    /// <summary>Moves while the place stays.</summary>
    public SceneObject Finger { get; }

    public void Activate() => SceneObject.Active = true;
    public void Deactivate() => SceneObject.Active = false;
    public void SetPosition(Vector3 position) => Transform.Position = position;

    /// <summary>It touches what has no place of its own for it just inside the edge: in the middle stands the thing's name.</summary>
    /// <param name="side">Where the hand lies, seen from the thing.</param>
    public void ComeFrom(Vector2 side, TutorialObject thing)
    {
        this.Turn(side switch { { Y: > 0 } => Above, { X: > 0 } => Right, { X: < 0 } => Left, _ => 0 });
        // Above or below, it leans towards the middle: beside a thing at the window's edge there is no room for it.
        Transform.LocalScale = new(thing.Transform.Position.X * Placing.RectOf(this).Reading * side.Y < 0 ? -1 : 1, 1, 1);
        var rect = Placing.RectOf(thing);
        var edge = thing.WithExtraAnchor ? Vector3.Zero
            : Transform.ToLocal(rect.ToWorld(new Vector3(rect.Rect.Center + side * Vector2.Max(rect.Size / 2 - Inside, rect.Size / 4), 0))) - Transform.ToLocal(rect.Position);
        Placing.RectOf(Finger).AnchoredPosition = _grip + new Vector2(edge.X, edge.Y);
    }
}
