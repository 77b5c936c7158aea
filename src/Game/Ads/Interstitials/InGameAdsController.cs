using Data.DataBaseNS;
using Nelvora.Engine.Scenes;
using TimeProvider = Core.TimeProvider;

namespace Nelvora.Game.Ads;

/// <summary>Interrupts a daily level at intervals. Whether an advertisement is really shown, the manager decides.</summary>
/// <param name="showInter">True if one was asked for.</param>
public sealed class InGameAdsController(Func<bool> showInter) : Component, IEachFrame
{
    private DateTime dateTime;
    private int inLevelInterstitialFrequencyAsSeconds, currentShownInterCount;
    private bool started;

    /// <summary>At the beginning and after a revive. Who has seen enough in this level is left in peace from then on.</summary>
    public void StartTimer()
    {
        if (!QuestData.GetShowInterstitialInLevel() || currentShownInterCount >= QuestData.GetInLevelMaxInterstitial())
            return;
        (dateTime, started) = (TimeProvider.Current.UtcNow, true);
        inLevelInterstitialFrequencyAsSeconds = QuestData.GetInLevelInterstitialFrequencyAsSeconds();
    }

    public void PauseTimer() => started = false;

    public void EachFrame()
    {
        var now = TimeProvider.Current.UtcNow;
        if (!started || (now - dateTime).TotalSeconds <= inLevelInterstitialFrequencyAsSeconds)
            return;
        dateTime = now;
        if (showInter())
            currentShownInterCount++;
    }
}
