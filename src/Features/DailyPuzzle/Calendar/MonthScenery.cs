/*
 * Builds the picture of a month from a painted background and floating figures. Show looks up the
 * month in Looks, replaces the previous picture and attaches a painting that calls Paint with the
 * month's season. Paint works from back to front, with PaintSea for summer and PaintTrees for the
 * other seasons, and the front hill covers the lower edges of both. The places in the painting are
 * mostly fixed numbers made for this size of picture.
 */
using Nelvora.Engine;
using Nelvora.Game.Presentation.Theme;
using SkiaSharp;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.ScreenNS.DailyQuestLobbyScreenNS;

/// <summary>The picture of a month: an animal over the hole, and a large thing on each side.</summary>
public sealed class MonthScenery : Component
{
    /// <summary>
    /// The paths below are drawn for this size and run slightly past it, so a larger picture needs
    /// new paths as well.
    /// </summary>
    public const float Width = 986, Height = 450;

    /// <summary>
    /// In calendar order, January first, because Show reads the entry at month - 1. The names are
    /// the icon or figure in the middle, on the left and on the right.
    /// </summary>
    private static readonly MonthLook[] Looks =
    [
        new("penguinStanding", "snowman", "bell", Season.Winter),
        new("foxStanding", "mail", "heart", Season.Winter),
        new("bunnyStanding", "gardenDaisy", "gardenBarrow", Season.Spring),
        new("frogStanding", "clover", "gardenBasket", Season.Spring),
        new("chickStanding", "gardenFountain", "gardenDaisy", Season.Spring),
        new("catStanding", "ball", "donut", Season.Summer),
        new("duck", "sandcastle", "parasol", Season.Summer),
        new("tigerStanding", "parasol", "iceCream", Season.Summer),
        new("owlStanding", "apple", "book", Season.Autumn),
        new("bearStanding", "pumpkin", "leaf", Season.Autumn),
        new("koalaStanding", "leaf", "gardenHouse", Season.Autumn),
        new("pandaStanding", "santaHat", "gift", Season.Winter),
    ];

    private SceneObject? _shown;
    /// <summary>
    /// Stays 0 until the first call of Show, which no real month equals, so the first picture is
    /// drawn.
    /// </summary>
    private int _shownMonth;

    private enum Season { Winter, Spring, Summer, Autumn }
    private sealed record MonthLook(string Hero, string Left, string Right, Season Season);

    public MonthScenery() => Group(Width, Height).With(this);

    [Nelvora.Engine.Views.Sample("monthSceneries")]
    public static SceneObject All()
    {
        var all = Group(0, 0).Fill();
        for (var month = 0; month < Looks.Length; month++)
        {
            var scenery = new MonthScenery();
            scenery.Show(month + 1);
            scenery.Transform.LocalScale = new Vector3(0.52f);
            // The month counts from 0 here. Even ones stand at -265 and odd ones at 265, and
            // integer division starts a new row after two: December, 11, is at 265, -720.
            all.Add(scenery.SceneObject.At((month % 2 - 0.5f) * 530, 980 - month / 2 * 340));
        }
        return Screen(DaySky(), all);
    }

    /// <param name="month">1 is January.</param>
    public void Show(int month)
    {
        // The same month again keeps its picture, with its movement undisturbed.
        if (_shownMonth == month)
            return;
        _shownMonth = month;
        // Without this, the old picture would stay beneath the new one. It holds the figures and
        // the painting, so destroying it removes both.
        _shown?.Destroy();
        // The month must be from 1 to 12. July, 7, reads entry 6: the duck with a sandcastle and a
        // parasol.
        var look = Looks[month - 1];
        var hero = Group(210, 210, Figure(look.Hero, 210, phase: 0.3f, hops: false)).At(0, 14);
        hero.Add(new Floating(12, 2.6f, 3));
        SceneObject.Add(_shown = Group(Width, Height, Standing(look.Left, 230, -340, 0.1f), Standing(look.Right, 230, 340, 0.6f), hero).At(0, 0));
        _shown.Add(new Painting((canvas, size) => Paint(canvas, size, look.Season)));
    }

    private static SceneObject Standing(string icon, float size, float x, float phase)
    {
        var thing = Icon(icon, size).At(0, 0).SceneObject;
        // Only the icon floats; the shadow is its neighbour in the group and stays on the ground.
        thing.Add(new Floating(0, 4, 2, phase));
        return Group(size, size, GroundShadow(size * 0.9f).Bottom(-size * 0.1f), thing).At(x, -40);
    }

