using Nelvora.Engine.Boards;
using Nelvora.Engine.Drawing;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Look;

namespace Nelvora.Game.LevelScreens;

internal static class GoalPictures
{
    /// <summary>One picture for each kind of goal. Kinds whose assets are still being downloaded are left out.</summary>
    public static List<Sprite> PicturesOf(this IHoleGameConfiguration items, IEnumerable<string> goals) =>
        [.. goals.Distinct().Select(id => items.IsItemExist(id) ? items.GetConfig(id)?.Thumbnail : null).OfType<Sprite>()];

    /// <summary>The picture of a thing even if no level uses it.</summary>
    public static Sprite PictureOf(string thing)
    {
        var board = GameHost.Current.Part<BoardRenderer>();
        ItemShapes.Find(thing).AddTo(board);
        return board.PortraitOf(thing, ItemShapes.Tints[^1]);
    }
}
