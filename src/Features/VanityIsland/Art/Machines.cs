/*
 * Builds the moving parts of the island and places them against one point of the painted frame.
 * Each part method takes drawings or positions from the given art, stacks what it needs from back
 * to front and adds the component or particle stream that moves it, so that frame updates do the
 * rest. At turns frame positions into offsets from that point. Wheels and the carousel's roof are
 * also handed out, so that a build scene can animate them on their own. FallingWater and Foam are
 * the graphics that Waterfall lays over the painted water.
 */
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Particles;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.VanityIsland.Art;

/// <summary>The moving parts of the island, by day and in the evening.</summary>
/// <param name="art">The drawings for one of the two.</param>
/// <param name="about">The point of the frame that becomes the middle of the part's object.</param>
public sealed class Machines(IslandArt art, Vector2 about)
{
    /// <summary>
    /// Size and opacity over a life from 0 to 1, shared by smoke and mist. A cloudlet grows from
    /// 0.3 to 1.3 of its size, while its opacity peaks after a fifth of its life and ends at 0, so
    /// that it doesn't vanish with a jump.
    /// </summary>
    private static readonly AnimationCurve Puff = new(new(0, 0.3f, 2, 2), new(1, 1.3f)), Fading = new(new(0, 0), new(0.2f, 0.8f), new(1, 0));

    /// <summary>The one that turns, for a first spin.</summary>
    public SceneObject BigWheel(out Wheel wheel)
    {
        const float flatness = 0.83f, seconds = 26;
        var (far, near) = (art.PlaceOf("ferrisRimB"), art.PlaceOf("ferrisRimF"));
        var front = Wheel.Of(Group(0, 0, art.Part("ferrisRimF", near.Middle)), flatness, seconds);
        var back = Wheel.Of(Group(0, 0, art.Part("ferrisRimB", far.Middle)), flatness, seconds);
        var gondolas = Enumerable.Range(0, 8).Select(i => art.Part($"ferrisGond{i}", about)).ToArray();
        var hanging = Group(0, 0, gondolas);
        // The gondolas are not children of the wheel, or they would tip over with it. They read
        // the Position of the front wheel instead, and so keep up with its Speed.
        hanging.Add(new Gondolas(front, gondolas, new Vector2(116.2f, 95.3f)));
        wheel = front;
        // The order is the depth: far rim, gondolas, near rim, front of the stand. Each rim is
        // drawn about its own middle, because a wheel turns around the middle of its group, and At
        // then puts it back where it was painted.
        return Group(0, 0, At(back, far.Middle), hanging.At(0, 0), At(front, near.Middle), art.Part("ferrisFront", about));
    }

    public SceneObject Sails(out Wheel wheel)
    {
        var middle = art.PlaceOf("windmillSails").Middle;
        wheel = Wheel.Of(Group(0, 0, art.Part("windmillSails", middle)), 0.9f, -9);
        return At(wheel, middle);
    }

    /// <param name="roof">Falls into its place last.</param>
    public SceneObject Merry(out SceneObject roof)
    {
        // One component drives both groups. They are drawn before and after the column, so a pony
        // has to change groups when it passes to the other side.
        var ponies = new Ponies(art);
        var floor = IslandArt.PointOf(0, 0, 0.2f);
        return Group(
            0, 0, At(ponies.Back, floor), art.Part("carouselColumn", about),
            At(ponies.Front, floor), roof = art.Part("carouselRoof", about));
    }

    public SceneObject Balloon() => Floating(art.Part("balloon", about), height: 7, seconds: 5.2f, swing: 0.6f);

    public (SceneObject Large, SceneObject Small) Boats() =>
        (Floating(art.Part("boat1", about), height: 2.5f, seconds: 4.2f, swing: 2.2f),
            Floating(art.Part("boat2", about), height: 2, seconds: 3.4f, swing: 2.6f, phase: 0.4f));

