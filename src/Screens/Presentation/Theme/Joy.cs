namespace Nelvora.Game.Presentation.Theme;

/// <summary>One of an animal's own ways to celebrate.</summary>
/// <param name="Act">What it does again and again.</param>
public sealed record Joy(Stance Stance, Act Act)
{
    /// <summary>With three ways that have nothing in common, an animal always has one left that its neighbour doesn't show.</summary>
    private static readonly Dictionary<string, Joy[]> Own = new()
    {
        ["bear"] = [new(Stance.Clapping, Act.Clap), new(Stance.Triumphant, Act.Laugh), new(Stance.Cheering, Act.Dance)],
        ["bunny"] = [new(Stance.Cheering, Act.Spring), new(Stance.Amazed, Act.Wiggle), new(Stance.Clapping, Act.Clap)],
        ["fox"] = [new(Stance.Triumphant, Act.Wiggle), new(Stance.Cheering, Act.Somersault), new(Stance.Amazed, Act.Laugh)],
        ["panda"] = [new(Stance.Cheering, Act.Somersault), new(Stance.Clapping, Act.Clap), new(Stance.Welcoming, Act.Dance)],
        ["penguin"] = [new(Stance.Welcoming, Act.Flutter), new(Stance.Clapping, Act.Clap), new(Stance.Cheering, Act.Wiggle)],
        ["cat"] = [new(Stance.Triumphant, Act.Dance), new(Stance.Amazed, Act.Wiggle), new(Stance.Cheering, Act.Spring)],
        ["koala"] = [new(Stance.Clapping, Act.Clap), new(Stance.Triumphant, Act.Laugh), new(Stance.Cheering, Act.Wiggle)],
        ["tiger"] = [new(Stance.Triumphant, Act.Spring), new(Stance.Cheering, Act.Somersault), new(Stance.Welcoming, Act.Laugh)],
        ["pig"] = [new(Stance.Cheering, Act.Wiggle), new(Stance.Clapping, Act.Clap), new(Stance.Amazed, Act.Laugh)],
        ["owl"] = [new(Stance.Triumphant, Act.TurnHead), new(Stance.Welcoming, Act.Flutter), new(Stance.Cheering, Act.Laugh)],
        ["frog"] = [new(Stance.Cheering, Act.Spring), new(Stance.Triumphant, Act.Somersault), new(Stance.Amazed, Act.Dance)],
        ["chick"] = [new(Stance.Welcoming, Act.Flutter), new(Stance.Cheering, Act.Spring), new(Stance.Amazed, Act.TurnHead)],
    };

    public static Joy Of(string animal) => Any(Own[animal]);

    /// <summary>For two who stand side by side. They differ in all they do.</summary>
    public static (Joy Left, Joy Right) Of(string left, string right)
    {
        var first = Of(left);
        return (first, Any([.. Own[right].Where(joy => joy.Stance != first.Stance && joy.Act != first.Act)]));
    }

    private static Joy Any(Joy[] joys) => joys[GameRandom.Shared.Range(0, joys.Length)];
}
