namespace Nelvora.Game.Lobby.Tutorials.Lessons;

/// <summary>One sentence of a lesson, about one thing.</summary>
/// <param name="Thing">The id that the thing is marked with.</param>
/// <param name="Picture">Stands for the thing while that can't be seen.</param>
public sealed record LessonPoint(string Thing, string Words, string Picture)
{
    /// <summary>The player taps the thing, and it does what it always does. Otherwise any tap leads on.</summary>
    public bool IsTapped { get; init; } = true;

    /// <summary>Under this name the feature hears when the point begins and when it is done.</summary>
    public string StepId { get; init; } = "";

    /// <summary>Under this name it hears that the player sees the point, if it wants to hear of that as of a step.</summary>
    public string ImpressionId { get; init; } = "";

    /// <summary>The feature to which the lesson belongs, for reports.</summary>
    public string Source { get; init; } = "lobby";
    public Action? Done { get; init; }

    /// <summary>True if the player can skip this point: the lesson came unasked, and the player may want to do something else.</summary>
    public bool CanBeLeft { get; init; }
}