    public SceneObject Ducks() => Floating(art.Part("ducks", about), height: 1.5f, seconds: 7, across: 26);

    /// <summary>Out of the baker's chimney.</summary>
    public SceneObject Smoke() => At(Stream(new ParticleSettings
    {
        Sprites = [Cloudlet],
        Rate = 1.5f,
        Loops = true,
        Life = (2.4f, 3.4f),
        Speed = (26, 38),
        Direction = (80, 110),
        Size = (30, 44),
        Turn = 0,
        TurnSpeed = (-20, 20),
        Gravity = new Vector2(5, 3),
        Colors = [Color.White.Fade(0.85f)],
        SizeOverLife = Puff,
        AlphaOverLife = Fading,
    }), art.PlaceOf("at/chimney").Middle);

    /// <summary>Drops that leap out of the fountain.</summary>
    public SceneObject Fountain() => At(Stream(new ParticleSettings
    {
        Sprites = [Cloudlet],
        Rate = 26,
        Loops = true,
        Life = (0.5f, 0.8f),
        Speed = (60, 95),
        Direction = (55, 125),
        Size = (5, 9),
        Gravity = new Vector2(0, -260),
        Colors = [Color.White, Color.Hex("BFF2FF")],
    }), art.PlaceOf("at/fountain").Middle);

    /// <summary>Light on the water as it falls, and the mist below.</summary>
    public SceneObject Waterfall()
    {
        var (left, right, top) = (art.PlaceOf("at/fallLeft").Middle.X, art.PlaceOf("at/fallRight").Middle.X, art.PlaceOf("at/fallTop").Middle.Y);
        const float bottom = 1960, end = 2010;
        var water = Group(right - left - 10, bottom - top);
        // Streaks begin above this rectangle and run out below it. The mask has to sit on their
        // parent to cut them off.
        water.Add(new Mask());
        water.Add(Group(right - left - 10, bottom - top).Add(new FallingWater()));
        var mist = Stream(new ParticleSettings
        {
            Sprites = [Cloudlet],
            Rate = 7,
            Loops = true,
            Life = (1.6f, 2.6f),
            Speed = (14, 60),
            Direction = (20, 160),
            Size = (70, 130),
            Area = new Vector2(right - left, 30),
            Colors = [Color.White.Fade(0.5f)],
            SizeOverLife = Puff,
            AlphaOverLife = Fading,
        });
        // This rectangle reaches 50 further down than the water, and Foam measures both of its
        // rows from it. Changing its size or place moves the curls too.
        var foam = Group(right - left + 12, end - top).Add(new Foam(art == IslandArt.Dusk ? Color.Hex("CDB8F8") : Color.White)).SceneObject;
        return Group(
            0, 0, At(water, new((left + right) / 2, (top + bottom) / 2)),
            At(foam, new((left + right) / 2, (top + end) / 2)), At(mist, new((left + right) / 2, bottom - 20)));
    }

    /// <summary>
    /// Y grows downwards in the frame and upwards in the scene. With about at (500, 900), a place
    /// at (520, 800) becomes (20, 100).
    /// </summary>
    public SceneObject At(SceneObject part, Vector2 place) => part.At(place.X - about.X, about.Y - place.Y);

    public static SceneObject Stream(ParticleSettings settings)
    {
        var place = Group(0, 0);
        place.Add(new ParticleSystem(settings));
        return place;
    }

    public static Sprite Cloudlet => GameHost.Current.Part<SpriteAtlas>().Bake("island/cloudlet", new Vector2(40), 0, default, static canvas =>
        canvas.Oval(20, 20, 40, 40, Paints.Around(20, 20, 20, Color.White, Color.White.Fade(0.9f), Color.White.Fade(0))));

    /// <summary>
    /// The component goes onto the part itself. To move the part in another way as well, wrap it in
    /// a group, as Things does with the balloon.
    /// </summary>
    private static SceneObject Floating(SceneObject part, float height, float seconds, float swing = 0, float phase = 0, float across = 0)
    {
        part.Add(new Floating(height, seconds, swing, phase, across));
        return part;
    }
}

