using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.View;

/// <summary>The harder the stage, the later the day.</summary>
internal static class StageSky
{
    public static SceneObject Evening() => Lit(0.95f, "F2718F", "FF9A86", "FFC98F", "FFF0C4", "F58A6E", "B8528E");
    public static SceneObject Moonlight() => Lit(0.86f, "0B2A66", "14508F", "2C93B4", "A5ECDD", "0B4A78", "0B2A66");

    /// <summary>The sky's colours from above down to the hills, and what falls on these.</summary>
    private static SceneObject Lit(float strength, string above, string high, string low, string horizon, string hills, string depth)
    {
        var light = Group(0, 0).Fill();
        light.Add(new Painting((canvas, size) => canvas.Round(0, 0, size.X, size.Y, 0, Paints.Down(0, size.Y,
            Of(above), Of(high), Of(high), Of(low), Of(low), Of(horizon), Of(horizon), Color.Hex(hills).Fade(0.5f), Color.Hex(hills).Fade(0.75f), Color.Hex(depth).Fade(0.88f)))));
        var sky = DaySky();
        sky.Add(light);
        return sky;

        Color Of(string color) => Color.Hex(color).Fade(strength);
    }
}
