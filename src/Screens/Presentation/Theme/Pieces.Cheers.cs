namespace Nelvora.Game.Presentation.Theme;

/// <summary>How friends share a great moment. All of them can stand on anything.</summary>
public static partial class Pieces
{
    /// <summary>An animal that holds a thing above its head.</summary>
    public static SceneObject Lifting(string animal, string thing, float size, float phase) =>
        Figure(Stance.Lifting.Of(animal), size, phase, carried: Icon(thing, size * 0.48f).SceneObject.At(0, size * 0.52f));

    /// <summary>Two who hug.</summary>
    /// <param name="size">Of each.</param>
    public static SceneObject ArmInArm(string left, string right, float size, float phase) => Group(size * 1.3f, size,
        Laughing(Stance.Embracing.Of(left), size, phase).At(size * -0.23f, 0),
        Laughing(Stance.Embraced.Of(right), size, phase + 0.1f, carried: Layer(PartOf(Stance.Clasping.Of(left), size, "front"), size, size))
            .At(size * 0.23f, 0)).Stays();

    /// <summary>An animal that celebrates in its own way.</summary>
    public static SceneObject Glad(string animal, float size, float phase)
    {
        var joy = Joy.Of(animal);
        return Doing(joy.Act, joy.Stance.Of(animal), size, phase, pause: 1);
    }

    /// <summary>Two on the path who celebrate, each in its own way. They don't hop, because the title is right above them.</summary>
    /// <param name="aside">How far each of the two stands from the middle.</param>
    public static SceneObject GladFriends(string left, string right, float size, float aside)
    {
        var (first, second) = Joy.Of(left, right);
        return Group(0, 0, Somebody(first.Stance, left, size, -aside), Somebody(second.Stance, right, size, aside)).Fill();
    }

    /// <summary>An animal that jumps for joy again and again.</summary>
    public static SceneObject Jumping(string animal, float size, float phase) =>
        Doing(Act.Rejoice, Stance.Cheering.Of(animal), size, phase, pause: 0.5f);

    private static SceneObject Laughing(string picture, float size, float phase, SceneObject? carried = null) =>
        Doing(Act.Laugh, picture, size, phase, pause: 2, carried);

    /// <summary>Always the same.</summary>
    /// <param name="pause">The seconds until it repeats the act.</param>
    private static SceneObject Doing(Act act, string picture, float size, float phase, float pause, SceneObject? carried = null)
    {
        var figure = WavingFigure(picture, size, phase, carried);
        figure.Add(new Breathing(phase, hops: false) { Seconds = act.Seconds + pause, Acts = [act] });
        return figure;
    }
}
