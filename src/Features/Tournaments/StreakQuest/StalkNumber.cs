/*
 * Draws a numbered disc for one step and colours it by where the player stands. Three discs of the
 * same size lie on one another from the start, and Show switches between them, so a new player's
 * step needs no redrawing.
 */
using Nelvora.Engine;
using Nelvora.Engine.Drawing;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>A step's number on the stalk: green if it was climbed, gold for the player's own step, violet for those ahead.</summary>
internal sealed class StalkNumber : Component
{
    private const float Size = 78;

    private readonly int _step;
    private readonly SceneObject _climbed = Disc(Green), _own = Disc(Orange), _ahead = Disc(Violet);

    public StalkNumber(int step)
    {
        _step = step;
        var number = Label("", Number.At(46), Size);
        number.SetNonLocalizedText($"{step}");
        Group(Size, Size, _climbed, _own, _ahead, number.At(0, 1)).With(this);
    }

    public void Show(long playersStep)
    {
        // The three comparisons exclude one another, so one disc is on: for a player on step 4,
        // number 3 is green, 4 gold and 5 violet.
        _climbed.Active = _step < playersStep;
        _own.Active = _step == playersStep;
        _ahead.Active = _step > playersStep;
    }

    private static SceneObject Disc(Look look)
    {
        var disc = Group(Size, Size).At(0, 0);
        disc.Add(new Image
        {
            Sprite = GameHost.Current.Part<SpriteAtlas>().Bake($"stalkNumber/{look.Name}", new(Size), 12, default, canvas =>
            {
                canvas.Oval(39, 47, 78, 78, Paints.Blur(Surfaces.Shadow, 4));
                canvas.Oval(39, 39, 78, 78, Paints.Plain(look.Rim));
                canvas.Oval(39, 39, 66, 66, Paints.Down(6, 72, look.Top, look.Bottom));
                // This arc shares the disc's middle: radius 24 over a chord of 44 puts its centre
                // about 9.6 below y 29, near 39.
                using var light = Paints.Path($"M17 29 A24 24 0 0 1 61 29");
                canvas.Shape(light, Paints.Line(Color.White.Fade(0.55f), 6));
            }),
        });
        return disc;
    }
}
