using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

/// <summary>The game in one picture: a piggy, bees, and the line between them.</summary>
internal static class ShelterPicture
{
    /// <summary>A piggy under its line on a floating meadow, and the bees around it.</summary>
    /// <param name="bottom">The distance of its end from the screen's upper edge.</param>
    public static SceneObject Make(float bottom)
    {
        var shelter = Group(430, 330).At(0, 84);
        shelter.Add(new Image
        {
            Sprite = GameHost.Current.Part<SpriteAtlas>().Bake("piggyShelter", new(430, 330), 4, default, static canvas =>
            {
                using var line = Paints.Path($"M26 312 C20 230 36 150 84 92 C128 40 196 20 232 22 C300 24 360 66 388 128 C410 180 414 250 406 312");
                canvas.Shape(line, Paints.Line(Color.Hex("2A1690"), 34));
                canvas.Shape(line, Paints.Line(Color.Hex("7D57EE"), 24));
                canvas.Save();
                canvas.Translate(-3, -4);
                canvas.Shape(line, Paints.Line(Color.Hex("C8B2FF"), 6));
                canvas.Restore();
            }),
        });
        var meadow = Group(700, 510,
            Icon("piggyMeadow", 700).At(0, -92), Group(230, 230, Icon("piglet", 230).At(0, 0), Icon("pigletHappy", 230).At(0, 0)).At(0, 18), shelter,
            Bee(-240, 140, 92, 0, -1), Bee(250, 158, 100, 0.4f, 1), Bee(352, 30, 84, 0.7f, 1)).Top(bottom - 538);
        meadow.Transform.LocalScale = new(1.1f);
        // The branch begins at the edge of the window, whatever its width.
        return Group(
            0, 0, meadow, Icon("hive", 150).SceneObject.Corner(Vector2.UnitY, 48, bottom - 390),
            Icon("hiveBranch", 290).SceneObject.Corner(Vector2.UnitY, -56, bottom - 556)).Fill().Stays();
    }

    private static SceneObject Bee(float x, float y, float size, float phase, int side)
    {
        var bee = Group(size, size, Icon("beeWings", size).At(0, 0), Icon("bee", size).At(0, 0)).At(0, 0);
        bee.Transform.LocalScale = new(side, 1, 1);
        bee.Add(new Floating(14, 1.3f, phase: phase, across: 10));
        return Group(size, size, bee).At(x, y);
    }
}