    private static void Paint(SKCanvas canvas, Vector2 size, Season season)
    {
        string[] sky, ground;
        (sky, ground) = season switch
        {
            Season.Winter => ((string[])["5B7BE8", "9CC6FF", "E9F6FF"], (string[])["FFFFFF", "C6E3FA"]),
            Season.Spring => (["4E9BF6", "9BDCFF", "EFFFF4"], ["C6F58A", "63CC55"]),
            Season.Summer => (["2F7FF0", "55BBFF", "C9F4FF"], ["FFF0C2", "F9C873"]),
            Season.Autumn => (["7C5BF0", "F59AA8", "FFE9B8"], ["FFD27A", "D98A3D"]),
        };
        // The rounded frame cuts off whatever is painted past the edges. The paths hold native
        // memory, hence the using declarations.
        using var frame = new SKPathBuilder();
        frame.AddRoundRect(new SKRoundRect(new SKRect(0, 0, size.X, size.Y), 60));
        using var clip = frame.Detach();
        // Paired with Restore at the end, so that the clip doesn't affect what is painted on this
        // canvas later.
        canvas.Save();
        canvas.ClipPath(clip, antialias: true);
        // The sky's colours end at 0.66 * 450 = 297, about where the front hill begins.
        canvas.Round(0, 0, size.X, size.Y, 0, Paints.Down(0, size.Y * 0.66f, Colors(sky)));
        canvas.Oval(
            size.X / 2, 232, 620, 620,
            Paints.Around(size.X / 2, 232, 300, Color.White.Fade(0.85f), Color.White.Fade(0.3f), Color.White.Fade(0)));
        // The sun is 236 high around 232, so it reaches from 114 to 350, the same range as its
        // colours.
        canvas.Oval(size.X / 2, 232, 236, 236, Paints.Down(114, 350, Color.Hex("FFFDEB"), Color.Hex("FFE98F")));
        if (season == Season.Summer)
            PaintSea(canvas, size.X);
        else
            PaintTrees(canvas, season);
        // The sides and the bottom lie outside the picture, so the white line drawn along the
        // outline shows only on the crest.
        using var hill = Paints.Path($"M-10 331C120 295 250 319 400 309C560 297 760 319 1000 295V460H-10Z");
        canvas.Shape(hill, Paints.Down(295, 450, Colors(ground)));
        canvas.Shape(hill, Paints.Line(Color.White.Fade(0.7f), 8));
        // Comes after the hill, which would otherwise cover it.
        Island.Hole(canvas, size.X / 2, 352, 350, 118);
        canvas.Restore();
    }

    private static void PaintSea(SKCanvas canvas, float width)
    {
        // The water ends at 350, below the crest of the hill at every point, so its lower edge is
        // hidden.
        canvas.Round(0, 246, width, 350, 0, Paints.Down(246, 326, Colors(["1C8FE8", "3CC4F4", "A6F1F6"])));
        // A wave is given by its middle, top and length: the first runs from 257 to 327.
        foreach (var (x, y, length) in ((float, float, float)[])[
            (292, 262, 70), (410, 278, 110), (574, 264, 84), (690, 284, 64), (20, 280, 60), (930, 266, 70)])
            canvas.Round(x - length / 2, y, x + length / 2, y + 5, 2.5f, Paints.Plain(Color.White.Fade(0.65f)));
        // The size scales a boat around its x and its waterline. At 0.72 the hull's upper edge
        // runs from 635.2 to 692.8.
        foreach (var (x, size) in ((float, float)[])[(322, 1), (664, 0.72f)])
        {
            using var sails = Paints.Path($"M{x} {250 - 62 * size}V250H{x - 36 * size}ZM{x + 6 * size} {250 - 48 * size}V250H{x + 32 * size}Z");
            using var hull = Paints.Path($"M{x - 40 * size} 254H{x + 40 * size}L{x + 26 * size} {254 + 16 * size}H{x - 26 * size}Z");
            canvas.Shape(sails, Paints.Plain(Color.White));
            canvas.Shape(hull, Paints.Plain(Color.Hex("F4566E")));
        }
    }

    private static void PaintTrees(SKCanvas canvas, Season season)
    {
        // The last arm serves spring, as summer gets the sea instead of trees.
        var (hills, leaves, shaded) = season switch
        {
            Season.Winter => ((string[])["F2F9FF", "B9D8F6"], "5FB3B8", "3F8FA6"),
            Season.Autumn => (["F2B45C", "D98444"], "F58A3C", "DB6330"),
            _ => (["9EE27E", "5FC46A"], "6FD056", "44AE4C"),
        };
        using var far = Paints.Path($"M-10 300C90 240 200 240 310 284C420 236 570 232 680 280C790 240 900 238 1000 292V400H-10Z");
        canvas.Shape(far, Paints.Down(236, 330, Colors(hills)));
        // The size scales a tree upwards from its ground. For ground 300 and size 1, the crown
        // reaches from 205 to 283 and the trunk starts at 274, so they overlap by 9 and no gap
        // shows.
        foreach (var (x, ground, size) in ((float, float, float)[])[
            (300, 300, 1), (372, 296, 0.74f), (616, 294, 0.8f), (690, 302, 1.06f), (26, 306, 1.1f), (962, 304, 1)])
        {
            canvas.Round(x - 5 * size, ground - 26 * size, x + 5 * size, ground + 8, 2, Paints.Plain(Color.Hex("8A5A3C")));
            if (season == Season.Winter)
            {
                // The snow shares the tip of the pine. At 40 below it, the pine is about 15.8 wide
                // on each side and the snow 16, so the cap follows the slopes.
                using var pine = Paints.Path($"M{x} {ground - 104 * size}L{x + 34 * size} {ground - 18 * size}H{x - 34 * size}Z");
                using var snow = Paints.Path(
                    $"M{x} {ground - 104 * size}L{x + 16 * size} {ground - 64 * size}L{x} {ground - 56 * size}L{x - 16 * size} {ground - 64 * size}Z");
                canvas.Shape(pine, Paints.Down(ground - 104 * size, ground, Color.Hex(leaves), Color.Hex(shaded)));
                canvas.Shape(snow, Paints.Plain(Color.White));
            }
            else
                canvas.Oval(
                    x, ground - 56 * size, 66 * size, 78 * size,
                    Paints.Down(ground - 95 * size, ground - 17 * size, Color.Hex(leaves), Color.Hex(shaded)));
        }
    }

    private static Color[] Colors(string[] colors) => Array.ConvertAll(colors, Color.Hex);
}
