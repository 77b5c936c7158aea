/*
 * Builds the gallery's sample of the pager: three picture panels lie in one masked frame, where
 * PagerController shows a page at a time.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Paging;
using Nelvora.Game.Lobby.Widgets;
using Nelvora.Game.Screens.Samples;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Samples;

/// <summary>Pages to swipe, and coins that rise.</summary>
internal static class PagerPage
{
    [Sample("pager")]
    public static SceneObject Sample()
    {
        var pages = ((string[])["gift", "chest", "crown"]).Select(
            static picture => new PageItem(Panel(860, 500, Icon(picture, 300).At(0, 0)).At(0, 0)))
            .ToArray();
        foreach (var page in pages)
            page.SceneObject.Get<Image>()!.RaycastTarget = true;
        // The frame, 900 by 520, is a little larger than a panel of 860 by 500, and the mask cuts
        // off whatever lies outside it.
        var frame = Group(900, 520, [.. pages.Select(static page => page.SceneObject)]);
        frame.Add(new Mask());
        var (pager, coins) = (frame.Add(new PagerController(pages)), new MergeCoinParticleController());
        // Index 2 is the last of the three pages.
        return Screen(DaySky(), frame.Top(560), coins, SamplePieces.Keys(("Coins", coins.TestAnimation), ("Turn", () => pager.OpenSlowly(2))));
    }
}
