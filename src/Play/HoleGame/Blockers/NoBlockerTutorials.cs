using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Core.Signals;
using Nelvora.Engine.Hosting;
using Nelvora.Game.HoleGame.Signals;

namespace Nelvora.Game.HoleGame.Blockers;

/// <summary>Nobody explains gates and bombs yet: each new level goes on as if all had been explained.</summary>
public sealed class NoBlockerTutorials : IHoleGameService
{
    public void StartLevel(IHoleGameController holeGameController, HoleGameLevelLayout layout, HoleGameLevelState state)
    {
        if (!state.IsRecoveryMode)
            Complete(holeGameController, state).Forget();
    }

    public void DeinitializeLevel() { }

    /// <summary>Once the hole stands in the level.</summary>
    private static async Task Complete(IHoleGameController holeGameController, HoleGameLevelState state)
    {
        await Wait.NextFrame();
        if (holeGameController.CurrentLevelState == state)
            SignalBus.Get<HoleGameBlockerTutorialsCompletedSignal>().Invoke(true);
    }
}
