using Nelvora.Engine.Inputs;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Controllers;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Controllers.Characters;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Data;
using Quillfen.Nelvora.SaveThePiggy.Runtime.View;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

/// <summary>Plays a stage with a given line, without its screens. The same seed gives the same result.</summary>
public sealed class StageTrial : ISaveThePiggyGameController
{
    private readonly StageAttempt _attempt;

    public StageTrial(SaveThePiggyStageData stage, int seed)
    {
        GameRandom.Shared.Seed(seed);
        _attempt = new StageAttempt(stage, shouldNormalize: true, isTutorial: false, AttackerConfig,
            [new SaveThePiggyAttackerController(), new SaveThePiggyTimerController(), new SaveThePiggyStarsController()]);
        _attempt.Begin(this);
    }

    public GameState CurrentState => _attempt.State.CurrentState.Value;
    public SaveThePiggyStageState CurrentStageState => _attempt.State;
    public SaveThePiggyAttackerConfig AttackerConfig { get; } = new();
    public bool IsOver => CurrentState is GameState.Win or GameState.Lose or GameState.End;

    /// <summary>Draws with a finger, one point per frame.</summary>
    /// <param name="line">In the units of the world, to which the stage's hint was already converted.</param>
    public void Draw(IReadOnlyList<Vector2> line) => Draw(_attempt.View.GameCamera, line);

    public static void Draw(SaveThePiggyStageCamera camera, IReadOnlyList<Vector2> line)
    {
        var finger = GameHost.Current.Part<TouchInput>();
        finger.Press(camera.ToScreen(line[0]));
        foreach (var point in line.Skip(1))
            finger.MoveTo(camera.ToScreen(point));
        finger.Release(camera.ToScreen(line[^1]));
    }

    public void EndAttempt() => _attempt.End();
    public void DeinitializeStage() => EndAttempt();
    void ISaveThePiggyGameController.StartGame(SaveThePiggyStageData? stageData, string eventId, bool shouldNormalize) { }
    void ISaveThePiggyGameController.CloseStage() => DeinitializeStage();
}
