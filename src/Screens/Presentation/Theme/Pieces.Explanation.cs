using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    public const float ExplanationHeight = 290;

    /// <summary>A picture, and beside it in a sentence what it has to do with the rest.</summary>
    public static SceneObject Explanation(string picture, string words) =>
        Group(880, 260, Card(Sky, 230, 230, Icon(picture, 170).At(0, 0)).Left(10), Label(words, LargeInk, 580, align: -1, lines: 3).Right(10));
}
