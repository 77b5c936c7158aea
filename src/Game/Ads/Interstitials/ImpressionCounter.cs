using Data.DataBaseNS;

namespace Nelvora.Game.Ads;

/// <summary>Counts the advertisements between levels that the player has seen.</summary>
public sealed class ImpressionCounter : GameService
{
    public override Task InitializeAsync()
    {
        Listen<InterstitialAdsStartSignal>(OnStart);
        return Task.CompletedTask;
    }

    private static void OnStart(InterstitialAdsStartSignalPayload ad) => PlayerData.InterstitialImpressionCount++;
}
