using System.Numerics;
using Nelvora.Core.Views;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Common.Common;
using UI.LayoutUtilities;

namespace Nelvora.Game.Gallery;

public sealed partial class UtilitiesPage
{
    private static readonly Color Ink = Color.Hex("4A3580"), Rim = Color.Hex("331C82");
    private static readonly TextStyle Small = new(42, Color.White, Color.White, Rim, 4, 4);

    private readonly SceneObject _sky;
    private readonly Text _time = new() { Style = new TextStyle(64, Color.White, Color.Hex("FFF3DC"), Rim, 5, 5) };
    private readonly Text _coins = new() { Style = Small };
    private readonly TmpPopInEffect _praise = new()
    {
        initalSize = 1,
        letterChangeTime = 0.12f,
        letterPopUpTime = 0.35f,
        VertexCurve = new AnimationCurve(new CurveKey(0, 0, 4, 4), new CurveKey(0.5f, 1), new CurveKey(1, 0, -4, -4)),
        CurveScale = 90,
    };
    private readonly RotatingTileTester _tiles = new();
    private readonly List<PlayerList> _players = [new(), new()];

    public UtilitiesPage()
    {
        var page = Picture("sky", 0, 0).Fill();
        page.Add(_sky = Box(1125, 700).Top(200));
        page.Add(Letters(_time, 900, 90).Top(70));
        page.Add(Letters(_coins, 900, 60).Top(170));
        var praise = Letters(new Text { Style = new TextStyle(150, Color.White, Color.Hex("FFE062"), Rim, 9, 8), Wraps = false }, 1000, 200).Top(360);
        praise.Add(_praise);
        page.Add(praise);
        page.Add(Tiles().Top(720));
        page.Add(Pages().Bottom(70));
        page.With(this);
        page.Fill();
    }

    private SceneObject Tiles()
    {
        var row = Box(1000, 260);
        for (var i = 0; i < 4; i++)
            row.Add(Tile().At(-375 + i * 250, 0));
        row.Add(_tiles);
        return row;
    }

    private static SceneObject Tile()
    {
        var (tile, face, star) = (Box(0, 0), Picture("tile", 200, 200), Picture("star", 130, 130));
        face.Add(star);
        tile.Add(face);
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
        var (frame, pages) = (Box(width, 1300), Box(width * _players.Count, 1300));
        frame.Add(new Mask());
        frame.Add(pages);
        var scroll = frame.Add(new ScrollView { Content = (RectTransform)pages.Transform, IsHorizontal = true });
        frame.Add(new PageTurner(frame.Add(new ScrollSnap(scroll, width))));
        foreach (var (i, list) in _players.Index())
        {
            var panel = Picture("panel", 1010, 1280, ImageMode.Sliced);
            var room = Box(900, 1180);
            room.Add(new Image { Tint = Color.Clear, RaycastTarget = true });
            room.Add(new Mask { Radius = 40 });
            room.Add(list);
            panel.Add(room);
            pages.Add(panel.At(width * (i - (_players.Count - 1) / 2f), 0));
        }
        return frame;
    }

    private static SceneObject Box(float width, float height) => new("", new RectTransform { SizeDelta = new Vector2(width, height) });

    private static SceneObject Letters(Text text, float width, float height)
    {
        var box = Box(width, height);
        box.Add(text);
        return box;
    }

    private static SceneObject Picture(string name, float width, float height, ImageMode mode = ImageMode.Simple)
    {
        var box = Box(width, height);
        box.Name = name;
        box.Add(new Image { Sprite = DemoSprites.Get(name), Mode = mode });
        return box;
    }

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

internal static class DemoSprites
{
    private const string Star = "M50 6 L63 36 L95 39 L71 61 L78 93 L50 76 L22 93 L29 61 L5 39 L37 36 Z";

    public static Sprite Get(string name)
    {
        var (height, border, shapes) = name switch
        {
            "sky" => (600, 0, Gradient("3C50E0", "9FE3FF") + """<rect width="100" height="100" fill="url(#g)"/>"""),
            "coin" => (100, 0, Gradient("FFE062", "FF9F1C") + """<circle cx="50" cy="50" r="45" fill="url(#g)" stroke="#8A3C05" stroke-width="6"/><circle cx="50" cy="50" r="29" fill="none" stroke="#FFF3B0" stroke-width="6"/>"""),
            "tile" => (200, 0, Gradient("B99CFF", "7D57EE") + """<rect x="3" y="3" width="94" height="94" rx="20" fill="url(#g)" stroke="#331C82" stroke-width="5"/>"""),
            "star" => (130, 0, Gradient("FFF08A", "FFB21C") + $"""<path d="{Star}" fill="url(#g)" stroke="#8A3C05" stroke-width="5" stroke-linejoin="round"/>"""),
            "panel" => (300, 90, Gradient("FFFBF0", "FFF0D3") + """<rect x="2" y="2" width="96" height="96" rx="24" fill="url(#g)" stroke="#5A37C2" stroke-width="4"/>"""),
            "card" => (120, 45, Gradient("FFFFFF", "F1E6FF") + """<rect x="2" y="2" width="96" height="96" rx="33" fill="url(#g)" stroke="#C9B4F5" stroke-width="4"/>"""),
            _ => throw new ArgumentException($"the demo has no picture \"{name}\""),
        };
        var svg = $"""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100">{shapes}</svg>""";
        return GameHost.Current.Part<SpriteAtlas>().BakeSvg("demo." + name, svg, height, border: new Vector4(border));
    }

    private static string Gradient(string top, string bottom) =>
        $"""<defs><linearGradient id="g" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#{top}"/><stop offset="1" stop-color="#{bottom}"/></linearGradient></defs>""";
}
