using Nelvora.Engine.Audio;
using Nelvora.Engine.Hosting;

namespace Nelvora.Game.Ads;

/// <summary>News of one kind of ad that covers the whole screen, from whichever network shows it. The game is silent meanwhile.</summary>
public sealed class FullScreenAds
{
    private static readonly PerRun<(FullScreenAds Interstitial, FullScreenAds Rewarded)> Run = new(static () => (new(), new()));

    public static FullScreenAds Interstitial => Run.Value.Interstitial;
    public static FullScreenAds Rewarded => Run.Value.Rewarded;

    public event Action? Displayed;
    public event Action? Hidden;

    public void TellDisplayed()
    {
        GameHost.Current.Part<AudioPlayer>().MasterVolume = 0;
        Displayed?.Invoke();
    }

    public void TellHidden()
    {
        GameHost.Current.Part<AudioPlayer>().MasterVolume = 1;
        Hidden?.Invoke();
    }
}
