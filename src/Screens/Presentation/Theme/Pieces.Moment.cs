using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Presentation.Theme;

public static partial class Pieces
{
    /// <summary>The heights of the ground in an area's landscape, and of a theatre's floor, from the middle of the screen.</summary>
    public const float MomentGround = -600, TheatreFloor = -430;

    /// <summary>The height of a <see cref="Till"/> above the lower edge of the screen. Its front has room for a button and a line of text.</summary>
    public const float CounterTop = 600;

    /// <summary>Builds a screen for a great moment, when something begins, is won or is given. It has its own background.</summary>
    /// <param name="title">The words on the large ribbon.</param>
    /// <param name="close">Without it, there is no cross.</param>
    /// <param name="parts">The parts from back to front.</param>
    public static SceneObject Moment(SceneObject title, Action? close, params ReadOnlySpan<SceneObject> parts)
    {
        var moment = Group(0, 0, parts).Fill();
        moment.Add(title);
        if (close != null)
            moment.Add(PageCross(close));
        return moment;
    }

    /// <summary>The message of a great moment, above its button.</summary>
    public static LocalizedText FeastMessage(string words, int lines = 2) => Tag(words, 980, Dark, 96, lines: lines).Bottom(FeastButton + 206);

    /// <summary>A text below the title, for screens where the prizes rise above the button.</summary>
    public static LocalizedText FeastMessageAbove(string words) => Tag(words, 900, Dark, 88, lines: 2).Top(428);

    /// <summary>Two short lines on one plate, the one that matters more above.</summary>
    public static SceneObject FeastMessageAbove(LocalizedText first, LocalizedText second)
    {
        const float width = 940, height = 190;
        var plate = Plate(Surfaces.Sunk(Dark, 46), width, height, first.SceneObject.At(0, 38), second.SceneObject.At(0, -36));
        plate.Add(new GrowsWithWords(first.SceneObject.Get<Text>()!, height) { MostWidth = width });
        return plate;
    }

    /// <summary>The same with a smaller, less important line below.</summary>
    public static LocalizedText FeastMessage(string words, string more)
    {
        const float line = 62;
        var telling = FeastMessage(words);
        telling.Whole.Get<GrowsWithWords>()!.Below = line;
        telling.Whole.Add(Label(more, Words.At(50).On(Dark), 860).Bottom(22));
        telling.SceneObject.At(0, line / 2);
        return telling;
    }

    /// <summary>A figure or thing that stands in the open, with its shadow.</summary>
    /// <param name="figure">It stands on its lower edge.</param>
    /// <param name="x">The distance from the middle of the screen.</param>
    /// <param name="ground">The height on which it stands, from the middle of the screen.</param>
    public static SceneObject Standing(SceneObject figure, float x, float ground)
    {
        var size = Placing.RectOf(figure).SizeDelta;
        return Group(size.X, size.Y, GroundShadow(size.X * 0.92f, "2B2350").Bottom(-size.X * 0.11f), figure.At(0, 0)).At(x, ground + size.Y / 2);
    }

    /// <summary>Rays that turn slowly behind something precious.</summary>
    public static SceneObject Burst(float size)
    {
        var rays = Group(size, size);
        rays.Add(new Image { Sprite = Drawn("burst", new Vector2(400), 0, static canvas => Skies.Burst(canvas, 400)) });
        rays.Add(new Spinning(seconds: 70));
        return rays;
    }

    /// <summary>A stage between curtains, with light from both sides.</summary>
    public static SceneObject Theatre() => KeptScene("theatre", Stages.Theatre, EnoughForLand);

    /// <summary>The shop seen from where one pays: its shelves.</summary>
    public static SceneObject Shelves() => Scene("shelves", static (canvas, size) => Stages.Shelves(canvas, size, size.Y - CounterTop));

    /// <summary>The shop's counter, for things that were bought.</summary>
    public static SceneObject Till()
    {
        var till = Scene("till", static (canvas, size) => Stages.Counter(canvas, size, size.Y - CounterTop));
        till.Get<Painting>()!.RaycastTarget = false;
        return till;
    }
}
