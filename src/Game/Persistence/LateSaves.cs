using Nelvora.Core.Files;
using Nelvora.Engine.Storage;
using Nelvora.Game.Screens;

namespace Nelvora.Game.Persistence;

/// <summary>While the disk can't be written, the game continues. It informs the player, and saves the waiting data as soon as possible.</summary>
public sealed class LateSaves(Preferences preferences) : ITickable
{
    private const float SecondsBetweenTries = 1, SecondsBetweenWarnings = 10;

    private double _nextTry, _nextWarning;

    public bool HasFailedWrites => preferences.HasFailedWrites || FileSystemUtility.HasFailedWrites;
    private static double Now => GameHost.Current.Clock.UnscaledNow;

    public void Tick()
    {
        if (!HasFailedWrites || Now < _nextTry)
            return;
        _nextTry = Now + SecondsBetweenTries;
        TryAgain().Forget();
    }

    public async Task TryAgain()
    {
        preferences.Flush();
        await FileSystemUtility.SavePendingWrites();
        if (!HasFailedWrites || Now < _nextWarning)
            return;
        _nextWarning = Now + SecondsBetweenWarnings;
        SignalBus.Get<WarningSignal>().Invoke(new WarnMessage("saving_fails"));
    }
}
