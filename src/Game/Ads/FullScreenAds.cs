using Nelvora.Engine.Hosting;

namespace Nelvora.Game.Ads;

/// <summary>News of one kind of ad that covers the whole screen, from whichever network shows it.</summary>
public sealed class FullScreenAds
{
    private static readonly PerRun<(FullScreenAds Interstitial, FullScreenAds Rewarded)> Run = new(static () => (new(), new()));

    public static FullScreenAds Interstitial => Run.Value.Interstitial;
    public static FullScreenAds Rewarded => Run.Value.Rewarded;

    public event Action? Displayed;
    public event Action? Hidden;

    public void TellDisplayed() => Displayed?.Invoke();
    public void TellHidden() => Hidden?.Invoke();
}
