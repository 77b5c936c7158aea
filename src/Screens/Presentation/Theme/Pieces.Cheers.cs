using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>How friends share a great moment. All of them can stand on anything.</summary>
public static partial class Pieces
{
    /// <summary>He holds it above his head.</summary>
    public static SceneObject Lifting(string animal, string thing, float size, float phase, bool hops = true) =>
        Figure(Stance.Lifting.Of(animal), size, phase, hops, carried: Icon(thing, size * 0.42f).SceneObject.At(0, size * 0.54f));

    /// <summary>Two who hug.</summary>
    /// <param name="size">Of each.</param>
    public static SceneObject ArmInArm(string left, string right, float size, float phase) => Group(size * 1.3f, size,
        Laughing(Stance.Embracing.Of(left), size, phase).At(size * -0.23f, 0),
        Laughing(Stance.Embraced.Of(right), size, phase + 0.1f, carried: Layer(PartOf(Stance.Clasping.Of(left), size, "front"), size, size)).At(size * 0.23f, 0));

    /// <summary>He has fallen over with joy, and holds his belly.</summary>
    /// <param name="side">Where his head lies: 1 on the right, -1 on the left.</param>
    public static SceneObject Rolling(string animal, float size, float phase, int side) =>
        Group(size, size * 0.56f, Laughing(Stance.Giggling.Of(animal), size, phase, pause: 0).At(0, 0).Turn(-78 * side));

    /// <param name="pause">In seconds, until he laughs again.</param>
    private static SceneObject Laughing(string picture, float size, float phase, float pause = 2, SceneObject? carried = null) => Doing(Act.Laugh, picture, size, phase, pause, carried);

    /// <summary>Always the same.</summary>
    /// <param name="pause">In seconds, until he does it again.</param>
    private static SceneObject Doing(Act act, string picture, float size, float phase, float pause, SceneObject? carried = null)
    {
        var figure = WavingFigure(picture, size, phase, carried);
        figure.Add(new Breathing(phase, hops: false) { Seconds = act.Seconds + pause, Acts = [act] });
        return figure;
    }
}
