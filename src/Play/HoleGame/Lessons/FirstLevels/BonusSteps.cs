using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Levels;

namespace Modules.HoleGame.Runtime.Tutorials.View;

/// <summary>Tells in the first bonus level what there is to do, until the player has begun with it, or left.</summary>
public sealed class BonusSteps : BoardHint
{
    private const float ReadingSeconds = 1.5f;

    private readonly HoleGameBonusLevelTutorialView _steps = new();
    private bool _isOver;

    public BonusSteps() => SceneObject.Add(_steps);

    protected override void OnWake()
    {
        Listen<TimeBaseLevelInputDetectedSignal>(() => Leave().Forget());
        Listen<HoleGameLevelUnloadSignal>(End);
        ShowHint("Swallow as many coins as you can!");
    }

    protected override void OnStart() => CountAsSeen();

    private async Task Leave()
    {
        await Wait.Seconds(ReadingSeconds, Token);
        End();
    }

    private void End()
    {
        if (_isOver)
            return;
        _isOver = true;
        _steps.OnTutorialClick();
        Close();
    }
}
