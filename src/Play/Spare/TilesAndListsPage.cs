/*
 * A gallery page with a row of turning tiles above a sideways pager that holds one scrolling name
 * list per page. The constructor builds the layout, and OnStart then fills the lists and starts
 * the tile test. Drags cross two scroll directions: PageTurner passes those it receives to the
 * ScrollSnap that moves the pages.
 */
using Nelvora.Core.Views;
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Views;
using QRX_Ordino.Scripts;
using Quillfen.Nelvora.Common.Common;
using UI.LayoutUtilities;
using static Nelvora.Game.Gallery.UtilitiesPage;

namespace Nelvora.Game.Gallery;

/// <summary>Tiles that turn over, and lists on pages.</summary>
internal sealed class TilesAndListsPage : Component
{
    private const int PlayersOnAPage = 60;

    private static readonly Color Ink = Color.Hex("4A3580");

    private readonly RotatingTileTester _tiles = new();
    /// <summary>
    /// The number of lists decides the number of pages: Pages takes both the total width and each
    /// panel's position from it.
    /// </summary>
    private readonly List<PlayerList> _players = [new(), new()];

    private TilesAndListsPage()
    {
        var page = Picture("sky", 0, 0).Fill();
        page.Add(Tiles().Top(300));
        page.Add(Pages().Bottom(70));
        page.With(this);
        page.Fill();
    }

    [Sample("tilesAndLists")]
    public static SceneObject Sample() => OnCanvas(new TilesAndListsPage());

    protected override void OnStart()
    {
        _ = GameHost.Current.Part<Pointer>();
        foreach (var list in _players)
            list.SetItems(NameListUtils.GetRandomUserNames(PlayersOnAPage));
        _tiles.ActivateTest();
    }

    private SceneObject Tiles()
    {
        var row = Box(1000, 260);
        // The centres lie at -375, -125, 125 and 375, so four tiles of 200 stand 50 apart,
        // symmetrically in the row of 1000.
        for (var i = 0; i < 4; i++)
            row.Add(Tile().At(-375 + i * 250, 0));
        row.Add(_tiles);
        return row;
    }

    private static SceneObject Tile()
    {
        var (tile, face, star) = (Box(0, 0), Picture("tile", 200, 200), Picture("star", 130, 130));
        // The star is a child of the face, so it follows whatever the face does.
        face.Add(star);
        tile.Add(face);
        // The horizontal scale goes from 1 to -1 at half time and back to 1, so the tile is
        // mirrored midway and ends as it began.
        var turning = new Animator().Add(
            new Clip("Empty", 1),
            new Clip("TileRotateAnimation", 1) { Tracks = [new Track("tile", AnimatedProperty.ScaleX, new(new(0, 1), new(0.5f, -1), new(1, 1)))] });
        tile.Add(turning);
        tile.Add(new RotatingTileController { tileRotator = turning, typeContaienr = star, tarPos = Vector3.Zero });
        return Box(200, 200).Add(tile);
    }

    /// <summary>Two pages with a long list each: up and down scrolls, left and right turns the page.</summary>
    private SceneObject Pages()
    {
        const float width = 1125;
        // With two lists the strip is 2250 wide, and the frame's mask shows 1125 of it, which is
        // one page.
        var (frame, pages) = (Box(width, 1300), Box(width * _players.Count, 1300));
        frame.Add(new Mask());
        frame.Add(pages);
        var scroll = frame.Add(new ScrollView { Content = (RectTransform)pages.Transform, IsHorizontal = true });
        // The inner call adds the ScrollSnap first, because the PageTurner needs it as its target.
        // Both use the same width, so a snap step equals a page.
        frame.Add(new PageTurner(frame.Add(new ScrollSnap(scroll, width))));
        foreach (var (i, list) in _players.Index())
        {
            var panel = Picture("panel", 1010, 1280, ImageMode.Sliced);
            var room = Box(900, 1180);
            // Invisible, but a raycast target, so a touch between the rows still lands in the
            // list's area.
            room.Add(new Image { Tint = Color.Clear, RaycastTarget = true });
            room.Add(new Mask { Radius = 40 });
            room.Add(list);
            panel.Add(room);
            // Pages are placed around the middle of the strip: for two lists the factors are -0.5
            // and 0.5, which gives -562.5 and 562.5.
            pages.Add(panel.At(width * (i - (_players.Count - 1) / 2f), 0));
        }
        return frame;
    }

    /// <summary>
    /// Each row takes 133, and its card is 124 high, which leaves a gap of 9.
    /// </summary>
    private sealed class PlayerList() : SwipeScrollAdapter<string, PlayerRow>(static _ => new PlayerRow(), static _ => 133);

    private sealed class PlayerRow : Component, IRow<string>
    {
        private readonly Text _name = new() { Style = new TextStyle(44, Ink), Align = TextAlign.Left };

        public PlayerRow()
        {
            var card = Picture("card", 890, 124, ImageMode.Sliced);
            card.Add(Letters(_name, 700, 60).Left(60));
            card.Add(Picture("star", 60, 60).Right(40));
            card.Add(this);
        }

        /// <summary>
        /// Only the text changes, so a row that already exists can show another name without being
        /// rebuilt.
        /// </summary>
        public void SetData(string item) => _name.Value = item;
    }

    /// <summary>Lets the lists hand their sideways drags to the pages.</summary>
    private sealed class PageTurner(ScrollSnap pages) : Component, ISwipeMenu
    {
        public void OnBeginDrag(PointerEvent eventData) => pages.OnBeginDrag(eventData);
        public void OnDrag(PointerEvent eventData) => pages.OnDrag(eventData);
        public void OnEndDrag(PointerEvent eventData) => pages.OnEndDrag(eventData);
    }
}
