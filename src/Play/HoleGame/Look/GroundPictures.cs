using Nelvora.Engine.Boards;
using Color = Nelvora.Engine.Color;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>Large pictures painted on the ground. They are round and quiet, and still there when all that stood on them is eaten.</summary>
public static class GroundPictures
{
    /// <summary>Among several flames only the large one yawns.</summary>
    private const float LargeFlame = 10;

    private enum Mood { Sleeps, Winks, Yawns, Wakes }

    /// <summary>The moon, asleep among its stars.</summary>
    public static void Moon(MeshBuilder m, Vector2 size)
    {
        var brush = new Brush(m, size);
        brush.Disc(default, 1, 0, "FFD968");
        brush.Disc(default, 0.955f, 1, "5B4EA6");
        brush.Disc(default, 0.9f, 2, "6B5EBA");
        brush.Fill(Crescent(0.74f, 0.56f), 3, "FFF4CC");
        brush.Fill(Crescent(0.71f, 0.59f), 4, "FFDF86");
        foreach (var (at, crater) in ((Vector2, float)[])[(new(-0.42f, 0.42f), 0.07f), (new(-0.1f, -0.6f), 0.06f), (new(-0.3f, 0.45f), 0.045f)])
            brush.Disc(at, crater, 5, "F3CB68");
        brush.Disc(new Vector2(-0.55f, -0.15f), 0.075f, 5, "FFB98C");
        brush.Fill(Smile(-0.47f, 0.1f, 0.1f), 5, "7B5330");
        brush.Fill(Smile(-0.34f, -0.16f, 0.075f), 5, "7B5330");
        foreach (var (at, star) in ((Vector2, float)[])[
            (new(0.3f, 0.26f), 0.17f), (new(0.58f, -0.06f), 0.1f), (new(0.2f, -0.2f), 0.09f),
            (new(0.05f, 0.8f), 0.06f), (new(-0.76f, 0.36f), 0.05f)])
            brush.Fill([.. MeshBuilder.Star(5, star, star * 0.5f).Select(point => point + at)], 3, "F6DC8E");

        // What a smaller circle beside the middle leaves of a large one.
        static Vector2[] Crescent(float outer, float inner)
        {
            const float beside = 0.36f;
            var tip = (outer * outer - inner * inner + beside * beside) / (2 * beside);
            var high = MathF.Sqrt(outer * outer - tip * tip);
            var (from, back) = (float.RadiansToDegrees(MathF.Atan2(high, tip)), float.RadiansToDegrees(MathF.Atan2(high, tip - beside)));
            return [.. MeshBuilder.Arc(0, 0, outer, from, 360 - from, 32), .. MeshBuilder.Arc(beside, 0, inner, 360 - back, back, 24)[1..^1]];
        }
    }

    /// <summary>The sun, which dozes like the moon.</summary>
    public static void Sun(MeshBuilder m, Vector2 size)
    {
        var brush = new Brush(m, size);
        brush.Fill(MeshBuilder.Star(12, 1, 0.74f), 0, "F9C987");
        brush.Disc(default, 0.72f, 1, "FFF8E2");
        brush.Disc(default, 0.67f, 2, "FFE7B0");
        brush.Disc(new Vector2(-0.07f, 0.08f), 0.52f, 3, "FFEFC8");
        if (!Relief.IsSmall(size))
            Face(brush, 0.05f, 0.24f, "8A5A34");
    }

    /// <summary>Cut like a blue gem in a golden rim, in a light of its own: coins show on it, and it shines once they are gone.</summary>
    public static void Star(MeshBuilder m, Vector2 size)
    {
        const int tips = 5, steps = 12;
        var brush = new Brush(m, size);
        var halo = Rounded(1);
        Rugs.Between(
            m, -0.5f, [.. halo.Select(point => point * size * 0.66f)], [.. halo.Select(point => point * size * 0.42f)],
            static (_, isInner) => Paint.Shade(0, isInner ? 1 : 0), GroundPattern.Shade);
        brush.Fill(Rounded(1), 0, "E9963A");
        brush.Fill(Rounded(0.95f), 1, "FFE08A");
        var (edge, depth) = (Rounded(0.88f), Relief.IsSmall(size) ? 0.15f : 0.5f);
        for (var i = 0; i < 2 * tips; i++)
        {
            // From a tip to the hollow beside it, or from there to the next one: the side that turns to the light is paler.
            var facet = Enumerable.Range(i * steps, steps + 1).Select(at => edge[at % edge.Length]).ToArray();
            var light = Vector2.Dot(
                Vector2.Normalize(new Vector2(facet[^1].Y - facet[0].Y, facet[0].X - facet[^1].X)),
                Vector2.Normalize(new Vector2(-0.35f, 1)));
            var colour = Color.Lerp(Color.Hex("6FB2F8"), Color.Hex("D6F1FF"), 0.5f + depth * light);
            Rugs.Flat(m, default, 2, [default, .. facet.Select(point => point * size / 2)], colour, Relief.PatternOf(size));
        }
        if (Relief.IsSmall(size))
            return;
        brush.Disc(default, 0.35f, 3, "A9DBFF");
        brush.Disc(default, 0.32f, 4, "E6F7FF");
        Face(new Brush(m, size * 0.62f), 0.08f, 0.22f, "3F62B5", mood: Mood.Winks);

        // Returns a star with round tips.
        static Vector2[] Rounded(float radius)
        {
            var corners = MeshBuilder.Star(tips, radius, radius * 0.53f);
            Vector2[] sharp = [.. Enumerable.Range(0, corners.Length * steps).Select(i =>
                Vector2.Lerp(corners[i / steps], corners[(i / steps + 1) % corners.Length], i % steps / (float)steps))];
            return [.. sharp.Select(
                (_, i) => Enumerable.Range(i + sharp.Length - 3, 7).Aggregate(Vector2.Zero, (sum, at) => sum + sharp[at % sharp.Length]) / 7)];
        }
    }

