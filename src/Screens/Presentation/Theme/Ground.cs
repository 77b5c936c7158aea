using Nelvora.Engine.Drawing;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>
/// Marks a plate, so that amounts on it get a fitting style. On a pale plate, amounts are dark and have no outline. On a coloured plate
/// they are white, with an outline in the plate's own dark tone: brown on gold, green on green. In front of a sky or a picture they are
/// white with an outline as dark as the night; where such a picture is nearly white, mark its place with a pale look. Only coins in the
/// shop always have a golden brown outline.
/// </summary>
/// <param name="look">The plate's look; null in front of a sky or a picture.</param>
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
