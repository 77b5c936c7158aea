/*
 * Draws the trail's dots and the starry sky in code instead of loading pictures. Dots are baked
 * into the shared sprite atlas, while the stars are painted to fit the size they are given.
 */
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Game.Presentation.Theme;
using SkiaSharp;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.GenericProgressLiveOp.Runtime;

/// <summary>Things that fly and float along the way.</summary>
internal static class TripArt
{
    /// <summary>A dot of the way from cloud to cloud.</summary>
    public static SceneObject Dot()
    {
        var dot = Group(26, 26);
        dot.Add(new Image
        {
            Sprite = Baked("dot", new(26), 2, static canvas =>
            {
                // The white disc of 17 covers the blue one of 26, which leaves a rim 4.5 wide.
                canvas.Oval(13, 13, 26, 26, Paints.Plain(Color.Hex("4A6FDC")));
                canvas.Oval(13, 13, 17, 17, Paints.Plain(Color.White));
            }),
        });
        return dot;
    }

    /// <summary>Only visible high up.</summary>
    public static SceneObject Stars()
    {
        var stars = Group(0, 0).Fill();
        stars.Add(new Painting(static (canvas, size) =>
        {
            canvas.Round(
                0, 0, size.X, size.Y, 0,
                Paints.Down(0, size.Y * 0.9f, Color.Hex("1C1070"), Color.Hex("3A22B8"), Color.Hex("5B3BE0").Fade(0.7f), Color.Hex("7C5BF0").Fade(0)));
            // Positions come from remainders, not from chance, so a given size yields the same sky
            // at each painting. A width of 1080 gives 78 stars.
            for (var i = 0; i < size.X / 14; i++)
            {
                // No two are alike, and there are fewer further down.
                var (x, y, side) = (i * 211 % 997 / 997f * size.X, i * i * 17 % 89 / 89f * size.Y * 0.6f, 4 + i * 7 % 6);
                // Stars fade downwards: y stays below 0.6 of the height, so the opacity falls from
                // 0.95 to no less than about 0.17.
                canvas.Oval(x, y, side, side, Paints.Plain(Color.White.Fade(0.95f - y / size.Y * 1.3f)));
            }
        }));
        return stars;
    }

    public static Sprite Baked(string name, Vector2 size, float bleed, Action<SKCanvas> draw) =>
        GameHost.Current.Part<SpriteAtlas>().Bake($"balloonTrip/{name}", size, bleed, default, draw);
}
