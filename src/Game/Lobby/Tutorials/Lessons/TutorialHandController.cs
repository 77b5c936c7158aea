using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Tutorials.Lessons;

/// <summary>A hand whose fingertip stands where somebody new shall touch.</summary>
public sealed class TutorialHandController : Component
{
    private const float Size = 210;

    public TutorialHandController() => Group(0, 0, Finger = Icon("hand", Size).At(60, -90)).With(this);

    /// <summary>Moves while the place stays.</summary>
    public SceneObject Finger { get; }

    public void Activate() => SceneObject.Active = true;
    public void Deactivate() => SceneObject.Active = false;
    public void SetPosition(Vector3 position) => Transform.Position = position;
}
