using Levels;
using Modules.HoleGame.Runtime.Serialization;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.PreLevel;

/// <summary>What the next level wants to have swallowed, about to fall into a hole.</summary>
internal sealed class LevelGoalsPicture : Component
{
    /// <summary>For so many goals: where each one hovers, and how large.</summary>
    private static readonly (float X, float Y, float Size)[][] Places =
    [
        [(0, 62, 230)],
        [(-130, 50, 200), (130, 50, 200)],
        [(0, 84, 206), (-222, 20, 176), (222, 20, 176)],
        [(-92, 80, 182), (92, 80, 182), (-262, 14, 160), (262, 14, 160)],
    ];

    private readonly SceneObject _things;
    private ILevelService? _levels;
    private ILevelProgressService? _progress;
    private IHoleGameConfiguration? _items;

    public LevelGoalsPicture(float width, float height) =>
        Group(width, height, HolePicture(560, 200).Bottom(34), _things = Group(0, 0).At(0, -34)).With(this);

    [Inject]
    public void Construct(ILevelService? levels = null, ILevelProgressService? progress = null, IHoleGameConfiguration? items = null) =>
        (_levels, _progress, _items) = (levels, progress, items);

    /// <param name="day">Its daily level; without one, the next of the player's own.</param>
    public void ShowNextLevel(DateTime? day = null)
    {
        var goals = GoalsOf(day is { } chosen ? _progress?.GetRequiredLevelsDailyQuest(chosen) : _progress?.GetCurrentLevelProperty().boardProperties.Select(static board => board.id));
        if (goals.Count == 0)
            goals = [Picture("duck"), Picture("donut"), Picture("apple")];
        while (_things.ChildCount > 0)
            _things.Child(0).DestroyNow();
        foreach (var (i, (x, y, size)) in Places[Math.Min(goals.Count, Places.Length) - 1].Index())
        {
            var thing = Group(size, size).Add(new Image { Sprite = goals[i], KeepsAspect = true });
            _things.Add(Group(size, size, thing.At(0, 0)).At(x, y));
            thing.SceneObject.Add(new Floating(7, 2.6f + 0.3f * i, swing: 3, phase: 0.3f * i));
        }
    }

    /// <summary>Pictures of things that are still on their way to the device are left out.</summary>
    private List<Sprite> GoalsOf(IEnumerable<int>? boards)
    {
        if (boards?.ToList() is not [var board, ..] || _items is not { } items || _levels?.TryGetBoard(board, out var found) != true || (found as HoleGameBoardLayoutData)?.HoleGameLayout is not { } layout)
            return [];
        return [.. layout.Goals.Distinct().Select(id => items.IsItemExist(id) ? items.GetConfig(id)?.Thumbnail : null).OfType<Sprite>()];
    }
}
