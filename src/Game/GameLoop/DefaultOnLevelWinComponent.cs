using Data.DataBaseNS;
using Levels;
using Quillfen.Nelvora.Common;

namespace Nelvora.Game.GameLoop;

/// <summary>The changes that each won level causes.</summary>
public interface IOnLevelWinComponent
{
    string GetNameOfWinScreen();
    void IncreaseProgress();
    int GetCrownToGive(bool afterIncrement);
}

public sealed class DefaultOnLevelWinComponent(ILevelRecoveryModeStateProvider recovery) : IOnLevelWinComponent
{
    public string GetNameOfWinScreen() => "WinScreen";
    public int GetCrownToGive(bool afterIncrement) => 0;

    public void IncreaseProgress()
    {
        // A level of rounds that have ended since: there is nothing left to count it in.
        if (!recovery.IsSnapshotFromExpiredEgt)
        {
            if (PlayerData.Round < 0)
                PlayerData.Progress++;
            else
                PlayerData.Round++;
        }
        SignalBus.Get<ProgressIncreasedSignal>().Invoke();
    }
}
