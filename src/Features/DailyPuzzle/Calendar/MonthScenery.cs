using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Theme;
using SkiaSharp;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace UI.ScreenNS.DailyQuestLobbyScreenNS;

/// <summary>Each month has its own picture: somebody over the hole, and a large thing on each side.</summary>
public sealed class MonthScenery : Component
{
    public const float Width = 986, Height = 450;

    private static readonly MonthLook[] Looks =
    [
        new("penguinStanding", "snowman", "bell", Season.Winter), new("foxStanding", "mail", "heart", Season.Winter), new("bunnyStanding", "gardenDaisy", "gardenBarrow", Season.Spring),
        new("frogStanding", "clover", "gardenBasket", Season.Spring), new("chickStanding", "gardenFountain", "gardenDaisy", Season.Spring), new("catStanding", "ball", "donut", Season.Summer),
        new("duck", "sandcastle", "parasol", Season.Summer), new("tigerStanding", "parasol", "iceCream", Season.Summer), new("owlStanding", "apple", "book", Season.Autumn),
        new("bearStanding", "pumpkin", "leaf", Season.Autumn), new("koalaStanding", "leaf", "gardenHouse", Season.Autumn), new("pandaStanding", "santaHat", "gift", Season.Winter),
    ];

    private SceneObject? _shown;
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
            all.Add(scenery.SceneObject.At((month % 2 - 0.5f) * 530, 980 - month / 2 * 340));
        }
        return Screen(DaySky(), all);
    }

    /// <param name="month">1 is January.</param>
    public void Show(int month)
    {
        if (_shownMonth == month)
            return;
        _shownMonth = month;
        _shown?.Destroy();
        var look = Looks[month - 1];
        var hero = Icon(look.Hero, 210).At(0, 14).SceneObject;
        hero.Add(new Floating(12, 2.6f, 3));
        SceneObject.Add(_shown = Group(Width, Height, Standing(look.Left, 230, -340, 0.1f), Standing(look.Right, 230, 340, 0.6f), hero).At(0, 0));
        _shown.Add(new Painting((canvas, size) => Paint(canvas, size, look.Season)));
    }

    private static SceneObject Standing(string icon, float size, float x, float phase)
    {
        var thing = Icon(icon, size).At(0, 0).SceneObject;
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
        using var frame = new SKPathBuilder();
        frame.AddRoundRect(new SKRoundRect(new SKRect(0, 0, size.X, size.Y), 60));
        using var clip = frame.Detach();
        canvas.Save();
        canvas.ClipPath(clip, antialias: true);
        canvas.Round(0, 0, size.X, size.Y, 0, Paints.Down(0, size.Y * 0.66f, Colors(sky)));
        canvas.Oval(size.X / 2, 232, 620, 620, Paints.Around(size.X / 2, 232, 300, Color.White.Fade(0.85f), Color.White.Fade(0.3f), Color.White.Fade(0)));
        canvas.Oval(size.X / 2, 232, 236, 236, Paints.Down(114, 350, Color.Hex("FFFDEB"), Color.Hex("FFE98F")));
        using var hill = Paints.Path($"M-10 331C120 295 250 319 400 309C560 297 760 319 1000 295V460H-10Z");
        canvas.Shape(hill, Paints.Down(295, 450, Colors(ground)));
        canvas.Shape(hill, Paints.Line(Color.White.Fade(0.7f), 8));
        Island.Hole(canvas, size.X / 2, 352, 350, 118);
        canvas.Restore();
    }

    private static Color[] Colors(string[] colors) => Array.ConvertAll(colors, Color.Hex);
}
