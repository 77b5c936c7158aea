using Core.Signal;
using Modules.HoleGame.Runtime.Data;
using Nelvora.Game.HoleGame.Signals;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Modules.HoleGame.Runtime.Tutorials;

/// <summary>Shows a tutorial in the level and waits until the player has understood.</summary>
public sealed class HoleGameLevelShowTutorialGameAction(IAsset tutorialAsset, string tutorialId) : GameAction(0)
{
    private readonly Listeners _level = new();

    public override void Run()
    {
        base.Run();
        _level.Listen<HoleGameLevelTutorialCompletedSignal>(Complete);
        // If the player loses the level first, the lesson never completes, and everything queued behind it would wait forever: the store, for
        // example, for a player who can't pay for more time.
        _level.Listen<HoleGameLostSignal>(OnLost);
        _level.Listen<LevelAttemptOverSignal>(Complete);
        _level.Listen<HoleGameLevelUnloadSignal>(Complete);
        SignalBus.Get<HoleGameLevelShowTutorialSignal>().Invoke(new HoleGameLevelShowTutorialPayload(tutorialAsset, tutorialId));
    }

    public override void Complete()
    {
        _level.End();
        base.Complete();
    }

    public override void Cancel()
    {
        base.Cancel();
        _level.End();
    }

    public override void OnInterrupted() => Complete();

    private void OnLost(HoleGameLoseReason reason) => Complete();
}
