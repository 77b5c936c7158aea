/*
 * Taps a tile's picture, name and note in turn; all three must reach the one action, so a part
 * that swallows its tap leaves the count at 2.
 */
using Nelvora.Game.Gallery;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Tests.Presentation.Theme;

public class TileTests
{
    /// <summary>"Join" stands there like a button.</summary>
    [Fact]
    public void ATileCanBeTappedOnItsPictureItsNameAndItsNote()
    {
        using var host = new ScreenHost();
        var taps = 0;
        host.Game.World.Add(Screen(Tile("flag", "Race", TileNote("Join"), () => taps++)));
        host.Run(0.1f);
        foreach (var part in (string[])["flag", "Race", "Join"])
            host.Tap(part);
        Assert.Equal(3, taps);
    }
}
