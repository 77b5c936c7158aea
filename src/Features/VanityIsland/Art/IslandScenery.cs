using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Game.Presentation.Theme;
using SkiaSharp;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.VanityIsland.Art;

/// <summary>The place of a visitor: behind the carousel, in front of it, or at the pond.</summary>
public enum GuestPlace { Hill, Square, Shore }

/// <summary>All around the things: sky, ground, clouds, water and who lives there.</summary>
public static class IslandScenery
{
    private static readonly Vector2 Middle = IslandArt.Frame / 2;

    /// <summary>The visitors, and the places on the ground between which each hops. Nothing stands before those at the shore.</summary>
    private static readonly (GuestPlace Place, string Picture, float Height, Vector2[] Walk)[] Guests =
    [
        (GuestPlace.Hill, "pigStanding Amazed", 140, [new(1.5f, 2.5f), new(1.4f, 2.42f)]),
        (GuestPlace.Square, "penguinStanding Welcoming", 150, [new(2.3f, -1.7f), new(2.05f, -2.1f)]),
        (GuestPlace.Square, "tigerStanding Cheering", 148, [new(-1.95f, -2.5f), new(-1.6f, -2.8f)]),
        (GuestPlace.Shore, "guestPanda", 176, [new(2.9f, -6), new(2.75f, -6.1f)]),
    ];

    /// <summary>As large as the window.</summary>
    /// <param name="picture">In content/sprites.</param>
    /// <param name="goesOn">Beyond its own edges, for what doesn't reach across a wide window.</param>
    public static SceneObject Sky(string picture, bool goesOn = false)
    {
        var sky = Group(0, 0).Fill();
        sky.Name = picture;
        sky.Add(new Painting(Paint) { GoesOn = goesOn });
        return sky;

        void Paint(SKCanvas canvas, Vector2 size)
        {
            var art = Picture(picture);
            // It fills the window, whatever that is like.
            var scale = MathF.Max(size.X / art.Size.X, size.Y / art.Size.Y);
            canvas.Translate((size.X - art.Size.X * scale) / 2, 0);
            canvas.Scale(scale);
            art.Draw!(canvas);
        }
    }

    /// <summary>The sun, and other islands far away. In any window they are as large as on a phone.</summary>
    public static SceneObject DaySky() => Sky("islandDay").Add(Group(0, 0,
        Icon("islandSun", 630).Top(40, -385), Icon("islandFar", 214).Top(354, 115), Icon("islandFar", 138).Top(506, -170)).Fill());

    /// <summary>The clouds that the island floats on. They go on below the frame, for windows that are higher.</summary>
    public static SceneObject Clouds(string picture)
    {
        const float below = 1464;
        var clouds = Group(IslandArt.Frame.X, IslandArt.Frame.Y + below, Sky(picture, goesOn: true)).Top(0);
        clouds.Add(new Floating(height: 4, seconds: 11));
        return clouds;
    }

    public static SceneObject Islets(IslandArt art) => Group(0, 0, Islet(art, "islet1", 6.1f, 0), Islet(art, "islet2", 7.3f, 0.4f)).At(0, 0);

    public static SceneObject Ground() => Group(0, 0, IslandArt.Day.Ground("base", Middle), new Machines(IslandArt.Day, Middle).Waterfall()).At(0, 0);

    public static SceneObject Visitors(IslandArt art, GuestPlace place)
    {
        var visitors = Group(0, 0).At(0, 0);
        foreach (var (i, guest) in Guests.Index())
        {
            if (guest.Place == place)
                visitors.Add(Visitor(art, guest.Picture, guest.Height, guest.Walk, start: 0.7f * i));
        }
        return visitors;
    }

    /// <summary>Gulls that sail past, far away.</summary>
    public static SceneObject Birds()
    {
        var birds = Group(0, 0).At(0, 0);
        for (var i = 0; i < 4; i++)
            birds.Add(Group(54, 26).Add(new Gull(i)).SceneObject);
        return birds;
    }

    private static SceneObject Islet(IslandArt art, string name, float seconds, float phase)
    {
        var islet = art.Part(name, Middle);
        islet.Add(new Floating(height: 9, seconds, phase: phase));
        return islet;
    }

    private static SceneObject Visitor(IslandArt art, string picture, float height, Vector2[] walk, float start)
    {
        var places = Array.ConvertAll(walk, static place => IslandArt.PointOf(place.X, place.Y, place.Y > 2.3f ? 0.95f : 0));
        var figure = WavingFigure(picture, height, start);
        foreach (var part in figure.GetAllInChildren<Image>(includeInactive: true))
            part.Tint = art == IslandArt.Dusk ? Color.Hex("DCCBF4") : Color.White;
        var visitor = Group(0, 0, GroundShadow(height * 0.88f).At(height * 0.12f, 12), figure.At(0, 0))
            .At(places[0].X - Middle.X, Middle.Y - places[0].Y);
        Placing.RectOf(figure).Pivot = new Vector2(0.5f, 0);
        Placing.RectOf(figure).Hold = new Vector2(0.5f, 0);
        visitor.Add(new Stroll(Placing.RectOf(figure), Array.ConvertAll(places, static place => new Vector2(place.X, -place.Y)), start));
        return visitor;
    }

    private sealed class Gull(int number) : Graphic, IEachFrame
    {
        private readonly Sprite _wings = GameHost.Current.Part<SpriteAtlas>().Bake("island/wings", new Vector2(54, 14), 3, default, static canvas =>
        {
            using var wings = Paints.Path($"M1 8 C9 0 21 1 27 13 C33 1 45 0 53 8");
            canvas.Shape(wings, Paints.Line(Color.White, 5));
        });

        /// <summary>Players may leave the island open for days.</summary>
        private double _time = number * 7.3;

        public void EachFrame()
        {
            _time += GameHost.Current.Clock.Delta;
            var way = _time / (26 + number * 5) + number * 0.27;
            var place = (float)(way - Math.Floor(way));
            RectTransform.MotionOffset = new Vector2((place - 0.5f) * 1700 * (number % 2 == 0 ? 1 : -1), 560 + number * 95 + 40 * Sway(0.6f));
        }

        protected override void Draw(Brush brush)
        {
            // It beats its wings for a while, and sails on.
            var beat = Sway(0.7f) > 0 ? 0.75f + 0.45f * Sway(9) : 0.85f;
            var size = 0.8f + number * 0.12f;
            brush.Draw(_wings, new Rect(-27 * size, 0, 54 * size, 14 * size * beat), Color.White.Fade(0.9f));
        }

        private float Sway(float pace) => (float)Math.Sin(_time * pace);
    }
}
