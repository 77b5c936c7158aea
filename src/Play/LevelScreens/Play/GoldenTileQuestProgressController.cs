/*
 * Shows collected and total golden tiles as a counter. The creation callback sets both numbers and
 * shows the counter, or hides it if the level has no golden tiles. Each later arrival adds one,
 * rewrites the text, and plays either the supplied scenario or a built-in pulse, with a light
 * vibration.
 */
using Nelvora.Engine.Motion;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Play;

public sealed record GoldenTileQuestProgressControllerAnimationSettings(
    float expandedScale = 1.25f, float expandedDuration = 0.12f, float shrinkDuration = 0.2f);

/// <summary>How many of the level's golden tiles the player has.</summary>
public sealed class GoldenTileQuestProgressController : Component
{
    private readonly SceneObject progressBarContainer;
    private readonly LocalizedText goldenTileText = Counter("trophy", "", 250);
    private readonly GoldenTileQuestProgressControllerAnimationSettings goldenTileQuestProgressControllerAnimationSettings = new();
    private readonly ScenarioBase introScenario;
    private Sequence? _onGoldenTileArrivedSequence;
    private int _collectedGoldenTileCount, _maxGoldenTileCountInLevel;

    public GoldenTileQuestProgressController()
    {
        // The pulse scales this inner container, while the intro pops the outer object, so the two
        // work on different objects.
        Group(250, 92, progressBarContainer = goldenTileText.Whole.At(0, 0)).With(this);
        introScenario = [Pop(SceneObject)];
    }

    /// <summary>Plays instead of the usual pulse.</summary>
    public ScenarioBase? collectScenario { get; init; }

    /// <summary>
    /// Sets the count outright, while arrivals add to it: (3, 10) shows "3/10", and the next tile
    /// makes it "4/10".
    /// </summary>
    public void OnGoldenTileQuestControllerCreated((int Collected, int Maximum) ratio)
    {
        SceneObject.Active = true;
        introScenario.ExecuteSafe();
        (_collectedGoldenTileCount, _maxGoldenTileCountInLevel) = ratio;
        // A maximum of zero means that there is nothing to collect, so the object that was just
        // switched on goes off again and its text stays as it was.
        if (_maxGoldenTileCountInLevel == 0)
            Deactivate();
        else
            ShowCount();
    }

    public void OnGoldenTileArrived()
    {
        // Arrivals while the counter is hidden are dropped and not counted, so it must be visible
        // before tiles arrive.
        if (!SceneObject.ActiveInHierarchy)
            return;
        _collectedGoldenTileCount++;
        ShowCount();
        if (collectScenario != null)
            collectScenario.ExecuteSafe();
        else
            Pulse();
        VibrationManager.VibrateLight();
    }

    public void Deactivate() => SceneObject.Active = false;

    private void ShowCount() => goldenTileText.SetNonLocalizedText($"{_collectedGoldenTileCount}/{_maxGoldenTileCountInLevel}");

    private void Pulse()
    {
        // The two steps take 0.32 seconds together, and the next tile can come sooner. Ending the
        // old sequence and setting the scale to 1 makes each pulse start from the same size.
        _onGoldenTileArrivedSequence?.Complete();
        var (bar, settings) = (progressBarContainer.Transform, goldenTileQuestProgressControllerAnimationSettings);
        bar.LocalScale = System.Numerics.Vector3.One;
        _onGoldenTileArrivedSequence = Move.Sequence().For(SceneObject)
            .Append(bar.ScaleTo(settings.expandedScale, settings.expandedDuration)).Append(bar.ScaleTo(1, settings.shrinkDuration));
    }
}
