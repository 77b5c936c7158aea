namespace Nelvora.Game.Lobby.Tutorials.Lessons;

/// <summary>One sentence of a lesson, about one thing.</summary>
/// <param name="Thing">The id that the thing is marked with.</param>
/// <param name="Words">Without any, the player isn't told, and the point ends when the thing has gone.</param>
/// <param name="Picture">Stands for the thing while that can't be seen.</param>
public sealed record LessonPoint(string Thing, string Words, string Picture)
{
    /// <summary>The player taps the thing, and it does what it always does. Otherwise any tap leads on.</summary>
    public bool IsTapped { get; init; } = true;

    /// <summary>The id of another thing, onto which the player drags this one. The point ends when one of them has gone.</summary>
    public string DraggedTo { get; init; } = "";

    /// <summary>
    /// True if the game goes on meanwhile: nothing darkens, and the touch that ends the point does what it always does. If the player was to tap the
    /// thing, a touch elsewhere ends the whole lesson.
    /// </summary>
    public bool IsInPassing { get; init; }

    /// <summary>The name in the messages that tell the feature when this point begins and ends.</summary>
    public string StepId { get; init; } = "";

    /// <summary>The name in the message that the player sees this point, for features that treat that as a step of its own.</summary>
    public string ImpressionId { get; init; } = "";

    /// <summary>The feature to which the lesson belongs, for reports.</summary>
    public string Source { get; init; } = "lobby";

    /// <summary>Called at the point's end. If the player taps the thing, this comes just before the thing does what it always does.</summary>
    public Action? Done { get; init; }
}
