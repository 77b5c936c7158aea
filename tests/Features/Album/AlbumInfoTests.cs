using Modules.CardsLiveOp.Runtime.Signals;
using Modules.CardsLiveOp.Runtime.View;
using Nelvora.Core.Signals;
using Nelvora.Game.Gallery;

namespace Nelvora.Features.Tests.Album;

public sealed class AlbumInfoTests
{
    [Fact]
    public void ItsDotsLeadToTheirPagesAndItsButtonThroughAllOfThem()
    {
        var (seen, signals) = (new List<string>(), new Listeners());
        using var host = new ScreenHost();
        host.Game.World.Add(AlbumScreenView.Sample());
        host.Run(0.5f);
        signals.Listen<AlbumInfoPopupImpressionSignal>((int page) => seen.Add($"{page}"));
        signals.Listen<AlbumInfoPopupClosedSignal>((int page) => seen.Add($"closed on {page}"));
        foreach (var tapped in new[] { "info", "Continue", "page 4", "page 3", "Continue", "OK" })
        {
            host.Tap(tapped);
            host.Run(0.6f);
        }
        signals.End();
        Assert.Equal(["0", "1", "3", "2", "3", "closed on 3"], seen);
    }
}
