using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>The white edge of a hole that opens or closes over the screen. It is drawn only inside its oval.</summary>
public sealed class OvalRim
{
    public const float Width = 14;

    private readonly Mask _inside;

    public OvalRim()
    {
        var white = Group(0, 0).Fill();
        white.Add(new Image());
        SceneObject = Group(0, 0, white).Fill().Off();
        _inside = SceneObject.Add(new Mask());
    }

    public SceneObject SceneObject { get; }

    /// <param name="middle">The point as seen from the middle of the screen.</param>
    public void Follow(Vector2 middle, Vector2 halfSize) => _inside.Oval = new Oval(middle, halfSize - new Vector2(Width), IsWindow: true);
}
