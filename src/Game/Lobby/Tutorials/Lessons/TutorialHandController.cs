using Nelvora.Game.Screens.Widgets;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Tutorials.Lessons;

/// <summary>A hand whose fingertip shows where to touch.</summary>
public sealed class TutorialHandController : Component
{
    private const float Size = 210, Above = 180, Right = 56, Left = 236;

    /// <summary>
    /// How far inside a thing's edge the hand touches it. Even when the hand draws back, it stays off the neighbours, such as other tabs and icons.
    /// </summary>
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

    /// <summary>If a thing has no special place for the hand, the hand touches it just inside its edge, because its name is in the middle.</summary>
    /// <param name="side">The side on which the hand lies, as seen from the thing.</param>
    public void ComeFrom(Vector2 side, TutorialObject thing)
    {
        this.Turn(side switch { { Y: > 0 } => Above, { X: > 0 } => Right, { X: < 0 } => Left, _ => 0 });
        // Above or below, it leans towards the middle: beside a thing at the window's edge there is no room for it.
        Transform.LocalScale = new(thing.Transform.Position.X * Placing.RectOf(this).Reading * side.Y < 0 ? -1 : 1, 1, 1);
        var rect = Placing.RectOf(thing);
        var edge = thing.WithExtraAnchor
            ? Vector3.Zero
            : Transform.ToLocal(rect.ToWorld(new Vector3(rect.Rect.Center + side * Vector2.Max(rect.Size / 2 - Inside, rect.Size / 4), 0)))
                - Transform.ToLocal(rect.Position);
        Placing.RectOf(Finger).AnchoredPosition = _grip + new Vector2(edge.X, edge.Y);
    }
}
