using System.Numerics;
using Levels;
using Modules.HoleGame.Runtime.Serialization;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;
using Wait = Nelvora.Engine.Hosting.Wait;

namespace Nelvora.Game.LevelScreens.PreLevel;

/// <summary>What the next level wants to have swallowed, about to fall into a hole, and above it the level's name.</summary>
internal sealed class LevelGoalsPicture : Component
{
    private const float Hole = -212, RaysLength = 900, BeforeTheFirst = 0.2f, BetweenGoals = 0.07f, RiseSeconds = 0.55f;

    /// <summary>For so many goals: where each one hovers, and how large. Fewer ones stand nearer the middle, and are larger.</summary>
    private static readonly (float X, float Y, float Size)[][] Places =
    [
        [(0, 14, 270)],
        [(-170, 18, 246), (170, 18, 246)],
        [(0, 24, 240), (-310, -20, 226), (310, -20, 226)],
        [(-122, 26, 224), (122, 26, 224), (-358, -34, 212), (358, -34, 212)],
    ];

    private readonly SceneObject _things, _rays;
    private readonly LocalizedText _name;
    private readonly ScenarioBase _turnsScenario;
    private ILevelService? _levels;
    private ILevelProgressService? _progress;
    private IHoleGameConfiguration? _items;

    public LevelGoalsPicture(float width, float height)
    {
        var light = Group(width, height, _rays = Rays(RaysLength).At(0, Hole)).At(0, 0);
        light.Add(new Mask { Radius = 60 });
        Group(width, height, light, Twinkles(width - 120, 420), HolePicture(730, 240).At(0, Hole), _things = Group(0, 0).At(0, 0), _name = Label("", Title.At(62).On(Violet), 800)).With(this);
        Placing.RectOf(_rays).OuterAlpha = 0.5f;
        _turnsScenario = Loop(Turn(_rays, 360, 90));
    }

    [Inject]
    public void Construct(ILevelService? levels = null, ILevelProgressService? progress = null, IHoleGameConfiguration? items = null) =>
        (_levels, _progress, _items) = (levels, progress, items);

    /// <param name="ribbon">So far the ribbon with what hangs on it reaches down.</param>
    public void ShowNameBelow(float ribbon) => _name.Top(ribbon);

    /// <param name="day">Its daily level; without one, the next of the player's own.</param>
    public void ShowNextLevel(DateTime? day = null)
    {
        var boards = (day is { } chosen ? _progress?.GetRequiredLevelsDailyQuest(chosen) : _progress?.GetCurrentLevelProperty().boardProperties.Select(static board => board.id))?.ToList() ?? [];
        // Days have none, nor have levels that came after the release.
        _name.SetNonLocalizedText(boards is [var first, ..] && LocalizationManager.TryGetTranslation($"Level_{first}", out var name) ? name : "");
        var goals = GoalsOf(boards);
        if (goals.Count == 0)
            goals = [Picture("duck"), Picture("donut"), Picture("apple")];
        while (_things.ChildCount > 0)
            _things.Child(0).DestroyNow();
        foreach (var (i, (x, y, size)) in Places[Math.Min(goals.Count, Places.Length) - 1].Index())
        {
            var thing = Group(size, size).Add(new Image { Sprite = goals[i], KeepsAspect = true });
            _things.Add(Group(size, size, thing.At(0, 0)).At(x, y));
            thing.SceneObject.Add(new Floating(7, 2.6f + 0.3f * i, swing: 3, phase: 0.3f * i));
            Rise(_things.Child(i), new Vector2(-x, Hole - y), i).Forget();
        }
        _turnsScenario.ExecuteSafe();
    }

    /// <summary>One after the other out of the hole, which wants them back.</summary>
    private static async Task Rise(SceneObject thing, Vector2 hole, int index)
    {
        var motion = PartMotion.Of(thing);
        _ = motion.Alpha(0, 0);
        await Wait.Seconds(BeforeTheFirst + BetweenGoals * index, thing.Token);
        _ = motion.Alpha(1, 0.1f);
        _ = motion.Scale(1, RiseSeconds).From(new Vector2(0.2f)).Ease(Ease.OutBack);
        _ = motion.Offset(Vector2.Zero, RiseSeconds).From(hole).Ease(Ease.OutBack);
    }

    /// <summary>Pictures of things that are still on their way to the device are left out.</summary>
    private List<Sprite> GoalsOf(List<int> boards)
    {
        if (boards is not [var board, ..] || _items is not { } items || _levels?.TryGetBoard(board, out var found) != true || (found as HoleGameBoardLayoutData)?.HoleGameLayout is not { } layout)
            return [];
        return [.. layout.Goals.Distinct().Select(id => items.IsItemExist(id) ? items.GetConfig(id)?.Thumbnail : null).OfType<Sprite>()];
    }
}
