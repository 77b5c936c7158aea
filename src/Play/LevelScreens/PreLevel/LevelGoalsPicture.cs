using Levels;
using Modules.HoleGame.Runtime.Serialization;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.PreLevel;

/// <summary>Shows the goals of the next level about to fall into a hole, and above them the level's name.</summary>
internal sealed class LevelGoalsPicture : Component
{
    private const float RaysLength = 900;

    private readonly SceneObject _rays;
    private readonly RisingThings _things = new();
    private readonly LocalizedText _name;
    private readonly ScenarioBase _turnsScenario;
    private ILevelService? _levels;
    private ILevelProgressService? _progress;
    private IHoleGameConfiguration? _items;

    public LevelGoalsPicture(float width, float height)
    {
        var light = Group(width, height, _rays = Rays(RaysLength).At(0, RisingThings.Hole)).At(0, 0);
        light.Add(new Mask { Radius = 60 });
        Group(width, height, light, Twinkles(width - 120, 420), _things.At(0, 0), _name = Label("", Title.At(62).On(Violet), 800)).With(this);
        Placing.RectOf(_rays).OuterAlpha = 0.5f;
        _turnsScenario = Loop(Turn(_rays, 360, 90));
    }

    [Inject]
    public void Construct(ILevelService? levels = null, ILevelProgressService? progress = null, IHoleGameConfiguration? items = null) =>
        (_levels, _progress, _items) = (levels, progress, items);

    public List<Sprite> Goals { get; private set; } = [];

    /// <param name="ribbon">So far the ribbon with what hangs on it reaches down.</param>
    public void ShowNameBelow(float ribbon) => _name.Top(ribbon);

    /// <param name="day">Its daily level; without one, the next of the player's own.</param>
    public void ShowNextLevel(DateTime? day = null)
    {
        var boards = (day is { } chosen ? _progress?.GetRequiredLevelsDailyQuest(chosen) : _progress?.GetCurrentLevelProperty().boardProperties.Select(static board => board.id))?.ToList() ?? [];
        // Days have none, nor have levels that came after the release.
        _name.SetNonLocalizedText(boards is [var first, ..] && LocalizationManager.TryGetTranslation($"Level_{first}", out var name) ? name : "");
        _things.Show(Goals = GoalsOf(boards));
        _turnsScenario.ExecuteSafe();
    }

    private List<Sprite> GoalsOf(List<int> boards)
    {
        if (boards is not [var board, ..] || _items is not { } items || _levels?.TryGetBoard(board, out var found) != true || (found as HoleGameBoardLayoutData)?.HoleGameLayout is not { } layout)
            return [];
        return items.PicturesOf(layout.Goals);
    }
}