/// <summary>Bright streaks that run down over painted water.</summary>
public sealed class FallingWater : Graphic, IEachFrame
{
    private const float Period = 240;

    private readonly Sprite _streak = GameHost.Current.Part<SpriteAtlas>().Bake("island/streak", new Vector2(10, 110), 2, default, static canvas =>
        canvas.Oval(5, 55, 10, 110, Paints.Down(0, 110, Color.White.Fade(0), Color.White.Fade(0.85f), Color.White.Fade(0))));
    private float _fallen;

    /// <summary>
    /// The distance wraps at 960. Until then the lanes, at speeds 1, 1.75, 1.5 and 1.25, fall 960,
    /// 1680, 1440 and 1200: whole multiples of Period, so the wrap can't be seen. Any other speed
    /// must keep to this.
    /// </summary>
    public void EachFrame() => _fallen = (_fallen + GameHost.Current.Clock.Delta * 190) % (Period * 4);

    protected override void Draw(Brush brush)
    {
        var room = RectTransform.Rect;
        for (var i = 0; i < 9; i++)
        {
            // Each lane has its own speed and rhythm, but all return to the start together.
            var speed = 1 + i * 3 % 4 * 0.25f;
            var x = room.X + room.Width * (i + 0.5f) / 9;
            // y is how far the top of a streak lies below the upper edge. With 100 fallen, lane 1
            // starts at (175 + 97) % 240 - 240 = -208 and goes on at 32 and 272. Opacity is 0 up
            // to the edge and full from 90 on, so streaks fade in.
            for (var y = (_fallen * speed + i * 97) % Period - Period; y < room.Height; y += Period)
                brush.Draw(_streak, new Rect(x - 4, room.Max.Y - y - 110, 8 + i % 3 * 3, 110), Color.White.Fade(0.4f * Math.Clamp(y / 90, 0, 1)));
        }
    }
}

/// <summary>Curls where the water leaves the pond, and boils up where it ends.</summary>
public sealed class Foam(Color color) : Graphic
{
    private const float PondAbove = 114, FootAbove = 18;

    private readonly Sprite _puff = GameHost.Current.Part<SpriteAtlas>().Bake("island/foam", new Vector2(36), 0, default, static canvas =>
        canvas.Oval(18, 18, 36, 36, Paints.Around(18, 18, 18, Color.White, Color.White, Color.White, Color.White.Fade(0))));

    protected override void Draw(Brush brush)
    {
        var room = RectTransform.Rect;
        // Wrapped at a full turn, where the sine continues without a jump. One round takes about
        // 2.1 seconds.
        var curl = (float)(GameHost.Current.Clock.Now * 3 % MathF.Tau);
        Row(room.X + 18, room.Max.X - 18, room.Max.Y + PondAbove, puffs: 13, size: 18, ragged: 3);
        Row(room.X - 14, room.Max.X + 14, room.Y + FootAbove, puffs: 9, size: 48, ragged: 14);

        void Row(float left, float right, float height, int puffs, float size, float ragged)
        {
            // The first puff lies on the left end and the last on the right, so a row needs at
            // least two: with one, the division would be by zero.
            for (var i = 0; i < puffs; i++)
            {
                // The heights are uneven but stay the same from frame to frame. Only the sizes
                // follow curl, between 0.67 and 1.33 of the given size: about 32 to 64 at the
                // foot.
                var (x, y, side) =
                    (left + (right - left) * i / (puffs - 1), height + ragged * MathF.Sin(i * 1.9f), size * (1 + 0.33f * MathF.Sin(i * 2.4f + curl)));
                brush.Draw(_puff, new Rect(x - side / 2, y - side / 2, side, side), color.Fade(0.9f));
            }
        }
    }
}