    /// <summary>A flame, asleep as well, or yawning if it is large. Its heart is pale: what is yellow lies there.</summary>
    public static void Flame(MeshBuilder m, Vector2 size)
    {
        const float foot = -0.42f;
        var brush = new Brush(m, size);
        (string Colour, float Share)[] layers = [("F67F35", 1), ("FFD04A", 0.9f), ("FFF0A0", 0.62f)];
        for (var i = 0; i < layers.Length; i++)
        {
            var share = layers[i].Share;
            // Two small tongues lick up beside the large one.
            brush.Fill(i, layers[i].Colour,
                Tongue(-0.5f * share, 0.4f * share, 0.98f * share, -1),
                Tongue(0.52f * share, 0.38f * share, 0.78f * share, 1),
                Tongue(0, 0.72f * share, 1.42f * MathF.Pow(share, 1.15f), 1),
                [.. MeshBuilder.Circle(1, 48).Select(point => new Vector2(0, foot) + point * new Vector2(0.92f, 0.56f) * share)]);
        }
        var middle = foot * size.Y / size.X;
        if (!Relief.IsSmall(size))
            Face(new Brush(m, new Vector2(size.X)), middle + 0.2f, 0.3f, "A8431F", middle, size.X < LargeFlame ? Mood.Sleeps : Mood.Yawns);

        // Narrower and narrower, while it sways to one side and back.
        static Vector2[] Tongue(float at, float wide, float high, int way)
        {
            const int steps = 20;
            Vector2 Side(int step, int side)
            {
                var up = (float)step / steps;
                var bend = way * (0.42f * up * up - 0.3f * MathF.Sin(MathF.PI * up));
                return new Vector2(at + wide * (bend + side * MathF.Pow(1 - up, 0.85f) * (1 + 0.25f * up)), foot + up * high);
            }
            return [
                .. Enumerable.Range(0, steps).Select(step => Side(step, 1)),
                .. Enumerable.Range(0, steps + 1).Select(step => Side(steps - step, -1))];
        }
    }

    /// <summary>A compass that shows where north is, which is away from the viewer.</summary>
    public static void Compass(MeshBuilder m, Vector2 size)
    {
        var brush = new Brush(m, size);
        (float Radius, string Colour)[] rings = [(1, "B98452"), (0.95f, "F9EBC6"), (0.8f, "D9B47C"), (0.77f, "FBF1D6")];
        for (var i = 0; i < rings.Length; i++)
            brush.Disc(default, rings[i].Radius, i, rings[i].Colour);
        for (var i = 0; i < 16; i++)
            brush.Disc(Around(i * 22.5f, 0.875f), i % 4 == 0 ? 0.04f : 0.022f, 2, "C0925C");
        for (var i = 0; i < 8; i++)
        {
            // Those between the quarters are shorter, and lie below.
            var (isQuarter, degrees) = (i >= 4, 90 * i + (i < 4 ? 45 : 0));
            var (tip, waist, layer) = (Around(degrees, isQuarter ? 0.9f : 0.56f), isQuarter ? 0.2f : 0.17f, isQuarter ? 5 : 4);
            var (lit, shaded) = !isQuarter ? ("EBCB95", "D6AC70") : i == 5 ? ("F59A92", "DE6A6C") : ("93B4E0", "6386BF");
            brush.Fill([default, tip, Around(degrees + 45, waist)], layer, lit);
            brush.Fill([default, Around(degrees - 45, waist), tip], layer, shaded);
        }
        brush.Disc(default, 0.1f, 6, "B98452");
        brush.Disc(default, 0.065f, 7, "FFE39A");
    }

