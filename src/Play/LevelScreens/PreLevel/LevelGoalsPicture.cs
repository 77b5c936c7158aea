using Nelvora.Core;
using Nelvora.Game.GameLoop;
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
    /// <summary>The name stands above the things, and below the hole the time hangs into the picture.</summary>
    private const float RaysLength = 900, NameHeight = 80, Below = 56, ThingsHeight = 484, HoleEnd = RisingThings.Hole - 124;

    private readonly SceneObject _rays, _light;
    private readonly RisingThings _things = new();
    private readonly LocalizedText _name;
    private readonly ScenarioBase _turnsScenario;
    private INextLevel _next = null!;

    public LevelGoalsPicture(float width, float height)
    {
        _light = Group(width, height, _rays = Rays(RaysLength).At(0, RisingThings.Hole)).At(0, 0);
        _light.Add(new Mask { Radius = 60 });
        Group(width, height, _light, Twinkles(width - 120, 420), _things.At(0, 0), _name = Label("", Title.At(62).On(Violet), 800)).With(this);
        Placing.RectOf(_rays).OuterAlpha = 0.5f;
        _turnsScenario = Loop(Turn(_rays, 360, 90));
    }

    [Inject]
    public void Construct(INextLevel next) => _next = next;

    /// <param name="height">The picture's own.</param>
    /// <param name="ribbon">So far the ribbon with what hangs on it reaches down.</param>
    public void Fit(float height, float ribbon)
    {
        foreach (var part in (SceneObject[])[SceneObject, _light])
            Placing.RectOf(part).SizeDelta = Placing.RectOf(part).SizeDelta with { Y = height };
        _name.Top(ribbon);
        var scale = MathF.Min((height - ribbon - NameHeight - Below) / ThingsHeight, 1);
        _things.Transform.LocalScale = new(scale);
        _things.At(0, Below - height / 2 - HoleEnd * scale);
    }

    public void ShowNextLevel(GameState state)
    {
        // Days have none, nor have levels that came after the release.
        _name.SetNonLocalizedText(
            _next.BoardOf(state) is { } board && LocalizationManager.TryGetTranslation($"Level_{board}", out var name) ? name : "");
        _things.Show(_next.GoalsOf(state));
        _turnsScenario.ExecuteSafe();
    }
}
