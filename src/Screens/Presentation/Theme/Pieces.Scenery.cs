using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Particles;
using SkiaSharp;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>Pixels of a canvas unit, however large the window is.</summary>
    private const float EnoughForSky = 0.2f, EnoughForLand = 0.6f;

    /// <summary>The lobby's first one.</summary>
    public static SceneObject DaySky() => AreaSky(IslandLook.Garden);

    /// <summary>The sky over one of the lobby's areas, with the land below it.</summary>
    /// <param name="raised">How much higher the land is than in the lobby, for figures that stand far up.</param>
    public static SceneObject AreaSky(IslandLook look, float raised = 0)
    {
        var (sky, life) = (KeptScene($"sky {look.Key} {raised}", Skies.Over(look.Sky, raised)), look.Life());
        if (look.Moon is { } moon)
            sky.Add(moon().Bottom(raised + 1560, -130));
        Clouded(sky, raised).Add(Ground("horizon", look.Horizon, Horizons.Height).Bottom(raised + Horizons.Bottom));
        Placing.RectOf(life).MotionOffset = new Vector2(0, raised);
        sky.Add(Ground("land", look.Land, Lands.Height).Bottom(raised - Lands.Below));
        if (raised > 0)
        {
            // Over the land's lower edge, where the hills behind would shine through.
            var foot = Group(2 * Painting.Neighbours * Lands.Width, raised + 4).Bottom(0);
            foot.Add(new Image { Tint = look.Foot });
            sky.Add(foot);
            if (look.Foreground is { } foreground)
                sky.Add(Ground("foreground", foreground, raised + 220).Bottom(-Lands.Below));
        }
        return sky.Add(life);

        SceneObject Ground(string part, Action<SKCanvas, Vector2> paint, float height)
        {
            var painting = new Painting(paint) { GoesOn = true, KeptAs = $"{part} {look.Key} {height}", Finest = EnoughForLand };
            painting.Begin(new Vector2(Lands.Width, height));
            return Group(Lands.Width, height).With(painting);
        }
    }

    /// <summary>A small view of an area: its island over its land.</summary>
    public static SceneObject AreaView(IslandLook look, float width, float height)
    {
        var (view, island) = (Group(width, height), Picture(look.Name));
        view.Add(new Image
        {
            Sprite = Drawn(
                $"area {look.Key} {width} {height}", new Vector2(width, height), 4,
                canvas => Lands.View(canvas, look, island, new Vector2(width, height))),
        });
        return view;
    }

    /// <summary>The land of an area in a popup's header, with something standing in it.</summary>
    /// <param name="horizon">The share of the height that is sky.</param>
    public static SceneObject AreaLand(IslandLook look, float height, SceneObject inside, float horizon)
    {
        var size = new Vector2(PopupWidth - 2 * PanelRimWidth, height);
        var land = Group(
            size.X, size.Y,
            Layer(Drawn($"land {look.Key} {height} {horizon}", size, 4, canvas => Lands.Around(canvas, look, size, horizon)), size.X, size.Y),
            inside);
        land.Add(new Mask { Radius = 60 });
        return land;
    }

    /// <summary>Large flakes are nearer, and faster.</summary>
    public static SceneObject Snowfall()
    {
        var snow = Group(0, 0).Fill();
        foreach (var (size, speed, rate) in ((float, float, float)[])[(8, 46, 2.2f), (13, 74, 1.6f), (19, 110, 0.9f)])
        {
            var flakes = Group(0, 0).At(0, 300);
            flakes.Add(new ParticleSystem(new ParticleSettings
            {
                Sprites = [Flake],
                Burst = (int)(rate * 12),
                Rate = rate,
                Loops = true,
                Life = (14, 20),
                Speed = (speed * 0.8f, speed * 1.2f),
                Direction = (262, 284),
                Size = (size * 0.8f, size * 1.2f),
                Area = new Vector2(1700, 2200),
                AlphaOverLife = FadeInAndOut,
            }));
            snow.Add(flakes);
        }
        return snow;
    }

    /// <summary>Rises from a chimney: small clouds that grow and drift away.</summary>
    /// <param name="strength">With less strength the clouds are smaller, and gone sooner.</param>
    public static SceneObject Smoke(float strength = 1)
    {
        var smoke = Group(0, 0);
        smoke.Add(new ParticleSystem(new ParticleSettings
        {
            Sprites = [Puff],
            Rate = 1,
            Loops = true,
            Life = (2.6f * strength, 3.4f * strength),
            Speed = (30, 40),
            Direction = (62, 80),
            Size = (50 * strength, 64 * strength),
            SizeOverLife = AnimationCurve.Linear(0, 0.35f, 1, 1),
            AlphaOverLife = FadeInAndOut,
        }));
        return smoke;
    }

    /// <summary>Puffs of dust that fly to the four corners when something of this width appears. Put them behind it.</summary>
    public static ParticleSystem[] Puffs(float width) =>
        Array.ConvertAll((float[])[28, 152, 208, 332], direction => new ParticleSystem(new ParticleSettings
        {
            Sprites = [DrawnPuff],
            Burst = 1,
            Duration = 0.1f,
            Life = (0.4f, 0.5f),
            Speed = (width * 2.6f, width * 3),
            Drag = 0.02f,
            Direction = (direction - 8, direction + 8),
            Size = (width * 0.2f + 34, width * 0.2f + 50),
            Turn = (-14, 14),
            SizeOverLife = AnimationCurve.Linear(0, 0.5f, 1, 1),
            AlphaOverLife = FadeInAndOut,
        })
        { PlaysAtOnce = false });

    private static Sprite Puff =>
        Drawn("puff", new Vector2(60), 2, static canvas => canvas.Oval(30, 30, 58, 58, Paints.Down(0, 60, Color.White, Color.Hex("C9D3F7"))));

    private static Sprite DrawnPuff => Drawn("drawnPuff", new Vector2(100, 84), 2, static canvas =>
    {
        using var cloud = Paints.Path(
            $"M22 70 C4 70 0 46 16 40 C12 18 38 6 50 20 C62 6 88 16 84 38 C102 44 98 70 78 70 C70 82 56 80 50 74 C42 82 28 80 22 70Z");
        canvas.Shape(cloud, Paints.Down(10, 78, Color.White, Color.White, Color.Hex("C9D3F7")));
        canvas.Shape(cloud, Paints.Line(Color.Hex("5A5AA0"), 5));
    });

    private static Sprite Flake => Drawn(
        "flake", new Vector2(24), 2,
        static canvas => canvas.Oval(12, 12, 22, 22, Paints.Around(12, 12, 11, Color.White, Color.White, Color.White.Fade(0))));

    /// <summary>Adds clouds that drift, and rise from behind the farthest hill.</summary>
    private static SceneObject Clouded(SceneObject sky, float raised)
    {
        foreach (var (x, above, width, alpha) in ((float, float, float, float)[])[
            (0.86f, 1910, 300, 0.42f), (0.1f, 1835, 250, 0.3f), (0.97f, 1690, 380, 0.5f), (0.05f, 1670, 400, 0.62f)])
        {
            var cloud = SkyCloud(width, alpha, new Vector2(x, 0));
            Placing.RectOf(cloud).AnchoredPosition = new Vector2(0, raised + above);
            sky.Add(cloud);
        }
        return sky;
    }

    public static SceneObject NightSky() => KeptScene("night", Skies.Night);

    /// <summary>For a screen with a world of its own: light shines from behind what is up there, so far below the upper edge.</summary>
    public static SceneObject LitSky(float sun, params Color[] colors) =>
        KeptScene($"litSky {sun} {string.Join(' ', colors)}", (canvas, size) => Skies.Lit(canvas, size, sun, colors));

    /// <summary>Dusk, for something precious to shine in.</summary>
    public static SceneObject TreasureSky() => KeptScene("treasure", Skies.Treasure);

    /// <summary>Where chests open.</summary>
    public static SceneObject TreasureCave() => TreasureSky().Add(Landscape("treasureCave", "treasureCaveSide", CanvasRenderer.DesignHeight));

    /// <summary>Light from the middle, over what lies behind.</summary>
    public static SceneObject Beams()
    {
        var beams = KeptScene("beams", Skies.Beams);
        beams.Get<Painting>()!.RaycastTarget = false;
        return beams;
    }

    /// <summary>
    /// A picture across the top of a screen. In a wide window, its side picture continues it on both sides: the same land without figures.
    /// </summary>
    /// <param name="picture">The picture's name. The side picture has the same name with "Side" at its end.</param>
    /// <param name="height">The picture's height.</param>
    /// <param name="sideHeight">The side picture's height, if it may reach farther down.</param>
    public static SceneObject Panorama(string picture, float height, float? sideHeight = null)
    {
        var panorama = Group(0, 0).Fill().Stays();
        // The nearer ones lie above their neighbours.
        foreach (var place in Enumerable.Range(-Painting.Neighbours, 2 * Painting.Neighbours + 1).OrderByDescending(Math.Abs))
        {
            var part = Group(CanvasRenderer.DesignWidth, place == 0 ? height : sideHeight ?? height).Top(0, place * CanvasRenderer.DesignWidth);
            part.Name = place == 0 ? picture : picture + "Side";
            part.Add(new Image { Sprite = Picture(part.Name) });
            if (place % 2 != 0)
                part.Transform.LocalScale = new Vector3(-1, 1, 1);
            panorama.Add(part);
        }
        return panorama;
    }

    /// <summary>
    /// Land along the lower edge of a screen, so far above it. In a wide window the side picture goes on at both sides, mirrored by turns.
    /// </summary>
    public static SceneObject Landscape(string picture, string sidePicture, float height, float above = 0)
    {
        var land = Group(0, 0).Fill().Stays();
        foreach (var place in Enumerable.Range(-Painting.Neighbours, 2 * Painting.Neighbours + 1))
        {
            // A hair wider, or the seams would show.
            var part = Group(CanvasRenderer.DesignWidth + 2, height).Bottom(above, place * CanvasRenderer.DesignWidth);
            part.Add(new Image { Sprite = Picture(place == 0 ? picture : sidePicture) });
            if (place % 2 != 0)
                part.Transform.LocalScale = new Vector3(-1, 1, 1);
            land.Add(part);
        }
        return land;
    }

    public static SceneObject Cloud(float width)
    {
        var cloud = Group(width, width * 0.46f);
        cloud.Add(new Image { Sprite = Drawn($"cloud {width}", new Vector2(width, width * 0.46f), 4, canvas => Skies.Cloud(canvas, width)) });
        return cloud;
    }

    /// <summary>Far away and without an edge, at a place of its parent from 0 to 1. The larger ones are nearer, and faster.</summary>
    public static SceneObject SkyCloud(float width, float alpha, Vector2 place)
    {
        var cloud = Cloud(width);
        cloud.Get<Image>()!.Tint = Color.White.Fade(alpha);
        cloud.Add(new Floating(0, 60 - width / 12, phase: place.X, across: width * 0.36f));
        var rect = Placing.RectOf(cloud);
        rect.SetAnchor(place);
        rect.AnchoredPosition = Vector2.Zero;
        return cloud;
    }

    /// <summary>The shadow of a thing that hovers over the ground.</summary>
    public static SceneObject GroundShadow(float width, string color = "0E3B1C")
    {
        var shadow = Group(width, width * 0.3f);
        shadow.Add(new Image
        {
            Sprite = Drawn(
                $"groundShadow {color}", new Vector2(100, 30), 20,
                canvas => canvas.Oval(50, 15, 96, 26, Paints.Blur(Color.Hex(color).Fade(0.42f), 6))),
        });
        return shadow;
    }

    /// <summary>The water around a swimming animal.</summary>
    public static SceneObject Ripple(float width)
    {
        var ripple = Group(width, width * 0.36f);
        ripple.Add(new Image
        {
            Sprite = Drawn("ripple", new Vector2(150, 54), 2, static canvas =>
            {
                canvas.Oval(75, 27, 150, 54, Paints.Plain(Color.White.Fade(0.4f)));
                canvas.Oval(75, 26, 132, 43, Paints.Plain(Color.Hex("2C8FD0").Fade(0.55f)));
            }),
        });
        return ripple;
    }

    /// <summary>Ice that grows in from the edges of the board, so far from the upper and the lower edge of the screen.</summary>
    public static SceneObject Frost(float above, float below) => OverBoard(above, below, IceRim.Draw);

    /// <summary>A little of it, in the board's corners.</summary>
    public static SceneObject FrostInCorners(float above, float below) => OverBoard(above, below, IceRim.DrawCorners);

    /// <summary>A cold breath over the whole screen, only for a moment: it takes the colours away.</summary>
    public static SceneObject ColdBreath() =>
        Edges("cold", Color.White.Fade(0), Color.White.Fade(0), Color.White.Fade(0), Color.Hex("BFF0FF").Fade(0.4f), Color.Hex("DFF8FF").Fade(0.95f));

    /// <summary>A thin red light along the sides of the board: time runs out, but nothing is hidden.</summary>
    public static SceneObject Alarm() => Group(0, 0, AlarmAt(0), AlarmAt(1)).Fill();

    private static SceneObject AlarmAt(float side)
    {
        const float width = 64;
        var (red, edge) = (Color.Hex("FF2B2B"), Group(width, 0));
        // Lying on its side, since light fades downwards.
        var light = Drawn("alarm", new Vector2(width), 0, canvas =>
        {
            canvas.RotateDegrees(-90, width / 2, width / 2);
            canvas.Round(0, 0, width, width, 0, Paints.Down(0, width, Color.Hex("E0102A").Fade(0.95f), red.Fade(0.55f), red.Fade(0.2f), red.Fade(0)));
        });
        edge.Add(new Image { Sprite = light });
        var rect = Placing.RectOf(edge);
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (new Vector2(side, 0), new Vector2(side, 1), new Vector2(0, 0.5f));
        rect.LocalScale = new Vector3(side > 0 ? -1 : 1, 1, 1);
        return edge;
    }

    /// <summary>Dark edges of the screen: the board stands still.</summary>
    public static SceneObject Vignette() => Edges("vignette", Night.Fade(0), Night.Fade(0), Night.Fade(0.35f), Night.Fade(0.85f));

    private static SceneObject OverBoard(float above, float below, Action<SKCanvas, SKRect> draw)
    {
        var cover = Group(0, 0).Fill();
        cover.Add(new Painting((canvas, size) => draw(canvas, new SKRect(0, above, size.X, size.Y - below))));
        return cover;
    }

    /// <summary>Baked small: it covers the screen, and has nothing that could be sharp.</summary>
    private static SceneObject Edges(string name, params Color[] fromTheMiddle)
    {
        var edges = Group(0, 0).Fill();
        edges.Add(new Image
        {
            Sprite = Drawn(name, new Vector2(20), 0, canvas => canvas.Round(0, 0, 20, 20, 0, Paints.Around(10, 10, 14.2f, fromTheMiddle))),
        });
        return edges;
    }

    private static SceneObject Scene(string name, Action<SKCanvas, Vector2> paint) => Scene(name, new Painting(paint) { RaycastTarget = true });

    /// <summary>A scene that is painted on another thread, and stored for the next time.</summary>
    /// <param name="name">A unique name.</param>
    /// <param name="paint">May be called on any thread.</param>
    /// <param name="finest">The highest useful resolution, in pixels per canvas unit.</param>
    private static SceneObject KeptScene(string name, Action<SKCanvas, Vector2> paint, float finest = EnoughForSky)
    {
        var painting = new Painting(paint) { RaycastTarget = true, KeptAs = name, Finest = finest };
        painting.Begin(GameHost.Current.Part<CanvasRenderer>().ScreenUnits);
        return Scene(name, painting);
    }

    private static SceneObject Scene(string name, Painting painting)
    {
        var scene = Group(0, 0).Fill().Stays();
        scene.Name = name;
        scene.Add(painting);
        return scene;
    }

    internal static Sprite Drawn(string name, Vector2 size, float bleed, Action<SKCanvas> draw) =>
        GameHost.Current.Part<SpriteAtlas>().Bake(name, size, bleed, default, draw);
}
