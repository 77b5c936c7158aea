using Modules.CardsLiveOp;
using Modules.CardsLiveOp.Runtime.Service;

namespace Nelvora.Features.Tests.Album;

public sealed class AlbumTests() : FeatureTests(typeof(CardsLiveOp).Assembly)
{
    private const int CardsOfFirstPacks = 4 + 5;

    [Fact]
    public void TheFirstPacksBringTheirCardsOnceAndTheyAreStillThereAfterARestart()
    {
        using var events = new EventGame(level: 12);
        foreach (var button in (string[])["Continue", "Open", "Tap to open", "Collect", "Tap to open", "Collect"])
            events.Until(() => events.Finger.TryTap(button));
        Assert.Equal(CardsOfFirstPacks, events.Get<CardsActiveEvent>().TotalCardsCollected);
        events.Restart();
        events.Until(() => events.Get<CardsActiveEvent>().IsActive);
        events.Game.Host.Run(3);
        Assert.Equal(CardsOfFirstPacks, events.Get<CardsActiveEvent>().TotalCardsCollected);
    }
}