    /// <summary>A bear’s face, as it is sewn on a child’s rug.</summary>
    public static void Bear(MeshBuilder m, Vector2 size)
    {
        var brush = new Brush(m, size);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            brush.Disc(new Vector2(side * 0.62f, 0.6f), 0.34f, 0, "FFF6E4");
            brush.Disc(new Vector2(side * 0.62f, 0.6f), 0.29f, 1, "D69A62");
            brush.Disc(new Vector2(side * 0.62f, 0.6f), 0.17f, 4, "F6C9A0");
        }
        brush.Oval(default, new Vector2(0.95f, 0.85f), 2, "FFF6E4");
        brush.Oval(default, new Vector2(0.9f, 0.8f), 3, "DDA56E");
        brush.Oval(new Vector2(0, -0.3f), new Vector2(0.4f, 0.32f), 4, "FBE6C8");
        brush.Oval(new Vector2(0, -0.17f), new Vector2(0.13f, 0.09f), 5, "7A4B2C");
        Face(brush, 0.1f, 0.42f, "7A4B2C", -0.26f, Relief.IsSmall(size) ? Mood.Sleeps : Mood.Wakes);
    }

    /// <summary>Cream that a spoon has drawn through whatever is stirred here.</summary>
    public static void Cream(MeshBuilder m, Vector2 size)
    {
        const int steps = 96;
        const float turns = 2.6f;
        var brush = new Brush(m, size);
        for (var i = 0; i < steps; i++)
            brush.Fill([At(i, -1), At(i + 1, -1), At(i + 1, 1), At(i, 1)], 0, "F4FBF0");

        static Vector2 At(int step, int side)
        {
            var way = (float)step / steps;
            return Around(way * turns * 360, 0.1f + 0.84f * way - side * 0.065f * MathF.Sin(MathF.PI * MathF.Pow(way, 0.7f)));
        }
    }

    /// <summary>Eyes, red cheeks and a mouth.</summary>
    private static void Face(Brush brush, float high, float apart, string ink, float mouth = -0.08f, Mood mood = Mood.Sleeps)
    {
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            if (mood == Mood.Wakes || (mood == Mood.Winks && side < 0))
                OpenEye(new Vector2(side * apart, high - 0.07f));
            else
                brush.Draw(mood == Mood.Sleeps ? Smile(side * apart, high, 0.12f) : Lid(side * apart, high - 0.13f, 0.12f), 6, ink);
            Disc(new Vector2(side * (apart + 0.15f), high - 0.2f), 0.1f, 5, "FFAF8E");
        }
        if (mood != Mood.Yawns)
        {
            brush.Draw(Smile(0, mouth, 0.13f), 6, ink);
            return;
        }
        Disc(new Vector2(0, mouth - 0.1f), 0.1f, 6, ink);
        Disc(new Vector2(0, mouth - 0.14f), 0.055f, 7, "F78F7C");

        void OpenEye(Vector2 at)
        {
            Disc(at, 0.1f, 6, ink);
            Disc(at + new Vector2(-0.03f, 0.035f), 0.035f, 7, "FFFFFF");
        }
        void Disc(Vector2 at, float radius, float layer, string colour) =>
            brush.Draw([.. MeshBuilder.Circle(radius, 24).Select(point => at + point)], layer, colour);
    }

    /// <summary>An eye that is pressed shut, for winking and yawning.</summary>
    private static Vector2[] Lid(float x, float y, float wide) =>
        [.. MeshBuilder.Arc(x, y, wide, 20, 160, 8), .. MeshBuilder.Arc(x, y, wide - 0.035f, 160, 20, 8)];

    private static Vector2[] Smile(float x, float y, float wide) =>
        [.. MeshBuilder.Arc(x, y, wide, 200, 340, 8), .. MeshBuilder.Arc(x, y, wide - 0.035f, 340, 200, 8)];

    private static Vector2 Around(float degrees, float far) =>
        new Vector2(MathF.Cos(float.DegreesToRadians(degrees)), MathF.Sin(float.DegreesToRadians(degrees))) * far;

    /// <summary>Paints inside a circle with a radius of 1, which becomes as large as the picture.</summary>
    private sealed class Brush(MeshBuilder m, Vector2 size)
    {
        public void Disc(Vector2 at, float radius, float layer, string colour) => Oval(at, new Vector2(radius), layer, colour);
        public void Oval(Vector2 at, Vector2 radii, float layer, string colour) =>
            Fill([.. MeshBuilder.Circle(1, 48).Select(point => at + point * radii)], layer, colour);
        public void Fill(Vector2[] outline, float layer, string colour) => Fill(layer, colour, outline);
        public void Draw(Vector2[] outline, float layer, string colour) =>
            Rugs.Flat(m, default, layer, [.. outline.Select(point => point * size / 2)], colour, GroundPattern.Ornament);
        public void Fill(float layer, string colour, params Vector2[][] parts) =>
            Relief.Cut(m, size, layer, colour, [.. parts.Select(outline => outline.Select(point => point * size / 2).ToArray())]);
    }
}
