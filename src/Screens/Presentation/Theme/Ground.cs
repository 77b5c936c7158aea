using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>
/// Marks a plate on which others stand, so that amounts suit it. On a pale one they are dark and have no outline. On one of another colour they are white, with
/// that colour's rim: brown on gold, green on green. Before a sky or a picture they are white too, and their outline is as dark as the night; where it is nearly white there, its place says so with a pale look. Only the shop's coins are
/// rimmed with gold's brown wherever they lie.
/// </summary>
/// <param name="look">The plate's; none before a sky or a picture.</param>
public sealed class Ground(Look? look = null) : Component
{
    public Look? Look { get; set; } = look;

    /// <summary>How an amount looks on the nearest plate below it. Without one it stands before a sky.</summary>
    public static TextStyle AmountOn(SceneObject part) => part.GetInParents<Ground>(includeInactive: true)?.Look switch
    {
        null => Pieces.Number,
        { IsPale: true } => Pieces.Ink,
        var look => Pieces.Number.On(look),
    };
}
