/*
 * Draws small round pictures in canvas units and has the atlas bake each under a name of its own.
 */
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Game.Presentation.Theme;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.View;

internal static partial class StageArt
{
    /// <summary>
    /// The larger oval is 56 wide in a picture of 60, which leaves 2 units free at every edge.
    /// </summary>
    public static Sprite Puff => Atlas.Bake("stagePuff", new Vector2(60), 0, default, static canvas =>
    {
        canvas.Oval(30, 30, 56, 56, Paints.Plain(Color.White.Fade(0.75f)));
        canvas.Oval(24, 24, 26, 22, Paints.Plain(Color.White));
    });

    /// <summary>The ring around a clock, which empties.</summary>
    public static Sprite Ring =>
        Atlas.Bake("stageRing", new Vector2(136), 0, default, static canvas => canvas.Oval(68, 68, 104, 104, Paints.Line(Color.Hex("43BE2D"), 16)));

    private static SpriteAtlas Atlas => GameHost.Current.Part<SpriteAtlas>();
}
