using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.View;

/// <summary>The harder the stage, the later the day.</summary>
internal static class StageSky
{
    public static SceneObject Evening() => Lit(0.95f, "F2718F", "FF9A86", "FFC98F", "FFF0C4");
    public static SceneObject Moonlight() => Lit(0.8f, "0B2A66", "14508F", "2C93B4", "A5ECDD");

    private static SceneObject Lit(float strength, params string[] colors)
    {
        var light = Group(0, 0).Fill();
        light.Add(new Painting((canvas, size) => canvas.Round(0, 0, size.X, size.Y, 0,
            Paints.Down(0, size.Y * 0.8f, [.. colors.Select(color => Color.Hex(color).Fade(strength))]))));
        var sky = DaySky();
        sky.Add(light);
        return sky;
    }
}
