/*
 * Opens the album's info popup from a sample screen and follows its pages through the signals it
 * sends. They count pages from 0 and the dots from 1, so "page 3" is reported as 2, and closing
 * names the page shown last.
 */
using Modules.CardsLiveOp.Runtime.Signals;
using Modules.CardsLiveOp.Runtime.View;
using Nelvora.Core.Signals;
using Nelvora.Game.Gallery;

namespace Nelvora.Features.Tests.Album;

public sealed class AlbumInfoTests
{
    [Fact]
    public void ItsDotsLeadToTheirPages()
    {
        var (seen, signals) = (new List<string>(), new Listeners());
        using var host = new ScreenHost();
        host.Game.World.Add(AlbumScreenView.Sample());
        host.Run(0.5f);
        signals.Listen<AlbumInfoPopupImpressionSignal>((int page) => seen.Add($"{page}"));
        signals.Listen<AlbumInfoPopupClosedSignal>((int page) => seen.Add($"closed on {page}"));
        foreach (var tapped in new[] { "info", "page 3", "page 2", "close" })
        {
            host.Tap(tapped);
            host.Run(0.6f);
        }
        signals.End();
        Assert.Equal(["0", "2", "1", "closed on 1"], seen);
    }
}
