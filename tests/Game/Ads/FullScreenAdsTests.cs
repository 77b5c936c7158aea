/*
 * Checks that an ad told as displayed turns the master volume to 0, and that telling it as hidden
 * brings back 1.
 */
using Nelvora.Engine.Audio;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Ads;

namespace Nelvora.Game.Tests.Ads;

public class FullScreenAdsTests
{
    [Fact]
    public void AnAdSilencesTheGameUntilItIsGone()
    {
        using var host = new GameHost();
        FullScreenAds.Rewarded.TellDisplayed();
        Assert.Equal(0, host.Part<AudioPlayer>().MasterVolume);
        FullScreenAds.Rewarded.TellHidden();
        Assert.Equal(1, host.Part<AudioPlayer>().MasterVolume);
    }
}
