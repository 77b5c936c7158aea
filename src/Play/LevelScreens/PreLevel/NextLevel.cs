using Levels;
using Modules.HoleGame.Runtime.Serialization;
using Nelvora.Core;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Drawing;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Catalogue;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.PreLevel;

internal sealed class NextLevel(ILevelService levels, ILevelProgressService progress, IHoleGameConfiguration items) : INextLevel
{
    public int? BoardOf(GameState state) =>
        (state == GameState.DAILYQUEST ? progress.GetRequiredLevelsDailyQuest(levels.CurrentlySelectedDailyDate) : [.. progress.GetCurrentLevelProperty().boardProperties.Select(static board => board.id)])
        is [var first, ..] ? first : null;

    public List<Sprite> GoalsOf(GameState state) =>
        state == GameState.NORMALSEQUENCE && progress.GetCurrentLevelProperty().IsBonusLevel ? [.. Enumerable.Repeat(Picture("coin"), 3)]
        : BoardOf(state) is { } board && levels.TryGetBoard(board, out var found) && (found as HoleGameBoardLayoutData)?.HoleGameLayout is { } layout ? items.PicturesOf(layout.Goals)
        : [];
}
