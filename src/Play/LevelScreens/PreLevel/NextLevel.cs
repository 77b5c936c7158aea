/*
 * Asks the level service anew on each call which board a mode plays next and which goal pictures
 * belong to it.
 */
using Levels;
using Modules.HoleGame.Runtime.Serialization;
using Nelvora.Core;
using Nelvora.Engine.Drawing;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.Masters;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.PreLevel;

internal sealed class NextLevel(
    ILevelService levels, ILevelProgressService progress, INelvoMasterProgressService masters, IHoleGameConfiguration items)
    : INextLevel
{
    /// <summary>
    /// The list pattern turns an empty list of boards into null.
    /// </summary>
    public int? BoardOf(GameState state) => levels.GetBoardIdsForCurrentAttempt(state, masters) is [var first, ..] ? first : null;

    public List<Sprite> GoalsOf(GameState state)
    {
        if (state == GameState.NORMALSEQUENCE && progress.GetCurrentLevelProperty().IsBonusLevel)
            return [.. Enumerable.Repeat(Picture("coin"), 3)];
        // Without a board id, a stored board or a layout of the hole game, the goals are an empty
        // list and not an error.
        return BoardOf(state) is { } board
            && levels.TryGetBoard(board, out var found)
            && found is HoleGameBoardLayoutData { HoleGameLayout: { } layout }
            ? items.PicturesOf(layout.Goals) : [];
    }
}
